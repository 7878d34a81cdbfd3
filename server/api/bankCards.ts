/*
 * Manages the bank cards of a customer's parties and serves a constant list of receiving accounts.
 * The card routes turn the party id from the body into a party through `ownParty` for the
 * signed-in user, then read or change the store behind `bankCardsOf`. The receiving accounts come
 * in two shapes: plain accounts filtered by currency, and dictionary entries with the account as
 * JSON text.
 */
import type { Currency } from '@/config/currencies';
import type { BankAccountRecord, NewBankAccountBody } from '@/services/http/api/bankCards';
import { APPROVED, messageFeeds } from '../messages';
import { BANKS, bankCardsOf, RECEIVING_ACCOUNTS } from '../money/bankCards';
import { BACK_OFFICE, MANAGER, MANAGER_V1 } from '../paths';
import { type Area, get, post } from '../route';

const CARDS = `${MANAGER}/reference-data/bank-account`;

/**
 * Builds the route for one action. Both actions share the same `change` call and differ in the
 * flag: 'enable' passes true, 'disable' passes false.
 */
const setEnabled = (action: 'enable' | 'disable') =>
  post<BankAccountRecord & { partyId: string }>('capital', `${CARDS}/${action}`, ({ context, user, body }) => {
    const party = context.directory.ownParty(user, body.partyId);
    bankCardsOf(context).change(party, body.bankAccountId, { enabled: action === 'enable' });
  });

export const bankCards: Area = {
  routes: [
    post('capital', `${MANAGER_V1}/bankInfo/list`, () => BANKS),
    post<{ id: string }>('capital', `${CARDS}/list`, ({ context, user, body }) =>
      bankCardsOf(context).of(context.directory.ownParty(user, body.id)),
    ),
    post<NewBankAccountBody>('capital', `${CARDS}/add`, ({ context, user, body }) => {
      const party = context.directory.ownParty(user, body.partyId);
      bankCardsOf(context).add(party, body);
      // Comes after `add`, so a card that makes `add` throw leaves no approval message behind.
      messageFeeds(context).add(user, APPROVED.bankCard);
      return bankCardsOf(context).of(party);
    }),
    setEnabled('enable'),
    setEnabled('disable'),
    post<{ partyId: string; bankAccountId: string; currencies: Currency[] }>(
      'capital',
      `${CARDS}/update`,
      ({ context, user, body }) => {
        const party = context.directory.ownParty(user, body.partyId);
        // The changed card is wrapped in an array of one, unlike the enable and disable routes,
        // which return nothing.
        return [bankCardsOf(context).change(party, body.bankAccountId, { availableCurrency: body.currencies })];
      },
    ),

    post<{ currencies?: Currency[] }>('capital', `${MANAGER}/bank-card/view/list`, ({ body }) =>
      RECEIVING_ACCOUNTS.filter(({ currency }) => !body.currencies || body.currencies.includes(currency)).map(
        ({ account }) => account,
      ),
    ),
    get('capital', `${BACK_OFFICE}/reference-data-service/dictionary/get-by-key`, ({ query }) => ({
      enums:
        query.dictKey === 'ourSideBeneficiaryBank'
          ? RECEIVING_ACCOUNTS.map(({ account }) => ({ enumKey: JSON.stringify(account) }))
          : [],
    })),
  ],
};
