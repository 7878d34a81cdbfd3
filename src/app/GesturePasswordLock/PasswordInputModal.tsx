/*
 * Wraps a password field and two buttons in a CustomAlert. The typed text lives here and is
 * cleared on closing and on confirming, so a dialog that opens again starts empty. Visibility
 * belongs to the parent, which gets the password through `onConfirm`.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { CustomAlert } from '@/components/CustomAlert';
import { Toast } from '@/components/Toast';
import { PasswordInput } from '@/features/credentials/PasswordInput';
import { useGlobalStore } from '@/stores/global';

interface PasswordInputModalProps {
  visible: boolean;
  title?: string;
  message?: string;
  onClose: () => void;
  /** Doesn't close the dialog: the parent has to. */
  onConfirm: (password: string) => Promise<void>;
}

/** A dialog that asks for the app's login password. */
export function PasswordInputModal({
  visible,
  title = '请输入APP账户登录密码',
  message = '请输入您的登录密码以验证身份',
  onClose,
  onConfirm,
}: PasswordInputModalProps) {
  const color = useGlobalStore((state) => state.colors.textSecondary);
  const [password, setPassword] = useState('');
  const close = () => {
    setPassword('');
    onClose();
  };
  const confirm = async () => {
    // Blank input is stopped here, but a password with spaces around it is passed on unchanged.
    if (!password.trim()) {
      Toast.info('请输入密码');
      return;
    }
    // Empties the field before the wait. `password` still holds the text of this render, so
    // `onConfirm` gets what was typed.
    setPassword('');
    await onConfirm(password);
  };
  const content = (
    <View>
      <Text style={[styles.message, { color }]}>{message}</Text>
      <PasswordInput value={password} onChangeText={setPassword} placeholder="请输入密码" />
      <View style={styles.buttons}>
        <Button title="取消" type="secondary" size="small" onPress={close} style={styles.button} />
        <Button title="确认" size="small" onPress={confirm} style={styles.button} />
      </View>
    </View>
  );
  // The buttons are part of the content, so the alert gets none of its own.
  return <CustomAlert visible={visible} config={{ title, content, buttons: [] }} onClose={close} />;
}

const styles = StyleSheet.create({
  message: { marginBottom: 16, fontSize: 14, lineHeight: 20 },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
});
