/*
 * Two forms that attach a phone number or an e-mail address to the user's profile once a
 * verification code confirms it. `BindPhone` and `BindEmail` hold the typed contact and the codes,
 * and hand `BindForm` a request function, the code that belongs to that contact, and the profile
 * fields to change. `BindForm` refuses to send until a code was requested and typed. After a
 * success it marks the code as used, then merges the changes into the stored user info and goes
 * back, provided the session is still the one that sent the request.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { customAlert } from '@/components/CustomAlert';
import { useMerged } from '@/components/hooks/useMerged';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { tellFailure } from '@/components/requests/tellFailure';
import { StandStill } from '@/components/StandStill';
import { Toast } from '@/components/Toast';
import { EmailCodeLogin } from '@/features/credentials/EmailCodeLogin';
import { PhoneCodeLogin } from '@/features/credentials/PhoneCodeLogin';
import { countAsUsed } from '@/features/credentials/sentCodes';
import { type CodeValue, useCodes } from '@/features/credentials/useCodes';
import { noContacts } from '@/features/credentials/useContactValues';
import { CODE_IS_REQUESTED } from '@/features/credentials/useOwnContact';
import { fullNumber } from '@/services/credentials/phoneNumber';
import type { ResultRecord } from '@/services/http/api/records';
import { bindLoginEmailApi, bindNoticeEmailApi, bindPhoneApi } from '@/services/http/api/security';
import type { ApiResult } from '@/services/http/types';
import { verdictOf } from '@/services/http/verdict';
import { sessionNumber } from '@/services/session';
import { type UserInfo, useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';

/** Binds a phone number, with which the user can then log in. */
export function BindPhone() {
  const [phone, changePhone] = useMerged(noContacts.phone);
  // One full number serves the code lookup, the request and the profile, so the code that is sent
  // always belongs to the number that gets bound.
  const number = fullNumber(phone);
  const codes = useCodes();
  return (
    <BindForm
      note="绑定手机号后,您可以使用手机号登录"
      subject="手机号"
      sentCode={codes.codeFor(number)}
      bind={({ code, codeId }) => bindPhoneApi({ phone: number, smsCaptchaCode: code, smsCaptchaId: codeId })}
      changes={{ phoneNumber: phone.phoneNumber, fullMobilePhone: number }}
    >
      <PhoneCodeLogin type="BIND" value={phone} onChange={changePhone} codes={codes} enableCaptcha mb={16} />
    </BindForm>
  );
}

/**
 * The keys are also the names of the profile fields: `BindEmail` writes the address with `[field]:
 * email`. Renaming a key therefore changes what is stored after a success.
 */
const emailForms = {
  email: { note: '绑定邮箱后，您可以使用邮箱登录', subject: '邮箱' },
  noticeEmail: {
    note: '消息接收邮箱可用于接收结单、交易等证券消息,如需修改登录 App 的邮箱,请至「账号管理」修改',
    subject: '消息接收邮箱',
  },
};

/** Binds the e-mail address for the login, or the one for notices and statements. */
export function BindEmail({ field }: { field: keyof typeof emailForms }) {
  const [email, setEmail] = useState('');
  const codes = useCodes();
  // Both endpoints take the same proof and differ only in the name of the address field, so the
  // choice of request depends on `field` alone.
  const bind = ({ code, codeId }: CodeValue) => {
    const proof = { emailCaptchaCode: code, emailCaptchaId: codeId };
    return field === 'email'
      ? bindLoginEmailApi({ loginEmail: email, ...proof })
      : bindNoticeEmailApi({ noticeEmail: email, ...proof });
  };
  return (
    <BindForm {...emailForms[field]} sentCode={codes.codeFor(email)} bind={bind} changes={{ [field]: email }}>
      <EmailCodeLogin type="BIND" email={email} onChange={setEmail} codes={codes} showSavedLoginPicker={false} />
    </BindForm>
  );
}

interface BindFormProps {
  note: string;
  /** The name of the contact in messages. */
  subject: string;
  /** For the contact that is typed. */
  sentCode: CodeValue;
  /**
   * Receives the same `sentCode` that the form has checked, and puts it into the request under the
   * names its endpoint expects.
   */
  bind: (sentCode: CodeValue) => Promise<ApiResult<ResultRecord>>;
  /** The changes of the profile after a success. */
  changes: Partial<UserInfo>;
  children: React.ReactNode;
}

/**
 * Asks the server first and touches the profile only after a success. The contact fields come in
 * as children, so that this form knows nothing about phone or e-mail beyond the texts it is given.
 */
function BindForm({ note, subject, sentCode, bind, changes, children }: BindFormProps) {
  const backgroundColor = useGlobalStore((state) => state.colors.background);
  const quietColor = useQuietColor();
  const navigation = useNavigation();
  const send = async () => {
    // Taken before the request, to notice afterwards whether the user logged out or changed while
    // it was under way.
    const session = sessionNumber();
    const result = await bind(sentCode);
    // A failed call and an answer with the verdict 'refused' both end here. The code isn't marked
    // as used and the page stays open, with the entries in place.
    if (!result.success || verdictOf(result.data) === 'refused') {
      // The server's own message comes first. `data` can be absent when the call failed, and then
      // `tellFailure` speaks with the given fallback text.
      if (result.data?.msg) Toast.fail(result.data.msg);
      else tellFailure(result, `${subject}绑定失败`);
      return;
    }
    // Comes before the session check, because the code was spent by this request whoever is logged
    // in by now.
    countAsUsed(sentCode.codeId);
    if (session !== sessionNumber()) {
      Toast.success(`${subject}绑定成功`);
      return; // the profile is another user's now, or empty
    }
    // Read now rather than at the last render, so that profile changes made during the request
    // survive the merge.
    const { userInfo, setUserInfo } = useAppStore.getState();
    setUserInfo({ ...userInfo, ...changes });
    // `send` doesn't wait for the alert to be closed. By then the user may have left this page,
    // and going back without the focus check would close a different one.
    void customAlert({ title: '成功', content: `${subject}绑定成功` }).then(() => {
      if (navigation.isFocused()) navigation.goBack();
    });
  };
  // Both parts are needed: `codeId` tells that a code was sent for this contact, `code` is what
  // the user typed. With an id but an empty code, the toast asks for complete entries; while the
  // code is still being requested, it says that instead.
  const { run, pending } = usePendingAction(() => {
    if (sentCode.codeId && sentCode.code) return send();
    return Toast.info(sentCode.isRequesting ? CODE_IS_REQUESTED : '请填写完整信息');
  });
  return (
    <View style={styles.page}>
      <Text style={[styles.note, { color: quietColor }]}>{note}</Text>
      <StandStill when={pending} style={[styles.card, { backgroundColor }]}>
        {children}
      </StandStill>
      <Button title={pending ? '绑定中...' : '确认'} disabled={pending} onPress={() => void run()} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { padding: 16 },
  note: { marginBottom: 12, fontSize: 13, lineHeight: 20 },
  card: { marginBottom: 24, padding: 16, paddingBottom: 0, borderRadius: 8 },
});
