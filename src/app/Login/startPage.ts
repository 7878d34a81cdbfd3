import { fetchEncryptionPubkey } from '@/services/http/encryption';
import { loginFlags } from '@/services/session';
import { useAppStore } from '@/stores/app';

/** Gets ready for a login whenever the login page comes on screen, also from a page that it has opened itself. */
export function startLoginPage(): void {
  void fetchEncryptionPubkey({ forceRefresh: true });
  loginFlags.reset();
  void useAppStore.getState().getSystemConfigHandle('always');
}
