/*
 * Stacks a page title, an optional divider and an optional smaller line. The colours come from the
 * global store and `useQuietColor`; the caller's styles are last in each style array, so they win
 * over the size and colour set here.
 */
import { type StyleProp, StyleSheet, Text, type TextStyle, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { globalFont, headerText } from '@/components/styles';
import { useGlobalStore } from '@/stores/global';

interface OptionHeaderTitleProps {
  headerTitle: string;
  bottomTitle?: string;
  headerStyle?: StyleProp<TextStyle>;
  bottomStyle?: StyleProp<TextStyle>;
  /** A line between the two texts. */
  showDivider?: boolean;
  align?: 'left' | 'center' | 'right';
}

/**
 * A View stacks its children in a column, so `alignItems` moves them sideways: 'right' becomes
 * 'flex-end'.
 */
const SIDES = { left: 'flex-start', center: 'center', right: 'flex-end' } as const;

/** A page title with a second, smaller line. */
export function OptionHeaderTitle({
  headerTitle,
  bottomTitle,
  headerStyle,
  bottomStyle,
  showDivider = false,
  align = 'center',
}: OptionHeaderTitleProps) {
  const { text, border } = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  // The second text is chosen with a ternary because `bottomTitle && …` would leave an empty
  // string directly in the View, and React Native accepts strings only inside a Text.
  return (
    <View style={[styles.title, { alignItems: SIDES[align] }]}>
      <Text
        {...headerText}
        numberOfLines={1}
        accessibilityRole="header"
        style={[styles.header, { color: text }, headerStyle]}
      >
        {headerTitle}
      </Text>
      {showDivider && <View style={[styles.divider, { backgroundColor: border }]} />}
      {bottomTitle ? (
        <Text {...headerText} numberOfLines={1} style={[styles.bottom, { color: quietColor }, bottomStyle]}>
          {bottomTitle}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  title: { justifyContent: 'center', minHeight: 34, maxWidth: '100%' },
  header: { fontSize: 16, lineHeight: 20, fontWeight: '500' },
  divider: { width: '60%', height: 1 },
  bottom: { ...globalFont.numberRegular, fontSize: 12 },
});
