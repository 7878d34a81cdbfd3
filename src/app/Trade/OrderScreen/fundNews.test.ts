/*
 * Sends a series of position updates through one filter, so each expectation builds on the
 * quantities remembered from the lines before.
 */
import type { FundEvent } from '@/services/realtime/frames';
import { createFundNews } from './fundNews';

it('a position is news only when its quantities have changed', () => {
  const isFundNews = createFundNews();
  const isNews = (...data: object[]) => isFundNews({ topic: 'POSITION_UPDATE', data } as FundEvent);
  const [one, other] = [
    { instrumentId: 'X.SH', partyCode: 'A' },
    { instrumentId: 'Y.SH', partyCode: 'A' },
  ];
  expect(isNews({ ...one, quantity: 300, availableQuantity: 300 }, { ...other, quantity: 100 })).toBe(true);
  expect(isNews({ ...one, quantity: 300, availableQuantity: 300, marketValue: 9 })).toBe(false);
  expect(isNews({ ...one, quantity: null, marketValue: 8 })).toBe(false);
  // Both positions change. The second must be remembered although the first already makes this
  // news, or its repeated 200 below would count as new.
  expect(isNews({ ...one, availableQuantity: 200 }, { ...other, quantity: 200 })).toBe(true);
  expect(isNews({ ...other, quantity: 200 })).toBe(false);
  expect(isNews({ ...other, quantity: 0 })).toBe(true);
});
