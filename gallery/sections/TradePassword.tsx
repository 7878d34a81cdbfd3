/*
 * Opens the trade password prompt from a button, with a fixed account and title.
 */
import { Button } from '@/components/Button';
import { Toast } from '@/components/Toast';
import { askTradePassword } from '@/features/tradePassword/askTradePassword';
import { Example, Examples } from '../Example';

export function Section() {
  const ask = async () => {
    // The toast appears only if the prompt resolves to a truthy value; otherwise nothing follows.
    if (await askTradePassword({ account: 'capital', title: '查看资产', capitalName: 'QA-000102' })) {
      Toast.success('已解锁');
    }
  };
  return (
    <Examples>
      <Example name="askTradePassword">
        <Button type="secondary" title="查看资产" onPress={() => void ask()} />
      </Example>
    </Examples>
  );
}
