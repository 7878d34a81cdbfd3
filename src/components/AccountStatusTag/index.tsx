import { StyleSheet, Text, View } from 'react-native';

/** Labels and colours for account lists. The page of a trade account has its own: see `ACCOUNT_STATUS_MAP`. */
export const statusMap: Readonly<Record<string, { text: string; color: string } | undefined>> = {
  NORMAL: { text: '使用中', color: '#8BC34A' },
  ACTIVE: { text: '使用中', color: '#8BC34A' },
  SETTLING: { text: '结算中', color: '#FFA726' },
  SETTLED: { text: '已到期', color: '#E53935' },
  PRE_OPEN: { text: '待开户', color: '#42A5F5' },
};

/** The label of a trade account's status; nothing for an unknown status. */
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
