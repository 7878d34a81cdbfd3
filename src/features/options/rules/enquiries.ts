import type { EnquirySubOrder } from '@/stores/account';
import { recordTime } from '@/utils/chinaTime';
import { type Id, idText } from '@/utils/id';
import { formatThousandSeparator, preciseAdditionWithBigNumber, readDecimal } from '@/utils/number';
import { hasPrice, type PricedLine, ratioText } from './premium';

/** Whether the customer can place an order on this quote. */
export const isOrderable = (line: PricedLine): boolean => line.enquiryOrderStatus === 'REPLIED' && hasPrice(line);

/** "pass": the broker has answered and offers no price. */
export function quotedPriceText(line: PricedLine, unanswered = '--'): string {
  if (hasPrice(line)) return ratioText(line.quotedPrice);
  return line.enquiryOrderStatus === 'CREATED' ? unanswered : 'pass';
}

/** Sizes of enquiries, quotes and orders come in 万. */
export const wanText = (size: unknown, missing = '--'): string => {
  const number = readDecimal(size);
  return number ? `${formatThousandSeparator(number)}万` : missing;
};

/** The total size ordered on a quote so far. */
export const orderedSize = ({ orderDTOS }: EnquirySubOrder): string =>
  preciseAdditionWithBigNumber(...(orderDTOS ?? []).map(({ orderNotional }) => orderNotional));

/** An enquiry: all prices requested for one underlying at once. Each line has the underlying and the requested size. */
export interface Enquiry {
  orderId: Id;
  /** China time. */
  createdAt: string;
  first: EnquirySubOrder;
  lines: EnquirySubOrder[];
}

/** Groups lines by enquiry, newest first. */
export function groupEnquiries(lines: readonly EnquirySubOrder[]): Enquiry[] {
  const found = new Map<string, Enquiry>();
  for (const line of lines) {
    const known = found.get(idText(line.orderId));
    if (known) known.lines.push(line);
    else if (line.orderId) {
      const createdAt = recordTime(line.createdAt || line.orderCreatedAt);
      found.set(idText(line.orderId), { orderId: line.orderId, createdAt, first: line, lines: [line] });
    }
  }
  return [...found.values()].sort((one, other) => other.createdAt.localeCompare(one.createdAt));
}

/** The status of the whole enquiry; "PARTIAL" when its lines differ. */
export function overallState(lines: readonly PricedLine[]): string {
  const [first = 'CREATED', ...others] = new Set(lines.map(({ enquiryOrderStatus }) => enquiryOrderStatus));
  return others.length === 0 ? first : 'PARTIAL';
}
