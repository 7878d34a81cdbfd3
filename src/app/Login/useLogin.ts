import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useOnFocus } from '@/components/hooks/useOnFocus';
import { useOnForeground } from '@/components/hooks/useOnForeground';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { tellLoadFailure } from '@/components/requests/tellFailure';
import { Toast } from '@/components/Toast';
import { noPassword, passwordFor } from '@/features/credentials/filledPassword';
import { keepAppLogin } from '@/features/credentials/passwordOffers';
import { loginNameOf, noContacts, useContactValues } from '@/features/credentials/useContactValues';
import { goToRegisterScreen } from '@/navigation/goTo';
import { inFront } from '@/navigation/leaving';
import type { ContactKind } from '@/services/credentials/contactKind';
import { fetchEncryptionPubkey } from '@/services/http/encryption';
import { isTurnedAway } from '@/services/http/verdict';
import { followLoginServer } from '@/services/servers/loginServer';
import { loginFlags } from '@/services/session';
import type { TokenInfo } from '@/services/session/types';
import { onServerChange } from '@/services/transport/chosenServer';
import { useAppStore } from '@/stores/app';
import { usePoll } from '@/stores/realtime/usePoll';
import { sleepMs } from '@/utils/sleep';
import { useLatest } from '@/utils/useLatest';
import {
  askRegistration,
  findNameMistake,
  findProofMistake,
  type LoginProof,
  LoginTypeEnum,
  type LoginValues,
  sendLogin,
} from './loginRequest';
import { startLoginPage } from './startPage';
import { startSession } from './startSession';
import { useImageCaptcha } from './useImageCaptcha';
import { useRecovery } from './useRecovery';

const noProof = { loginType: LoginTypeEnum.PASSWORD, ...noPassword };

const initialValues: LoginValues = {
  phone: { ...noContacts.phone, ...noProof },
  email: { ...noContacts.email, ...noProof },
};

/** Before the server refuses the code of a picture as too old. */
const CAPTCHA_RENEWAL_MS = 4 * 60_000;
/** Time to read the toast before the registration opens. */
const REGISTRATION_DELAY_MS = 300;

interface LoginOptions {
  askConsent: () => Promise<boolean>;
  selectedTab: ContactKind;
  showTab: (kind: ContactKind) => void;
}

/** State and actions of the login page. */
export function useLogin({ askConsent, selectedTab, showTab }: LoginOptions) {
  const navigation = useNavigation();
  const { values, change, codes, codeOf } = useContactValues(initialValues);
  const [hasAgreeDoc, setHasAgreeDoc] = useState(true);
  const captcha = useImageCaptcha();

  useOnFocus(() => {
    startLoginPage();
    void captcha.load();
    change('phone', noPassword);
    change('email', noPassword);
  });
  useEffect(() => void useAppStore.getState().getLatestVersionHandle({ isQuiet: true }), []); // an outdated app may not be able to log in
  useOnForeground(() => {
    void fetchEncryptionPubkey({ forceRefresh: true }); // the server may have started anew, with another key
    void captcha.renew();
  });
  usePoll({ id: 'image-captcha', intervalMs: CAPTCHA_RENEWAL_MS, run: captcha.renew }); // for a page that stays open
  useRecovery({ onRecovered: () => void captcha.recover() });
  useLoginServer(values.phone.phoneNumber);
  useServerChange(() => {
    void fetchEncryptionPubkey({ forceRefresh: true });
    void captcha.replace();
  });

  const openRegistration = (kind: ContactKind) => {
    const { countryCode, phoneNumber } = values.phone;
    const known = kind === 'phone' ? { countryCode, phoneNumber } : { email: values.email.email };
    goToRegisterScreen(navigation, {
      ...known,
      registerType: kind,
      callback: (registered) => {
        // The registration has both tabs, too.
        if ('email' in registered) change('email', registered);
        else change('phone', registered);
        showTab('email' in registered ? 'email' : 'phone');
      },
    });
  };

  const shownName = useLatest(loginNameOf(selectedTab, values));
  /** False for a stale response: the customer has left the page or the tab, or changed the login name. */
  const isCurrent = (kind: ContactKind) => navigation.isFocused() && shownName() === loginNameOf(kind, values);
  const registerUnknown = (kind: ContactKind) => {
    if (isCurrent(kind)) openRegistration(kind);
  };
  /** Offered once for each login name, so that a customer who comes back can stay. */
  const offeredFor = useRef('');
  /** Call it when the customer goes on to the password. */
  const offerRegistration = async (kind: ContactKind) => {
    const name = loginNameOf(kind, values);
    if (name === offeredFor.current || findNameMistake(kind, values)) return;
    if ((await askRegistration(kind, values)) !== false || !isCurrent(kind)) return;
    offeredFor.current = name;
    Toast.show(NOT_REGISTERED[kind]);
    await sleepMs(REGISTRATION_DELAY_MS);
    registerUnknown(kind);
  };

  const passwordOf = (kind: ContactKind) => passwordFor(loginNameOf(kind, values), values[kind]);
  const proofOf = (kind: ContactKind): LoginProof => ({
    loginType: values[kind].loginType,
    password: passwordOf(kind),
    captcha,
    sentCode: codeOf(kind),
  });

  /** Shows what is missing, and resolves to whether the login can be sent. */
  const isReadyToSend = async (kind: ContactKind): Promise<boolean> => {
    const refuse = (text: string) => {
      Toast.show(text);
      return false;
    };
    const isRegistered = await askRegistration(kind, values);
    if (isRegistered === false) return refuse(NOT_REGISTERED[kind]);
    if (isRegistered !== true) return false;
    const proofMistake = findProofMistake(proofOf(kind));
    if (proofMistake) return refuse(proofMistake);
    if (hasAgreeDoc) return true;
    await inFront(navigation); // the question would cover the document that the customer has opened
    return askConsent();
  };

  const logIn = async (kind: ContactKind) => {
    if (!(await isReadyToSend(kind))) return;
    setHasAgreeDoc(true);

    const proof = proofOf(kind);
    const result = await sendLogin(kind, values, proof);
    if (!result) return;
    const answer = result.data;
    const byPassword = proof.loginType === LoginTypeEnum.PASSWORD;
    if (isTurnedAway(answer) || !answer?.token) {
      if (answer?.msg) Toast.fail(answer.msg);
      else tellLoadFailure(result, LOGIN_FAILED);
      void fetchEncryptionPubkey({ forceRefresh: true }); // with an outdated key, even the right password is refused
      if (byPassword) void captcha.replace(); // each captcha is valid once, even without a response
      return;
    }
    await inFront(navigation); // a login closes all pages, also a half-filled registration
    if (!isCurrent(kind)) return; // another name was registered meanwhile
    try {
      await startSession(answer as TokenInfo, loginNameOf(kind, values));
    } catch (error) {
      console.error('The login could not be kept:', error);
      Toast.fail(LOGIN_FAILED);
      return;
    }
    loginFlags.set('nowInLoginPage', false);
    navigation.reset({ index: 0, routes: [{ name: 'Main' }] });
    if (!byPassword) return;
    keepAppLogin({ kind, phone: values.phone, email: values.email.email, password: proof.password }).catch((error) =>
      console.error('保存登录历史失败:', error),
    );
  };

  // shared by both tabs: one login at a time
  const { run: login, pending: isLoggingIn } = usePendingAction((kind: ContactKind) => {
    const mistake = findNameMistake(kind, values);
    return mistake ? Toast.show(mistake) : logIn(kind);
  });
  return {
    values,
    change,
    codes,
    passwordOf,
    hasAgreeDoc,
    setHasAgreeDoc,
    captcha,
    login,
    isLoggingIn,
    openRegistration,
    offerRegistration,
    registerUnknown,
  };
}

const LOGIN_FAILED = '登录失败，请稍后重试';

const NOT_REGISTERED: Record<ContactKind, string> = { phone: '当前手机号未注册', email: '当前邮箱未注册' };

/** Switches to the server of the phone number, if it has one of its own. */
function useLoginServer(phoneNumber: string) {
  const servers = useAppStore(({ systemConfig }) => systemConfig.systemVariable.AVAILABLE_SERVERS);
  useEffect(() => {
    followLoginServer(phoneNumber, servers).catch((error) => console.warn('settingCustomApiUrlHandle failed', error));
  }, [phoneNumber, servers]);
}

/** Another server has its own encryption key and captchas. */
function useServerChange(callback: () => void) {
  const run = useEffectEvent(callback);
  useEffect(() => onServerChange(() => run()), []);
}
