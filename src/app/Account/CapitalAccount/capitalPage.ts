import type { CapitalApprovalStatus } from '@/services/http/api/accounts';

/** What is known of the customer's capital account. */
interface CapitalState {
  /** The status kept or loaded last. */
  status: CapitalApprovalStatus | undefined;
  /** How the newest request for the status has ended. */
  answer: 'pending' | 'given' | 'failed';
  hasPassword: boolean;
  /** The server has been asked for the trade password. */
  isPasswordChecked: boolean;
}

/** What the capital page shows. */
export type CapitalPage = 'loading' | 'failed' | 'opening' | 'password' | 'home';

export function capitalPageOf({ status, answer, hasPassword, isPasswordChecked }: CapitalState): CapitalPage {
  if (status === 'PASSED') {
    if (hasPassword) return 'home';
    return isPasswordChecked ? 'password' : 'loading';
  }
  if (status === 'NOT_OPENED') return 'opening';
  // An application may have been decided since: its last known state is no reason to send the customer anywhere.
  if (answer === 'pending') return 'loading';
  return status === undefined && answer === 'failed' ? 'failed' : 'opening';
}
