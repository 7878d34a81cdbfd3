/*
 * Provides panels that open and close at a press on their title line. Each panel keeps its own
 * state, and the surrounding `CustomCollapse` is a plain view that doesn't coordinate them, so
 * several can be open at once.
 */
import { type ReactNode, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/Icon';
import { useGlobalStore } from '@/stores/global';

export function CustomCollapse({ children }: { children?: ReactNode }) {
  return <View>{children}</View>;
}

interface CustomCollapsePanelProps {
  title?: ReactNode;
  /** Whether the panel is initially open. */
  defaultActive?: boolean;
  /** Called with whether the panel is open now. */
  onToggle?: (open: boolean) => void;
  children?: ReactNode;
}

export function CustomCollapsePanel({ title, defaultActive = false, onToggle, children }: CustomCollapsePanelProps) {
  const colors = useGlobalStore((state) => state.colors);
  // The default counts only at mounting; a later change of the prop doesn't move the panel.
  const [open, setOpen] = useState(defaultActive);
  // Both calls use the value of the current render: in a closed panel `open` is false, so the
  // state and the callback get true. Closing unmounts the children, which lose their state.
  const toggle = () => {
    setOpen(!open);
    onToggle?.(!open);
  };
  return (
    <View style={[styles.panel, { backgroundColor: colors.background }]}>
      <Pressable
        accessibilityRole="button"
        aria-expanded={open}
        onPress={toggle}
        style={({ pressed }) => [styles.titleLine, { borderColor: colors.border }, pressed && styles.faded]}
      >
        <View style={styles.title}>{title}</View>
        <Icon name={open ? 'chevron-thin-up' : 'chevron-thin-down'} size={12} color={colors.textTertiary} />
      </Pressable>
      {open && children}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { overflow: 'hidden', borderRadius: 5 },
  titleLine: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingVertical: 12,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
  },
  title: { flex: 1 },
  faded: { opacity: 0.7 },
});
