/*
 * Lays out account registration as tabs over one scrolling form, by phone number or by email
 * address. A single result of `useRegistration` is made above the tabs and passed to the form of
 * each, so entries, codes, agreement and the pending state are shared and survive a change of tab.
 * Route params flow in as starting values. The confirm button passes its own tab's kind to
 * `submit`, which does the checking and sending.
 */
import { StackActions, useNavigation } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { FormPage } from '@/components/FormPage';
import { ScrollForm, useKeyboardFrame } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { QuestionLine } from '@/components/QuestionLine';
import { StandStill } from '@/components/StandStill';
import { AgreeDoc } from '@/features/credentials/AgreeDoc';
import { ContactTabs } from '@/features/credentials/ContactTabs';
import { EmailCodeLogin } from '@/features/credentials/EmailCodeLogin';
import { NewPasswordFields } from '@/features/credentials/NewPasswordFields';
import { PhoneCodeLogin } from '@/features/credentials/PhoneCodeLogin';
import { useConsent } from '@/features/credentials/useConsent';
import { useContactKind, useOfferedKinds } from '@/features/credentials/useContactKind';
import type { RegisterParams } from '@/navigation/routes';
import { useRoute } from '@/navigation/useRoute';
import { useInsets } from '@/platform/useInsets';
import type { ContactKind } from '@/services/credentials/contactKind';
import { useRegistration } from './useRegistration';

/** The registration page. The key resets its state when it is opened with another login name. */
export function RegisterScreen() {
  const { params } = useRoute<'RegisteredScreen'>();
  const { registerType, countryCode, phoneNumber, email } = params;
  // `join` writes undefined as an empty string: a country code "+86" and number "138" alone give
  // ",+86,138,". The callback isn't part of the key, so a new callback alone doesn't clear what
  // has been typed.
  return <Registration key={[registerType, countryCode, phoneNumber, email].join()} {...params} />;
}

function Registration(known: RegisterParams) {
  const navigation = useNavigation();
  const consent = useConsent();
  // `submit` waits for the answer to `consent.ask`, so `consent.prompt` has to stay rendered
  // below.
  const page = useRegistration({ known, askConsent: consent.ask });
  const kinds = useOfferedKinds();
  // Without a type in the params, the phone tab is asked for.
  const [kind, chooseKind] = useContactKind(kinds, known.registerType ?? 'phone');
  // The login line is left out while there is a keyboard frame, which leaves the reduced height to
  // the fields.
  const hasKeyboard = useKeyboardFrame() !== null;
  const { bottom } = useInsets();

  return (
    <FormPage title="账号注册">
      <ScrollForm contentContainerStyle={[styles.content, { paddingBottom: bottom + 32 }]}>
        <ContactTabs
          kinds={kinds}
          kind={kind}
          onChange={chooseKind}
          isStill={page.isSubmitting}
          barStyle={styles.tabs}
          renderPage={(item) => <RegisterForm kind={item} page={page} />}
        />
        {!hasKeyboard && (
          <QuestionLine
            question="已有账号？"
            answer="立即登录"
            onPress={() => navigation.dispatch(StackActions.popTo('Login'))}
            style={styles.login}
          />
        )}
      </ScrollForm>
      {consent.prompt}
    </FormPage>
  );
}

interface RegisterFormProps {
  kind: ContactKind;
  /**
   * Taken from the hook itself, so a changed return value shows up here as a type error.
   */
  page: ReturnType<typeof useRegistration>;
}

/** The form of one tab. */
function RegisterForm({ kind, page }: RegisterFormProps) {
  const { values, change, codes, hasAgreeDoc, setHasAgreeDoc, submit, isSubmitting } = page;
  // `as const` keeps 'REGISTER' a literal type; as a plain string it would not fit a prop that
  // accepts certain words only.
  const shared = { type: 'REGISTER', codes, showSavedLoginPicker: false, mb: 16 } as const;
  return (
    <View>
      <StandStill when={isSubmitting}>
        {kind === 'phone' ? (
          <PhoneCodeLogin value={values.phone} onChange={(changes) => change('phone', changes)} {...shared} />
        ) : (
          <EmailCodeLogin email={values.email.email} onChange={(email) => change('email', { email })} {...shared} />
        )}
        <NewPasswordFields
          value={values[kind]}
          onChange={(changes) => change(kind, changes)}
          placeholder="请输入登录密码"
        />
      </StandStill>
      <View style={styles.agreement}>
        <AgreeDoc hasAgreeDoc={hasAgreeDoc} onChange={setHasAgreeDoc} disabled={isSubmitting} />
      </View>
      <Button title="确定" onPress={() => void submit(kind)} loading={isSubmitting} />
    </View>
  );
}

/**
 * `flexGrow` stretches short content to the full height, and the automatic top margin of `login`
 * then pushes that line to the bottom. With content taller than the screen, the line simply
 * follows the button.
 */
const styles = StyleSheet.create({
  content: { flexGrow: 1, paddingHorizontal: 32, paddingTop: 24 },
  tabs: { justifyContent: 'center' },
  agreement: { marginTop: 8, marginBottom: 24 },
  login: { justifyContent: 'center', marginTop: 'auto', paddingTop: 32 },
});
