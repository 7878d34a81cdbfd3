/*
 * Shows the login widgets: phone and email with their codes, the captcha, the saved logins and the
 * country lists. The phone and email fields are controlled by `Section` and share one `codes`
 * object. The captcha, the saved logins and the country selector share one `open` state, which
 * names the one on show, so two of them can't be open together. What is picked there is reported
 * in a toast and doesn't flow back into the fields.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { LoginButton } from '@/app/Login/LoginButton';
import { AlphabetSectionList } from '@/components/AlphabetSectionList';
import { Button } from '@/components/Button';
import { useMerged } from '@/components/hooks/useMerged';
import { Toast } from '@/components/Toast';
import { AgreeDoc } from '@/features/credentials/AgreeDoc';
import { CaptchaModal } from '@/features/credentials/CaptchaModal';
import { demoPuzzles } from '@/features/credentials/CaptchaModal/demoPuzzles';
import { CodeField } from '@/features/credentials/CodeField';
import { CountrySelector } from '@/features/credentials/CountrySelector';
import { EmailCodeLogin } from '@/features/credentials/EmailCodeLogin';
import { LoginHistorySelector } from '@/features/credentials/LoginHistorySelector';
import { PhoneCodeLogin } from '@/features/credentials/PhoneCodeLogin';
import { useCodes } from '@/features/credentials/useCodes';
import { savePhoneLoginHistory } from '@/services/credentials/savedLogins';
import { useGlobalStore } from '@/stores/global';
import { Example, Examples } from '../Example';

/**
 * Each entry is a plain string, so the same text is what `itemContent` draws and what a press
 * reports.
 */
const countries = [
  { title: 'A', data: ['阿根廷 +54', '澳大利亚 +61'] },
  { title: 'D', data: ['丹麦 +45', '德国 +49'] },
  { title: 'Z', data: ['中国 +86', '中国香港 +852'] },
];

export function Section() {
  const colors = useGlobalStore((state) => state.colors);
  // Country code and number are kept in one record because `savePhoneLoginHistory` takes them
  // together.
  const [phone, changePhone] = useMerged({ countryCode: '+86', phoneNumber: '13800138000' });
  // Long on purpose, to show what the field does with text that may not fit.
  const [email, setEmail] = useState('a.very.long.address.of.a.customer@mail.example.com');
  const codes = useCodes();
  const [hasAgreed, setHasAgreed] = useState(true);
  // Undefined means that none of the three is open.
  const [open, setOpen] = useState<'slider' | 'logins' | 'countries'>();
  const close = () => setOpen(undefined);

  // Saves the phone as it now stands in the first example, then opens the selector. The order
  // matters: opened first, the selector could read the history before the new entry is there. If
  // saving fails, it stays closed.
  const showSavedLogins = async () => {
    await savePhoneLoginHistory(phone, 'Demo1234');
    setOpen('logins');
  };
  return (
    <Examples>
      <Example name="PhoneCodeLogin, EmailCodeLogin, AgreeDoc">
        <View style={[styles.card, { backgroundColor: colors.background }]}>
          <PhoneCodeLogin type="BIND" enableCaptcha value={phone} onChange={changePhone} codes={codes} mb={16} />
          <EmailCodeLogin type="BIND" email={email} onChange={setEmail} codes={codes} />
          <AgreeDoc hasAgreeDoc={hasAgreed} onChange={setHasAgreed} />
        </View>
      </Example>
      <Example name="CodeField: counting down, sending">
        <View style={[styles.card, { backgroundColor: colors.background }]}>
          {[42, 0].map((secondsLeft) => (
            <CodeField
              key={secondsLeft}
              request={{
                code: '',
                canTypeCode: true,
                isBusy: secondsLeft === 0,
                secondsLeft,
                // Both handlers do nothing and no timer runs here, so the two requests stand
                // still: one at 42 seconds and not busy, the other at 0 and busy.
                typeCode: () => {},
                requestCode: () => {},
              }}
              testID="code"
              labels={{ get: '获取验证码', busy: '验证码发送中' }}
              mb={16}
            />
          ))}
        </View>
      </Example>
      <Example name="CaptchaModal">
        <Button type="secondary" title="安全验证" onPress={() => setOpen('slider')} />
        <CaptchaModal
          visible={open === 'slider'}
          puzzles={demoPuzzles}
          onSuccess={(captchaId) => {
            // The captcha's visibility follows `open`, so a solved puzzle has to clear it here.
            Toast.success(captchaId);
            close();
          }}
          onCancel={close}
        />
      </Example>
      <Example name="LoginHistorySelector">
        <Button type="secondary" title="选择已保存的登录" onPress={showSavedLogins} />
        <LoginHistorySelector
          visible={open === 'logins'}
          type="phone"
          onSelect={({ value }) => Toast.info(value)}
          onClose={close}
        />
      </Example>
      <Example name="LoginButton">
        <LoginButton onLogin={() => {}} loading={false} showLoginTypeSwitch />
      </Example>
      <Example name="CountrySelector">
        <Button type="secondary" title="选择所在地" onPress={() => setOpen('countries')} />
        <CountrySelector visible={open === 'countries'} onSelect={({ label }) => Toast.info(label)} onClose={close} />
      </Example>
      <Example name="AlphabetSectionList" height={240}>
        <AlphabetSectionList
          sections={countries}
          itemContent={(country) => <Text style={{ color: colors.text }}>{country}</Text>}
          onItemPress={(country) => Toast.info(country)}
        />
      </Example>
    </Examples>
  );
}

const styles = StyleSheet.create({ card: { padding: 16, borderRadius: 12 } });
