/*
 * Holds the banks, the accounts that receive deposits, and the bank cards registered by each
 * party. Cards get in through `insert`, called by the seeding constructor and by `add` after its
 * checks; `change` then edits the stored object. Lists from `of` contain the stored cards
 * themselves, so a later change shows up in them.
 */
import type { Currency } from '@/config/currencies';
import type { Bank, BankAccountRecord, NewBankAccountBody, ReceivingAccount } from '@/services/http/api/bankCards';
import type { Id } from '@/utils/id';
import { areaState, type Context } from '../context';
import type { Party } from '../directory';
import { refuse } from '../refusal';
import { CURRENCIES } from './rates';

const bank = (strBankCode: string, bankEnName: string, bankSimplifiedName: string, bankTraditionalName: string) =>
  ({ strBankCode, bankEnName, bankSimplifiedName, bankTraditionalName }) satisfies Bank;

/**
 * The order matters: seeded cards pick a bank by index, and the currency in row n takes the banks
 * at n to n + 2. So row 1 gets the codes 902, 903 and 904.
 */
export const BANKS = [
  bank('901', 'Jianglan Bank', '江澜银行', '江瀾銀行'),
  bank('902', 'Hengtai Bank', '珩泰银行', '珩泰銀行'),
  bank('903', 'Qiaohai Bank', '峤海银行', '嶠海銀行'),
  bank('904', 'Qiyu Bank (Hong Kong)', '启屿银行（香港）', '啟嶼銀行（香港）'),
  bank('905', 'Lanting Bank (Hong Kong)', '澜汀银行（香港）', '瀾汀銀行（香港）'),
  bank('906', 'Pineward Bank', '派恩沃银行', '派恩沃銀行'),
];

/** The broker's accounts: three for each currency, at three of the banks. */
export const RECEIVING_ACCOUNTS = CURRENCIES.flatMap((currency, row) =>
  BANKS.slice(row, row + 3).map((receivingBank, column) => ({
    currency,
    account: {
      beneficiaryAccount: `8800${row + 1}${column + 1}0026${row}${column}`,
      beneficiaryName: '沐川证券（国际）有限公司',
      beneficiaryBankShortName: `${receivingBank.bankSimplifiedName}（${currency}）`,
      beneficiaryBankName: receivingBank.bankSimplifiedName,
      beneficiaryBankCode: receivingBank.strBankCode,
      beneficiaryBankSWIFT: `${receivingBank.bankEnName.slice(0, 4).toUpperCase()}HKXX`,
      beneficiaryCountry: '中国香港',
      beneficiaryBankCountry: '中国香港',
      beneficiaryOpeningBankAddress: `香港中环海澜道${10 + row * 3 + column}号`,
    } satisfies ReceivingAccount,
  })),
);

type Card = BankAccountRecord & { availableCurrency: Currency[] };

/** The bank cards that customers have registered. */
class BankCards {
  private readonly cards = new Map<string, Card[]>();
  /**
   * Counts the cards of all parties together, so ids such as `BA5` are unique across them.
   */
  private count = 0;

  /**
   * Seeds cards for party `P1` alone. The third, `BA3`, is disabled, and `Deposits` refuses such a
   * card.
   */
  constructor(context: Context) {
    const owner = context.directory.parties.find(({ partyId }) => partyId === 'P1');
    if (!owner) return;
    const bankAccountName = context.directory.userOf(owner).name;
    const seed = (bankIndex: number, bankAccount: string, availableCurrency: Currency[], enabled: boolean) =>
      this.insert(owner, BANKS[bankIndex], { bankAccount, bankAccountName, availableCurrency, enabled });
    seed(0, '6290010000012345678', ['CNY'], true);
    seed(3, '904288001234', ['HKD', 'CNY'], true);
    seed(5, '906700045678', ['USD'], false);
    seed(4, '905511002233', ['HKD'], true);
  }

  of = ({ partyId }: Party) => this.cards.get(partyId) ?? [];

  /**
   * `currencies` is stored as `availableCurrency`, and `partyId` is taken out so that it doesn't
   * end up in the card. The test for duplicates covers this party's cards alone. No bank is
   * passed, so its name and code stay empty unless the body brings them.
   */
  add(party: Party, { currencies, partyId: _partyId, ...card }: NewBankAccountBody) {
    if (!/^\d{6,30}$/.test(card.bankAccount)) refuse(400, '银行卡号格式错误');
    if (this.of(party).some(({ bankAccount }) => bankAccount === card.bankAccount)) refuse(400, '该银行卡已添加');
    this.insert(party, undefined, { ...card, availableCurrency: currencies });
  }

  change(party: Party, bankAccountId: Id, change: Partial<Pick<Card, 'enabled' | 'availableCurrency'>>) {
    const card = this.of(party).find((one) => one.bankAccountId === bankAccountId) ?? refuse(400, '银行卡不存在');
    return Object.assign(card, change);
  }

  private insert(
    party: Party,
    atBank: Bank | undefined,
    card: Omit<Card, 'bankAccountId' | 'bankName' | 'bankCode'> & Partial<Card>,
  ) {
    // The card is spread last, so its own members win over these defaults.
    const added: Card = {
      bankAccountId: `BA${++this.count}`,
      bankName: atBank?.bankSimplifiedName ?? '',
      bankCode: atBank?.strBankCode ?? '',
      swiftCode: '',
      bankAccountLocation: '中国',
      credentialAttachmentId: '',
      credentialAttachmentName: '',
      ...card,
    };
    // Stores a new array, which also covers a first card, where `of` returns an empty list that
    // isn't in the map.
    this.cards.set(party.partyId, [...this.of(party), added]);
  }
}

export const bankCardsOf = areaState((context) => new BankCards(context));
