/*
 * Runs the instrument search. Typed text settles into a keyword, and the keyword decides what is
 * shown: results when there is one, otherwise the history, or a hint if that is empty. Results and
 * history share `choose`, which records the instrument and then either hands it to the caller's
 * `onSelect` and leaves, or opens it.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { useBackKey } from '@/components/CustomHeader/useBackKey';
import { Empty } from '@/components/Empty';
import { useOnFocus } from '@/components/hooks/useOnFocus';
import { useOpenInstrument } from '@/components/hooks/useOpenInstrument';
import { addFound, useSearchHistory } from '@/components/hooks/useSearchHistory';
import { useSettled } from '@/components/hooks/useSettled';
import { PagedList } from '@/components/PagedList';
import { readContent } from '@/components/PagedList/readers';
import { usePagedList } from '@/components/PagedList/usePagedList';
import { SearchInput } from '@/components/SearchInput';
import { Wrapper } from '@/components/Wrapper';
import { useRoute } from '@/navigation/useRoute';
import { getListInstrumentByPageApi } from '@/services/http/api/market';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { withQuotes } from '@/stores/market/instrumentRows';
import { loadListedIds } from '@/stores/market/watchlist';
import type { Instrument } from '@/utils/instrument';
import { ResultRow } from './ResultRow';
import { SearchHistory } from './SearchHistory';

const PAGE_SIZE = 15;
/**
 * Keeps fast typing from starting a search at every letter.
 */
const TYPING_PAUSE_MS = 100;

/** Searches instruments by code or name. Opens the selected one, or passes it to `onSelect`. */
export function SearchContentScreen() {
  const { onSelect, fromPage = { name: 'Optional' } } = useRoute<'SearchContent'>().params;
  const backgroundColor = useGlobalStore((state) => state.colors.secondBackground);
  const navigation = useNavigation();
  const open = useOpenInstrument(fromPage);
  const history = useSearchHistory();
  const [typed, type] = useState('');
  // Trimming makes " 600 " and "600" the same keyword, and lets spaces alone count as no search.
  const keyword = useSettled(typed.trim(), TYPING_PAUSE_MS);
  // Repeated on focus, since the watchlist may have changed on a screen opened from here.
  useOnFocus(() => void loadListedIds());
  useEffect(() => void useAppStore.getState().getSystemConfigHandle(), []);

  const leave = () => {
    Keyboard.dismiss();
    // `onSelect` may have navigated already. Going back without this check could then close a
    // different screen.
    if (navigation.isFocused()) navigation.goBack();
  };
  useBackKey(leave);
  const choose = (instrument: Instrument) => {
    // `change` takes a function from the old list to the new one. Recording comes first, so the
    // choice is kept on both ways out.
    history.change(addFound(instrument));
    if (onSelect) {
      onSelect(instrument);
      leave();
    } else {
      Keyboard.dismiss();
      open(instrument);
    }
  };
  return (
    <Wrapper style={[styles.page, { backgroundColor }]}>
      <View style={styles.search}>
        <SearchInput placeholder="搜索股票代码/名称" onSearch={type} isCancel onCancel={leave} autoFocus />
      </View>
      {keyword !== '' && <Results keyword={keyword} onSelect={choose} />}
      {keyword === '' && history.list.length > 0 && (
        <SearchHistory
          list={history.list}
          onSelect={choose}
          onRemove={({ instrumentId }) =>
            history.change((list) => list.filter((found) => found.instrumentId !== instrumentId))
          }
          onRemoveAll={() => history.change(() => [])}
        />
      )}
      {keyword === '' && history.list.length === 0 && <Empty description="输入标的信息搜索~" />}
    </Wrapper>
  );
}

/**
 * Wrapped once outside the component, so `usePagedList` gets the same function at every render.
 */
const search = withQuotes(getListInstrumentByPageApi);

function Results({ keyword, onSelect }: { keyword: string; onSelect: (instrument: Instrument) => void }) {
  const list = usePagedList({
    call: search,
    read: readContent<Instrument>,
    query: { keywordLike: keyword, options: { includeQuote: true as const } },
    pageSize: PAGE_SIZE,
    // Identifies a row by its instrument, not by its position in the list.
    idOf: ({ instrumentId }) => instrumentId,
    isOfInstruments: true,
    keepsRows: true,
  });
  // The end text appears from 15 rows on. A search with 14 results never filled a page, so nothing
  // needs to say that there are no more.
  return (
    <PagedList
      key={keyword} // the key resets the scroll position for new results
      list={list}
      emptyText="暂无搜索记录~"
      moreText="下拉加载更多"
      endText={list.rows.length >= PAGE_SIZE ? '没有更多内容了' : undefined}
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode="on-drag"
      renderItem={({ item }) => <ResultRow instrument={item} keyword={keyword} onPress={() => onSelect(item)} />}
    />
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  search: { paddingHorizontal: 16, paddingVertical: 6 },
});
