/*
 * Slides a page in from the right edge, inside an overlay above the present screen. The drawer
 * doesn't keep its own open state: the back button and the overlay's close request both call
 * `onClose`, and the caller has to answer by turning `visible` off. The panel below lays out
 * title, search area and content and drives the movement.
 */
import type { ReactNode } from 'react';
import { Animated, Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useEntrance } from '@/components/hooks/useEntrance';
import { Icon } from '@/components/Icon';
import { Overlay } from '@/components/Overlay';
import { useInsets } from '@/platform/useInsets';
import { useGlobalStore } from '@/stores/global';

interface CustomRightDrawerProps {
  visible: boolean;
  onClose: () => void;
  title: string;
  /** Stays below the title while the content scrolls. */
  searchContent?: ReactNode;
  /**
   * Without the back button, closing is left to the overlay's close request and to the content.
   */
  backIconNone?: boolean;
  children?: ReactNode;
}

/** A page that slides in from the right over the present one. */
export const CustomRightDrawer = ({ visible, onClose, ...rest }: CustomRightDrawerProps) => (
  <Overlay visible={visible} onRequestClose={onClose}>
    <Panel onClose={onClose} {...rest} />
  </Overlay>
);

function Panel({ onClose, title, searchContent, backIconNone, children }: Omit<CustomRightDrawerProps, 'visible'>) {
  const colors = useGlobalStore((state) => state.colors);
  const { width } = useWindowDimensions();
  const insets = useInsets();
  // Turns the entrance progress into an offset: on a screen 400 wide, 0 gives 400, just outside
  // the right edge, 0.25 gives 300 and 1 gives 0.
  const translateX = useEntrance(240).interpolate({ inputRange: [0, 1], outputRange: [width, 0] });
  // As padding, the insets keep the content clear of the screen's edges while the panel's
  // background still reaches them.
  const space = { paddingTop: insets.top, paddingBottom: insets.bottom };
  return (
    <Animated.View style={[styles.panel, space, { backgroundColor: colors.background, transform: [{ translateX }] }]}>
      <View style={styles.header}>
        {!backIconNone && (
          <Pressable accessibilityRole="button" accessibilityLabel="返回" hitSlop={12} onPress={onClose}>
            <Icon name="chevron-thin-left" size={20} />
          </Pressable>
        )}
        <Text accessibilityRole="header" numberOfLines={1} style={[styles.title, { color: colors.text }]}>
          {title}
        </Text>
      </View>
      {searchContent ?? <View style={styles.gap} />}
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  panel: { flex: 1, boxShadow: '-2px 0 12px rgba(0, 0, 0, 0.1)' },
  header: { flexDirection: 'row', alignItems: 'center', gap: 10, height: 48, paddingHorizontal: 15 },
  title: { flexShrink: 1, fontSize: 18 },
  gap: { height: 12 },
});
