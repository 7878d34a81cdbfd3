/*
 * Pins down the request bodies for opening on a quote, closing a position and changing an order.
 * The tests share one account, two forms and one quote, and vary them by spreading. Most compare
 * the whole body, so a field that is lost, renamed or added with a value fails here.
 */
import type { BrokerOrder, BrokerQuote, OptionTrade } from '@/services/http/api/options';
import { changeBody, closingBody, openingBody } from './orderBodies';

const account = { partyId: 'T1', partyName: 'trs800101' };
const form = { size: '60', way: 'LIMITED_ORDER' as const, limitPrice: '23.50', minutes: '' };
/**
 * The limit price is cleared, as `withWay` does when the type changes.
 */
const twap = { ...form, way: 'TWAP' as const, limitPrice: '', minutes: '30' };

/**
 * Has no `margin`, so the body must carry null and the text "null%", while the coupon of 1.5
 * becomes "1.5%".
 */
const quote: BrokerQuote = {
  quoteId: 'Q1',
  version: 2,
  subEnquiryId: 'S1',
  quotePartyName: '示例证券',
  quotedTradingDeskId: 'DESK',
  instrumentName: '示例控股',
  instrumentCode: '609001.SH',
  strategyName: '100C',
  strategyId: 'STR',
  termWithType: '3M',
  effectiveDate: '2026-03-18',
  expiryDate: '2026-06-18',
  quotedPrice: 6.5,
  quotedNotional: 200,
  coupon: 1.5,
  productType: 'VANILLA',
};

it('an order on a quote', () => {
  // The quoted 200 goes into `maxNotional`; the ordered 60 appears only in `partyAList`.
  expect(openingBody({ quote, line: { nodeTag: 'NODE' }, form, account })).toEqual({
    quoteId: 'Q1',
    version: 2,
    subEnquiryId: 'S1',
    partyB: 'DESK',
    partyBName: '示例证券',
    partyBTradingDeskId: 'DESK',
    instrumentName: '示例控股',
    instrumentCode: '609001.SH',
    instrumentFormat: '示例控股 609001.SH',
    strategyName: '100C',
    strategyId: 'STR',
    effectiveDate: '2026-03-18',
    expiryDate: '2026-06-18',
    termWithUnit: '3M',
    termWithUnitShow: '3M',
    maxNotional: 200,
    maxNotionalFormat: '200万元',
    premium: 6.5,
    premiumFormat: '6.5%',
    margin: null,
    marginFormat: 'null%',
    coupon: 1.5,
    couponFormat: '1.5%',
    builtIn: true,
    productType: 'VANILLA',
    nodeTag: 'NODE',
    partyAList: [{ partyId: 'T1', partyName: 'trs800101', partyTradingDeskId: 'T1', orderNotional: '60' }],
    operator: 'T1',
    operatorName: 'trs800101',
    operatorTradingDeskId: 'T1',
    orderStrategy: 'LIMITED_ORDER',
    ceilingPrice: '23.50',
    twapAbsoluteMin: '',
  });
});

it('an order on a quote that is no premium, over a time', () => {
  // The quoted price of 6.5 is still there, so a premium of 112 proves that the cap price is taken
  // for this product type.
  const airbag = { ...quote, productType: 'AIRBAG_CAP_PRICE_INQUIRY', capPrice: 112 };
  const body = openingBody({ quote: airbag, line: {}, form: twap, account });
  expect(body).toMatchObject({
    premium: 112,
    premiumFormat: '112%',
    nodeTag: 'default-node-tag',
    twapAbsoluteMin: '30',
  });
  // `toMatchObject` ignores surplus fields, so the missing limit price needs its own check.
  expect(body).not.toHaveProperty('ceilingPrice');
});

it('an order that closes a part of a position', () => {
  // Its own `tradeNotional` of 5 differs from the closable size, which shows that the body takes
  // the latter.
  const position: OptionTrade = {
    id: '1',
    tradeId: 'TD1',
    contractStatus: 'LIVE',
    strategyName: '100C',
    productType: 'VANILLA',
    tradeNotional: 5,
    products: [{ instrumentId: '609001.SH', instrumentName: '示例控股' }],
  };
  // The two sizes differ in unit: 60 is in 万, that is 600,000 yuan, while 1,234,567 is in yuan.
  const body = {
    brokerOrderType: 'UNWIND',
    tradeId: 'TD1',
    maxNotional: '60',
    tradeNotional: 1_234_567,
    instrumentCode: '609001.SH',
    instrumentName: '示例控股',
    strategyName: '100C',
    productType: 'VANILLA',
    isAbsolute: false,
    operator: 'T1',
    partyAList: [{ partyId: 'T1', partyName: 'trs800101', partyTradingDeskId: 'T1' }],
  };
  const closing = { position, closable: 1_234_567, account };
  // Closing sends the limit price as the number 23.5, opening as the typed text "23.50".
  expect(closingBody({ ...closing, form })).toEqual({ ...body, orderStrategy: 'LIMITED_ORDER', ceilingPrice: 23.5 });
  expect(closingBody({ ...closing, form: twap })).toEqual({ ...body, orderStrategy: 'TWAP', twapAbsoluteMin: '30' });
});

it('the change of an order', () => {
  // The cast permits a record with only some of the fields. Its size of 100 and limit price of 20
  // are the old values.
  const order = {
    id: 'BO1',
    orderId: '1',
    partyBName: '示例证券',
    instrumentName: '示例控股',
    strategyName: '100C',
    termWithUnit: '3M',
    effectiveDate: '2026-03-18',
    expiryDate: '2026-06-18',
    premium: 6.5,
    orderNotional: 100,
    ceilingPrice: 20,
  } as BrokerOrder;
  // The size comes from the form, and the old limit price must not reach a TWAP order.
  expect(changeBody({ order, form: twap, account })).toEqual({
    id: 'BO1',
    partyAName: 'trs800101',
    partyBName: '示例证券',
    instrumentName: '示例控股',
    strategyName: '100C',
    termWithUnit: '3M',
    effectiveDate: '2026-03-18',
    expiryDate: '2026-06-18',
    premium: 6.5,
    orderNotional: '60',
    orderStrategy: 'TWAP',
    twapAbsoluteMin: '30',
    twapInfo: null,
    lockPeriod: 0,
    operator: 'T1',
    operatorName: 'trs800101',
    operatorTradingDeskId: 'T1',
  });
});
