/*
 * Shows a floating button while the console is recording and loads the panel when it is first
 * pressed. Open state and view live here, above the panel, so tab and filter survive closing the
 * sheet. When recording stops, the whole UI unmounts and that state is gone.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/Icon';
import { useDebugConsole } from '@/services/observability/debugConsole';
import { useGlobalStore } from '@/stores/global';
import { initialView } from './view';

/**
 * A dynamic import lets the bundler keep the panel out of the startup code. Once loaded, later
 * calls resolve to the same module.
 */
const loadPanel = () => import('./Panel');

/**
 * For testers: a floating button that opens the recorded logs and requests. Rendered only while the console is
 * recording.
 */
export function DebugConsole() {
  const isRecording = useDebugConsole((state) => state.recordingActive);
  return isRecording ? <DebugConsoleUI /> : null;
}

function DebugConsoleUI() {
  // Holds the module and not the `Panel` function itself, because a state setter would call a
  // function as an updater.
  const [loaded, setLoaded] = useState<Awaited<ReturnType<typeof loadPanel>>>();
  const [isOpen, setOpen] = useState(false);
  const [view, setView] = useState(initialView);
  // The module is awaited before `setOpen`, so the sheet isn't marked open until there is a panel
  // to show.
  const open = async () => {
    setLoaded(await loadPanel());
    setOpen(true);
  };
  // Closing keeps the view, whereas this also resets it, so the next opening starts at the initial
  // tab and filter.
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

/** In the page's right margin, where it covers no content. */
function FloatingButton({ onPress }: { onPress: () => Promise<void> }) {
  // Selects the count and not the filtered array: a new array would differ on every run, while the
  // number changes only with the errors. The badge is hidden at 0 and shows "99+" from 100.
  const errorCount = useDebugConsole((state) => state.logs.filter(({ type }) => type === 'error').length);
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel="调试控制台"
      onPress={() => void onPress()}
      style={({ pressed }) => [styles.button, { backgroundColor: colors.primary }, pressed && styles.pressed]}
    >
      <Icon name="console" size={12} color="#fff" />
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
    right: 0,
    bottom: 120,
    alignItems: 'center',
    justifyContent: 'center',
    width: 16,
    height: 44,
    borderTopLeftRadius: 12,
    borderBottomLeftRadius: 12,
  },
  pressed: { opacity: 0.7 },
  badge: { position: 'absolute', right: 1, bottom: '100%', minWidth: 14, marginBottom: 2, borderRadius: 7 },
  badgeText: {
    paddingHorizontal: 2,
    fontSize: 9,
    lineHeight: 14,
    fontWeight: '600',
    textAlign: 'center',
    color: '#fff',
  },
});
