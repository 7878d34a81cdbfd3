/*
 * Sends and checks the codes that prove who a user is, and turns them into second factors. A
 * slider picture is remembered as a record, `check` marks it as passed, and `sendSms` uses it up
 * when a code is requested with its id. All routes for text messages end in `sendSms` and those
 * for emails in `sendEmail`; they differ in how they find or check the recipient. A code typed
 * correctly, or the pay password, then yields a second factor for the party that is logged in.
 */
import type { CaptchaCheckData } from '@/services/http/api/verification';
import { openCode, redeemCode, remember, sendCode, sentCodes } from '../codes';
import type { Context } from '../context';
import type { Party } from '../directory';
import { AUTH } from '../paths';
import { drawPuzzle, PUZZLE } from '../pictures';
import { refuse } from '../refusal';
import { type Area, post } from '../route';

/** The maximum distance between piece and gap, as a share of the picture's width. */
const SLIDER_TOLERANCE = 0.03;
/** The purpose of a solved slider's record; its id is then valid for one request for a code. */
const PASSED = 'PASSED';

const WRONG_CODE = { errorCode: 1001, msg: '验证码错误' };

interface CodeRequest {
  /**
   * Includes the dialling code, as in +8613800138000; `sendSms` rejects a number without it.
   */
  phoneNumber: string;
  /** Id of a solved slider. Not every page asks for one. */
  smsCaptchaId?: string;
}

export const verification: Area = {
  routes: [
    post('public', `${AUTH}/captcha/genCaptcha`, ({ context }) => {
      const random = context.random(`puzzle ${sentCodes(context).length}`);
      // Keeps the gap at least 80 from the left edge, so the piece has to be moved, and leaves 10
      // free to the right of it.
      const gapLeft = random.integer(80, PUZZLE.width - PUZZLE.pieceWidth - 10);
      const { background, piece } = drawPuzzle(gapLeft, random);
      return {
        success: true,
        data: {
          id: remember(context, { kind: 'slider', code: gapLeft / PUZZLE.width }).id,
          backgroundImage: background,
          templateImage: piece,
          backgroundImageWidth: PUZZLE.width,
          backgroundImageHeight: PUZZLE.height,
          templateImageWidth: PUZZLE.pieceWidth,
          templateImageHeight: PUZZLE.height,
          data: {},
        },
      };
    }),
    post<{ id: string; data: CaptchaCheckData }>('public', `${AUTH}/captcha/check`, ({ context, body }) => {
      const slider = openCode(context, 'slider', body.id);
      // Both positions are shares of the width, so the size at which the app shows the picture
      // doesn't matter. For a gap at 0.50, a piece left at 156 of 300 is at 0.52 and passes, while
      // 165 of 300 is 0.55 and fails. Missing numbers give NaN, which fails the comparison below.
      const distance = Math.abs(Number(body.data?.left) / Number(body.data?.bgImageWidth) - Number(slider?.code));
      if (slider && distance <= SLIDER_TOLERANCE) {
        // The record isn't marked as used yet, because `sendSms` still has to open it by the same
        // id.
        slider.purpose = PASSED;
        return { success: true };
      }
      if (slider) slider.used = true; // only one attempt per picture
      return { success: false, msg: '验证失败' };
    }),

    post<CodeRequest>('public', `${AUTH}/sms/sendSmsCaptchaCode/:type`, ({ context, body, params }) =>
      sendSms(context, { ...body, purpose: params.type }),
    ),
    post<CodeRequest>('either', `${AUTH}/sms/captcha/sms/:type`, ({ context, body, params, user }) => {
      // The number must equal the stored one exactly, dialling code included.
      if (body.phoneNumber !== user.phone) return { errorCode: 1004, msg: '手机号与当前账号不一致' };
      return sendSms(context, { ...body, purpose: params.type });
    }),
    post('capital', `${AUTH}/smsVerification/sendSmsCaptchaCode/:type`, ({ context, params, user }) =>
      user.phone
        ? sendSms(context, { phoneNumber: user.phone, purpose: params.type })
        : { errorCode: 1005, msg: '请先绑定手机号' },
    ),
    post<{ userName: string; businessType: string; smsCaptchaId: string }>(
      'capital',
      `${AUTH}/sms/trs-accounts/owner/sms-captcha`,
      ({ context, body, user }) => {
        // Called for its check alone: the account must be one of the user's, though the code goes
        // to the user's phone whichever account is named.
        context.directory.ownParty(user, body.userName);
        if (!user.phone) return { errorCode: 1005, msg: '请先绑定手机号' };
        // `phoneNumber` stands after the spread so that the stored number wins over one in the
        // body.
        return sendSms(context, { ...body, phoneNumber: user.phone, purpose: body.businessType });
      },
    ),
    post<CodeRequest & { businessType: string }>(
      'public',
      `${AUTH}/sms/capital-accounts/owner/sms-captcha`,
      ({ context, body }) => {
        // There is no login here, so the number has to belong to a known user before a code is
        // sent.
        if (!context.directory.userByPhone(body.phoneNumber)) return { errorCode: 1006, msg: '该手机号尚未注册' };
        return sendSms(context, { ...body, purpose: body.businessType });
      },
    ),

    post<{ email: string }>('public', `${AUTH}/email/sendVerificationCode/:purpose`, ({ context, body, params }) =>
      sendEmail(context, body.email, params.purpose),
    ),
    post<{ email: string }>(
      'capital',
      `${AUTH}/email/sendVerificationCodeByTfa/TRS_CREATE_ACCOUNT`,
      ({ context, body, user }) => {
        // The address in the body can't redirect the code; it has to match the login address on
        // file.
        if (body.email !== user.loginEmail) return { errorCode: 1004, msg: '邮箱与当前账号不一致' };
        return sendEmail(context, body.email, 'TRS_CREATE_ACCOUNT');
      },
    ),

    post<{ smsCaptchaId: string; smsCaptchaCode: string }>(
      'capital',
      `${AUTH}/sms/getTfaTokenBySms/:type`,
      ({ context, body, params, user, party }) =>
        secondFactorFor(
          context,
          party,
          redeemCode(
            context,
            { kind: 'sms', id: body.smsCaptchaId, code: body.smsCaptchaCode },
            { to: user.phone, purposes: [params.type ?? ''] },
          ),
        ),
    ),
    post<{ email: string; emailCaptchaId: string; emailCaptchaCode: string }>(
      'capital',
      `${AUTH}/email/getTfaTokenByEmail/TRS_CREATE_ACCOUNT`,
      ({ context, body, user, party }) =>
        secondFactorFor(
          context,
          party,
          redeemCode(
            context,
            { kind: 'email', id: body.emailCaptchaId, code: body.emailCaptchaCode },
            { to: user.loginEmail, purposes: ['TRS_CREATE_ACCOUNT'] },
          ),
        ),
    ),

    post<{ payPassword: string }>(
      'either',
      `${AUTH}/payPassword/getTfaTokenByPayPassword`,
      ({ context, body, party }) => {
        // A party without a pay password is told to set one. Without this step a request that also
        // lacks the password would pass the comparison below, as both would be undefined.
        if (!party.payPassword) refuse(400, '请先设置交易密码');
        if (party.payPassword !== body.payPassword) refuse(400, '交易密码错误');
        // The second argument records how the factor was earned: 'payPassword' here, 'code' in
        // `secondFactorFor`.
        return { errorCode: 0, token: context.sessions.createSecondFactor(party, 'payPassword') };
      },
      { encrypted: ['payPassword'] },
    ),
    post<{ token: string }>('either', `${AUTH}/payPassword/checkTfaValid`, ({ context, body, party }) => ({
      existence: context.sessions.secondFactor(body.token)?.party === party,
    })),
    post('either', `${AUTH}/payPassword/payPasswordEmpty`, ({ party }) =>
      party.payPassword ? { payPasswordEmpty: false } : { payPasswordEmpty: true, message: '请先设置交易密码' },
    ),
  ],
};

function sendSms(context: Context, { phoneNumber, smsCaptchaId, purpose = '' }: CodeRequest & { purpose?: string }) {
  // Accepts +86 with 11 digits or +852 with 8, and nothing before or after: +8613800138000 passes,
  // 13800138000 doesn't.
  if (!/^\+(86\d{11}|852\d{8})$/.test(phoneNumber)) return { errorCode: 1007, msg: '手机号格式错误' };
  if (smsCaptchaId) {
    const slider = openCode(context, 'slider', smsCaptchaId);
    // An unknown id gives no slider and ends here as well, just like a picture that hasn't been
    // solved.
    if (slider?.purpose !== PASSED) return { errorCode: 1003, msg: '请先完成滑块验证' };
    // Marked before the code is sent, so each solved picture is good for one code and the next
    // request needs a new one.
    slider.used = true;
  }
  // The purpose may come from the path in any case, so it is stored in capitals, the form in which
  // purposes such as BIND are later compared.
  return sendCode(context, { kind: 'sms', to: phoneNumber, purpose: purpose.toUpperCase() });
}

function sendEmail(context: Context, email: string, purpose = '') {
  // A rough check of the form only: no spaces, an @ and a dot somewhere after it.
  if (!/^\S+@\S+\.\S+$/.test(email)) return { errorCode: 1007, msg: '邮箱格式错误' };
  return sendCode(context, { kind: 'email', to: email, purpose: purpose.toUpperCase() });
}

/**
 * `code` is whatever `redeemCode` returned, and only its truthiness counts. Without it no token is
 * created.
 */
const secondFactorFor = (context: Context, party: Party, code: unknown) =>
  code ? { errorCode: 0, token: context.sessions.createSecondFactor(party, 'code') } : WRONG_CODE;
