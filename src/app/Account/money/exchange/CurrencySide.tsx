/*
 * Shows one side of an exchange as a label, a currency icon and a name, and opens a list to change
 * the currency. The visible button and the list are separate components joined by the `open` ref.
 * The chosen currency belongs to the parent, which gets a new choice through `onChange`.
 */
import { useRef } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { CurrencyIcon } from '@/components/CurrencyIcon';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { SelectModal } from '@/components/SelectModal';
import { Currency, CurrencyImageMap, CurrencyText } from '@/config/currencies';
import { useGlobalStore } from '@/stores/global';

interface CurrencySideProps {
  label: string;
  testID: string;
  value: Currency;
  /**
   * Called with any currency of the list, including the one on the other side. The form has to
   * deal with equal sides.
   */
  onChange: (currency: Currency) => void;
}

/**
 * Built once, as it doesn't depend on props. Each label ends with the code, such as ' HKD'.
 */
const OPTIONS = Object.values(Currency).map((value) => ({ value, label: `${CurrencyText[value]} ${value}` }));

/** The sold or the bought currency of an exchange. */
export function CurrencySide({ label, testID, value, onChange }: CurrencySideProps) {
  const color = useGlobalStore((state) => state.colors.text);
  const quietColor = useQuietColor();
  // `SelectModal` receives this ref as `openRef` and has `null` as its child, so the button above
  // it does the opening. While the ref is still null, a press does nothing.
  const open = useRef<(() => void) | null>(null);
  return (
    <View style={styles.side}>
      <Text style={{ color: quietColor }}>{label}</Text>
      <Pressable
        testID={testID}
        accessibilityRole="button"
        accessibilityLabel={`打开${label}币种选择`}
        hitSlop={10}
        onPress={() => open.current?.()}
        style={({ pressed }) => [styles.choice, pressed && styles.pressed]}
      >
        <CurrencyIcon picture={CurrencyImageMap[value]} />
        <Text style={[styles.name, { color }]}>{CurrencyText[value]}</Text>
        <Icon name="chevron-thin-down" size={14} color={quietColor} />
      </Pressable>
      <SelectModal option={OPTIONS} value={value} onChange={onChange} openRef={open}>
        {null}
      </SelectModal>
    </View>
  );
}

const styles = StyleSheet.create({
  side: { flex: 1, alignItems: 'center', gap: 8 },
  choice: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  pressed: { opacity: 0.4 },
  name: { fontSize: 16, lineHeight: 22 },
});
