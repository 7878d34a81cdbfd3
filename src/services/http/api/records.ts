import type { Currency } from '@/config/currencies';

/** Shapes that several areas of the catalogue share. */

/** Amounts arrive as numbers or as decimal texts; never compute with them as `number`. */
export type Amount = number | string;

export type AmountByCurrency = Partial<Record<Currency, Amount>>;

/** How the authentication service and the user management answer: a refusal comes with status 200 too. */
export interface ResultRecord {
  /** 0 or 200 = done, anything else = refused; some services send it as text. Read it with `verdictOf`. */
  errorCode?: number | string | null;
  /** The refusal's text for the user. */
  msg?: string | null;
}

/** A page of the gateway to the back office; pages count from 0. */
export interface BackOfficePage<Row> {
  page: Row[];
  totalCount: number;
}
export const EMPTY_PAGE: BackOfficePage<never> = { page: [], totalCount: 0 };

/** An answer of the option services: `error` holds a refusal, although the status says success. */
export interface OptionAnswer<Payload = unknown> {
  payLoad?: Payload;
  error?: string;
}
