import { useNavigation } from '@react-navigation/native';
import { useLayoutEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { HeaderTabs } from '@/components/HeaderTabs';
import { Pager } from '@/components/Pager';
import { useRoute } from '@/navigation/useRoute';
import { useAccountStore } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';
import { CapitalAccountTab } from './CapitalAccount';
import { TradeAccountTab } from './TradeAccount';
import { ACCOUNT_PAGES } from './useAccountPage';

/** The tab "账号": the pages for capital and trade accounts. Each stays mounted once it was opened. */
export function AccountListScreen() {
  const backgroundColor = useGlobalStore((state) => state.colors.secondBackground);
  const tabIndex = useAccountStore((state) => state.tabIndex);
  const setTabIndex = useAccountStore((state) => state.setTabIndex);
  // When a login ends, its data is gone while the dialog is still open: the pages would offer to open a first account.
  const isLoggedIn = useGlobalStore((state) => state.loginStatus);
  useWantedPage();
  return (
    <View style={[styles.page, { backgroundColor }]}>
      <CustomHeader
        isCustom
        leftComponent={
          <HeaderTabs titles={ACCOUNT_PAGES} activeIndex={tabIndex} onChange={setTabIndex} tabWidth={88} />
        }
        showSearch
        showNotice
        fromPage={{ name: 'AccountList' }}
      />
      {isLoggedIn && (
        <Pager
          canSwipe={false}
          pageCount={ACCOUNT_PAGES.length}
          index={tabIndex}
          onIndexChange={setTabIndex}
          renderPage={(index) => (index === 0 ? <CapitalAccountTab /> : <TradeAccountTab />)}
        />
      )}
    </View>
  );
}

/** The route's parameter selects a page once; after that the customer's choice counts. */
function useWantedPage() {
  const navigation = useNavigation();
  const { index } = useRoute<'AccountList'>().params;
  useLayoutEffect(() => {
    if (index === undefined) return;
    useAccountStore.getState().setTabIndex(index);
    navigation.setParams({ index: undefined });
  }, [navigation, index]);
}

const styles = StyleSheet.create({ page: { flex: 1 } });
