import type { CapitalApprovalStatus } from '@/services/http/api/accounts';

/** What is known of the customer's capital account. */
interface CapitalState {
  /** The latest status, which may be cached. */
  status: CapitalApprovalStatus | undefined;
  /** The state of the latest status request. */
  answer: 'pending' | 'given' | 'failed';
  hasPassword: boolean;
  /** The server has answered whether there is a trade password. */
  isPasswordChecked: boolean;
}

/** What the capital page renders. */
export type CapitalPage = 'loading' | 'failed' | 'opening' | 'password' | 'home';

export function capitalPageOf({ status, answer, hasPassword, isPasswordChecked }: CapitalState): CapitalPage {
  if (status === 'PASSED') {
    if (hasPassword) return 'home';
    return isPasswordChecked ? 'password' : 'loading';
  }
  if (status === 'NOT_OPENED') return 'opening';
  // The cached status of an application may be outdated, so wait for the response.
  if (answer === 'pending') return 'loading';
  return status === undefined && answer === 'failed' ? 'failed' : 'opening';
}
