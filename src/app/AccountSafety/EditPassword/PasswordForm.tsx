import { StyleSheet } from 'react-native';
import { useMerged } from '@/components/hooks/useMerged';
import { ScrollForm } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { Toast } from '@/components/Toast';
import { NewPasswordFields } from '@/features/credentials/NewPasswordFields';
import { ContactCode, ContactHint, ContactSubmit } from '@/features/credentials/OwnContact';
import { findCodeMistake, type OwnContact, useOwnContact } from '@/features/credentials/useOwnContact';
import {
  emptyPassword,
  findRuleMistake,
  findTradeRuleMistake,
  findTradeTypingMistake,
  findTypingMistake,
} from '@/services/credentials/newPassword';
import { AccountRow } from './AccountRow';
import { type PasswordOwner, useOwner } from './owner';

export interface PasswordChange {
  contact: OwnContact;
  password: string;
  /** The login name of the account whose password is changed. */
  loginName: string;
}

interface PasswordFormProps extends PasswordOwner {
  isTradePassword?: boolean;
  /** Called with valid entries only. */
  onSubmit: (change: PasswordChange) => Promise<void>;
}

/** The form for a new password, with a verification code. */
export function PasswordForm({ isTradePassword = false, onSubmit, ...concerned }: PasswordFormProps) {
  const contact = useOwnContact();
  const owner = useOwner(concerned);
  const [passwords, changePasswords] = useMerged(emptyPassword);

  const submit = async () => {
    const codeMistake = findCodeMistake(contact.kind, contact.code);
    if (codeMistake) {
      Toast.show(codeMistake);
      return;
    }
    const untyped = (isTradePassword ? findTradeTypingMistake : findTypingMistake)(passwords);
    if (untyped) {
      Toast.fail(untyped);
      return;
    }
    const mistake = (isTradePassword ? findTradeRuleMistake : findRuleMistake)(passwords);
    if (mistake) {
      Toast.show(mistake);
      return;
    }
    if (owner.loginName) await onSubmit({ contact, password: passwords.newPassword, loginName: owner.loginName });
    else Toast.fail('账户信息获取失败，请稍后重试');
  };

  return (
    <ScrollForm contentContainerStyle={styles.content}>
      <AccountRow title={owner.title} label={owner.label} />
      <ContactHint contact={contact} />
      <ContactCode contact={contact} type={concerned.businessType} />
      <NewPasswordFields value={passwords} onChange={changePasswords} isTradePassword={isTradePassword} />
      <ContactSubmit contact={contact} onSubmit={submit} />
    </ScrollForm>
  );
}

const styles = StyleSheet.create({ content: { padding: 16, paddingTop: 24 } });
