import { useState } from 'react';
import { getTradeAccountListApi, type TradeAccountRecord } from '@/services/http/api/accounts';

/** The trade accounts by which records are labelled, apart from the account store's own list. */
export function useListWithExpired() {
  const [listData, setListData] = useState<TradeAccountRecord[] | null>(null);
  const [loading, setLoading] = useState(false);

  const fetchListData = async () => {
    setLoading(true);
    const { data } = await getTradeAccountListApi();
    if (data) setListData(data);
    setLoading(false);
    return data;
  };

  return { listData, loading, fetchListData };
}
