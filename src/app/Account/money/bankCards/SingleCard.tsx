import { StyleSheet, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { useRoute } from '@/navigation/useRoute';
import { useAccountStore } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';
import { BankCard } from './BankCard';
import { useBankCards } from './useBankCards';

/** The page of one bank card. */
export function SingleCard() {
  const { bankDetail, partyId, refreshList } = useRoute<'BankManagement'>().params;
  const backgroundColor = useGlobalStore((state) => state.colors.secondBackground);
  const partyCode = useAccountStore((state) => state.capitalSummary?.partyCode);
  const { cards, reload } = useBankCards(partyId);
  const card = cards?.find(({ bankAccountId }) => bankAccountId === bankDetail.bankAccountId) ?? bankDetail;
  const changed = async () => {
    await reload();
    refreshList?.();
  };
  return (
    <View style={[styles.page, { backgroundColor }]}>
      <CustomHeader isBack leftComponent="银行卡管理" />
      <View style={styles.card}>
        <BankCard card={card} partyId={partyId} partyCode={partyCode} onChange={changed} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 }, card: { padding: 16 } });
