import { useNavigation } from '@react-navigation/native';
import { Pressable, StyleSheet, Text } from 'react-native';
import { Loading } from '@/components/Loading';
import { SelectModal } from '@/components/SelectModal';
import { goToAccountScreen } from '@/navigation/goTo';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { useGlobalStore } from '@/stores/global';
import type { Instrument } from '@/utils/instrument';
import { FieldRow } from './FieldRow';
import { isCurrencyAllowed, type LoadState } from './permission';

interface AccountPickerProps {
  instrument: Instrument;
  offered: readonly TradeAccountRecord[];
  account: TradeAccountRecord | undefined;
  accountsState: LoadState;
  pick: (partyCode: string) => void;
}

/** Selects the trade account of the order. Accounts that don't support the instrument's currency are disabled. */
export function AccountPicker({ instrument, offered, account, accountsState, pick }: AccountPickerProps) {
  const colors = useGlobalStore((state) => state.colors);
  const navigation = useNavigation();
  if (offered.length > 0) {
    const option = offered.map((one) => ({
      value: one.partyCode,
      label: one.label || one.accountName,
      accountStatus: one.accountStatus,
      disabled: !isCurrencyAllowed(one, instrument),
    }));
    return (
      <FieldRow label="账户">
        <SelectModal option={option} value={account?.partyCode ?? null} onChange={pick} textSize={14} />
      </FieldRow>
    );
  }
  return (
    <FieldRow label="账户">
      {accountsState === 'loading' ? (
        <Loading style={styles.loading} />
      ) : (
        <Pressable role="button" hitSlop={8} onPress={() => goToAccountScreen(navigation, { index: 1 })}>
          <Text style={[styles.link, { color: colors.textLink }]}>没有适用的交易账户，点击创建或登录</Text>
        </Pressable>
      )}
    </FieldRow>
  );
}

const styles = StyleSheet.create({
  loading: { alignSelf: 'flex-end' },
  link: { fontSize: 13, textAlign: 'right' },
});
