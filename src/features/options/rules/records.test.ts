/*
 * Checks the rules that turn option records from the server into what a customer reads and may do.
 * Each test calls the rules directly with partial records cast to the full type, so a case lists
 * little more than the fields its rule depends on. Most cases sit in tables, where a row holds the
 * input and the expected result, and the test's title prints both. The tests share no state, so
 * they can run alone or in any order.
 */
import type { BrokerOrder, BrokerQuote, OptionTrade } from '@/services/http/api/options';
import type { EnquirySubOrder } from '@/stores/account';
import { dateText, dayOf } from './dates';
import { groupEnquiries, isOrderable, orderedSize, overallState, quotedPriceText } from './enquiries';
import { auditLabel, auditOf, keyOf, orderState } from './orders';
import { closeRefusal, netProfitOf, sortPositions } from './positions';
import { orderedPercent, premiumPercent, premiumText, ratioText } from './premium';

/**
 * The cast hides missing fields from the compiler: whatever a case leaves out is undefined when
 * the rule reads it.
 */
const line = (fields: Partial<EnquirySubOrder>) => fields as EnquirySubOrder;

// Having a price isn't enough for an order. The ORDERED line still shows 4.25% but takes no
// further order, and a premium of 0 counts as missing for VANILLA, so that reply reads "pass".
it('allows an order only on a reply with a price', () => {
  const lines = [
    line({ enquiryOrderStatus: 'CREATED', quotedPrice: null }),
    line({ enquiryOrderStatus: 'REPLIED', quotedPrice: null }),
    line({ enquiryOrderStatus: 'REPLIED', quotedPrice: 4.25 }),
    line({ enquiryOrderStatus: 'ORDERED', quotedPrice: 4.25 }),
    line({ enquiryOrderStatus: 'REPLIED', quotedPrice: 0, productType: 'VANILLA' }),
  ];
  // The arrow hands over the line alone; `map` would also pass the index as a second argument.
  expect(lines.map((one) => quotedPriceText(one))).toEqual(['--', 'pass', '4.25%', '4.25%', 'pass']);
  expect(lines.map(isOrderable)).toEqual([false, false, true, false, false]);
});

// For these products 0 can be a real premium, so the status and the quoted size decide whether it
// is one.
it.each(['SNOW_BALL', 'AIRBAG_CAP_PRICE_INQUIRY'])('%s can be quoted without a premium', (productType) => {
  const quoted = { productType, quotedPrice: 0, quotedNotional: 500 };
  // Through `hasPrice`: CREATED has no price yet, REPLIED with size 500 has one, and REPLIED with
  // size 0 has none. ORDERED skips the check of the size, as orders may have used it up, so its 0
  // still counts.
  const lines = [
    line({ ...quoted, enquiryOrderStatus: 'CREATED' }),
    line({ ...quoted, enquiryOrderStatus: 'REPLIED' }),
    line({ ...quoted, enquiryOrderStatus: 'REPLIED', quotedNotional: 0 }),
    line({ ...quoted, enquiryOrderStatus: 'ORDERED', quotedNotional: 0 }),
  ];
  expect(lines.map((one) => quotedPriceText(one))).toEqual(['--', '0%', 'pass', '0%']);
  expect(lines.map(isOrderable)).toEqual([false, true, false, false]);
});

// 16:00 at +0000 on the 16th is already midnight of the 17th in China, so cutting the day out of
// the text would give the wrong date. Text that is no date yields an empty day but is still shown
// as sent.
it.each([
  ['2027-01-17', '2027-01-17', '2027-01-17'],
  ['2027-01-16T16:00:00.000+0000', '2027-01-17', '2027-01-17'],
  ['20270117', '2027-01-17', '2027-01-17'],
  [20270117, '2027-01-17', '2027-01-17'],
  ['待定', '', '待定'],
  [null, '', '--'],
])('the date %s is the day "%s" and reads %s', (sent, day, text) => {
  expect([dayOf(sent), dateText(sent)]).toEqual([day, text]);
});

// Rounding to 8 decimals removes the float noise of 7.000000000000001 but keeps 0.00000012, which
// has exactly 8 and must not turn into exponent notation. '0E-8' is a zero: a valid ratio, but no
// premium in an order's record.
it.each([
  [7.000000000000001, '7%', '7%'],
  ['1E+1', '10%', '10%'],
  [0.00000012, '0.00000012%', '0.00000012%'],
  ['0E-8', '0%', '--'],
  [undefined, '--', '--'],
])('the percentage %s reads %s, and %s as the premium of an order', (sent, text, premium) => {
  expect([ratioText(sent), premiumText({ premium: sent as number })]).toEqual([text, premium]);
});

// 0, '0', an empty text and null all count as no id, so the key falls back to the order's number.
it("distinguishes events of one order by the record's own id, if there is one", () => {
  const ids = [7, 'a7', 0, '0', '', null] as string[];
  expect(ids.map((id) => keyOf({ id, orderId: 'O1' }))).toEqual([7, 'a7', 'O1', 'O1', 'O1', 'O1']);
});

// B's 02:00 at +0000 is 10:00 in China, later than A's 09:31, so B comes first. A's two lines form
// one enquiry, which is PARTIAL because only one of them is ordered. The line without an order
// number joins no group.
it('groups lines by enquiry, newest first, with the status of each', () => {
  const enquiries = groupEnquiries([
    line({ orderId: 'A', createdAt: '2026-03-18 09:31:00', enquiryOrderStatus: 'REPLIED' }),
    line({ orderId: 'B', orderCreatedAt: '2026-03-18T02:00:00.000+0000', enquiryOrderStatus: 'CANCELLED' }),
    line({ orderId: 'A', createdAt: '2026-03-18 09:31:00', enquiryOrderStatus: 'ORDERED' }),
    line({ orderId: '', enquiryOrderStatus: 'ORDERED' }),
  ]);
  expect(enquiries.map(({ orderId, lines }) => [orderId, lines.length, overallState(lines)])).toEqual([
    ['B', 1, 'CANCELLED'],
    ['A', 2, 'PARTIAL'],
  ]);
});

// Sizes come as text or as numbers and must be added, not joined: '100' and 50.5 make '150.5'. A
// null list counts as nothing ordered.
it('adds up what was ordered on a quote', () => {
  expect(orderedSize(line({ orderDTOS: [{ orderNotional: '100' }, { orderNotional: 50.5 }] }))).toBe('150.5');
  expect(orderedSize({ orderDTOS: null } as never)).toBe('0');
});

// AUDIT_REJECT alone is enough for a confirmation. When both kinds are allowed, the modification
// wins because `auditOf` tests it first. An order without an audit also gets the label 审核, so the
// label doesn't show that there is something to answer.
it.each([
  [['VIEW'], undefined, '审核'],
  [['AUDIT_REJECT'], 'confirmation', '确认'],
  [['AUDIT_PASS', 'MODIFICATION_AUDIT'], 'modification', '审核'],
])('an order that allows %j is answered by %s, called %s', (events, audit, label) => {
  const order = { nextOperations: events.map((eventType) => ({ eventType })) } as BrokerOrder;
  expect([auditOf(order), auditLabel(order)]).toEqual([audit, label]);
});

// Both orders have the same state; only the opening one has its text replaced, while the other
// keeps the one from the config.
it('shows an executed order as entered or exited', () => {
  const text = (brokerOrderType: string) => orderState({ currentState: 'EXITED', brokerOrderType } as BrokerOrder).text;
  expect([text('OPEN'), text('UNWIND')]).toEqual(['已进场', '已出场']);
});

// The Hong Kong rows hold only while `HKCanClosePosition` is false. Either the suffix of the
// instrument or its exchange is enough for the refusal, and a position without products is not
// refused.
it.each<[Partial<OptionTrade>, string | undefined]>([
  [{ contractStatus: 'CLOSE' }, '该合约已了结'],
  [{ products: [{ instrumentId: '39001.HK' }] }, '港股标的暂不支持平仓'],
  [{ products: [{ instrumentId: '39001', exchange: 'HKEX' }] }, '港股标的暂不支持平仓'],
  [{ products: [{ instrumentId: '609001.SH' }] }, undefined],
  [{}, undefined],
])('closing %j: %s', (fields, refusal) => {
  // The spread comes last, so a case's own `contractStatus` replaces LIVE.
  expect(closeRefusal({ contractStatus: 'LIVE', ...fields } as OptionTrade)).toBe(refusal);
});

// Plain numbers would add 0.1 and 0.2 to 0.30000000000000004. One missing part leaves the other as
// the profit; with both missing the result is null, which `?.` turns into undefined here.
it.each([
  [0.1, 0.2, '0.3'],
  [-3, null, '-3'],
  [null, undefined, undefined],
])('a profit of %s to come and %s booked: %s', (estimatedNetProfit, settledNetProfit, sum) => {
  expect(netProfitOf({ estimatedNetProfit, settledNetProfit } as OptionTrade)?.toFixed()).toBe(sum);
});

// The shown sums are 50, 40 and -5. Sorting by the raw estimate would put "both" with its 10 ahead
// of "booked", which has none. The position without any profit comes last.
it('sorts positions by the profit shown, which is a sum', () => {
  const positions = [
    { id: 'none', estimatedNetProfit: null, settledNetProfit: null },
    { id: 'booked', estimatedNetProfit: null, settledNetProfit: 50 },
    { id: 'both', estimatedNetProfit: 10, settledNetProfit: 30 },
    { id: 'loss', estimatedNetProfit: -5 },
  ] as OptionTrade[];
  const sorted = sortPositions(positions, { key: 'estimatedNetProfit', value: 'desc' });
  expect(sorted.map(({ id }) => id)).toEqual(['booked', 'both', 'loss', 'none']);
});

// The line's premium is 5 throughout, so a 5 in the result comes from the line and a 6 from the
// quote. A product with another figure counts as withdrawn when that figure is missing or 0, even
// if `quotedPrice` is 6. A snowball's 0 stands only with a size above it.
it.each<[Partial<BrokerQuote>, number | null]>([
  [{ productType: 'VANILLA', quotedPrice: 6 }, 6], // the broker has changed the quote since
  [{ productType: 'AIRBAG_CAP_PRICE_INQUIRY', quotedPrice: 6, capPrice: 112 }, 5],
  [{ productType: 'VANILLA' }, null], // withdrawn
  [{ productType: 'VANILLA', quotedPrice: 0 }, null],
  [{ productType: 'AIRBAG_CAP_PRICE_INQUIRY', quotedPrice: 6 }, null],
  [{ productType: 'AIRBAG_CAP_PRICE_INQUIRY', quotedPrice: 6, capPrice: 0 }, null],
  [{ productType: 'SNOW_BALL', quotedPrice: 0, quotedNotional: 500 }, 0],
  [{ productType: 'SNOW_BALL', quotedPrice: 0, quotedNotional: 0 }, null],
])('the premium of %j, listed at 5%%', (quote, percent) => {
  expect(premiumPercent(quote as BrokerQuote, { quotedPrice: 5 })).toBe(percent);
});

// The 112 is a cap price in the premium's place, so the quote's 5 is used, and without a quote
// undefined rather than 112. In the third row the order has no product type, and the quote's
// decides.
it.each<[Partial<BrokerOrder>, Partial<BrokerQuote> | undefined, number | undefined]>([
  [{ productType: 'VANILLA', premium: 6 }, { quotedPrice: 7 }, 6],
  [{ productType: 'AIRBAG_CAP_PRICE_INQUIRY', premium: 112 }, { quotedPrice: 5, capPrice: 112 }, 5],
  [{ premium: 82.5 }, { productType: 'AIRBAG_PARTICIPATION_RATE_BEFORE_KNOCK', quotedPrice: 5 }, 5],
  [{ productType: 'AIRBAG_CAP_PRICE_INQUIRY', premium: 112 }, undefined, undefined],
])('the premium of the order %j on the quote %j: %s', (order, quote, percent) => {
  expect(orderedPercent(order as BrokerOrder, quote as BrokerQuote | undefined)).toBe(percent);
});
