/** Unit and component tests; the browser tests in e2e/ have their own runner. */
module.exports = {
  preset: 'jest-expo',
  testMatch: ['<rootDir>/{src,server,scripts}/**/*.test.{ts,tsx}'],
  setupFiles: ['<rootDir>/jest.setup.ts'],
  moduleNameMapper: { '^@/(.*)$': '<rootDir>/src/$1' },
};
