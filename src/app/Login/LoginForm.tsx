/*
 * Draws the fields, the agreement line and the buttons of one login tab from the state that
 * useLogin holds. The page object is spread into small field components, which report edits
 * through change under the kind of their tab, so nothing typed is kept here; the refs serve only
 * to move the focus. The loginType of the tab decides between a password with an image code and a
 * code that is sent. The login button passes on just the kind, and login reads everything else
 * from the page state.
 */
import { type Ref, useRef } from 'react';
import { StyleSheet, type TextInput, View } from 'react-native';
import { StandStill } from '@/components/StandStill';
import { Toast } from '@/components/Toast';
import { AgreeDoc } from '@/features/credentials/AgreeDoc';
import { EmailInput } from '@/features/credentials/EmailInput';
import { EmailSafetyInput } from '@/features/credentials/EmailSafetyInput';
import type { PasswordEntry } from '@/features/credentials/filledPassword';
import { PasswordInput } from '@/features/credentials/PasswordInput';
import { PhoneInput } from '@/features/credentials/PhoneInput';
import { SafetyInput } from '@/features/credentials/SafetyInput';
import type { ContactKind } from '@/services/credentials/contactKind';
import { validateEmail } from '@/services/credentials/email';
import { validatePhoneNumber } from '@/services/credentials/phoneNumber';
import { ImageCodeInput } from './ImageCodeInput';
import { LoginButton } from './LoginButton';
import { LoginTypeEnum } from './loginRequest';
import { QuietLink } from './QuietLink';
import type { useLogin } from './useLogin';

interface LoginFormProps {
  kind: ContactKind;
  /**
   * The same object goes to the form of each tab, so the captcha, the agreement and isLoggingIn
   * are shared, while values has an entry for each kind.
   */
  page: ReturnType<typeof useLogin>;
  onForgotPassword: () => void;
}

/** The form of one tab. */
export function LoginForm({ kind, page, onForgotPassword }: LoginFormProps) {
  const { values, change, hasAgreeDoc, setHasAgreeDoc, login, isLoggingIn } = page;
  const byPassword = values[kind].loginType === LoginTypeEnum.PASSWORD;
  // Created here because the email field has to focus a field inside its sibling PasswordFields.
  // It is empty while the tab logs in with a code.
  const password = useRef<TextInput>(null);
  // Changes the loginType of this tab alone; the other tab keeps its own.
  const switchLoginType = () =>
    change(kind, { loginType: byPassword ? LoginTypeEnum.CAPTCHA : LoginTypeEnum.PASSWORD });
  // The switch link names the way it leads to, not the current one: under PASSWORD it reads 验证码登录.
  // The email field gets onNext only when a password field follows it.
  return (
    <View>
      <StandStill when={isLoggingIn}>
        {kind === 'phone' ? (
          <PhoneName {...page} />
        ) : (
          <EmailName {...page} onNext={byPassword ? () => password.current?.focus() : undefined} />
        )}
        {byPassword && <PasswordFields kind={kind} passwordRef={password} {...page} />}
        {!byPassword && (kind === 'phone' ? <SmsCode {...page} /> : <EmailCode {...page} />)}
      </StandStill>
      <View style={styles.agreement}>
        <AgreeDoc hasAgreeDoc={hasAgreeDoc} onChange={setHasAgreeDoc} disabled={isLoggingIn} />
      </View>
      <LoginButton onLogin={() => void login(kind)} loading={isLoggingIn} />
      <View style={styles.links}>
        <QuietLink
          title={byPassword ? LoginTypeEnum.CAPTCHA : LoginTypeEnum.PASSWORD}
          onPress={switchLoginType}
          disabled={isLoggingIn}
        />
        {byPassword && <QuietLink title="忘记密码" onPress={onForgotPassword} />}
      </View>
    </View>
  );
}

type Page = LoginFormProps['page'];

/** Fills in the password of a saved login, unless the user logs in with a code. */
const fillPassword =
  ({ values, change }: Page, kind: ContactKind) =>
  (entry: PasswordEntry) => {
    // The entry goes in whole, so that the password and its savedFor change together.
    if (values[kind].loginType === LoginTypeEnum.PASSWORD) change(kind, entry);
  };

/**
 * Leaving an empty field shows no toast; the empty number is refused later, when login checks the
 * name.
 */
function PhoneName(page: Page) {
  const { phone } = page.values;
  return (
    <PhoneInput
      value={phone}
      onChange={(changes) => page.change('phone', changes)}
      onBlur={() => phone.phoneNumber && !validatePhoneNumber(phone) && Toast.show('请输入正确的手机号')}
      onPasswordFill={fillPassword(page, 'phone')}
    />
  );
}

/**
 * Takes onNext out of the props so that the rest is a plain Page for fillPassword. With onNext,
 * submitBehavior "submit" keeps the keyboard open while the focus moves to the password; without
 * it, the return key keeps its default behaviour.
 */
function EmailName({ onNext, ...page }: Page & { onNext?: () => void }) {
  const { email } = page.values.email;
  return (
    <EmailInput
      value={email}
      onChange={(address) => page.change('email', { email: address })}
      onBlur={() => email && !validateEmail(email) && Toast.info('请输入正确的邮箱')}
      onPasswordFill={fillPassword(page, 'email')}
      {...(onNext && { returnKeyType: 'next', submitBehavior: 'submit', onSubmitEditing: onNext })}
    />
  );
}

interface PasswordFieldsProps extends Page {
  kind: ContactKind;
  passwordRef: Ref<TextInput>;
}

/**
 * The field shows passwordOf(kind), the same value that the login sends, and not
 * values[kind].password, because passwordOf also takes the current login name into account. Typing
 * clears savedFor along with the change. Each focus calls offerRegistration, which returns early
 * for an invalid name or one it has already made the offer for, so repeated focusing is harmless.
 */
function PasswordFields({ kind, passwordRef, passwordOf, change, captcha, offerRegistration }: PasswordFieldsProps) {
  const imageCode = useRef<TextInput>(null);
  return (
    <>
      <PasswordInput
        inputRef={passwordRef}
        value={passwordOf(kind)}
        onChangeText={(password) => change(kind, { password, savedFor: '' })}
        onFocus={() => void offerRegistration(kind)}
        placeholder="请输入密码"
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => imageCode.current?.focus()}
      />
      <ImageCodeInput
        inputRef={imageCode}
        image={captcha.image}
        onRefresh={() => void captcha.replace()}
        value={captcha.code}
        onChange={captcha.changeCode}
      />
    </>
  );
}

/**
 * registerUnknown opens the registration only while the login page has the focus and the name
 * shown is still the one this callback was created with, so a late answer for a changed number has
 * no effect.
 */
const SmsCode = ({ values, codes, registerUnknown }: Page) => (
  <SafetyInput
    type="LOGIN"
    phone={values.phone}
    codes={codes}
    onPhoneNotRegister={() => registerUnknown('phone')}
    mb={16}
  />
);

const EmailCode = ({ values, codes, registerUnknown }: Page) => (
  <EmailSafetyInput
    type="LOGIN"
    email={values.email.email}
    codes={codes}
    onNotRegistered={() => registerUnknown('email')}
  />
);

/**
 * With space-between, the switch link stays at the left edge when it is the only link, as in a
 * login with a code.
 */
const styles = StyleSheet.create({
  agreement: { marginTop: 8, marginBottom: 24 },
  links: { flexDirection: 'row', justifyContent: 'space-between', marginTop: 16 },
});
