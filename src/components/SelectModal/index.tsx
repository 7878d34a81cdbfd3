/*
 * Combines a field that shows the selected option with a bottom sheet that lists all options. Only
 * whether the list is open is kept here; the selected value belongs to the parent, which gets a
 * choice through `onChange` and must pass it back as `value` for the field to change. The row,
 * `visible` and `openRef` all lead to the same open state. A pick closes the list by the same
 * function as the sheet's own ways of closing, so `onClose` follows in both cases.
 */
import { type ReactNode, type RefObject, useEffect, useState } from 'react';
import { ActivityIndicator, FlatList, Keyboard, type ModalProps, StyleSheet, Text, View } from 'react-native';
import { Sheet } from '@/components/Sheet';
import { useGlobalStore } from '@/stores/global';
import { isSameOption, OptionRow, type SelectOption } from './OptionRow';
import { SelectField, type SelectFieldProps } from './SelectField';

export { OptionRow, SelectField, type SelectOption };

/**
 * These go to the field unchanged and have no effect when `children` replace it, except `loading`,
 * which the list uses too, and `disabled`, which also stops `openRef`.
 */
type TriggerProps = Pick<
  SelectFieldProps,
  | 'loading'
  | 'disabled'
  | 'titlePreTag'
  | 'selectorStyle'
  | 'textSize'
  | 'direction'
  | 'showArrow'
  | 'isSimple'
  | 'testID'
>;

/**
 * The remaining modal props are collected and passed on to the sheet.
 */
export interface SelectModalProps<Value> extends TriggerProps, Omit<ModalProps, 'visible' | 'children' | 'testID'> {
  option: readonly SelectOption<Value>[];
  /** The selected value. Undefined means that there is none; null may be an option. */
  value?: unknown;
  /**
   * Called before `onClose`, and also when the selected option is picked again.
   */
  onChange?: (value: Value) => void;
  /** Called when the user closes the list, not when the parent does with `visible`. */
  onClose?: () => void;
  /** Opens and closes the list from the parent. */
  visible?: boolean;
  /** Replaces the row. With an empty node, the list can only be opened with `visible` or `openRef`. */
  children?: ReactNode;
  /** Receives a function that opens the list, for another control. */
  openRef?: RefObject<(() => void) | null>;
  /**
   * Shown only while `value` is undefined. A value without a matching option shows the default
   * text instead.
   */
  placeholder?: string;
  /** Whether options show the status of their trade account. */
  showTag?: boolean;
}

const DEFAULT_PLACEHOLDER = '请选择';

/** A select field with a list at the bottom of the screen. */
export function SelectModal<Value>({
  option,
  value,
  onChange,
  onClose,
  visible = false,
  children,
  openRef,
  placeholder,
  showTag = true,
  loading = false,
  disabled = false,
  titlePreTag,
  selectorStyle,
  textSize,
  direction,
  showArrow,
  isSimple,
  testID,
  ...modalProps
}: SelectModalProps<Value>) {
  const [isOpen, setIsOpen] = useState(visible);
  const [lastVisible, setLastVisible] = useState(visible);
  // Follows the parent during render, so the list isn't first drawn in its old state. Only a
  // change of `visible` counts: if the user closes the list while it stays true, it must turn
  // false and then true again to reopen the list. Storing the new value is what ends the repeated
  // render.
  if (visible !== lastVisible) {
    setLastVisible(visible);
    setIsOpen(visible);
  }

  const open = () => {
    // The row blocks presses itself when disabled; this check is for calls through `openRef`.
    if (disabled) return;
    Keyboard.dismiss();
    setIsOpen(true);
  };
  // Without a dependency list it runs after every render, so the other control always calls the
  // `open` that knows the present `disabled`.
  useEffect(() => {
    if (openRef) openRef.current = open;
  });
  const close = () => {
    setIsOpen(false);
    onClose?.();
  };
  // The parent hears the new value first and the closing second, so its `onClose` can already rely
  // on the choice.
  const pick = (picked: SelectOption<Value>) => {
    Keyboard.dismiss();
    onChange?.(picked.value);
    close();
  };

  // Null counts as a value here, because an option may stand for it.
  const hasValue = value !== undefined;
  const chosen = hasValue ? option.find((item) => isSameOption(item.value, value)) : undefined;
  // With options 5 and 7, the value "7" gives the label of 7. The value 9 finds nothing, so the
  // text is undefined and the field falls back to the default, as it does for an empty label.
  const text = hasValue ? chosen?.label && String(chosen.label) : placeholder;

  return (
    <>
      {children === undefined ? (
        <SelectField
          extra={text || DEFAULT_PLACEHOLDER}
          value={hasValue}
          onPress={open}
          {...{ loading, disabled, titlePreTag, selectorStyle, textSize, direction, showArrow, isSimple, testID }}
        />
      ) : (
        children
      )}
      <Sheet
        visible={isOpen}
        onClose={close}
        animated={false}
        maskColor="rgba(0, 0, 0, 0.3)"
        style={styles.sheet}
        modalProps={modalProps}
      >
        <OptionList loading={loading} option={option} value={value} onPick={pick} showTag={showTag} />
      </Sheet>
    </>
  );
}

interface OptionListProps<Value> extends Pick<SelectModalProps<Value>, 'loading' | 'option' | 'value' | 'showTag'> {
  onPick: (option: SelectOption<Value>) => void;
}

function OptionList<Value>({ loading, option, value, onPick, showTag }: OptionListProps<Value>) {
  // Options that are already there stay visible and can be chosen during a reload; only an empty
  // list gives way to the spinner.
  if (loading && option.length === 0) return <LoadingOptions />;
  return (
    <FlatList
      role="radiogroup"
      data={option}
      keyExtractor={(item, index) =>
        typeof item.label === 'string' ? `${String(item.value)}-${item.label}` : `item-${index}`
      }
      renderItem={({ item }) => <OptionRow item={item} selectedValue={value} onSelect={onPick} showTag={showTag} />}
      ListEmptyComponent={<NoOptions />}
      contentContainerStyle={styles.list}
    />
  );
}

function LoadingOptions() {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={styles.message}>
      <ActivityIndicator size="large" color={colors.primary} />
      <Text style={[styles.messageText, { color: colors.text }]}>加载中...</Text>
    </View>
  );
}

/**
 * Fills the whole list and is centred in it, because the list's content style has `flexGrow`.
 */
function NoOptions() {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={styles.message}>
      <Text style={[styles.messageText, { color: colors.textTertiary }]}>暂无数据</Text>
    </View>
  );
}

/**
 * With rows at least 44 high, the sheet has the height of six rows (264) to eight (352), including
 * the list's top padding and the bottom inset. Longer lists scroll.
 */
const styles = StyleSheet.create({
  sheet: { minHeight: 264, maxHeight: 352, boxShadow: '0 -4px 16px rgba(0, 0, 0, 0.08)' },
  list: { flexGrow: 1, paddingTop: 8 },
  message: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 8 },
  messageText: { fontSize: 14 },
});
