/*
 * Offers saved logins behind a key icon. A tap opens the selector, a chosen entry goes through the
 * biometric check, and only a success hands it to `onPick`. The parent does the actual filling in.
 */
import { useEffect, useState } from 'react';
import { Keyboard, Pressable } from 'react-native';
import { Icon } from '@/components/Icon';
import { Toast } from '@/components/Toast';
import { authenticateWithBiometric, getBiometricAuthToastMessage } from '@/services/credentials/biometricCheck';
import { getEmailLoginHistory, getPhoneLoginHistory, type LoginHistoryEntry } from '@/services/credentials/savedLogins';
import { useGlobalStore } from '@/stores/global';
import { LoginHistorySelector } from './LoginHistorySelector';

interface SavedLoginKeyProps {
  type: 'phone' | 'email';
  /** Called once the user has proved who they are. */
  onPick: (entry: LoginHistoryEntry) => void;
}

/** Stands in a login field while logins of its kind are saved, and fills one in. */
export function SavedLoginKey({ type, onPick }: SavedLoginKeyProps) {
  const color = useGlobalStore((state) => state.colors.textLink);
  const hasSavedLogins = useHasSavedLogins(type);
  const [isOpen, setIsOpen] = useState(false);
  // Must stay below the hooks, which have to run in the same order at each render.
  if (!hasSavedLogins) return null;

  const open = () => {
    Keyboard.dismiss();
    setIsOpen(true);
  };
  const pick = async (entry: LoginHistoryEntry) => {
    // The entry is held back until the check has succeeded; after a failure the user sees the
    // reason and the field keeps its content.
    const result = await authenticateWithBiometric();
    if (!result.success) {
      Toast.info(getBiometricAuthToastMessage(result.errorCode));
      return;
    }
    onPick(entry);
    Toast.info('登录信息已填充');
  };
  return (
    <>
      <Pressable accessibilityRole="button" accessibilityLabel="选择已保存的登录" hitSlop={14} onPress={open}>
        <Icon name="key" size={20} color={color} />
      </Pressable>
      <LoginHistorySelector
        visible={isOpen}
        type={type}
        onSelect={(entry) => void pick(entry)}
        onClose={() => setIsOpen(false)}
      />
    </>
  );
}

/**
 * Reads the history at mount and again when `type` changes. It starts as false, so the key appears
 * only after a history with at least one entry has arrived.
 */
function useHasSavedLogins(type: 'phone' | 'email'): boolean {
  const [hasSavedLogins, setHasSavedLogins] = useState(false);
  useEffect(() => {
    const get = type === 'phone' ? getPhoneLoginHistory : getEmailLoginHistory;
    void get().then((entries) => setHasSavedLogins(entries.length > 0));
  }, [type]);
  return hasSavedLogins;
}
