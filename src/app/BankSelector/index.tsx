/*
 * Lets the user search the banks and hands the chosen one to the page that asked, through the
 * callback in the route's parameters. The list lives in the app store and is loaded when the page
 * opens. Typing sends no request: the text is kept here and the stored list is filtered on each
 * render. The store's loading flag drives both the skeleton and the refresh control.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { FlatList, Pressable, StyleSheet, Text, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { Empty } from '@/components/Empty';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { useRefresh } from '@/components/hooks/useRefresh';
import { LoadFailed } from '@/components/LoadFailed';
import { SearchInput } from '@/components/SearchInput';
import { SkeletonLoader } from '@/components/SkeletonLoader';
import { globalFont, pageTopStyle } from '@/components/styles';
import { useRoute } from '@/navigation/useRoute';
import { RefreshControl } from '@/platform/RefreshControl';
import type { Bank } from '@/services/http/api/bankCards';
import { bankNameOf, useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { findBanks } from './findBanks';

/** The page to select a bank from the list of all banks. */
export function BankSelectorScreen() {
  // The caller decides what a choice means; this page keeps no selection of its own.
  const { onSelect } = useRoute<'BankSelector'>().params;
  const navigation = useNavigation();
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  const bankList = useAppStore((state) => state.bankList);
  const isLoading = useAppStore((state) => state.bankLoading);
  const reload = useAppStore((state) => state.getBankListHandle);
  const { run: refresh } = useRefresh(reload);
  // An empty text matches each bank, so the page starts with the full list.
  const [search, setSearch] = useState('');
  // Loads the list on mount even if the store already has one. `void` makes the effect return
  // undefined; React would otherwise get the promise where it expects a cleanup function.
  useEffect(() => void reload(), [reload]);

  // The caller gets the whole bank, not just its code, and gets it before the page closes, so its
  // field is already up to date when it reappears.
  const select = (bank: Bank) => {
    onSelect(bank);
    navigation.goBack();
  };
  // An empty list can have two causes. If the store has banks, the search matched none of them,
  // and the page says so; if it has none, there is nothing to search, and the page offers to load
  // again. Taps are let through while the keyboard is open, so that one tap on a row chooses the
  // bank instead of just closing the keyboard. Cancelling the search leaves the page. The code
  // serves as the row's key, so it has to be unique in the list.
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader isBack leftComponent="选择银行" />
      <View style={styles.search}>
        <SearchInput
          placeholder="搜索银行代码/名称"
          onSearch={setSearch}
          isCancel
          onCancel={() => navigation.goBack()}
        />
        <Text style={[styles.hint, { color: quietColor }]}>银行由“代码+名称”组成，如012中银香港</Text>
      </View>
      <SkeletonLoader
        loading={isLoading}
        style={[pageTopStyle(), styles.sheet, { backgroundColor: colors.background }]}
      >
        <FlatList
          data={findBanks(bankList, search)}
          keyExtractor={({ strBankCode }) => strBankCode}
          renderItem={({ item }) => <BankRow bank={item} onPress={() => select(item)} />}
          refreshControl={<RefreshControl refreshing={isLoading} onRefresh={() => void refresh()} />}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={styles.list}
          ListEmptyComponent={
            bankList.length > 0 ? <Empty description="未找到相关银行" /> : <LoadFailed onRetry={reload} />
          }
        />
      </SkeletonLoader>
    </View>
  );
}

/**
 * A bank without any name is shown by its code in both columns, because the name falls back to it.
 */
function BankRow({ bank, onPress }: { bank: Bank; onPress: () => void }) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        { borderBottomColor: colors.opacity10 },
        pressed && { backgroundColor: colors.opacity5 },
      ]}
    >
      <Text style={[styles.code, globalFont.numberMedium, { color: quietColor }]}>{bank.strBankCode}</Text>
      <Text style={[styles.name, { color: colors.textSecondary }]}>{bankNameOf(bank)}</Text>
    </Pressable>
  );
}

/**
 * The minimum width of the code lines up the names behind short codes such as 012; a longer code
 * pushes its name to the right. The growing list content gives the message for an empty list the
 * full height of the sheet.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  search: { gap: 8, paddingHorizontal: 16, paddingTop: 4, paddingBottom: 6 },
  hint: { fontSize: 12, lineHeight: 18 },
  sheet: { overflow: 'hidden' },
  list: { flexGrow: 1, paddingVertical: 8 },
  row: {
    flexDirection: 'row',
    alignItems: 'baseline',
    gap: 16,
    marginHorizontal: 16,
    paddingVertical: 14,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  code: { minWidth: 40, fontSize: 15, lineHeight: 22 },
  name: { flex: 1, fontSize: 15, lineHeight: 22 },
});
