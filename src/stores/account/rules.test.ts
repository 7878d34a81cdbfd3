import type { EnquiryOrder } from '@/services/http/api/options';
import type { OmsOrder, OmsPosition, OmsPositionGroup } from '@/services/http/api/orders';
import { withAsset } from './capitalSlice';
import { mergePositions, toHoldingInfo } from './holdings';
import { enquiryRows } from './optionsSlice';
import { withShownStatus } from './ordersSlice';
import { normalizeTradeAccountDetail, type SelectedTradeAccount } from './tradeAccount';

it.each([
  [
    'the summary wins',
    { partyCode: 'old', summary: { partyCode: 'A' } },
    { partyCode: 'A', summary: { partyCode: 'A' } },
  ],
  [
    'a summary is made',
    { partyCode: 'A', accountId: '1' },
    { partyCode: 'A', accountId: '1', summary: { partyCode: 'A' } },
  ],
  ['nothing to go by', { accountId: '1' }, { accountId: '1' }],
])('main fields of a trade account stand in both places: %s', (_, detail, normalized) => {
  expect(normalizeTradeAccountDetail(detail as SelectedTradeAccount)).toEqual(normalized);
});

it.each([
  ['Canceled', 200, 'PartiallyCanceled'],
  ['Canceled', '0', 'Canceled'],
  ['Canceled', undefined, 'Canceled'],
  ['Filled', 200, 'Filled'],
])('an order %s with %s filled is shown as %s', (orderStatus, cumQty, shown) => {
  expect(withShownStatus({ orderStatus, cumQty } as OmsOrder).orderStatus).toBe(shown);
});

it('adds up balances exactly', () => {
  const account = { balance: 100.1, frozenFund: 0.2 } as Parameters<typeof withAsset>[0];
  expect(withAsset(account).asset).toBe('100.3');
});

it('shows "--" for an enquiry line that lacks something, and keeps the others', () => {
  const complete = {
    subOrderId: '2',
    additionalInfo: {
      ENQUIRY_NOTIONAL: 100,
      STRATEGY: { detail: { dataSource: [{ optionalData: { expectationType: '看涨' } }] } },
    },
  };
  const enquiries = [
    { instrumentCode: '1.SH', instrumentName: '甲', subOrderList: [{ subOrderId: '1', additionalInfo: {} }, complete] },
    { instrumentCode: '2.SH', instrumentName: '乙' },
  ] as EnquiryOrder[];
  expect(enquiryRows(enquiries)).toEqual([
    expect.objectContaining({ subOrderId: '1', instrumentName: '甲', expectationType: '--', enquiryNotional: '--' }),
    expect.objectContaining({ subOrderId: '2', instrumentCode: '1.SH', expectationType: '看涨', enquiryNotional: 100 }),
  ]);
});

describe('pushed positions', () => {
  const row = (instrumentId: string, fields: Partial<OmsPosition> = {}): OmsPosition => ({
    instrumentId,
    partyCode: 'A',
    ...fields,
  });
  const held = toHoldingInfo([
    {
      businessUnit: 'SH',
      sumMarketValue: 7,
      multiMarketOmsPosition: [row('6.SH', { marketValue: 0.1, quantity: 5 }), row('')],
    },
    { businessUnit: 'HK', sumMarketValue: 8, multiMarketOmsPosition: [row('7.HK'), row('5.HK')] },
  ] as OmsPositionGroup[]);

  it('go into their currency, over what is held, and only those groups are summed up anew', () => {
    const updated = mergePositions(
      [
        row('6.SH', { securityExchange: 'SH', marketValue: 0.3 }),
        row('1.SZ', { securityExchange: 'SZ', marketValue: '0.6', unRealizedPL: -0.1 }),
        row('A.EU', { securityExchange: 'ICEEU' }),
      ],
      held,
    );
    expect(updated.CNY).toMatchObject({
      sumMarketValue: '0.9',
      sumUnRealizedPL: '-0.1',
      multiMarketOmsPosition: [{ instrumentId: '1.SZ' }, { instrumentId: '6.SH', marketValue: 0.3, quantity: 5 }],
    });
    expect(updated.HKD).toBe(held.HKD);
    expect(updated.USD).toBeUndefined();
    expect(updated.extra?.multiMarketOmsPosition).toHaveLength(1);
  });
});
