/*
 * Draws the fields in which a customer picks from given answers: a select, radio buttons,
 * checkboxes, tags and cards. They keep no state of their own: the current value comes in as a
 * prop, a press reports the next value through onChange, and the new look follows from the next
 * render. Options and stored values are matched as strings, and the lists with several answers
 * share one way to add or remove an option. Radio buttons and checkboxes are drawn as the same
 * pressable line, whose label may hold links that open in a web view.
 */
import { useNavigation } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/Icon';
import { OptionGrid } from '@/components/OptionGrid';
import { SelectModal } from '@/components/SelectModal';
import { TagText } from '@/components/TagText';
import { Tick } from '@/components/Tick';
import { goToWebViewScreen } from '@/navigation/goTo';
import type { FormField } from '@/services/http/api/applications';
import { useGlobalStore } from '@/stores/global';
import { getOptionsByMapWithOrder, type Option } from '@/utils/options';
import { isEmpty } from '../fieldValues';
import type { FieldProps } from '../types';

const optionsOf = ({ allowableValueMap, additionalInfo }: FormField): Option[] =>
  getOptionsByMapWithOrder(allowableValueMap, additionalInfo?.allowableKeysOrder);

/** Compares as strings, since the server returns values as texts, numbers or booleans. `false` is a valid choice. */
const isSame = (one: unknown, other: unknown) => !isEmpty(one) && String(one) === String(other);

/**
 * A value that isn't a list, such as undefined or a flag, counts as an empty list, so callers can
 * filter and spread it without a check.
 */
const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

/**
 * Builds a new list and leaves the given one untouched. With [1, 2] and '1', the filter leaves
 * [2], which is shorter, so the option was chosen and [2] is returned. With '3' nothing is
 * filtered out, so the result is [1, 2, '3']. Duplicates of an option are removed together.
 */
const toggled = (value: unknown, option: unknown) => {
  const chosen = listOf(value);
  const others = chosen.filter((one) => !isSame(one, option));
  const wasChosen = others.length < chosen.length;
  return wasChosen ? others : [...chosen, option];
};

export function Select({ field, value, onChange, testID }: FieldProps) {
  const options = optionsOf(field);
  // The modal gets the value of the matching option, not the stored one: a stored number 1 becomes
  // the option's own '1'. A value that matches no option is passed as undefined.
  const chosen = options.find((option) => isSame(value, option.value));
  return (
    <SelectModal
      testID={testID}
      isSimple={false}
      option={options}
      value={chosen?.value}
      placeholder={`请选择${field.name}`}
      disabled={field.readonly}
      onChange={onChange}
    />
  );
}

export function Radio({ field, value, onChange, testID }: FieldProps) {
  return (
    <View role="radiogroup" aria-label={field.name} testID={testID}>
      {optionsOf(field).map((option) => {
        // A press on the line that is already chosen reports nothing, so onChange runs only for a
        // different answer.
        const isChosen = isSame(value, option.value);
        return (
          <TickLine
            key={option.label}
            role="radio"
            isSet={isChosen}
            onPress={() => !isChosen && onChange(option.value)}
          >
            <Label>{option.label}</Label>
          </TickLine>
        );
      })}
    </View>
  );
}

export function Checkbox({ field, value, onChange, testID }: FieldProps) {
  const options = optionsOf(field);
  // A plain `true` stands for all options. It is spread out to the full list before toggling, so
  // with options '1' and '2' a press on '1' reports ['2'] and not ['1'].
  const ticked = value === true ? options.map((option) => option.value) : listOf(value);
  return (
    <View testID={testID}>
      {options.map((option) => (
        <TickLine
          key={option.label}
          role="checkbox"
          isSet={ticked.some((one) => isSame(one, option.value))}
          onPress={() => onChange(toggled(ticked, option.value))}
        >
          <LinkedLabel>{option.label}</LinkedLabel>
        </TickLine>
      ))}
    </View>
  );
}

/** A single checkbox. Its label is the text to agree to, with links to documents. */
export function TickBox({ field, value, onChange, testID }: FieldProps) {
  // Only the boolean `true` counts as ticked. With any other value, the text 'true' included, the
  // box is empty and a press reports `true`.
  return (
    <TickLine role="checkbox" isSet={value === true} onPress={() => onChange(value !== true)} testID={testID}>
      <TagText style={styles.label}>{field.name}</TagText>
    </TickLine>
  );
}

/** Two radio buttons; either answer is accepted, but the customer has to choose one. */
export function AgreeControl({ field: { name, subFields = [] }, value, onChange, testID }: FieldProps) {
  // The answers are the field's subfields. Until a boolean is stored, neither button is set, which
  // tells a customer who hasn't answered from one who chose `false`.
  return (
    <View role="radiogroup" aria-label={name} testID={testID}>
      {subFields.map(({ code, name: answer, defaultValue }) => {
        // The default value of a subfield is what its button means. `true` and 'true' both give
        // true; anything else, a missing default included, gives false.
        const meaning = String(defaultValue) === 'true';
        return (
          <TickLine key={code} role="radio" isSet={value === meaning} onPress={() => onChange(meaning)}>
            <Label>{answer}</Label>
          </TickLine>
        );
      })}
    </View>
  );
}

export function Tags({ field, value, onChange, testID }: FieldProps) {
  const { multipleSelection = false } = field;
  const options = optionsOf(field);
  // The longest label sets the columns for the whole grid: 13 characters or more give one column,
  // 8 to 12 give two, and up to 7 give three. Without options the maximum is -Infinity, which also
  // ends in three columns.
  const longest = Math.max(...options.map(({ label }) => label.length));
  const isChosen = (option: unknown) =>
    multipleSelection ? listOf(value).some((one) => isSame(one, option)) : isSame(value, option);
  return (
    <OptionGrid
      testID={testID}
      options={options}
      isChosen={isChosen}
      onPress={(option) => onChange(multipleSelection ? toggled(value, option) : option)}
      multiple={multipleSelection}
      look="solid"
      columns={longest > 12 ? 1 : longest > 7 ? 2 : 3}
      fontSize={13}
    />
  );
}

/** Account types: the common name above the one in the contract. */
export function TypeTags({ field, value, onChange, testID }: FieldProps) {
  const colors = useGlobalStore((state) => state.colors);
  const { multipleSelection = false, readonly } = field;
  return (
    <View style={styles.cards} testID={testID}>
      {optionsOf(field).map((option) => {
        // A single value is wrapped in a list, so one test serves both kinds of selection.
        const isChosen = (Array.isArray(value) ? value : [value]).some((one) => isSame(one, option.value));
        return (
          <Pressable
            key={option.label}
            role={multipleSelection ? 'checkbox' : 'radio'}
            aria-checked={isChosen}
            aria-label={option.label}
            disabled={readonly}
            onPress={() => onChange(multipleSelection ? toggled(value, option.value) : option.value)}
            style={[styles.card, { backgroundColor: isChosen ? colors.primary : colors.secondBackground }]}
          >
            <View style={styles.cardTexts}>
              <Text style={[styles.cardName, { color: isChosen ? '#fff' : colors.text }]}>{option.label}</Text>
              <Text numberOfLines={1} style={[styles.cardValue, { color: isChosen ? '#fff' : colors.textTertiary }]}>
                {String(option.value)}
              </Text>
            </View>
            {isChosen && <Icon name="check-circle" size={22} color="#fff" />}
          </Pressable>
        );
      })}
    </View>
  );
}

interface TickLineProps {
  role: 'checkbox' | 'radio';
  isSet: boolean;
  onPress: () => void;
  testID?: string;
  children: ReactNode;
}

/**
 * The whole line is the press target, label included, and carries the role and the checked state
 * for screen readers. The tick itself only draws the state.
 */
function TickLine({ role, isSet, onPress, testID, children }: TickLineProps) {
  return (
    <Pressable role={role} aria-checked={isSet} onPress={onPress} testID={testID} style={styles.line}>
      <View style={styles.tick}>
        <Tick isSet={isSet} shape={role === 'radio' ? 'round' : 'square'} />
      </View>
      {children}
    </Pressable>
  );
}

function Label({ children }: { children: ReactNode }) {
  const color = useGlobalStore((state) => state.colors.textSecondary);
  return <Text style={[styles.label, { color }]}>{children}</Text>;
}

/** A text with links in the form `[name](address)`. Only https links can be opened; others are shown as plain names. */
function LinkedLabel({ children }: { children: string }) {
  const navigation = useNavigation();
  const color = useGlobalStore((state) => state.colors.textLink);
  // The capturing group makes split keep the links as parts of their own: '同意[协议](address)。'
  // becomes '同意', '[协议](address)' and '。'.
  const parts = children.split(/(\[[^\]]+\]\([^)]*\))/);
  return (
    <Label>
      {parts.map((part, index) => {
        // Plain text doesn't match, so title and url stay empty and the part is returned as it is.
        // For a link with another scheme the title is returned without a press handler.
        const [, title = '', url = ''] = part.match(/^\[([^\]]+)\]\(([^)]*)\)$/) ?? [];
        if (!/^https:\/\//i.test(url)) return title || part;
        const open = () => goToWebViewScreen(navigation, { url, title });
        return (
          <Text
            key={index}
            role="link"
            style={{ color }}
            onPress={(event) => {
              // The link lies inside a pressable line. Without this, opening a document could also
              // toggle the checkbox.
              event.stopPropagation();
              open();
            }}
          >
            {title}
          </Text>
        );
      })}
    </Label>
  );
}

/**
 * The tick's box is as high as one line of the label, 22, so the tick stays level with the first
 * line when the text wraps.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: 10, paddingVertical: 8 },
  tick: { height: 22, justifyContent: 'center' },
  label: { flexShrink: 1, fontSize: 14, lineHeight: 22 },
  cards: { gap: 10 },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 20,
    paddingVertical: 14,
    borderRadius: 6,
  },
  cardTexts: { flex: 1, gap: 4 },
  cardName: { fontSize: 14, lineHeight: 20 },
  cardValue: { fontSize: 18, lineHeight: 24 },
});
