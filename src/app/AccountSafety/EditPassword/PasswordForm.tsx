/*
 * The shared form behind the login and the trade password pages. It joins the owner of the
 * password, the contact that receives the code, and the new password fields, and reports to its
 * parent whether anything was entered. On submit it runs the checks in order and hands valid
 * entries to `onSubmit`, which does the encryption and the request. The submission is tracked
 * under a subject made of the password kind and the login name.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet } from 'react-native';
import { useMerged } from '@/components/hooks/useMerged';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { ScrollForm } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { sendTracked } from '@/components/requests/underWay';
import { StandStill } from '@/components/StandStill';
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
import { sessionNumber } from '@/services/session';
import { AccountRow } from './AccountRow';
import { type PasswordOwner, useOwner } from './owner';

/**
 * What a valid form hands over. The password is still plain text here; the receiver has to encrypt
 * it before sending.
 */
export interface PasswordChange {
  contact: OwnContact;
  password: string;
  /** The login name of the account whose password is changed. */
  loginName: string;
}

export interface EntriesListener {
  /**
   * Told whether the customer has begun to fill in the form. A code that is being requested counts, too; one that was
   * sent doesn't, since it outlives the form.
   */
  onEntries?: (hasEntries: boolean) => void;
}

interface PasswordFormProps extends PasswordOwner, EntriesListener {
  /**
   * Selects the trade password's checks and input fields, and makes the tracked subject differ
   * from that of the login password.
   */
  isTradePassword?: boolean;
  /** Called with valid entries only. */
  onSubmit: (change: PasswordChange) => Promise<void>;
}

/** The form for a new password, with a verification code. */
export function PasswordForm({ isTradePassword = false, onSubmit, onEntries, ...concerned }: PasswordFormProps) {
  const contact = useOwnContact();
  const owner = useOwner(concerned);
  const { loginName } = owner;
  // Names the request for `sendTracked` and for `ContactSubmit`, which must get the same text to
  // mean the same request. The two passwords of one account have different subjects, so they are
  // told apart.
  const subject = `${isTradePassword ? 'trade' : 'login'} password ${loginName}`;
  const [passwords, changePasswords] = useMerged(emptyPassword);

  const { code, isRequesting } = contact.code;
  // Compares with the empty string without trimming, so even a single space counts as an entry.
  const hasEntries = isRequesting || [code, ...Object.values(passwords)].some((text) => text !== '');
  // An effect event calls the latest `onEntries` without making it a dependency. The parent may
  // pass a new function at each render, which would otherwise run the effect every time.
  const tellEntries = useEffectEvent((has: boolean) => onEntries?.(has));
  // Also runs on mounting and then reports false for an empty form. `ResetPasswordScreen` relies
  // on this: a form mounted anew after a success clears its old mark.
  useEffect(() => tellEntries(hasEntries), [hasEntries]);

  // Stops at the first mistake, in this order: the code, the typing, the password rules, the login
  // name. The typing check comes before the rules, so incomplete fields are reported as such and
  // not as a broken rule.
  const { run: submit, pending } = usePendingAction(() => {
    const codeMistake = findCodeMistake(contact.kind, contact.code);
    if (codeMistake) return Toast.show(codeMistake);
    const untyped = (isTradePassword ? findTradeTypingMistake : findTypingMistake)(passwords);
    if (untyped) return Toast.fail(untyped);
    const mistake = (isTradePassword ? findTradeRuleMistake : findRuleMistake)(passwords);
    if (mistake) return Toast.show(mistake);
    // The login name can be undefined, and `PasswordChange` requires one. The check comes last, so
    // the user hears of mistakes they can correct first.
    if (loginName === undefined) return Toast.fail('账户信息获取失败，请稍后重试');
    return sendTracked({ subject, session: sessionNumber() }, () =>
      onSubmit({ contact, password: passwords.newPassword, loginName }),
    );
  });

  return (
    <ScrollForm contentContainerStyle={styles.content}>
      <StandStill when={pending}>
        <AccountRow title={owner.title} label={owner.label} />
        <ContactHint contact={contact} />
        <ContactCode contact={contact} type={concerned.businessType} />
        <NewPasswordFields value={passwords} onChange={changePasswords} isTradePassword={isTradePassword} />
      </StandStill>
      <ContactSubmit {...{ contact, pending, subject }} onSubmit={submit} />
    </ScrollForm>
  );
}

const styles = StyleSheet.create({ content: { padding: 16, paddingTop: 24 } });
