import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useShownWhole } from '@/components/PageScroll';
import { TagText } from '@/components/TagText';
import { useGlobalStore } from '@/stores/global';
import { kindOf } from './fieldKinds';
import type { FieldProps } from './types';

interface FormFieldItemProps extends FieldProps {
  /** What the server objects to. */
  error?: string;
  /** How often the server has objected by now. */
  objections: number;
  /** After an objection the page scrolls here. */
  isFirstMistake: boolean;
  /** Stands under the field. */
  note?: ReactNode;
}

/** A field as the page shows it: the widget of its kind with its name, mark and mistake. */
export function FormFieldItem({ error, objections, isFirstMistake, note, ...props }: FormFieldItemProps) {
  const colors = useGlobalStore((state) => state.colors);
  const { field } = props;
  const { Widget, frame } = kindOf(field);
  return (
    <View style={styles.item}>
      {frame === 'labelled' && (
        <Text>
          <TagText style={[styles.name, { color: colors.text }]}>{field.name}</TagText>
          {field.required && <Text style={{ color: colors.error }}> *</Text>}
        </Text>
      )}
      <Widget {...props} />
      {error ? <Mistake key={objections} text={error} isFirst={isFirstMistake} /> : null}
      {note}
    </View>
  );
}

function Mistake({ text, isFirst }: { text: string; isFirst: boolean }) {
  const color = useGlobalStore((state) => state.colors.error);
  const line = useShownWhole();
  return (
    <View ref={isFirst ? line : undefined}>
      <Text role="alert" style={[styles.error, { color }]}>
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  item: { gap: 8 },
  name: { fontSize: 14, lineHeight: 22 },
  error: { fontSize: 13, lineHeight: 18 },
});
