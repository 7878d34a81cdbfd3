import { createContext, type ReactNode, useContext } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { FormTab } from '@/components/FormTab';
import { useSwipe } from '@/components/hooks/useSwipe';
import type { ContactKind } from '@/services/credentials/contactKind';

interface ContactTabsProps {
  /** The tabs from left to right; a single one has no tab bar. */
  kinds: readonly ContactKind[];
  kind: ContactKind;
  onChange: (kind: ContactKind) => void;
  /** Keeps the selected tab, while its form is being sent. */
  isStill: boolean;
  renderPage: (kind: ContactKind) => ReactNode;
  /** The style of the tab bar. */
  barStyle?: StyleProp<ViewStyle>;
}

const SelectedTabContext = createContext(true);

/** Whether the surrounding tab is the selected one. */
export const useIsSelectedTab = (): boolean => useContext(SelectedTabContext);

const titles: Record<ContactKind, string> = { email: '邮箱', phone: '手机' };

/** A form with tabs for phone and e-mail. Both pages stay mounted and keep their state. */
export function ContactTabs({ kinds, kind, onChange, isStill, renderPage, barStyle }: ContactTabsProps) {
  const select = (next: ContactKind | undefined) => {
    if (next && !isStill) onChange(next);
  };
  const swipe = useSwipe((step) => select(kinds[kinds.indexOf(kind) + step]));
  const pages = kinds.length > 0 ? kinds : [kind];
  return (
    <View {...swipe}>
      {kinds.length > 1 && (
        <View accessibilityRole="tablist" style={[styles.bar, barStyle]}>
          {kinds.map((item) => (
            <FormTab key={item} title={titles[item]} isSelected={item === kind} onPress={() => select(item)} />
          ))}
        </View>
      )}
      {pages.map((item) => (
        <View
          key={item}
          // Using the page selects it, so that it stays selected when the configuration arrives late and adds a tab.
          onFocus={() => select(item)}
          onStartShouldSetResponderCapture={() => {
            select(item);
            return false;
          }}
          style={item !== kind && styles.hidden}
        >
          <SelectedTabContext.Provider value={item === kind}>{renderPage(item)}</SelectedTabContext.Provider>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', marginBottom: 12 },
  hidden: { display: 'none' },
});
