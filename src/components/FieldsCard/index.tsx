/*
 * Lays out a card with an optional heading and a column of items. An ordinary item becomes a line
 * with a label and a value, while a custom item supplies its whole content. Plain strings and
 * numbers get the card's text styles; elements are rendered as they are and bring their own.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import { ValueText } from '@/components/FittedText/ValueText';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { globalFont } from '@/components/styles';
import { useGlobalStore } from '@/stores/global';

/**
 * `type` tells the two kinds apart: leaving it out gives a line, in which a missing value leaves
 * the right side empty.
 */
export type FieldsCardItem =
  | { type?: undefined; label: ReactNode; value?: ReactNode }
  /** Replaces the line by its own content. */
  | { type: 'custom'; content: ReactNode };

interface FieldsCardProps {
  /** A text or an element. */
  title?: ReactNode;
  /**
   * Items are keyed by their position, so after a reorder any state inside an element stays with
   * the position, not with the item.
   */
  list?: readonly FieldsCardItem[];
  /** Applied to the parts of the card. */
  styles?: {
    containerStyle?: StyleProp<ViewStyle>;
    headerStyle?: StyleProp<ViewStyle>;
    /**
     * Applies only to a title that is a string or number, as do the label and value styles below
     * to theirs.
     */
    headerTitleStyle?: StyleProp<TextStyle>;
    bodyStyle?: StyleProp<ViewStyle>;
    /**
     * Goes around every item, custom ones included.
     */
    itemStyle?: StyleProp<ViewStyle>;
    itemLabelStyle?: StyleProp<TextStyle>;
    itemValueStyle?: StyleProp<TextStyle>;
  };
}

/** Labels at the left, their values at the right. */
export function FieldsCard({ title, list = [], styles: own = {} }: FieldsCardProps) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  return (
    <View style={[styles.card, { backgroundColor: colors.background }, own.containerStyle]}>
      {title ? (
        <View style={[styles.header, own.headerStyle]}>
          {isText(title) ? (
            <Text accessibilityRole="header" style={[styles.title, { color: colors.text }, own.headerTitleStyle]}>
              {title}
            </Text>
          ) : (
            title
          )}
        </View>
      ) : null}
      <View style={own.bodyStyle}>
        {list.map((item, index) => (
          <View key={index} style={own.itemStyle}>
            {item.type === 'custom' && item.content}
            {!item.type && (
              <View style={styles.line}>
                {isText(item.label) ? (
                  <Text style={[styles.label, { color: quietColor }, own.itemLabelStyle]}>{item.label}</Text>
                ) : (
                  item.label
                )}
                {isText(item.value) ? (
                  <Value style={[globalFont.numberRegular, { color: colors.textSecondary }, own.itemValueStyle]}>
                    {String(item.value)}
                  </Value>
                ) : (
                  item.value
                )}
              </View>
            )}
          </View>
        ))}
      </View>
    </View>
  );
}

/**
 * The caller's style comes last and can override the alignment. The text is passed as a string
 * because `ValueText` inspects it to choose between shrinking and wrapping.
 */
function Value({ style, children }: { style: StyleProp<TextStyle>; children: string }) {
  return <ValueText style={[styles.value, style]}>{children}</ValueText>;
}

/**
 * React Native accepts bare strings and numbers only inside a `Text`, so these must be wrapped. 0
 * counts as text and is shown as a value, whereas a title of 0 or "" leaves out the heading.
 */
const isText = (node: ReactNode) => typeof node === 'string' || typeof node === 'number';

const styles = StyleSheet.create({
  card: { padding: 16, borderRadius: 8 },
  header: { flexDirection: 'row', justifyContent: 'flex-start', paddingBottom: 12 },
  title: { fontSize: 16 },
  // a value with two lines makes its line higher
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 16,
    minHeight: 32,
    paddingVertical: 4,
  },
  label: { flexShrink: 0, maxWidth: '55%' },
  // lets a browser break a long word
  value: { flexShrink: 1, minWidth: 0, textAlign: 'right' },
});
