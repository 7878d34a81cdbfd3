/*
 * Offers the saved logins of one type in a login field and hands over the chosen one after a
 * biometric check. The history is read after mounting and again when the type changes; until an
 * entry turns up, nothing is rendered.
 */
import { useEffect, useState } from 'react';
import { Toast } from '@/components/Toast';
import { authenticateWithBiometric, getBiometricAuthToastMessage } from '@/services/credentials/biometricCheck';
import { getEmailLoginHistory, getPhoneLoginHistory, type LoginHistoryEntry } from '@/services/credentials/savedLogins';
import { LoginHistoryKey } from './LoginHistoryKey';

interface SavedLoginKeyProps {
  type: 'phone' | 'email';
  /** Called after the user has authenticated. */
  onPick: (entry: LoginHistoryEntry) => void;
}

/** A button in a login field that fills in a saved login. Shown only when there is one. */
export function SavedLoginKey({ type, onPick }: SavedLoginKeyProps) {
  const hasSavedLogins = useHasSavedLogins(type);
  if (!hasSavedLogins) return null;

  const pick = async (entry: LoginHistoryEntry) => {
    const result = await authenticateWithBiometric();
    // Without success onPick isn't called, so the form keeps what was typed.
    if (!result.success) {
      Toast.info(getBiometricAuthToastMessage(result.errorCode));
      return;
    }
    onPick(entry);
    Toast.info('登录信息已填充');
  };
  return <LoginHistoryKey type={type} onSelect={(entry) => void pick(entry)} />;
}

function useHasSavedLogins(type: 'phone' | 'email'): boolean {
  const [hasSavedLogins, setHasSavedLogins] = useState(false);
  // The state starts as false, so the button is absent from the first render and appears once the
  // history has been read.
  useEffect(() => {
    const get = type === 'phone' ? getPhoneLoginHistory : getEmailLoginHistory;
    void get().then((entries) => setHasSavedLogins(entries.length > 0));
  }, [type]);
  return hasSavedLogins;
}
