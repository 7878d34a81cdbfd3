import { StyleSheet, Text, View } from 'react-native';

/** The page of a trade account names and colours the same states in its own way: see `ACCOUNT_STATUS_MAP`. */
export const statusMap: Readonly<Record<string, { text: string; color: string } | undefined>> = {
  NORMAL: { text: '使用中', color: '#8BC34A' },
  ACTIVE: { text: '使用中', color: '#8BC34A' },
  SETTLING: { text: '结算中', color: '#FFA726' },
  SETTLED: { text: '已到期', color: '#E53935' },
  PRE_OPEN: { text: '待开户', color: '#42A5F5' },
};

/** Names the state of a trade account; nothing for a state without a name. */
export function AccountStatusTag({ status = '' }: { status?: string }) {
  const entry = Object.hasOwn(statusMap, status) ? statusMap[status] : undefined;
  if (!entry) return null;
  return (
    <View style={[styles.tag, { backgroundColor: entry.color }]}>
      <Text style={styles.text}>{entry.text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  tag: {
    alignItems: 'center',
    justifyContent: 'center',
    minWidth: 40,
    height: 20,
    marginRight: 6,
    paddingHorizontal: 4,
    borderRadius: 3,
  },
  text: { fontSize: 12, color: '#fff' },
});
