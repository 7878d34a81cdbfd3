/*
 * Puts made-up account settings into the app store while the module loads, then draws the identity
 * check, the account choice and the password fields. None of the fields keeps input: their values
 * are constants and the change handlers do nothing.
 */
import { FormSheet } from '@/components/FormPage';
import { SubAccountSelect } from '@/components/SubAccountSelect';
import { INIT_SYSTEM_CONFIG } from '@/config/systemConfig';
import { NewPasswordFields } from '@/features/credentials/NewPasswordFields';
import { SmsVerification } from '@/features/SmsVerification';
import { emptyPassword } from '@/services/credentials/newPassword';
import { useAppStore } from '@/stores/app';
import { Example, Examples } from '../Example';

const { systemVariable } = INIT_SYSTEM_CONFIG;
// `systemConfig` is built from the initial variables, so only `ENABLE_EMAIL_LOGIN` differs from
// the defaults. The long email address tests how its text fits.
useAppStore.setState({
  userInfo: { fullMobilePhone: '+8613800138000', email: 'a.very.long.address.of.a.customer@example.com' },
  systemConfig: { systemVariable: { ...systemVariable, ENABLE_EMAIL_LOGIN: true }, fetchTime: Date.now() },
});

const nothing = () => {};
/**
 * The value `A` is what the two filled selects below refer to; a select without a value shows its
 * placeholder.
 */
const account = { label: '衡远环球多策略私募证券投资基金二期收益互换账户', value: 'A' };

export const Section = () => (
  <Examples>
    <Example name="identity check">
      <SmsVerification type="TRS_CREATE_ACCOUNT" onChange={nothing} />
    </Example>
    <Example name="choice of an account, new login password, new trade password">
      <FormSheet style={{ padding: 16 }}>
        <SubAccountSelect options={[account]} placeholder="请选择交易账号" />
        <SubAccountSelect options={[account]} value="A" />
        <SubAccountSelect options={[account]} value="A" disabled />
        <NewPasswordFields value={{ newPassword: 'harbour', surePassword: 'harbor' }} onChange={nothing} />
        <NewPasswordFields value={emptyPassword} onChange={nothing} isTradePassword />
      </FormSheet>
    </Example>
  </Examples>
);
