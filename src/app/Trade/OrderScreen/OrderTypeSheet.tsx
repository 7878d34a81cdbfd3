/*
 * Offers the two order types as radio options in a sheet. It keeps no state of its own: the parent
 * holds `visible` and `value`, and the chosen row is found by comparing `value` with each option.
 * A tap reports back through the two callbacks, so the border and check mark move only once the
 * parent passes the new value.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { ScrollSheet } from '@/components/ScrollSheet';
import { type OrderType, OrderTypeTextMap } from '@/config/orderTypes';
import { useGlobalStore } from '@/stores/global';

/**
 * `as const` keeps the values as literal types, so that they can index `OrderTypeTextMap` and be
 * passed to `onSelect`. As plain strings they would not fit `OrderType`.
 */
const OPTIONS = [
  { value: 'Limit', icon: 'edit', description: '报单后以指定价格或更优价格成交' },
  { value: 'Market', icon: 'candles', description: '无需设置价格，报单后立刻以市场价成交' },
] as const;

interface OrderTypeSheetProps {
  visible: boolean;
  value: OrderType;
  onClose: () => void;
  onSelect: (value: OrderType) => void;
}

export function OrderTypeSheet({ visible, value, onClose, onSelect }: OrderTypeSheetProps) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  return (
    <ScrollSheet title="订单类型" visible={visible} onClose={onClose} modalStyles={{ bodyStyles: styles.options }}>
      {OPTIONS.map((option) => {
        const isChosen = option.value === value;
        return (
          <Pressable
            key={option.value}
            role="radio"
            aria-checked={isChosen}
            aria-label={OrderTypeTextMap[option.value]}
            style={[
              styles.option,
              { backgroundColor: colors.secondBackground, borderColor: isChosen ? colors.primary : 'transparent' },
            ]}
            onPress={() => {
              // Closing comes before selecting, and both run on any tap. Tapping the option that
              // is already chosen therefore calls `onSelect` too, with an unchanged value.
              onClose();
              onSelect(option.value);
            }}
          >
            <Icon name={option.icon} size={24} color={colors.primary} />
            <View style={styles.texts}>
              <Text style={[styles.title, { color: colors.text }]}>{OrderTypeTextMap[option.value]}</Text>
              <Text style={[styles.description, { color: quietColor }]}>{option.description}</Text>
            </View>
            {isChosen && <Icon name="check" size={18} color={colors.primary} />}
          </Pressable>
        );
      })}
    </ScrollSheet>
  );
}

const styles = StyleSheet.create({
  options: { minHeight: 0, gap: 12 },
  option: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 12, borderWidth: 1, borderRadius: 8 },
  texts: { flex: 1, gap: 4 },
  title: { fontSize: 15, fontWeight: '500' },
  description: { fontSize: 12 },
});
