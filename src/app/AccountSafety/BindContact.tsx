import { useNavigation } from '@react-navigation/native';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { usePendingAction } from '@/components/Button/usePendingAction';
import { customAlert } from '@/components/CustomAlert';
import { emptyEmail, emptyPhone } from '@/components/credentials/codeValue';
import { EmailCodeLogin } from '@/components/credentials/EmailCodeLogin';
import { PhoneCodeLogin } from '@/components/credentials/PhoneCodeLogin';
import { useMerged } from '@/components/credentials/useMerged';
import { Toast } from '@/components/Toast';
import { fullNumber } from '@/services/credentials/phoneNumber';
import { bindLoginEmailApi, bindNoticeEmailApi, bindPhoneApi } from '@/services/http/api/security';
import { type UserInfo, useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';

/** Binds a phone number that the user can then log in with. */
export function BindPhone() {
  const [phone, change] = useMerged(emptyPhone);
  const bind = async () => {
    const { success } = await bindPhoneApi({
      phone: fullNumber(phone),
      smsCaptchaCode: phone.code,
      smsCaptchaId: phone.codeId,
    });
    return success && { phoneNumber: phone.phoneNumber, fullMobilePhone: fullNumber(phone) };
  };
  return (
    <BindForm
      note="绑定手机号后,您可以使用手机号登录"
      done="手机号绑定成功"
      isComplete={phone.phoneNumber !== '' && phone.code !== ''}
      bind={bind}
    >
      <PhoneCodeLogin type="BIND" value={phone} onChange={change} enableCaptcha mb={16} />
    </BindForm>
  );
}

const emailForms = {
  email: { note: '绑定邮箱后，您可以使用邮箱登录', done: '邮箱绑定成功' },
  noticeEmail: {
    note: '消息接收邮箱可用于接收结单、交易等证券消息,如需修改登录 App 的邮箱,请至「账号管理」修改',
    done: '消息接收邮箱绑定成功',
  },
};

/** Binds the address for the login, or the one for notices and statements. */
export function BindEmail({ field }: { field: keyof typeof emailForms }) {
  const [{ email, code, codeId }, change] = useMerged(emptyEmail);
  const bind = async () => {
    const proof = { emailCaptchaCode: code, emailCaptchaId: codeId };
    const { success } =
      field === 'email'
        ? await bindLoginEmailApi({ loginEmail: email, ...proof })
        : await bindNoticeEmailApi({ noticeEmail: email, ...proof });
    return success && { [field]: email };
  };
  return (
    <BindForm {...emailForms[field]} isComplete={email !== '' && code !== ''} bind={bind}>
      <EmailCodeLogin type="BIND" value={{ email, code, codeId }} onChange={change} showSavedLoginPicker={false} />
    </BindForm>
  );
}

interface BindFormProps {
  note: string;
  /** Told once it is done. */
  done: string;
  isComplete: boolean;
  /** Resolves to what is new in the profile, or to false. */
  bind: () => Promise<Partial<UserInfo> | false>;
  children: React.ReactNode;
}

function BindForm({ note, done, isComplete, bind, children }: BindFormProps) {
  const colors = useGlobalStore((state) => state.colors);
  const navigation = useNavigation();
  const { run, pending } = usePendingAction(async () => {
    if (!isComplete) {
      Toast.info('请填写完整信息');
      return;
    }
    const changes = await bind();
    if (!changes) return; // the client has told the user
    void customAlert({ title: '成功', content: done }).then(() => {
      const { userInfo, setUserInfo } = useAppStore.getState();
      setUserInfo({ ...userInfo, ...changes });
      if (navigation.isFocused()) navigation.goBack();
    });
  });
  return (
    <View style={styles.page}>
      <Text style={[styles.note, { color: colors.textTertiary }]}>{note}</Text>
      <View style={[styles.card, { backgroundColor: colors.background }]}>{children}</View>
      <Button title={pending ? '绑定中...' : '确认'} disabled={pending} onPress={() => void run()} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { padding: 16 },
  note: { marginBottom: 12, fontSize: 13, lineHeight: 20 },
  card: { marginBottom: 24, padding: 16, paddingBottom: 0, borderRadius: 8 },
});
