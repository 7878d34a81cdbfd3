/*
 * Combines a key icon with the sheet of saved logins and keeps whether that sheet is open. The
 * remaining props go straight to the sheet, which calls back to close itself.
 */
import { useState } from 'react';
import { Keyboard, Pressable } from 'react-native';
import { Icon } from '@/components/Icon';
import { useGlobalStore } from '@/stores/global';
import { LoginHistorySelector, type LoginHistorySelectorProps } from './LoginHistorySelector';

/** A button inside a field that opens the list of saved logins. */
export function LoginHistoryKey(props: Omit<LoginHistorySelectorProps, 'visible' | 'onClose'>) {
  const color = useGlobalStore((state) => state.colors.textLink);
  const [isOpen, setIsOpen] = useState(false);
  const open = () => {
    // The surrounding field may have the focus, so its keyboard is closed before the sheet
    // appears.
    Keyboard.dismiss();
    setIsOpen(true);
  };
  return (
    <>
      <Pressable accessibilityRole="button" accessibilityLabel="选择已保存的登录" hitSlop={12} onPress={open}>
        <Icon name="key" size={20} color={color} />
      </Pressable>
      <LoginHistorySelector visible={isOpen} onClose={() => setIsOpen(false)} {...props} />
    </>
  );
}
