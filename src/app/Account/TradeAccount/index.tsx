import { Empty } from '@/components/Empty';

/** The page "交易账户" of the account tab. */
export function TradeAccountTab() {
  return <Empty description="敬请期待" />;
}
