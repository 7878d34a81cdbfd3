/*
 * Tests which option order forms are accepted, and how a form changes with its order type or is
 * filled from an existing order. The tables give what was typed and the first message expected,
 * undefined for a form that can be sent. Typed sizes and minimums are in 万, closable sizes and
 * buying power in yuan.
 */
import type { BrokerOrder } from '@/services/http/api/options';
import { checkClosing, checkOpening, emptyOptionForm, formOf, type OptionOrderForm, withWay } from './orderForm';
import { closingHint } from './sizes';

/**
 * A market order needs no price or minutes, so only its size or its cost can be refused.
 */
const market = (size: string): OptionOrderForm => ({ ...emptyOptionForm, size, way: 'MARKET_ORDER' });

describe('the size of an opening order, quoted for 200万', () => {
  // Zero is told as too small while there is a minimum, and as zero only without one.
  it.each([
    ['', 50, '请输入下单规模'],
    ['5e1', 50, '请输入正确的数字格式'],
    ['30', 50, '最小规模不能小于50万'],
    ['0', 50, '最小规模不能小于50万'],
    ['300', 50, '下单规模不能大于200万元'],
    ['50.5', 50, '下单规模不支持输入小数'],
    ['050', 50, '下单规模不支持输入小数'],
    ['200', 50, undefined],
    ['0', 0, '下单规模不能为0'],
    ['1', 0, undefined],
  ])('"%s" with a minimum of %s: %s', (size, minimum, refusal) => {
    // Even 200万 at 5% costs just 100,000 yuan, so the funds never decide here.
    expect(checkOpening(market(size), { minimum, maximum: 200, percent: 5, buyingPower: 1e9 })).toBe(refusal);
  });
});

describe('the size of a closing order, minimum 50万', () => {
  // A part must reach the minimum and also leave at least the minimum: of 1,000,000 yuan, 50万
  // leaves 50万 and passes, while 60万 leaves 40万 and fails. Closing the whole is exempt from the
  // minimum and may have decimals.
  it.each([
    ['100', 1_000_000, undefined],
    ['50', 1_000_000, undefined],
    ['60', 1_000_000, '平仓后剩余名义本金不足50万，无法下单'],
    ['30', 1_000_000, '最小规模不能小于50万'],
    ['120', 1_000_000, '平仓规模不能大于可平仓规模'],
    ['60.5', 2_000_000, '平仓规模不支持输入小数'],
    ['30', 300_000, undefined], // the whole of a small position
    ['20', 300_000, '最小规模不能小于50万'],
    ['123.4567', 1_234_567, undefined], // the whole of an odd one, which no integer could close
    ['123', 1_234_567, '平仓后剩余名义本金不足50万，无法下单'],
    ['0', 1_000_000, '平仓规模不能为0'],
  ])('"%s" of %s yuan: %s', (size, closable, refusal) => {
    expect(checkClosing(market(size), { minimum: 50, closable })).toBe(refusal);
  });

  it('shows below the field only messages about the minimum', () => {
    const hint = (size: string) => closingHint(size, { minimum: 50, closable: 1_000_000 });
    // "70.5" would leave 29.5万, and the hint tells that instead of the message about decimals.
    expect(['', '0', '5.', '70.5', '30', '100'].map(hint)).toEqual([
      undefined,
      undefined,
      undefined,
      '平仓后剩余名义本金不足50万，无法下单',
      '最小规模不能小于50万',
      undefined,
    ]);
  });
});

// "12." isn't a complete number. "0.0" is one but equals zero, and its message differs from that
// for a plain "0". A limit of 1440 minutes is inclusive.
it.each<[Partial<OptionOrderForm>, string | undefined]>([
  [{ way: null }, '请选择进场方式'],
  [{ way: 'LIMITED_ORDER' }, '请输入限制价格'],
  [{ way: 'LIMITED_ORDER', limitPrice: '0' }, '限制价格不能为0'],
  [{ way: 'LIMITED_ORDER', limitPrice: '12.' }, '请填写正确的数字格式'],
  [{ way: 'LIMITED_ORDER', limitPrice: '123456789' }, '整数限制8位，小数限制6位'],
  [{ way: 'LIMITED_ORDER', limitPrice: '12.5' }, undefined],
  [{ way: 'TWAP' }, '请输入TWAP相对时间'],
  [{ way: 'TWAP', minutes: '0.0' }, 'TWAP相对时间必须大于0'],
  [{ way: 'TWAP', minutes: '1441' }, 'TWAP相对时间不能超过1440分钟'],
  [{ way: 'TWAP', minutes: '1440' }, undefined],
  [{ way: 'VWAP' }, undefined], // a changed order keeps its own order type
])('the way into the market %j: %s', (way, refusal) => {
  const terms = { minimum: 50, maximum: 200, percent: 5, buyingPower: 1e9 };
  expect(checkOpening({ ...market('100'), ...way }, terms)).toBe(refusal);
});

it('accepts an order that costs exactly what the account has', () => {
  const terms = { minimum: 50, maximum: 200, percent: 1.1 }; // floating point would give a slightly higher fee
  // 110万 at 1.1% costs 12,100 yuan: exactly that much is enough, and 0.01 yuan less is refused.
  expect(checkOpening(market('110'), { ...terms, buyingPower: 12_100 })).toBeUndefined();
  expect(checkOpening(market('110'), { ...terms, buyingPower: 12_099.99 })).toBe('可用资金不足，无法下单');
});

it('clears the fields of the old order type when the type changes', () => {
  const limited = { ...emptyOptionForm, way: 'LIMITED_ORDER' as const, limitPrice: '12.5' };
  expect(withWay(limited, 'LIMITED_ORDER').limitPrice).toBe('12.5');
  // Going to TWAP and back shows that the price is dropped, not just hidden.
  expect(withWay(withWay(limited, 'TWAP'), 'LIMITED_ORDER').limitPrice).toBe('');
});

it.each([
  [68.5, null, '68.5'],
  [0, '0.00', ''],
])(
  'fills the form from an order with the limit price %s and %s minutes',
  (ceilingPrice, twapAbsoluteMin, limitPrice) => {
    // "100.00" must lose its zeros, and a price of 0 or minutes of "0.00" must give an empty
    // field.
    const order = { orderNotional: '100.00', orderStrategy: 'MARKET_ORDER', ceilingPrice, twapAbsoluteMin };
    expect(formOf(order as object as BrokerOrder)).toEqual({
      size: '100',
      way: 'MARKET_ORDER',
      limitPrice,
      minutes: '',
    });
  },
);
