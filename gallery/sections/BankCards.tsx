/*
 * Draws one bank card record in two layouts, and once more as a disabled card without currencies.
 */
import { BankCard } from '@/app/Account/money/bankCards/BankCard';
import { SingleCard } from '@/app/Account/money/bankCards/SingleCard';
import type { BankAccountRecord } from '@/services/http/api/bankCards';
import { Example, Examples } from '../Example';

/**
 * The disabled example spreads this record into a new object, so the other two keep their values.
 */
const card: BankAccountRecord = {
  bankAccountId: '1',
  bankAccount: '6222021234567890123',
  bankName: '启屿银行（香港）有限公司',
  bankCode: '904',
  bankAccountName: 'LYU MINGYUAN',
  availableCurrency: ['HKD', 'CNY', 'USD'],
  enabled: true,
};
/**
 * `as const` keeps `freshness` as the literal 'loaded' instead of a plain string.
 */
const shared = { partyId: '', freshness: 'loaded' } as const;

export const Section = () => (
  <Examples>
    <Example name="BankCard">
      <BankCard card={card} {...shared} />
    </Example>
    <Example name="SingleCard">
      <SingleCard card={card} {...shared} />
    </Example>
    <Example name="SingleCard, disabled">
      <SingleCard card={{ ...card, enabled: false, availableCurrency: [] }} {...shared} />
    </Example>
  </Examples>
);
