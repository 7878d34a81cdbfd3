/*
 * Lays out the login page: the logo, the greeting, a tab for each offered kind of contact and the
 * line that leads to the registration. A single useLogin call holds the state for all tabs and is
 * handed to each LoginForm, so entries survive a change of tab. The consent works in the other
 * direction: useLogin calls consent.ask in the middle of a login, and the prompt that answers it
 * is rendered here, as the last child of the screen.
 */
import { useNavigation } from '@react-navigation/native';
import { LinearGradient } from 'expo-linear-gradient';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { AppLogo } from '@/components/AppLogo';
import { useHiddenTaps } from '@/components/hooks/useHiddenTaps';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { ScrollForm, useKeyboardFrame } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { QuestionLine } from '@/components/QuestionLine';
import { APP_NAME } from '@/config/buildSettings';
import { ContactTabs } from '@/features/credentials/ContactTabs';
import { useConsent } from '@/features/credentials/useConsent';
import { useContactKind, useOfferedKinds } from '@/features/credentials/useContactKind';
import { goToCommonScreen, goToForgotPasswordScreen } from '@/navigation/goTo';
import { useInsets } from '@/platform/useInsets';
import type { ContactKind } from '@/services/credentials/contactKind';
import type { PhoneNumber } from '@/services/credentials/phoneNumber';
import { useGlobalStore } from '@/stores/global';
import { LoginForm } from './LoginForm';
import { useLogin } from './useLogin';

/** The login page: the first page without a login, and the only one after a logout. */
export function LoginScreen() {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  const consent = useConsent();
  const kinds = useOfferedKinds();
  const [kind, chooseKind] = useContactKind(kinds, 'email');
  // Needs the consent and the tab from the hooks above. selectedTab lets it recognise answers that
  // came too late for the name now shown, and showTab lets a finished registration bring its own
  // tab to the front.
  const page = useLogin({ askConsent: consent.ask, selectedTab: kind, showTab: chooseKind });
  const insets = useInsets();
  // Decides the bottom padding and hides the registration line while the user types. With a bottom
  // inset of 34, the padding is 74 without a keyboard and 24 with one.
  const hasKeyboard = useKeyboardFrame() !== null;

  const navigation = useNavigation();
  const openForgotPassword = (verificationType: ContactKind) => {
    // Runs when the other page reports success. Only the two parts of the phone number are taken
    // over, and only if the phone was verified; after a reset by email, the login page keeps its
    // entries.
    const onSuccess = ({ countryCode, phoneNumber }: PhoneNumber) => {
      if (verificationType === 'phone') page.change('phone', { countryCode, phoneNumber });
    };
    const { phone, email } = page.values;
    goToForgotPasswordScreen(navigation, { phone, email: email.email, verificationType, onSuccess });
  };
  // The dynamic import leaves the Env module out of what this page loads at the start; it is
  // requested when the hidden taps on the logo succeed.
  const openEnvironment = async () => {
    const { Env } = await import('@/app/Env');
    goToCommonScreen(navigation, { title: '环境信息', content: <Env fromLogin /> });
  };

  // The gradient comes before the form, so it lies behind it, and its opacity of 0.1 merely tints
  // the background. The forgotten-password link uses the kind of the form it sits in, while the
  // registration line lies outside the tabs and uses the selected kind.
  return (
    <View style={[styles.screen, { backgroundColor: colors.background }]}>
      <LinearGradient
        colors={[colors.primary, colors.background, colors.primary]}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 1 }}
        style={[StyleSheet.absoluteFill, styles.gradient]}
      />
      <ScrollForm
        contentContainerStyle={[
          styles.content,
          { paddingTop: insets.top + 32, paddingBottom: hasKeyboard ? 24 : insets.bottom + 40 },
        ]}
      >
        <Logo onHiddenTap={() => void openEnvironment()} />
        <View style={styles.greeting}>
          <Text style={[styles.hello, { color: colors.text }]}>您好，</Text>
          <Text style={[styles.invitation, { color: quietColor }]}>立即登录解锁更多功能</Text>
        </View>
        <ContactTabs
          kinds={kinds}
          kind={kind}
          onChange={chooseKind}
          isStill={page.isLoggingIn}
          barStyle={styles.tabs}
          renderPage={(item) => <LoginForm kind={item} page={page} onForgotPassword={() => openForgotPassword(item)} />}
        />
        {!hasKeyboard && (
          <QuestionLine
            question="没有账号？"
            answer="立即注册"
            onPress={() => page.openRegistration(kind)}
            style={styles.register}
          />
        )}
      </ScrollForm>
      {consent.prompt}
    </View>
  );
}

/** Nine taps open the environment page for testers. */
function Logo({ onHiddenTap }: { onHiddenTap: () => void }) {
  const color = useGlobalStore((state) => state.colors.text);
  const { tap } = useHiddenTaps(onHiddenTap);
  // accessible and tabIndex keep the hidden entrance out of the way of screen readers and keyboard
  // focus; the app name beside it stays readable.
  return (
    <View style={styles.logo}>
      <Pressable accessible={false} tabIndex={-1} testID="login.logo" onPress={tap}>
        <AppLogo />
      </Pressable>
      <Text style={[styles.name, { color }]}>{APP_NAME}</Text>
    </View>
  );
}

/**
 * The content grows to at least the height of the screen, so the automatic top margin of register
 * pushes that line to the bottom. On a small screen no height is left over, and its paddingTop of
 * 32 still keeps it apart from the tabs.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  gradient: { opacity: 0.1 },
  content: { flexGrow: 1, paddingHorizontal: 32 },
  logo: { alignItems: 'center', justifyContent: 'center', gap: 12, height: 158 },
  name: { fontSize: 16, lineHeight: 22, fontWeight: '600', letterSpacing: 2 },
  greeting: { height: 100, justifyContent: 'center' },
  hello: { marginBottom: 8, fontSize: 26, lineHeight: 34, fontWeight: '500', letterSpacing: 1 },
  invitation: { fontSize: 16, lineHeight: 22 },
  tabs: { marginLeft: -12 },
  register: { justifyContent: 'center', marginTop: 'auto', paddingTop: 32 },
});
