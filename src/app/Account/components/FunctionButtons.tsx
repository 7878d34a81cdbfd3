import { useNavigation } from '@react-navigation/native';
import { useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Loading } from '@/components/Loading';
import { useGlobalStore } from '@/stores/global';
import { watchPage } from '../watchPage';
import { AccountIcon } from './AccountIcon';
import type { AccountAction, FunctionButton } from './functionButtons';

interface FunctionButtonsProps<Action extends AccountAction> {
  items: readonly FunctionButton<Action>[];
  /**
   * The button shows a spinner until the promise settles. `isWanted` returns false once the customer has left the page
   * or pressed another button: then nothing may open any more.
   */
  onItemPress: (item: FunctionButton<Action>, isWanted: () => boolean) => unknown;
}

/** The buttons for an account's actions, four in a row. */
export function FunctionButtons<Action extends AccountAction>({ items, onItemPress }: FunctionButtonsProps<Action>) {
  const colors = useGlobalStore((state) => state.colors);
  const navigation = useNavigation();
  const newest = useRef<{ action: Action }>(undefined);
  const [loading, setLoading] = useState<Action>();
  const press = async (item: FunctionButton<Action>) => {
    if (newest.current?.action === item.action) return; // a second tap while the request is pending
    const mine = { action: item.action };
    newest.current = mine;
    const isNewest = () => newest.current === mine;
    const isStillHere = watchPage(navigation);
    const opening = onItemPress(item, () => isNewest() && isStillHere());
    setLoading(opening ? item.action : undefined);
    try {
      await opening;
    } finally {
      if (isNewest()) {
        newest.current = undefined;
        setLoading(undefined);
      }
    }
  };
  if (items.length === 0) return null;
  return (
    <View style={[styles.card, { backgroundColor: colors.background }]}>
      {items.map((item) => (
        <Pressable
          key={item.action}
          accessibilityRole="button"
          accessibilityState={{ busy: loading === item.action }}
          hitSlop={{ top: 10, bottom: 10 }}
          onPress={() => void press(item)}
          style={({ pressed }) => [styles.button, pressed && styles.pressed]}
        >
          <View style={styles.icon}>{loading === item.action ? <Loading /> : <AccountIcon name={item.icon} />}</View>
          <Text textBreakStrategy="balanced" style={[styles.name, { color: colors.text }]}>
            {item.name}
          </Text>
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    rowGap: 20,
    paddingVertical: 16,
    paddingHorizontal: 8,
    borderRadius: 8,
  },
  button: { alignItems: 'center', gap: 8, width: '25%' },
  icon: { justifyContent: 'center', height: 36 },
  name: { fontSize: 14, lineHeight: 20, textAlign: 'center' },
  pressed: { opacity: 0.45 },
});
