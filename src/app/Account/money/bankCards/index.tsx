/*
 * Lists the bank cards of the customer's capital accounts and leads to the page for adding one.
 * The accounts come first, as their party id is needed to load the cards, to draw them and to add
 * another. Until there is a card to list, a placeholder stands in for loading, failure and an
 * empty list.
 */
import { useNavigation } from '@react-navigation/native';
import { StyleSheet, Text, View } from 'react-native';
import { BlockList } from '@/components/BlockList';
import { BottomBtn } from '@/components/BottomBtn';
import { CustomHeader } from '@/components/CustomHeader';
import { NothingListed } from '@/components/NothingListed';
import { goToAddBankScreen } from '@/navigation/goTo';
import { useGlobalStore } from '@/stores/global';
import { useCapitalAccounts } from '../useCapitalAccounts';
import { BankCard } from './BankCard';
import { useCapitalCards } from './useBankCards';

/** The customer's bank cards for deposits and withdrawals. */
export function BankList() {
  const navigation = useNavigation();
  const colors = useGlobalStore((state) => state.colors);
  const capital = useCapitalAccounts();
  const { partyId, partyCode } = capital;
  // The cards are undefined while unknown and an empty array if the accounts are known but have no
  // party. Without a party id, reload is that of the accounts, so a retry repeats the step that is
  // still lacking.
  const { cards, isLoading, freshness, reload } = useCapitalCards(capital);
  // The placeholder covers both undefined and empty cards; isReady tells it which of the two it
  // is. The add button stays disabled without a party id, which the next page needs.
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader isBack leftComponent="银行账户" />
      <View style={styles.page}>
        <BlockList contentContainerStyle={styles.cards}>
          <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
            我的卡片
          </Text>
          {partyId &&
            cards?.map((card) => (
              <BankCard
                key={card.bankAccountId}
                card={card}
                partyId={partyId}
                partyCode={partyCode}
                freshness={freshness}
              />
            ))}
          {!cards?.length && (
            <NothingListed
              isLoading={isLoading}
              isReady={cards !== undefined}
              text="暂无银行卡~"
              loadingText="正在加载..."
              onRetry={reload}
            />
          )}
        </BlockList>
      </View>
      <BottomBtn
        title="添加银行账户"
        disabled={!partyId}
        onPress={() => partyId && goToAddBankScreen(navigation, { partyId })}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  cards: { gap: 12, padding: 12 },
  title: { fontSize: 16, lineHeight: 22, fontWeight: '500' },
});
