import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useGlobalStore } from '@/stores/global';

interface FormCardProps {
  title?: ReactNode;
  /** At the right of the title. */
  titleExtra?: ReactNode;
  children: ReactNode;
}

/** A card for related fields and amounts. */
export function FormCard({ title, titleExtra, children }: FormCardProps) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={[styles.card, { backgroundColor: colors.background }]}>
      {title && (
        <View style={[styles.header, { borderColor: colors.border }]}>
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
      {children}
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
    marginBottom: 12,
    paddingBottom: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  title: { fontSize: 16, lineHeight: 22 },
});
