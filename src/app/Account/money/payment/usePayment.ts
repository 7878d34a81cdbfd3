import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { customAlert } from '@/components/CustomAlert';
import { type Figure, useFigures } from '@/components/hooks/useFigures';
import { useIsRead } from '@/components/hooks/useIsRead';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { askToCheck } from '@/components/requests/askToCheck';
import { tellFailure, tellLeftUnsent } from '@/components/requests/tellFailure';
import { sendTracked, useIsEarlierUnderWay } from '@/components/requests/underWay';
import { Toast } from '@/components/Toast';
import { askTradePassword, type TradePasswordRequest } from '@/features/tradePassword/askTradePassword';
import type { Routes } from '@/navigation/routes';
import { useReplacePage } from '@/navigation/useReplacePage';
import { checkTradePassword, passwordOwner } from '@/services/credentials/tradePassword';
import { outcomeOf } from '@/services/http/outcome';
import type { ApiResult, CallOptions } from '@/services/http/types';
import { getDefaultTfaToken, sessionNumber } from '@/services/session';
import { useLatest } from '@/utils/useLatest';
import { tellObstacle } from '../../components/obstacles';

/** The form of a payment, as of the latest render. */
interface PaymentForm {
  /** The first validation error: then nothing is sent. */
  mistake?: string;
  /** The first one in what the customer has typed. Others may only be there until the figures are loaded. */
  typedMistake?: string;
  /** What the payment depends on, such as balances and the exchange rate: nothing is sent unless they are up to date. */
  figures: readonly Figure[];
  /** False if the server hasn't told how much can be paid: then nothing is sent either. */
  isLimitKnown?: boolean;
}

/**
 * A payment with the form's values at the press of the button. Later edits change neither the request nor the result
 * page.
 */
export interface Payment<Answer = unknown> {
  /**
   * What has come up since the press and speaks against the payment, such as a settlement. Then nothing is sent.
   */
  findObstacle?: () => string | undefined;
  /** Called when the customer has to press again, since one of the figures, such as the rate, is new to them. */
  onNewFigure?: () => void;
  /** The trade password to ask for; without it none is needed. */
  password?: TradePasswordRequest;
  /**
   * Pass the options on to the request: the session of the button press, and the second factor from the trade password.
   */
  send: (proof: Pick<CallOptions, 'secondFactor' | 'session'>) => Promise<ApiResult<Answer>>;
  /** A notice that the customer has to read after a successful request. */
  noticeIn?: (answer: Answer) => string | undefined;
  result: Routes['CompleteApplication'];
}

const NEWLY_LOADED = '最新信息已加载，请确认后重新提交';

/**
 * Sends a payment: validation, trade password, request, result page. Ignores further taps until the response. If the
 * customer has left the page by then, a toast reports the result, and the submitted form is still replaced. `subject`
 * names the kind of payment: while one is being sent, there is no second.
 */
export function usePayment(subject: string, form: PaymentForm) {
  const navigation = useNavigation();
  const replacePage = useReplacePage();
  const [isCompleting, setCompleting] = useState(false);
  const latest = useLatest(form);
  const { whenUpToDate, findChanged } = useFigures(form.figures);
  const isLongComplete = useIsRead(form.mistake ? 'incomplete' : 'complete');

  const findChange = ({ onNewFigure }: Payment): string | undefined => {
    const changed = findChanged();
    if (!changed) return undefined;
    onNewFigure?.();
    // what has just completed the form wasn't there before
    return form.mistake || !isLongComplete() ? NEWLY_LOADED : `${changed.name ?? '最新信息'}已更新，请确认后重新提交`;
  };

  /** Resolves to what speaks against the payment, once its figures are up to date. */
  const findObstacle = async (payment: Payment): Promise<string | undefined> => {
    const isUpToDate = await whenUpToDate();
    const { mistake, isLimitKnown = true } = latest();
    if (!isUpToDate || !isLimitKnown) return '最新信息获取失败，请稍后重试';
    // what was missing at the press is on screen now, but not in the payment
    return mistake ?? payment.findObstacle?.() ?? findChange(payment) ?? (form.mistake && NEWLY_LOADED);
  };

  const isConfirmed = async (password: TradePasswordRequest, session: number): Promise<boolean> => {
    const check = await checkTradePassword(passwordOwner(password.account));
    if (navigation.isFocused()) {
      if (check.state !== 'exists') Toast.info(check.message);
      else if (await askTradePassword(password)) return true;
    }
    if (!navigation.isFocused()) await tellLeftUnsent(session);
    return false;
  };

  const showResult = (result: Routes['CompleteApplication']) => {
    if (!navigation.isFocused()) Toast.success(result.title, 3);
    replacePage('CompleteApplication', result);
  };

  const { run, pending } = usePendingAction(async (payment: Payment): Promise<void> => {
    const { password, send, noticeIn, result } = payment;
    const isLoaded = form.figures.every(({ freshness }) => freshness === 'loaded');
    const mistake = isLoaded ? form.mistake : form.typedMistake;
    if (mistake) return void Toast.fail(mistake);
    const change = findChange(payment);
    if (change) return tellObstacle(change);
    const session = sessionNumber();
    setCompleting(true);
    const obstacle = await findObstacle(payment);
    setCompleting(false);
    if (!navigation.isFocused()) return tellLeftUnsent(session);
    if (obstacle) return tellObstacle(obstacle);
    if (password && !(await isConfirmed(password, session))) return undefined;
    const secondFactor = (password?.account === 'capital' && (await getDefaultTfaToken())) || undefined;
    const laterObstacle = await findObstacle(payment);
    if (laterObstacle) return navigation.isFocused() ? tellObstacle(laterObstacle) : tellLeftUnsent(session);

    const answer = await sendTracked({ subject, session }, () => send({ secondFactor, session }));
    switch (outcomeOf(answer)) {
      case 'unknown':
        // names the records, since the customer may be in another form by then
        return askToCheck(`未收到申请结果，请先在“${result.linkText}”中核对，以免重复提交`, { title: '申请结果未知' });
      case 'refused':
      case 'notSent':
        return tellFailure(answer, '申请提交失败，请稍后重试');
    }
    const notice = answer.data ? noticeIn?.(answer.data) : undefined;
    if (notice)
      await customAlert({ title: '提示', content: notice, buttons: [{ text: '我知道了', style: 'primary' }] });
    return showResult(result);
  });

  return {
    /** `Answer` is what the request resolves to. */
    submit: <Answer>(payment: Payment<Answer>) => void run(payment as Payment),
    pending,
    isLive: isCompleting,
    isEarlierUnderWay: useIsEarlierUnderWay(subject, { pending }),
  };
}

export type PaymentInForm = ReturnType<typeof usePayment>;
