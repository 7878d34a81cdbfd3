/*
 * Takes customers' requests about their trade accounts, such as renewal, termination and limit
 * changes, and lists the past ones. The request routes and the pre-check turn the loose body into
 * a typed operation with the same reader, so both refuse the same malformed input. The operation
 * then goes to the shared store behind `contractOperationsOf`, together with the account found
 * through `ownParty`. The record routes read from that store.
 */
import type { Currency } from '@/config/currencies';
import { readDecimal } from '@/utils/number';
import { positive } from '../money/decimal';
import { contentPage } from '../page';
import { MANAGER_V1 } from '../paths';
import { refuse } from '../refusal';
import { type Area, type Call, post, type RouteOptions } from '../route';
import { contractOperationsOf, type Operation, type OperationType } from '../trading/contractOperations';
import { tradeAccountsOf } from '../trading/tradeAccounts';

const BASE = `${MANAGER_V1}/operation`;

interface OperationBody {
  partyId: string;
  currency?: Currency;
  applyAmount?: unknown;
  businessType?: string;
  renewPeriod?: string;
  limit?: unknown;
  instrumentId?: string;
  ignoreWarning?: boolean;
}

/**
 * Picks the fields that belong to the operation type and validates them; other fields of the body
 * are dropped.
 */
function readOperation(operationType: OperationType, body: OperationBody): Operation {
  const { currency = 'CNY', renewPeriod = '', instrumentId = '' } = body;
  switch (operationType) {
    case 'RENEW':
      return { operationType, renewPeriod };
    case 'TERMINATE':
      return { operationType };
    case 'CREDIT_LIMIT_ADJUST': {
      const applyAmount = readDecimal(body.applyAmount); // a negative amount lowers the limit
      // An unreadable amount and zero are both refused, while -50,000 passes as a request to lower
      // the limit.
      if (!applyAmount || applyAmount.isZero()) refuse(400, '请输入申请金额');
      return { operationType, currency, applyAmount };
    }
    case 'OPTION_CREDIT_LIMIT_ADJUST':
      return { operationType, applyAmount: positive(body.applyAmount, '申请额度') };
    case 'SINGLE_INSTRUMENT_LIMIT':
      // Takes the currency straight from the body, so a missing one stays undefined here instead
      // of becoming 'CNY'.
      return { operationType, limit: positive(body.limit, '期望额度'), instrumentId, currency: body.currency };
    default:
      // Can be reached at run time, because the pre-check route takes the type from the client.
      return refuse(400, '不支持的申请类型');
  }
}

const accountOf = ({ context, user, body }: Call<OperationBody>) =>
  tradeAccountsOf(context).of(context.directory.ownParty(user, body.partyId));

/**
 * Builds one request route. The type is either fixed or worked out from the body, as for the
 * credit limit, where `businessType` chooses between two operations.
 */
const apply = (
  action: string,
  type: OperationType | ((body: OperationBody) => OperationType),
  options?: RouteOptions<OperationBody>,
) =>
  post<OperationBody>(
    'capital',
    `${BASE}/${action}`,
    (call) => {
      const { context, body, query } = call;
      // Read before the store is called, so a malformed body is refused without leaving a request.
      const operation = readOperation(typeof type === 'function' ? type(body) : type, body);
      // Three operations carry the customer's consent in the query, the fourth in the body.
      const ignoreWarning = query.ignoreWarning === 'true' || body.ignoreWarning === true;
      contractOperationsOf(context).request(accountOf(call), operation, { ignoreWarning });
    },
    options,
  );

const records = (path: string, types: OperationType[]) =>
  post<{ partyIds: string[]; page: number; pageSize: number; operationTypes?: OperationType[] }>(
    'capital',
    `${BASE}/list/${path}`,
    ({ context, user, body }) => {
      // Each id is resolved for the signed-in user before the search, so the store gets ids that
      // went through `ownParty`.
      const partyIds = body.partyIds.map((id) => context.directory.ownParty(user, id).partyId);
      // The client's filter can narrow the route's own types but not widen them. A missing or
      // empty filter keeps them all, and asking the renewal route for 'TERMINATE' leaves no type.
      const wanted = types.filter((type) => !body.operationTypes?.length || body.operationTypes.includes(type));
      return contentPage(contractOperationsOf(context).find(partyIds, wanted), body);
    },
  );

export const operations: Area = {
  routes: [
    post<OperationBody & { operationType: OperationType }>('capital', `${BASE}/preCheck`, (call) =>
      contractOperationsOf(call.context).check(accountOf(call), readOperation(call.body.operationType, call.body)),
    ),
    apply('renew', 'RENEW'),
    apply('terminate', 'TERMINATE', { secondFactor: 'code' }),
    apply('adjustCreditLimit', ({ businessType }) =>
      businessType === 'OPTION' ? 'OPTION_CREDIT_LIMIT_ADJUST' : 'CREDIT_LIMIT_ADJUST',
    ),
    apply('singleInstrumentLimit', 'SINGLE_INSTRUMENT_LIMIT'),
    records('renewalRecord', ['RENEW']),
    records('terminationRecord', ['TERMINATE']),
    records('creditLimitAdjustmentRecord', ['CREDIT_LIMIT_ADJUST', 'OPTION_CREDIT_LIMIT_ADJUST']),
    records('singleInstrumentLimitRecord', ['SINGLE_INSTRUMENT_LIMIT']),
  ],
};
