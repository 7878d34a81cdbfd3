import { ContractEditTradePassword } from '@/app/AccountSafety/EditPassword/ContractEditTradePassword';
import { InitScreen } from '@/app/InitScreen';
import { NotFoundScreen } from '@/app/NotFoundScreen';
import { Fanyi, QuickTest } from '@/app/QuickTest';
import { useAppStore } from '@/stores/app';
import { Example, Examples } from '../Example';

useAppStore.setState(({ userInfo }) => ({ userInfo: { ...userInfo, username: '13800138000' } }));

/** Pages that can't be reached in the app. */
export const Section = () => (
  <Examples>
    <Example name="InitScreen" height={240}>
      <InitScreen />
    </Example>
    <Example name="NotFoundScreen" height={240}>
      <NotFoundScreen />
    </Example>
    <Example name="ContractEditTradePassword" height={480}>
      <ContractEditTradePassword />
    </Example>
    <Example name="QuickTest" height={40}>
      <QuickTest />
    </Example>
    <Example name="Fanyi">
      <Fanyi />
    </Example>
  </Examples>
);
