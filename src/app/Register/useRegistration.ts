import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { tellFailure } from '@/components/requests/tellFailure';
import { Toast } from '@/components/Toast';
import { USERNAME_STORAGE_KEY } from '@/config/storageKeys';
import { emptyEmail, emptyPhone, loginNameOf } from '@/features/credentials/codeValue';
import type { RegisterParams } from '@/navigation/routes';
import { storage } from '@/platform/storage';
import type { ContactKind } from '@/services/credentials/contactKind';
import { emptyPassword, findRuleMistake, findTypingMistake } from '@/services/credentials/newPassword';
import { prefetchEncryptionPubkey } from '@/services/http/encryption';
import { useAppStore } from '@/stores/app';
import { findContactMistake, type RegisterValues, register } from './registerRequest';

interface RegistrationOptions {
  known: RegisterParams;
  askConsent: () => Promise<boolean>;
}

/** State and submit action of the registration page. */
export function useRegistration({ known, askConsent }: RegistrationOptions) {
  const navigation = useNavigation();
  const { countryCode = '+86', phoneNumber = '', email = '', callback } = known;
  const [values, setValues] = useState<RegisterValues>({
    phone: { ...emptyPhone, ...emptyPassword, countryCode, phoneNumber },
    email: { ...emptyEmail, ...emptyPassword, email },
  });
  const [hasAgreeDoc, setHasAgreeDoc] = useState(true);
  useEffect(() => {
    prefetchEncryptionPubkey();
    void useAppStore.getState().getSystemConfigHandle();
  }, []);

  const change = <Kind extends ContactKind>(kind: Kind, changes: Partial<RegisterValues[Kind]>) =>
    setValues((current) => ({ ...current, [kind]: { ...current[kind], ...changes } }));

  const submit = async (kind: ContactKind) => {
    const contactMistake = findContactMistake(kind, values);
    if (contactMistake) {
      Toast.show(contactMistake);
      return;
    }
    if (!hasAgreeDoc && !(await askConsent())) return;
    setHasAgreeDoc(true);
    const untyped = findTypingMistake(values[kind], '确认密码与密码不一致，请重新输入');
    if (untyped) {
      Toast.fail(untyped);
      return;
    }
    const mistake = findRuleMistake(values[kind]);
    if (mistake) {
      Toast.show(mistake);
      return;
    }

    const answer = await register(kind, values);
    if (!answer) return;
    if (answer.error) {
      tellFailure(answer, '注册失败，请稍后重试', { mayBeDoneText: '未收到注册结果，账号可能已注册，请先尝试登录' });
      return;
    }
    if (answer.data?.msg) {
      Toast.show(answer.data.msg);
      return;
    }
    Toast.show('账号注册成功');
    await storage
      .setItem(USERNAME_STORAGE_KEY, loginNameOf(kind, values))
      .catch((error) => console.warn('The login name was not kept:', error));
    const { phone } = values;
    callback?.(
      kind === 'phone'
        ? { countryCode: phone.countryCode, phoneNumber: phone.phoneNumber }
        : { email: values.email.email },
    );
    if (navigation.isFocused()) navigation.goBack();
  };

  const { run, pending } = usePendingAction(submit); // shared by both tabs: one request at a time
  return { values, change, hasAgreeDoc, setHasAgreeDoc, submit: run, isSubmitting: pending };
}
