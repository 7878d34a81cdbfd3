/*
 * Takes the same pattern twice and stores it. PatternPad reports each finished stroke to `take`,
 * which refuses it, keeps it as `first`, or compares it with `first` and saves. Starting a stroke
 * puts the prompt of the current step back, which clears an error message. After saving, the
 * screen stays for a moment with its toast and then goes back.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { customAlert } from '@/components/CustomAlert';
import { CustomHeader } from '@/components/CustomHeader';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { Toast } from '@/components/Toast';
import { leaveLater } from '@/navigation/leaving';
import { useOwnWayBack } from '@/navigation/useOwnWayBack';
import { useGlobalStore } from '@/stores/global';
import { DRAW, MIN_POINTS, type PadState, PatternPad, TOO_SHORT } from './PatternPad';
import { savePattern } from './storedPattern';

const DRAW_AGAIN: PadState = { message: '请再次绘制解锁图案', status: 'normal' };
/**
 * Used for both the toast and the delay before leaving, so that they end together.
 */
const LEAVE_MS = 1200;

/** Sets a new unlock pattern, which the user draws twice. */
export function GesturePasswordLockSetting() {
  const colors = useGlobalStore((state) => state.colors);
  const navigation = useNavigation();
  const [first, setFirst] = useState('');
  const [pad, setPad] = useState(DRAW);
  const [isSaved, setIsSaved] = useState(false);
  // Once the pattern is saved there is nothing to give up, so the question is dropped. Otherwise
  // it would also meet the automatic way back below.
  useOwnWayBack(isSaved ? undefined : confirmLeaving);

  const begin = () => {
    setFirst('');
    setPad(DRAW);
  };
  const { run: take } = usePendingAction(async (pattern: string) => {
    // An empty pattern comes from a touch that met no point. After saving, strokes are ignored
    // while the screen waits to close.
    if (!pattern || isSaved) return;
    if (pattern.length < MIN_POINTS) {
      setPad(TOO_SHORT);
    } else if (!first) {
      setFirst(pattern);
      setPad(DRAW_AGAIN);
    } else if (pattern !== first) {
      // `first` is kept, so just the second drawing is repeated: after '0125', drawing '0124' is
      // refused and '0125' then saves. The restart button is the way to choose another first
      // pattern.
      setPad({ message: '与上次绘制不一致，请重新绘制', status: 'wrong' });
    } else {
      await save(pattern);
    }
  });
  const save = async (pattern: string) => {
    try {
      await savePattern(pattern);
    } catch (error) {
      console.error('保存手势密码失败:', error);
      Toast.fail('设置失败，请重试');
      // `first` is still set here, so drawing the pattern once more tries to save it again.
      return;
    }
    setIsSaved(true);
    Toast.success('解锁图案设置成功', LEAVE_MS / 1000);
    await leaveLater(navigation, navigation.goBack, LEAVE_MS);
  };

  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader isBack leftComponent="设置手势密码" rightComponent={first !== '' && <Restart onPress={begin} />} />
      <PatternPad {...pad} onStart={() => setPad(first ? DRAW_AGAIN : DRAW)} onEnd={(pattern) => void take(pattern)} />
    </View>
  );
}

function Restart({ onPress }: { onPress: () => void }) {
  // `first` decides whether this button is shown, so it appears with the second step and vanishes
  // when pressed.
  const color = useGlobalStore((state) => state.colors.textLink);
  return (
    <Pressable accessibilityRole="button" hitSlop={12} onPress={onPress}>
      <Text style={[styles.restart, { color }]}>重新设置</Text>
    </Pressable>
  );
}

function confirmLeaving(leave: () => void) {
  void customAlert({
    title: '放弃设置手势密码？',
    buttons: [
      { text: '取消', style: 'cancel' },
      { text: '确定', style: 'primary', onPress: leave },
    ],
  });
}

const styles = StyleSheet.create({ page: { flex: 1 }, restart: { fontSize: 16 } });
