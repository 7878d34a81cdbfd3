/*
 * Holds the entries of both registration tabs and takes a submission from the first check to
 * leaving the page. The order is fixed: contact and code, agreement, password, request, then
 * storing the login name and going back. A failed check or a declined agreement ends the run
 * before anything is sent. What follows an accepted answer must not run earlier, since it marks
 * the code as used and reports the account to the caller.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { tellFailure } from '@/components/requests/tellFailure';
import { Toast } from '@/components/Toast';
import { USERNAME_STORAGE_KEY } from '@/config/storageKeys';
import { countAsUsed } from '@/features/credentials/sentCodes';
import { loginNameOf, useContactValues } from '@/features/credentials/useContactValues';
import { inFront } from '@/navigation/leaving';
import type { RegisterParams } from '@/navigation/routes';
import { storage } from '@/platform/storage';
import type { ContactKind } from '@/services/credentials/contactKind';
import { emptyPassword, findRuleMistake, findTypingMistake } from '@/services/credentials/newPassword';
import { prefetchEncryptionPubkey } from '@/services/http/encryption';
import { isTurnedAway } from '@/services/http/verdict';
import { useAppStore } from '@/stores/app';
import { findContactMistake, type RegisterValues, register } from './registerRequest';

const REGISTRATION_FAILED = '注册失败，请稍后重试';

interface RegistrationOptions {
  known: RegisterParams;
  /**
   * Resolving to false ends the submission without a message.
   */
  askConsent: () => Promise<boolean>;
}

/** State and submit action of the registration page. */
export function useRegistration({ known, askConsent }: RegistrationOptions) {
  const navigation = useNavigation();
  // The defaults replace undefined only; a null from the route would pass through.
  const { countryCode = '+86', phoneNumber = '', email = '', callback } = known;
  const { values, change, codes, codeOf } = useContactValues<RegisterValues>({
    phone: { countryCode, phoneNumber, ...emptyPassword },
    email: { email, ...emptyPassword },
  });
  const [hasAgreeDoc, setHasAgreeDoc] = useState(true);
  // Runs once on mount, so the key for encrypting name and password is requested well before
  // `register` needs it.
  useEffect(() => {
    prefetchEncryptionPubkey();
    void useAppStore.getState().getSystemConfigHandle();
  }, []);

  const submit = (kind: ContactKind) => {
    const mistake = findContactMistake(kind, values, codeOf(kind));
    if (mistake) return Toast.show(mistake);
    return hasAgreeDoc ? checkPassword(kind) : askConsentFirst(kind);
  };
  // Goes on to the password check directly. Calling `submit` again would still see the old
  // `hasAgreeDoc`, as the new state arrives with the next render.
  const askConsentFirst = async (kind: ContactKind) => {
    if (!(await askConsent())) return;
    setHasAgreeDoc(true);
    await checkPassword(kind);
  };
  // The two password entries are compared with each other before the rules for a password are
  // applied.
  const checkPassword = (kind: ContactKind) => {
    const untyped = findTypingMistake(values[kind], '确认密码与密码不一致，请重新输入');
    if (untyped) return Toast.fail(untyped);
    const mistake = findRuleMistake(values[kind]);
    return mistake ? Toast.show(mistake) : send(kind);
  };

  const send = async (kind: ContactKind) => {
    // Read once, so the id counted as used below is the one that was sent.
    const sentCode = codeOf(kind);
    const answer = await register(kind, values, sentCode);
    if (!answer) return;
    if (answer.error) {
      tellFailure(answer, REGISTRATION_FAILED, { mayBeDoneText: '未收到注册结果，账号可能已注册，请先尝试登录' });
      return;
    }
    // An answer without an error can still be a refusal in its data. The code isn't counted as
    // used then.
    if (isTurnedAway(answer.data)) {
      Toast.show(answer.data?.msg || REGISTRATION_FAILED);
      return;
    }
    countAsUsed(sentCode.codeId);
    Toast.show('账号注册成功');
    // The account exists by now, so a failed write is only logged and doesn't stop the way back.
    await storage
      .setItem(USERNAME_STORAGE_KEY, loginNameOf(kind, values))
      .catch((error) => console.warn('The login name was not kept:', error));
    await inFront(navigation);
    // Only the login name goes back to the caller, never the password.
    const { phone } = values;
    callback?.(
      kind === 'phone'
        ? { countryCode: phone.countryCode, phoneNumber: phone.phoneNumber }
        : { email: values.email.email },
    );
    navigation.goBack();
  };

  const { run, pending } = usePendingAction(submit); // shared by both tabs: one request at a time
  return {
    values,
    change,
    codes,
    hasAgreeDoc,
    setHasAgreeDoc,
    submit: run,
    isSubmitting: pending,
  };
}
