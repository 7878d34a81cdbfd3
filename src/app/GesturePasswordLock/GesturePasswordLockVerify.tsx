/*
 * Compares a drawn pattern with the stored one and, on a match, does what the route's `type` asks
 * for: 'modify' moves on to setting a new pattern, 'verification' removes the stored one and goes
 * back. Misses are counted, and the fifth opens the password dialog, which the link below the pad
 * opens too. PatternPad shows whatever `pad` holds, and a new stroke resets it to the prompt.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { Toast } from '@/components/Toast';
import { leaveLater } from '@/navigation/leaving';
import { useGlobalStore } from '@/stores/global';
import { PasswordInputModal } from './PasswordInputModal';
import { DRAW, MIN_POINTS, PatternPad, TOO_SHORT } from './PatternPad';
import { isStoredPattern, removePattern } from './storedPattern';

const MAX_TRIES = 5;
const LEAVE_MS = 1000;

/** The server has no request to check the password, so every password is refused for now. */
const verifyLoginPassword = async (_password: string): Promise<boolean> => false;

/** Asks for the unlock pattern before it is switched off or changed. */
export function GesturePasswordLockVerify({ type }: { type?: 'verification' | 'modify' }) {
  const colors = useGlobalStore((state) => state.colors);
  const navigation = useNavigation();
  const [pad, setPad] = useState(DRAW);
  const [tries, setTries] = useState(0);
  // Keeps the reason for opening and not just a flag, because the dialog's message depends on it.
  // For 'forgotten' the message is undefined, which lets PasswordInputModal use its default.
  const [dialog, setDialog] = useState<'closed' | 'forgotten' | 'tooManyTries'>('closed');

  const pass = async () => {
    if (type === 'modify') {
      Toast.success('手势密码验证成功', LEAVE_MS / 1000);
      // Changing the param makes GesturePasswordLock render the setting screen in place of this
      // one, within the same route, so the way back skips the verification.
      await leaveLater(navigation, () => navigation.setParams({ type: 'setting' } as never), LEAVE_MS);
    } else if (type === 'verification') {
      await switchOff();
    }
  };
  const switchOff = async () => {
    try {
      await removePattern();
    } catch (error) {
      // The screen stays open after a failed removal, so that the user can draw the pattern again
      // to retry.
      console.error('关闭手势密码失败:', error);
      Toast.fail('关闭手势密码失败');
      return;
    }
    Toast.success('手势密码已关闭');
    // The user may have left while the storage was working. Going back then would close some other
    // screen.
    if (navigation.isFocused()) navigation.goBack();
  };

  const { run: check } = usePendingAction(async (pattern: string) => {
    if (!pattern) return;
    // Shorter than any pattern that can be set, so it is refused before the slow hash and doesn't
    // use up a try.
    if (pattern.length < MIN_POINTS) {
      setPad(TOO_SHORT);
      return;
    }
    if (await isStoredPattern(pattern)) {
      await pass();
      return;
    }
    // Worked out before the state changes, since `tries` keeps its value within this call. The
    // first miss gives 5 - 0 - 1 = 4 left, the fifth gives 5 - 4 - 1 = 0.
    const left = MAX_TRIES - tries - 1;
    setTries(tries + 1);
    if (left > 0) {
      setPad({ message: `手势密码错误，还剩${left}次机会`, status: 'wrong' });
    } else {
      setPad({ message: '手势密码错误次数过多，请输入登录密码', status: 'wrong' });
      setDialog('tooManyTries');
    }
  });
  const checkPassword = async (password: string) => {
    if (!(await verifyLoginPassword(password))) {
      // The dialog stays open after a refusal, because closing it is up to this component.
      Toast.fail('登录密码错误');
      return;
    }
    await pass();
    setDialog('closed');
  };

  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader isBack leftComponent="验证手势密码" />
      <PatternPad {...pad} onStart={() => setPad(DRAW)} onEnd={(pattern) => void check(pattern)} />
      <Pressable
        accessibilityRole="button"
        hitSlop={12}
        onPress={() => setDialog('forgotten')}
        style={styles.forgotten}
      >
        <Text style={{ color: colors.textLink }}>忘记密码</Text>
      </Pressable>
      <PasswordInputModal
        visible={dialog !== 'closed'}
        message={dialog === 'tooManyTries' ? '手势密码错误次数过多，请输入登录密码验证身份' : undefined}
        onClose={() => setDialog('closed')}
        onConfirm={checkPassword}
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 }, forgotten: { alignSelf: 'center' } });
