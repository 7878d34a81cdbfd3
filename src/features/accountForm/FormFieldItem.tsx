import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useShownWhole } from '@/components/PageScroll';
import { TagText } from '@/components/TagText';
import { useGlobalStore } from '@/stores/global';
import { kindOf } from './fieldKinds';
import type { FieldProps } from './types';

interface FormFieldItemProps extends FieldProps {
  /** The server's validation message. */
  error?: string;
  /** The page scrolls to the field whenever this becomes a new object. */
  comesIntoView: object | false;
  /** Below the field. */
  note?: ReactNode;
}

/** A field of the page: its widget with label, required mark and validation message. */
export function FormFieldItem({ error, comesIntoView, note, ...props }: FormFieldItemProps) {
  const colors = useGlobalStore((state) => state.colors);
  const { field } = props;
  const { Widget, frame } = kindOf(field);
  const item = useShownWhole({ occasion: comesIntoView });
  return (
    <View ref={item} style={styles.item}>
      {frame === 'labelled' && (
        <Text>
          <TagText style={[styles.name, { color: colors.text }]}>{field.name}</TagText>
          {field.required && <Text style={{ color: colors.error }}>{MARK}</Text>}
        </Text>
      )}
      <Widget {...props} />
      {error ? (
        <Text role="alert" style={[styles.error, { color: colors.error }]}>
          {error}
        </Text>
      ) : null}
      {note}
    </View>
  );
}

/** With a non-breaking space, so that the mark never wraps onto a line of its own. */
const MARK = '\u00a0*';

const styles = StyleSheet.create({
  item: { gap: 8 },
  name: { fontSize: 14, lineHeight: 22 },
  error: { fontSize: 13, lineHeight: 18 },
});
