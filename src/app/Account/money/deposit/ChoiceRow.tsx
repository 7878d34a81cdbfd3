/*
 * Draws one tappable card of the deposit steps: an optional icon, a title, an optional line in the
 * warning colour and a chevron. It keeps no state and passes a press straight to `onPress`, so the
 * caller decides where it leads.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/Icon';
import { useGlobalStore } from '@/stores/global';

interface ChoiceRowProps {
  icon?: ReactNode;
  title: string;
  /**
   * Shown under the title when given. The accessibility label is the title alone, so nothing that
   * matters for the choice should stand just here.
   */
  description?: string;
  onPress: () => void;
}

/** A card that leads to the next step. */
export function ChoiceRow({ icon, title, description, onPress }: ChoiceRowProps) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={title}
      onPress={onPress}
      style={({ pressed }) => [styles.row, { backgroundColor: colors.background }, pressed && styles.pressed]}
    >
      {icon}
      <View style={styles.texts}>
        <Text style={[styles.title, { color: colors.text }]}>{title}</Text>
        {description && <Text style={[styles.description, { color: colors.warning }]}>{description}</Text>}
      </View>
      <Icon name="chevron-thin-right" size={14} color={colors.textTertiary} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 64, padding: 16, borderRadius: 8 },
  pressed: { opacity: 0.6 },
  texts: { flex: 1, gap: 4 },
  title: { fontSize: 16, lineHeight: 22 },
  description: { fontSize: 13, lineHeight: 18 },
});
