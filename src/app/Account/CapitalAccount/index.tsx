import { Empty } from '@/components/Empty';

/** The page "资金账户" of the account tab. */
export function CapitalAccount() {
  return <Empty description="敬请期待" />;
}
