import type { BrokerOrder, OptionOrderStrategy } from '@/services/http/api/options';
import { readDecimal } from '@/utils/number';
import { expectedFee } from './premium';
import { checkClosingSize, checkOpeningSize, readTyped } from './sizes';

/** The values of an option order form, as typed; '' for none. */
export interface OptionOrderForm {
  /** In 万. */
  size: string;
  /** The order type. An existing order may have one that the forms don't offer. */
  way: OptionOrderStrategy | null;
  /** For a limit order. */
  limitPrice: string;
  /** For a TWAP order. */
  minutes: string;
}

export const emptyOptionForm: OptionOrderForm = { size: '', way: null, limitPrice: '', minutes: '' };

/**
 * The form values of an existing order, without trailing zeros: the server also sends "100.00", which the form doesn't
 * accept.
 */
export const formOf = ({
  orderNotional,
  orderStrategy,
  ceilingPrice,
  twapAbsoluteMin,
}: BrokerOrder): OptionOrderForm => ({
  size: typedText(orderNotional),
  way: orderStrategy ?? null,
  limitPrice: typedText(ceilingPrice),
  minutes: typedText(twapAbsoluteMin),
});
/** The server may send 0 for what an order doesn't have, such as the limit price of a market order. */
function typedText(value: unknown): string {
  const number = readDecimal(value);
  return number && !number.isZero() ? number.toFixed() : '';
}

/** The order types that the forms offer. */
export const OFFERED_WAYS = ['LIMITED_ORDER', 'MARKET_ORDER', 'TWAP'] as const satisfies OptionOrderStrategy[];

/** Changes the order type and clears the fields that only the old one needs. */
export const withWay = (form: OptionOrderForm, way: OptionOrderStrategy): OptionOrderForm => ({
  ...form,
  way,
  limitPrice: way === 'LIMITED_ORDER' ? form.limitPrice : '',
  minutes: way === 'TWAP' ? form.minutes : '',
});

/** Limits are missing until they are up to date: then only what is wrong without them is told. */
interface OpeningTerms {
  /** In 万. */
  minimum: number;
  /** In 万: the size that the broker has quoted. */
  maximum?: number;
  /** The premium. */
  percent: number | null | undefined;
  /** In yuan. */
  buyingPower?: number;
}

/**
 * The first validation message for an order that opens a position, or for its change; undefined when it can be sent.
 */
export function checkOpening(form: OptionOrderForm, terms: OpeningTerms): string | undefined {
  if (!form.size) return '请输入下单规模';
  const refusal = checkOpeningSize(form.size, terms) ?? checkWay(form, 1440);
  if (refusal) return refusal;
  const { buyingPower = Number.POSITIVE_INFINITY } = terms;
  return expectedFee(form.size, terms.percent).gt(buyingPower) ? '可用资金不足，无法下单' : undefined;
}

interface ClosingTerms {
  /** In 万. */
  minimum: number;
  /** In yuan. */
  closable?: number;
  /** For the change of an order. */
  longestMinutes?: number;
}

/** The same for an order that closes a position. It costs no premium. */
export const checkClosing = (form: OptionOrderForm, terms: ClosingTerms): string | undefined =>
  form.size ? (checkClosingSize(form.size, terms) ?? checkWay(form, terms.longestMinutes)) : '请输入平仓规模';

function checkWay({ way, limitPrice, minutes }: OptionOrderForm, longestMinutes = Number.POSITIVE_INFINITY) {
  if (!way) return '请选择进场方式';
  if (way === 'LIMITED_ORDER') return limitPrice ? checkFigure(limitPrice, '限制价格') : '请输入限制价格';
  if (way !== 'TWAP') return undefined;
  if (!minutes) return '请输入TWAP相对时间';
  const refusal = checkFigure(minutes, 'TWAP相对时间');
  if (refusal) return refusal;
  return Number(minutes) > longestMinutes ? `TWAP相对时间不能超过${longestMinutes}分钟` : undefined;
}

function checkFigure(text: string, label: string): string | undefined {
  const figure = readTyped(text);
  if (!figure) return '请填写正确的数字格式';
  if (figure.lt(0)) return `${label}不能小于0`;
  if (figure.isZero()) return text === '0' ? `${label}不能为0` : `${label}必须大于0`;
  return /^\d{1,8}(\.\d{1,6})?$/.test(text) ? undefined : '整数限制8位，小数限制6位';
}
