/** A browser has a strong random source of its own. */
export function provideRandomValues(): void {}
