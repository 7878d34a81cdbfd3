/*
 * Shows the options of a field as large cards and turns one press into both the answer and the
 * move to the next page. The options come from the field's map, in the order that the field may
 * give with it. Each label is split into a title and an optional detail line, while the option's
 * value is what gets reported. All cards are disabled and faded while a press is still being
 * handled.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { Icon } from '@/components/Icon';
import { useGlobalStore } from '@/stores/global';
import { safeParseJSON } from '@/utils/json';
import { getOptionsByMapWithOrder } from '@/utils/options';
import type { FieldProps } from '../types';

/** One card per kind of applicant. A press selects it and opens the next page. */
export function CertifiedType({ field, onChange, goOn, testID }: FieldProps) {
  const backgroundColor = useGlobalStore((state) => state.colors.primary);
  // The value is reported before goOn is called, so the form has the answer by the time it moves
  // on. The result of goOn is returned to the hook along with the action.
  const { run, pending } = usePendingAction((value: unknown) => {
    onChange(value);
    return goOn();
  });
  return (
    <View style={styles.cards} testID={testID}>
      {getOptionsByMapWithOrder(field.allowableValueMap, field.additionalInfo?.allowableKeysOrder).map((option) => {
        // The title also serves as the accessible name, so a screen reader doesn't read out the
        // raw JSON.
        const { title, detail } = cardOf(option.label);
        return (
          <Pressable
            key={option.label}
            role="button"
            aria-label={title}
            disabled={pending}
            onPress={() => void run(option.value)}
            style={({ pressed }) => [styles.card, { backgroundColor }, (pressed || pending) && styles.faded]}
          >
            <View style={styles.texts}>
              <Text style={styles.title}>{title}</Text>
              {detail ? <Text style={styles.detail}>{detail}</Text> : null}
            </View>
            <Icon name="chevron-thin-right" size={20} color={WHITE} />
          </Pressable>
        );
      })}
    </View>
  );
}

/** The label is JSON with title and detail; any other text is the title. */
function cardOf(label: string): { title: string; detail?: string } {
  // The label {"title":"A","detail":"B"} gives both lines. JSON without a title, or with an empty
  // one, falls back to the whole label as the title.
  const { title, detail } = safeParseJSON<{ title?: string; detail?: string }>(label, {});
  return title ? { title, detail } : { title: label };
}

const WHITE = 'rgb(241, 241, 241)';

const styles = StyleSheet.create({
  cards: { gap: 10 },
  card: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 110, padding: 16, borderRadius: 6 },
  texts: { flex: 1, gap: 8 },
  title: { fontSize: 22, lineHeight: 30, color: WHITE },
  detail: { fontSize: 14, lineHeight: 20, color: WHITE },
  faded: { opacity: 0.7 },
});
