/*
 * Shows the current toast in exactly one of the mounted layers. Each active layer adds its id to a
 * shared list, and the one whose id is last renders the toast from the toast store. When the top
 * dialog closes, its id leaves the list and a toast that is still showing moves to the layer
 * below.
 */
import { useEffect, useId } from 'react';
import { ActivityIndicator, Animated, StyleSheet, Text, View } from 'react-native';
import { create } from 'zustand';
import { useEntrance } from '@/components/hooks/useEntrance';
import { Icon, type IconName } from '@/components/Icon';
import { type ShownToast, type ToastKind, useToastStore } from '@/components/Toast';
import { useInsets } from '@/platform/useInsets';
import { useGlobalStore } from '@/stores/global';

/**
 * The ids of all mounted layers. Every open modal has its own, because it covers those below it; the last one shows the
 * toast.
 */
const useLayers = create<{ ids: string[] }>(() => ({ ids: [] }));

/** Renders the toast above everything else. The root has one as its last child, and so has every `Overlay`. */
export function ToastLayer({ active = true }: { active?: boolean }) {
  const id = useId();
  useEffect(() => {
    // An overlay stays mounted after it closes, so being mounted isn't enough to count. A layer
    // that becomes active again is added at the end, and is on top whatever its place in the tree.
    if (!active) return undefined;
    useLayers.setState(({ ids }) => ({ ids: [...ids, id] }));
    // Removes by id, not from the end, as layers can close in any order: without b, [a, b, c]
    // becomes [a, c], and c keeps the toast.
    return () => useLayers.setState(({ ids }) => ({ ids: ids.filter((other) => other !== id) }));
  }, [active, id]);
  const isOnTop = useLayers(({ ids }) => ids.at(-1) === id);
  const toast = useToastStore((state) => state.toast);
  // The key mounts a new card for every toast with another key, so the entrance animation starts
  // again instead of the text changing in place.
  return isOnTop && toast ? <ToastCard key={toast.key} toast={toast} /> : null;
}

/**
 * Kinds that are missing here get no icon; "loading" has a spinner instead.
 */
const signs: Partial<Record<ToastKind, IconName>> = {
  success: 'check-circle',
  fail: 'close-circle',
  info: 'info-circle',
  offline: 'wifi-off',
};

/**
 * The layer fills the screen. With `mask` it catches all touches, otherwise they pass through to
 * what is below.
 */
function ToastCard({ toast: { kind, content, mask, position } }: { toast: ShownToast }) {
  const colors = useGlobalStore((state) => state.colors);
  const insets = useInsets();
  const progress = useEntrance(160);
  const signColors: Partial<Record<ToastKind, string>> = {
    success: colors.success,
    fail: colors.error,
    info: colors.info,
    offline: colors.warning,
  };
  const sign = signs[kind];
  return (
    <View
      style={[
        StyleSheet.absoluteFill,
        styles.layer,
        styles[position],
        { paddingTop: insets.top + 56, paddingBottom: insets.bottom + 72, pointerEvents: mask ? 'auto' : 'none' },
      ]}
    >
      <Animated.View role="alert" aria-live="polite" testID="toast" style={[styles.card, { opacity: progress }]}>
        {kind === 'loading' && <ActivityIndicator size="small" color="#fff" />}
        {sign && <Icon name={sign} size={20} color={signColors[kind]} />}
        <Text style={styles.text}>{content}</Text>
      </Animated.View>
    </View>
  );
}

/**
 * `top`, `center` and `bottom` are looked up by the toast's `position`, so their names must match
 * its values.
 */
const styles = StyleSheet.create({
  layer: { zIndex: 1000, alignItems: 'center', paddingHorizontal: 24 },
  top: { justifyContent: 'flex-start' },
  center: { justifyContent: 'center' },
  bottom: { justifyContent: 'flex-end' },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    maxWidth: 420,
    minHeight: 44,
    paddingHorizontal: 16,
    paddingVertical: 11,
    borderRadius: 10,
    backgroundColor: '#2b343b',
    boxShadow: '0 6px 20px rgba(0, 0, 0, 0.24)',
  },
  text: { flexShrink: 1, fontSize: 15, lineHeight: 22, color: '#fff' },
});
