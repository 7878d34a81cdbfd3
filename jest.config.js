// Not China's zone, and one in which 2026-04-24 has no midnight: days and times must be right on every phone.
process.env.TZ = 'Africa/Cairo';

/** Unit and component tests; the browser tests in e2e/ have their own runner. */
module.exports = {
  preset: 'jest-expo',
  roots: ['<rootDir>/src', '<rootDir>/server', '<rootDir>/scripts'],
  testMatch: ['**/*.test.{ts,tsx}'],
  // A first run also has to compile, while other checks are running.
  testTimeout: 60_000,
  setupFiles: ['<rootDir>/jest.setup.ts'],
  moduleNameMapper: { '^@/(.*)$': '<rootDir>/src/$1' },
};
