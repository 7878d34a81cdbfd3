import type { CapitalApprovalStatus } from '@/services/http/api/accounts';
import type { LoadStatus } from '@/stores/realtime/reloads';

/** What is known of the customer's capital account. */
interface CapitalState {
  /** The latest status, which may be from the last run of the app. */
  status: CapitalApprovalStatus | undefined;
  hasPassword: boolean;
  /** The requests for the status, and for whether there is a trade password. */
  statusLoad: LoadStatus;
  passwordLoad: LoadStatus;
}

/** What the capital page renders. */
export type CapitalPage = 'loading' | 'failed' | 'opening' | 'password' | 'home';

export function capitalPageOf({ status, hasPassword, statusLoad, passwordLoad }: CapitalState): CapitalPage {
  if (status === 'NOT_OPENED') return 'opening';
  if (status === 'PASSED') {
    if (hasPassword) return 'home';
    return passwordLoad.isKnown ? 'password' : unknown(passwordLoad);
  }
  // The stored status of an application may be outdated, so wait for the response.
  const isWaiting = !statusLoad.isKnown && (status === undefined || statusLoad.state === 'loading');
  return isWaiting ? unknown(statusLoad) : 'opening';
}

const unknown = ({ state }: LoadStatus) => (state === 'failed' ? 'failed' : 'loading');
