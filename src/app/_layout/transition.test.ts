/*
 * Checks which page parameters switch the opening animation off: the flag must be exactly `true`,
 * and the time, as number or numeric string, less than 4000 ms old. The 5000 ms row is therefore
 * animated again.
 */
import { isInAccountTransition } from './transition';

it.each([
  [{ disableAccountTransition: true, accountTransitionTs: Date.now() }, true],
  [{ disableAccountTransition: true, accountTransitionTs: String(Date.now()) }, true],
  [{ disableAccountTransition: true, accountTransitionTs: Date.now() - 5000 }, false],
  [{ disableAccountTransition: true, accountTransitionTs: 'soon' }, false],
  [{ disableAccountTransition: true }, false],
  [{ disableAccountTransition: 'true', accountTransitionTs: Date.now() }, false],
  [undefined, false],
])('a page with %j opens without animation: %s', (params, expected) => {
  expect(isInAccountTransition(params)).toBe(expected);
});
