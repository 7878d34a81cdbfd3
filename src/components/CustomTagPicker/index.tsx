/*
 * Draws options as a grid of tags and reports a press through `onChange`. It holds no choice of
 * its own: the marked tags follow from `value`, so the parent has to pass the new value back in.
 * `multipleSelection` decides whether both deal in one value or in an array.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import { type Option, OptionGrid } from '@/components/OptionGrid';

interface CommonProps<Value> {
  options?: readonly Option<Value>[];
  itemStyle?: StyleProp<ViewStyle>;
}

type CustomTagPickerProps<Value> = CommonProps<Value> &
  (
    | { multipleSelection?: false; value?: NoInfer<Value> | null; onChange?: (value: NoInfer<Value>) => void }
    | {
        multipleSelection: true;
        value?: readonly NoInfer<Value>[] | null;
        onChange?: (value: NoInfer<Value>[]) => void;
      }
  );

/** Tags for a single or multiple choice. Values are compared as strings: a form may have 3 for the tag "3". */
export function CustomTagPicker<Value>({ options = [], itemStyle, ...choice }: CustomTagPickerProps<Value>) {
  // Both modes become one array without null and undefined, so an unset single choice gives `[]`
  // and marks no tag.
  const chosen = (choice.multipleSelection ? choice.value : [choice.value])?.filter(isPresent) ?? [];
  const isChosen = (value: Value) => chosen.some((other) => String(other) === String(value));

  const press = (value: Value) => {
    // A single choice is reported even if it is already chosen, so a second press doesn't clear
    // it.
    if (!choice.multipleSelection) return choice.onChange?.(value);
    // With `[3]` chosen, a press on "3" matches as text and leaves `[]`.
    const others = chosen.filter((other) => String(other) !== String(value));
    choice.onChange?.((isChosen(value) ? others : [...chosen, value]).filter(Boolean));
  };

  return (
    <OptionGrid
      options={options}
      isChosen={isChosen}
      onPress={press}
      multiple={choice.multipleSelection}
      look="solid"
      itemWidth="30%"
      itemStyle={itemStyle}
    />
  );
}

const isPresent = <Value,>(value: Value | null | undefined): value is Value => value !== null && value !== undefined;
