import { useState } from 'react';
import { Button } from '@/components/Button';
import { Toast } from '@/components/Toast';
import { TradePasswordModal } from '@/features/TradePasswordModal';
import { Example, Examples } from '../Example';

export function Section() {
  const [visible, setVisible] = useState(false);
  return (
    <Examples>
      <Example name="TradePasswordModal">
        <Button type="secondary" title="查看资产" onPress={() => setVisible(true)} />
        <TradePasswordModal
          title="查看资产"
          defaultExtraText="QA-000102"
          modalVisible={visible}
          setModalVisible={setVisible}
          handleOk={() => Toast.success('已解锁')}
        />
      </Example>
    </Examples>
  );
}
