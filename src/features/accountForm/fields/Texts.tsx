/*
 * Holds the form's read-only parts: paragraphs, headings, notes, values and a button that opens a
 * page of instructions. They take their text from the field definition, and Note and ShownValue
 * also look up the form's values by the field's code. ShownValues turns its sub-fields into the
 * rows of DetailList, which other fields can use directly with details of their own. None of them
 * changes the form.
 */
import { useNavigation } from '@react-navigation/native';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { copyToClipboard } from '@/components/copyToClipboard';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { TagText } from '@/components/TagText';
import { goToCommonScreen } from '@/navigation/goTo';
import { useGlobalStore } from '@/stores/global';
import { isEmpty } from '../fieldValues';
import type { FieldProps } from '../types';

/**
 * The field's name is the whole text; the value plays no part.
 */
export function Paragraph({ field }: FieldProps) {
  return <TagText style={styles.paragraph}>{field.name}</TagText>;
}

export function TitleText({ field: { name } }: FieldProps) {
  const color = useGlobalStore((state) => state.colors.text);
  // A heading without text would still take up a line and be announced by screen readers.
  if (!name) return null;
  return (
    <Text role="heading" style={[styles.title, { color }]}>
      {name}
    </Text>
  );
}

export function Note({ field: { code, defaultValue }, values }: FieldProps) {
  const color = useQuietColor();
  // The form's current value wins over the default from the field definition. When both are empty,
  // nothing is rendered, not even an empty line.
  const text = isEmpty(values[code]) ? defaultValue : values[code];
  return isEmpty(text) ? null : <Text style={[styles.note, { color }]}>{String(text)}</Text>;
}

/**
 * Unlike Note, this ignores the default: when the value is empty, the label stays with a blank
 * beside it.
 */
export function ShownValue({ field: { code, name }, values }: FieldProps) {
  const color = useGlobalStore((state) => state.colors.textSecondary);
  const quiet = useQuietColor();
  return (
    <View style={styles.shown}>
      <Text style={[styles.text, styles.shownName, { color: quiet }]}>{name}</Text>
      <Text style={[styles.text, styles.right, { color }]}>{isEmpty(values[code]) ? '' : String(values[code])}</Text>
    </View>
  );
}

/**
 * The values are the defaults of the sub-fields, not answers from the form.
 */
export function ShownValues({ field: { subFields = [] } }: FieldProps) {
  return <DetailList details={subFields.map(({ name, defaultValue }) => ({ name, value: defaultValue }))} />;
}

/** Labels with their values, which can be copied together. */
export function DetailList({ details }: { details: { name: string; value?: unknown }[] }) {
  const colors = useGlobalStore((state) => state.colors);
  const quiet = useQuietColor();
  // The screen and the clipboard use the same lines, so the copy matches what is shown, including
  // the dash for an empty value. Names A and B with the value 1 for A alone are copied as "A: 1"
  // and "B: -" on separate lines. The names are also the React keys, so they must differ within a
  // list.
  const lines = details.map(({ name, value }) => ({ name, text: isEmpty(value) ? '-' : String(value) }));
  return (
    <View style={[styles.details, { borderColor: colors.border }]}>
      {lines.map(({ name, text }) => (
        <View key={name} style={styles.detail}>
          <Text style={[styles.text, styles.detailName, { color: quiet }]}>{name}</Text>
          <Text style={[styles.text, styles.detailValue, { color: colors.textSecondary }]}>{text}</Text>
        </View>
      ))}
      <Pressable
        role="button"
        aria-label="点击复制"
        hitSlop={8}
        onPress={() => void copyToClipboard(lines.map(({ name, text }) => `${name}: ${text}`).join('\n'))}
        style={({ pressed }) => [styles.copy, pressed && styles.faded]}
      >
        <Icon name="copy" size={14} color={quiet} />
        <Text style={[styles.copyText, { color: quiet }]}>点击复制</Text>
      </Pressable>
    </View>
  );
}

/** Opens a page of instructions, one line for each sub-field. */
export function OperationGuide({ field: { subFields = [] }, testID }: FieldProps) {
  const navigation = useNavigation();
  const colors = useGlobalStore((state) => state.colors);
  const quiet = useQuietColor();
  // The page's content is built on the press, from the names of the sub-fields at that moment.
  const open = () =>
    goToCommonScreen(navigation, { title: '操作指南', content: <Guide lines={subFields.map(({ name }) => name)} /> });
  return (
    <Pressable
      role="button"
      aria-label="资金汇款操作指南"
      testID={testID}
      onPress={open}
      style={({ pressed }) => [styles.guide, { backgroundColor: colors.secondBackground }, pressed && styles.faded]}
    >
      <Icon name="bank" size={36} color={colors.primary} />
      <View style={styles.guideTexts}>
        <Text style={[styles.guideTitle, { color: colors.text }]}>资金汇款操作指南</Text>
        <Text style={[styles.guideNote, { color: quiet }]}>仅供参考，具体收费信息以银行为准</Text>
      </View>
      <Icon name="chevron-thin-right" size={18} color={quiet} />
    </Pressable>
  );
}

/**
 * Each line is its own React key, so two equal lines would clash. The colours are read here rather
 * than passed in, so an open page follows a change of theme.
 */
function Guide({ lines }: { lines: string[] }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={[styles.page, { backgroundColor: colors.background }]}>
      {lines.map((line) => (
        <Text key={line} style={[styles.guideLine, { color: colors.text }]}>
          {line}
        </Text>
      ))}
    </View>
  );
}

/**
 * In shown, the name keeps its width up to 40% and the value shrinks and wraps. In detail, the
 * name takes a fixed 40%, so the values of all rows start at the same place.
 */
const styles = StyleSheet.create({
  paragraph: { fontSize: 14, lineHeight: 24 },
  title: { fontSize: 20, lineHeight: 32, fontWeight: '500' },
  note: { fontSize: 13, lineHeight: 24, letterSpacing: 0.5 },
  text: { fontSize: 14, lineHeight: 20 },
  shown: { flexDirection: 'row', justifyContent: 'space-between', gap: 16, paddingVertical: 4 },
  shownName: { flexShrink: 0, maxWidth: '40%' },
  right: { flexShrink: 1, textAlign: 'right' },
  details: { padding: 16, borderWidth: 1, borderRadius: 8 },
  detail: { flexDirection: 'row', gap: 10, paddingVertical: 6 },
  detailName: { width: '40%' },
  detailValue: { flex: 1 },
  copy: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-end', gap: 6, paddingTop: 8 },
  copyText: { fontSize: 13, lineHeight: 18 },
  faded: { opacity: 0.5 },
  guide: { flexDirection: 'row', alignItems: 'center', gap: 16, padding: 16, borderRadius: 8 },
  guideTexts: { flex: 1, gap: 4 },
  guideTitle: { fontSize: 16, lineHeight: 22 },
  guideNote: { fontSize: 12, lineHeight: 18 },
  page: { flexGrow: 1, padding: 20 },
  guideLine: { paddingVertical: 6, fontSize: 14, lineHeight: 22 },
});
