/*
 * Holds the state behind the identity check for one contact: the typed code, whether it was
 * accepted, and the requests to send and to exchange it. `send` runs through `useCodeRequest` and
 * puts the id of the sent code into the account store; `type` needs that id and starts the
 * exchange once the code is complete. A successful exchange reports its token through `onChange`,
 * and the next send withdraws it with ''. The initial state is taken from `token` only on
 * mounting, so a change of contact needs a new mount.
 */
import { useState } from 'react';
import { Keyboard } from 'react-native';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { tellLoadFailure } from '@/components/requests/tellFailure';
import { Toast } from '@/components/Toast';
import { EMAIL_CODE_LENGTH, SMS_CODE_LENGTH } from '@/config/buildSettings';
import { useCodeRequest } from '@/features/credentials/useCodeRequest';
import { CODE_IS_REQUESTED, type OwnContact } from '@/features/credentials/useOwnContact';
import { readCodeResult } from '@/services/credentials/codeAnswer';
import { validateEmail } from '@/services/credentials/email';
import { fullNumber, regionOf } from '@/services/credentials/phoneNumber';
import type { CodeOutcome } from '@/services/credentials/requestCode';
import {
  getCaptchaSmsApi,
  getTfaTokenByEmailApi,
  getTfaTokenBySmsApi,
  sendTfaEmailCaptchaApi,
  type TfaPurpose,
} from '@/services/http/api/verification';
import { verdictOf } from '@/services/http/verdict';
import { getTrsToken } from '@/services/session';
import { useAccountStore } from '@/stores/account';
import type { Id } from '@/utils/id';
import { toHalfWidth } from '@/utils/number';

interface IdentityCheckOptions {
  type: TfaPurpose;
  /** Party code of the trade account concerned. */
  account?: Id;
  contact: OwnContact;
  /** Of a check that has already succeeded. */
  token?: string;
  onChange: (token: string) => void;
}

/**
 * What differs between the two ways; `idName` is both the field read from the server's answer and
 * the key in the account store.
 */
const channels = {
  phone: { length: SMS_CODE_LENGTH, idName: 'smsCaptchaId', notRequested: '请先获取手机验证码' },
  email: { length: EMAIL_CODE_LENGTH, idName: 'emailCaptchaId', notRequested: '请先获取邮箱验证码' },
} as const;

/**
 * Sends a code, and exchanges the typed one for a second-factor token. The id of the sent code stays in the account
 * store until the page has used the token.
 */
export function useIdentityCheck({ type: purpose, account, contact, token = '', onChange }: IdentityCheckOptions) {
  const { kind, phone, email } = contact;
  const { length, idName, notRequested } = channels[kind];
  const codeId = useAccountStore((state) => state[idName]);
  const keep = useAccountStore((state) => state.accountStoreUpdateState);
  // A reopened page no longer has the code itself, so dots fill every box: four of them for a
  // length of 4. Without a token this is ''.
  const [code, setCode] = useState(token && '•'.repeat(length));
  const [isVerified, setIsVerified] = useState(token !== '');

  const send = async (): Promise<CodeOutcome> => {
    const result =
      kind === 'phone' && phone
        ? await getCaptchaSmsApi(
            { type: purpose, phoneNumber: fullNumber(phone), region: regionOf(phone) },
            { account: account && (await getTrsToken(account)) ? account : undefined },
          )
        : await sendTfaEmailCaptchaApi({ email });
    // These resets come after the request has returned but before its outcome is read, so they
    // also happen when the server refuses to send.
    onChange(''); // clears the token of an earlier code
    setIsVerified(false);
    setCode(''); // it would leave no room for the new one
    const outcome = readCodeResult(result, idName);
    // Without a new id the store keeps the earlier one.
    if (outcome && 'id' in outcome) keep(idName, outcome.id);
    return outcome;
  };
  const request = useCodeRequest(send, {
    type: purpose,
    contact: contact.recipient,
    mistake: kind === 'email' && !validateEmail(email) ? '请输入正确的邮箱格式' : null,
    codes: contact.codes,
  });

  const { run: exchange, pending } = usePendingAction(async (typed: string) => {
    Keyboard.dismiss();
    const result =
      kind === 'phone'
        ? await getTfaTokenBySmsApi({ type: purpose, smsCaptchaId: codeId ?? '', smsCaptchaCode: typed })
        : await getTfaTokenByEmailApi({ email, emailCaptchaId: codeId ?? '', emailCaptchaCode: typed });
    const { data } = result;
    const isRefused = verdictOf(data) === 'refused';
    // A token in a refused answer does not count. An answer with neither a token nor a refusal
    // message ends in the general failure message below.
    if (data?.token && !isRefused) {
      setIsVerified(true);
      onChange(data.token);
    } else if (isRefused && data?.msg) {
      Toast.show(data.msg);
    } else {
      tellLoadFailure(result, '校验验证码出错');
    }
  });

  // Handles each change of the input. An entry that is turned away never reaches `code`, so the
  // controlled field keeps its former text.
  const type = (entry: string) => {
    const text = toHalfWidth(entry);
    if (isVerified || pending) return;
    // Asked before the id, because the store may still hold the id of an earlier code while a new
    // one is on its way.
    if (request.isBusy) {
      Toast.show(CODE_IS_REQUESTED);
    } else if (!codeId) {
      Toast.show(notRequested);
    } else {
      setCode(text);
      // Compares the new text, since `code` changes only with the next render. A failed exchange
      // leaves the text in place, and the next entry of full length tries again.
      if (text.length === length) void exchange(text);
    }
  };
  return { code, type, length, isVerified, isChecking: pending, request };
}
