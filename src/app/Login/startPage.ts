import { fetchEncryptionPubkey } from '@/services/http/encryption';
import { loginFlags } from '@/services/session';
import { useAppStore } from '@/stores/app';

/** Prepares a login. Call it whenever the login page gets the focus, even after returning from another page. */
export function startLoginPage(): void {
  void fetchEncryptionPubkey({ forceRefresh: true });
  loginFlags.reset();
  void useAppStore.getState().getSystemConfigHandle('always');
}
