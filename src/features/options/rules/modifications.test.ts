/*
 * Feeds `shownModifications` the shapes in which changes may come: nothing, an array, an object
 * with `records` and an object keyed by field.
 */
import type { OrderModifications } from '@/services/http/api/options';
import { shownModifications } from './modifications';

// A value of 0 must stay 0, and only a missing one becomes "-". The last row walks down the
// fallbacks for the label.
it.each<[OrderModifications | undefined, string[]]>([
  [undefined, []],
  [[{ modifyAttribute: 'ORDER_NOTIONAL', initialValue: 100, modifiedValue: 0 }], ['下单规模: 100 > 0']],
  [{ records: [{ fieldName: '价格', modifyAttribute: 'CEILING_PRICE', modifiedValue: '23.5' }] }, ['价格: - > 23.5']],
  [
    { entry: { initialValue: 'MARKET_ORDER', modifiedValue: 'TWAP' }, other: null },
    ['entry: 市价 > TWAP', 'other: - > -'],
  ],
  [
    [{ label: '其他' }, { modifyAttribute: 'NEW_CODE' }, {}],
    ['其他: - > -', 'NEW_CODE: - > -', '变更项3: - > -'],
  ],
])('reads what is to be changed from %j', (answer, shown) => {
  expect(shownModifications(answer).map(({ label, before, after }) => `${label}: ${before} > ${after}`)).toEqual(shown);
});
