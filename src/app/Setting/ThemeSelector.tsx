import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/Icon';
import { Sheet } from '@/components/Sheet';
import type { ThemePreference } from '@/config/themePreference';
import { useGlobalStore } from '@/stores/global';
import { type AppliedTheme, themeColors } from '@/stores/theme';

const options: { key: ThemePreference; label: string; shades: AppliedTheme[] }[] = [
  { key: 'light', label: '浅色', shades: ['light'] },
  { key: 'dark', label: '深色', shades: ['dark'] },
  { key: 'system', label: '跟随主题', shades: ['light', 'dark'] },
];

interface ThemeSelectorProps {
  visible: boolean;
  onClose: () => void;
  selectedTheme?: ThemePreference;
  onSelectTheme: (theme: ThemePreference) => void;
}

export function ThemeSelector({ visible, onClose, selectedTheme, onSelectTheme }: ThemeSelectorProps) {
  return (
    <Sheet visible={visible} onClose={onClose} title="切换主题">
      <View role="radiogroup" style={styles.options}>
        {options.map(({ key, label, shades }) => (
          <Option
            key={key}
            label={label}
            shades={shades}
            isSelected={key === selectedTheme}
            onPress={() => onSelectTheme(key)}
          />
        ))}
      </View>
    </Sheet>
  );
}

interface OptionProps {
  label: string;
  shades: AppliedTheme[];
  isSelected: boolean;
  onPress: () => void;
}

function Option({ label, shades, isSelected, onPress }: OptionProps) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Pressable
      role="radio"
      aria-checked={isSelected}
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [styles.option, pressed && styles.faded]}
    >
      <Text style={[styles.label, { color: colors.text }]}>{label}</Text>
      <View style={[styles.preview, { borderColor: isSelected ? colors.primary : colors.border }]}>
        {shades.map((shade) => (
          <PagePreview key={shade} shade={shade} />
        ))}
      </View>
      <View
        style={[
          styles.mark,
          isSelected
            ? { borderColor: colors.primary, backgroundColor: colors.primary }
            : { borderColor: colors.borderLight },
        ]}
      >
        {isSelected && <Icon name="check" size={12} color="#fff" />}
      </View>
    </Pressable>
  );
}

/** A small preview of a page in the theme's colours, independent of the present theme. */
function PagePreview({ shade }: { shade: AppliedTheme }) {
  const colors = themeColors[shade];
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <View style={[styles.card, { backgroundColor: colors.background }]}>
        <View style={[styles.line, styles.short, { backgroundColor: colors.primary }]} />
        <View style={[styles.line, { backgroundColor: colors.opacity20 }]} />
        <View style={[styles.line, { backgroundColor: colors.opacity20 }]} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  options: { flexDirection: 'row', gap: 12, paddingHorizontal: 16, paddingTop: 8, paddingBottom: 28 },
  option: { flex: 1, alignItems: 'center', gap: 12 },
  label: { fontSize: 14, lineHeight: 20 },
  preview: {
    flexDirection: 'row',
    alignSelf: 'stretch',
    height: 112,
    borderWidth: 2,
    borderRadius: 10,
    overflow: 'hidden',
  },
  page: { flex: 1, justifyContent: 'flex-end', paddingTop: 20, paddingHorizontal: 8 },
  card: { flex: 1, gap: 8, padding: 8, borderTopLeftRadius: 6, borderTopRightRadius: 6 },
  line: { height: 5, borderRadius: 3 },
  short: { width: '50%' },
  mark: { alignItems: 'center', justifyContent: 'center', width: 20, height: 20, borderWidth: 1.5, borderRadius: 10 },
  faded: { opacity: 0.6 },
});
