import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/Icon';
import { useDebugConsole } from '@/services/observability/debugConsole';
import { useGlobalStore } from '@/stores/global';
import { initialView } from './view';

const loadPanel = () => import('./Panel');

/** For testers, while the console records: a button over every page that opens what has been recorded. */
export function DebugConsole() {
  const isRecording = useDebugConsole((state) => state.recordingActive);
  return isRecording ? <DebugConsoleUI /> : null;
}

function DebugConsoleUI() {
  const [loaded, setLoaded] = useState<Awaited<ReturnType<typeof loadPanel>>>();
  const [isOpen, setOpen] = useState(false);
  const [view, setView] = useState(initialView);
  const open = async () => {
    setLoaded(await loadPanel());
    setOpen(true);
  };
  const hide = () => {
    setOpen(false);
    setView(initialView);
  };
  return (
    <>
      <FloatingButton onPress={open} />
      {loaded && (
        <loaded.Panel visible={isOpen} view={view} onChange={setView} onClose={() => setOpen(false)} onHide={hide} />
      )}
    </>
  );
}

function FloatingButton({ onPress }: { onPress: () => Promise<void> }) {
  const errorCount = useDebugConsole((state) => state.logs.filter(({ type }) => type === 'error').length);
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel="调试控制台"
      onPress={() => void onPress()}
      style={({ pressed }) => [styles.button, { backgroundColor: colors.primary }, pressed && styles.pressed]}
    >
      <Icon name="console" size={20} color="#fff" />
      {errorCount > 0 && (
        <View style={[styles.badge, { backgroundColor: colors.error }]}>
          <Text style={styles.badgeText}>{errorCount > 99 ? '99+' : errorCount}</Text>
        </View>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    right: 12,
    bottom: 120,
    alignItems: 'center',
    justifyContent: 'center',
    width: 44,
    height: 44,
    borderRadius: 22,
    boxShadow: '0 4px 12px rgba(0, 0, 0, 0.25)',
  },
  pressed: { opacity: 0.7 },
  badge: {
    position: 'absolute',
    top: -4,
    right: -4,
    alignItems: 'center',
    justifyContent: 'center',
    minWidth: 20,
    height: 20,
    paddingHorizontal: 5,
    borderRadius: 10,
  },
  badgeText: { fontSize: 11, fontWeight: '600', color: '#fff' },
});
