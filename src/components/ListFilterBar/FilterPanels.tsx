/*
 * Shows a row of headers and, below it, the content of the open panel. The parent owns the state:
 * `openPanel` names the panel, and header presses, the back key and `BelowBar` just ask for a
 * change through `setOpenPanel`. The row is rendered in place and also handed to `BelowBar`, whose
 * modal version lays it over the covered original so that the headers still react.
 */
import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { Animated, type DimensionValue, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { useEntrance } from '@/components/hooks/useEntrance';
import { onBackKey } from '@/platform/backKey';
import { useGlobalStore } from '@/stores/global';
import { BelowBar } from './BelowBar';

/**
 * `name` must be unique in a row, as it is both the React key and the value that `openPanel` is
 * compared with.
 */
export interface FilterPanel {
  name: string;
  header: ReactNode;
  accessibilityLabel?: string;
  width?: DimensionValue;
  content: ReactNode;
}

interface FilterPanelsProps {
  panels: readonly FilterPanel[];
  openPanel: string | null;
  setOpenPanel: (name: string | null) => void;
  /** Rendered at the end of the row. */
  children?: ReactNode;
}

/** A row of headers, each with a drop-down panel. */
export function FilterPanels({ panels, openPanel, setOpenPanel, children }: FilterPanelsProps) {
  // A name that matches no panel counts as closed, so the back key isn't intercepted then either.
  const open = panels.find(({ name }) => name === openPanel);
  const isOpen = open !== undefined;
  // Calls the latest `setOpenPanel` without being a dependency, so a parent that passes a new
  // function at each render doesn't make the effect register again.
  const close = useEffectEvent(() => setOpenPanel(null));
  // The back key closes the open panel before it leaves the page.
  useEffect(() => {
    if (!isOpen) return undefined;
    return onBackKey(() => {
      close();
      return true;
    });
  }, [isOpen]);
  // Pressing the open panel's header closes it; pressing another one switches directly, without
  // passing through null.
  const bar = (
    <View style={styles.row}>
      <View style={styles.headers}>
        {panels.map((panel) => (
          <Pressable
            key={panel.name}
            style={{ width: panel.width }}
            hitSlop={{ top: 5, bottom: 5 }}
            accessibilityRole="button"
            accessibilityLabel={panel.accessibilityLabel}
            aria-expanded={panel === open}
            onPress={() => setOpenPanel(panel === open ? null : panel.name)}
          >
            {panel.header}
          </Pressable>
        ))}
      </View>
      {children}
    </View>
  );
  // The key remounts `DropDown` when another panel opens, so that its entrance runs again and its
  // content starts at the top.
  return (
    <View style={styles.bar}>
      {bar}
      {open && (
        <BelowBar bar={bar} onClose={() => setOpenPanel(null)}>
          <DropDown key={open.name}>{open.content}</DropDown>
        </BelowBar>
      )}
    </View>
  );
}

function DropDown({ children }: { children: ReactNode }) {
  const backgroundColor = useGlobalStore((state) => state.colors.background);
  const progress = useEntrance(160);
  // Slides down while fading in: halfway, at 0.5, the panel is 6 above its place.
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [-12, 0] });
  return (
    <Animated.View style={[styles.panel, { backgroundColor, opacity: progress, transform: [{ translateY }] }]}>
      <ScrollView style={styles.scroll} bounces={false}>
        {children}
      </ScrollView>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  bar: { flexGrow: 1, flexShrink: 1, zIndex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  headers: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  panel: { borderBottomLeftRadius: 12, borderBottomRightRadius: 12, overflow: 'hidden' },
  scroll: { maxHeight: 500 },
});
