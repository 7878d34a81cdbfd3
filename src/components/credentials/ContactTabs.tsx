/*
 * Shows one page for each kind of contact, with a tab bar above them when there are several. The
 * selection belongs to the parent: taps, swipes and touches only call `onChange`, and the view
 * follows once `kind` changes. Unselected pages stay mounted and are merely hidden, which is how
 * their entries survive a switch.
 */
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { useGlobalStore } from '@/stores/global';
import type { ContactKind } from './useContactKind';
import { useQuietColor } from './useQuietColor';
import { useSwipe } from './useSwipe';

interface ContactTabsProps {
  /** The tabs from left to right; a single one has no bar. */
  kinds: readonly ContactKind[];
  kind: ContactKind;
  onChange: (kind: ContactKind) => void;
  renderPage: (kind: ContactKind) => ReactNode;
  /** Of the bar. */
  barStyle?: StyleProp<ViewStyle>;
}

const titles: Record<ContactKind, string> = { email: '邮箱', phone: '手机' };

/** The same form by phone and by e-mail. Both stay as they are while the other one shows. */
export function ContactTabs({ kinds, kind, onChange, renderPage, barStyle }: ContactTabsProps) {
  const swipe = useSwipe((step) => {
    // A step past either end finds undefined and is ignored: with email and phone, a step of 1
    // from phone looks up index 2.
    const next = kinds[kinds.indexOf(kind) + step];
    if (next) onChange(next);
  });
  // Without any offered kind, the current one still gets its page, so the form doesn't disappear.
  const pages = kinds.length > 0 ? kinds : [kind];
  return (
    <View {...swipe}>
      {kinds.length > 1 && (
        <View accessibilityRole="tablist" style={[styles.bar, barStyle]}>
          {kinds.map((item) => (
            <Tab key={item} title={titles[item]} isSelected={item === kind} onPress={() => onChange(item)} />
          ))}
        </View>
      )}
      {pages.map((item) => (
        <View
          key={item}
          // A touch chooses the page, so that a late configuration with more tabs doesn't take it away.
          onStartShouldSetResponderCapture={() => {
            // Runs at the start of each touch, also on the page already selected. Returning false
            // leaves the touch to the inputs and buttons inside.
            onChange(item);
            return false;
          }}
          style={item !== kind && styles.hidden}
        >
          {renderPage(item)}
        </View>
      ))}
    </View>
  );
}

function Tab({ title, isSelected, onPress }: { title: string; isSelected: boolean; onPress: () => void }) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  // The underline takes up its space in both states and only its colour changes, so the title
  // doesn't move.
  return (
    <Pressable
      accessibilityRole="tab"
      accessibilityState={{ selected: isSelected }}
      aria-selected={isSelected}
      onPress={onPress}
      style={styles.tab}
    >
      <Text style={isSelected ? [styles.selected, { color: colors.text }] : [styles.title, { color: quietColor }]}>
        {title}
      </Text>
      <View style={[styles.underline, isSelected && { backgroundColor: colors.primary }]} />
    </Pressable>
  );
}

/**
 * Both title styles share a line height of 22, so the larger selected text keeps the bar's height.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', marginBottom: 12 },
  tab: { alignItems: 'center', justifyContent: 'center', gap: 4, width: 60, height: 40 },
  title: { fontSize: 16, lineHeight: 22 },
  selected: { fontSize: 18, lineHeight: 22, fontWeight: '500' },
  underline: { width: 20, height: 2, borderRadius: 1 },
  hidden: { display: 'none' },
});
