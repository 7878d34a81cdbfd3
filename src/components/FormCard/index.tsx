/*
 * Lays out an optional header, the rows and an optional footer on a themed background. Each row
 * that isn't empty gets its own RowBoundary, so an error while rendering one leaves the others in
 * place. The header and `extra` have no boundary here, so their errors reach whatever surrounds
 * the card.
 */
import { Children, type ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { useGlobalStore } from '@/stores/global';
import { RowBoundary } from './RowBoundary';

interface FormCardProps {
  /**
   * Without it the whole header is left out, `titleExtra` and the line included.
   */
  title?: ReactNode;
  /** At the right of the title. */
  titleExtra?: ReactNode;
  /** Below the rows. */
  extra?: ReactNode;
  /** The line below the title; true by default. */
  showBorder?: boolean;
  style?: StyleProp<ViewStyle>;
  /**
   * Each direct child is one row; a fragment counts as one, so its parts fail together.
   */
  children: ReactNode;
}

/** A card for related fields and amounts. */
export function FormCard({ title, titleExtra, extra, showBorder = true, style, children }: FormCardProps) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={[styles.card, { backgroundColor: colors.background }, style]}>
      {title && (
        <View style={[styles.header, showBorder && [styles.border, { borderColor: colors.border }]]}>
          {typeof title === 'string' ? (
            <Text accessibilityRole="header" style={[styles.title, { color: colors.textSecondary }]}>
              {title}
            </Text>
          ) : (
            title
          )}
          {titleExtra}
        </View>
      )}
      {Children.map(children, (row) => row && <RowBoundary>{row}</RowBoundary>)}
      {extra}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { padding: 16, borderRadius: 8 },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    paddingBottom: 12,
  },
  border: { marginBottom: 12, borderBottomWidth: StyleSheet.hairlineWidth },
  title: { fontSize: 16, lineHeight: 22 },
});
