import { useNavigation } from '@react-navigation/native';
import { customAlert } from '@/components/CustomAlert';
import { askQuestion } from '@/components/CustomAlert/askQuestion';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { tellFailure, tellLeftUnsent, tellUnprepared } from '@/components/requests/tellFailure';
import { sendTracked, useIsEarlierUnderWay } from '@/components/requests/underWay';
import { Toast } from '@/components/Toast';
import { leaveLater, withoutSwipeBack } from '@/navigation/leaving';
import { type PreCheckAnswer, preCheckOperationApi } from '@/services/http/api/operations';
import { sessionNumber } from '@/services/session';
import { useLatest } from '@/utils/useLatest';
import { settlementObstacle, tellObstacle } from '../components/obstacles';
import { usePageAccount } from '../components/usePageAccount';
import type { ContractOperation } from './operations';

interface ApplicationForm<Terms> {
  /** What speaks against sending these terms, as of the latest render: then nothing is sent. */
  findObstacle?: (terms: Terms) => string | undefined;
  /** Called when the server has accepted the application, even if the customer has left the page. */
  onAccepted?: () => void;
  /** Closes the page after that if it is still focused; by default it goes back. */
  leave?: () => void;
}

/**
 * Sends an application about the contract of the page's account. The server checks it first, and may return warnings
 * that the customer has to accept. `pending` from the press to the last response, even if the form is closed.
 */
export function useApplication<Terms>(operation: ContractOperation<Terms>, form: ApplicationForm<Terms> = {}) {
  const navigation = useNavigation();
  const { partyCode: account, partyId, accountId } = usePageAccount();
  const subject = `${operation.title} ${account}`;
  const latestForm = useLatest(form);

  const { run, pending } = usePendingAction(async (terms: Terms) => {
    if (!account || !partyId || !accountId) {
      Toast.fail('账户信息获取失败，请稍后重试');
      return;
    }
    const contract = { partyId, accountId };
    const options = { account, session: sessionNumber() };
    const check = await preCheckOperationApi(operation.toPreCheck(contract, terms), options);
    if (!check.data) {
      tellUnprepared(check, '操作预检查失败');
      return;
    }
    if (!navigation.isFocused()) {
      await tellLeftUnsent(options.session);
      return;
    }
    const { data } = check;
    const isAccepted = await withoutSwipeBack(navigation, async () => {
      const consent = await askForConsent(data);
      if (!consent) {
        if (!navigation.isFocused()) await tellLeftUnsent(options.session);
        return false;
      }
      const obstacle = settlementObstacle(partyId) ?? latestForm().findObstacle?.(terms);
      if (obstacle) {
        tellObstacle(obstacle);
        return false;
      }
      const result = await sendTracked({ subject, session: options.session }, () =>
        operation.send(contract, { ...terms, ...consent }, options),
      );
      const mayBeDoneText = `未收到“${operation.title}”的结果，请先核对是否已成功，再决定是否重试`;
      if (!result.success) tellFailure(result, '申请提交失败，请稍后重试', { mayBeDoneText });
      return result.success;
    });
    if (!isAccepted) return;
    Toast.success(operation.acceptedText);
    form.onAccepted?.();
    await leaveLater(navigation, form.leave ?? navigation.goBack, 0);
  });
  return { submit: run, pending, isEarlierUnderWay: useIsEarlierUnderWay(subject, { pending }) };
}

/** Resolves to null when the application must not be sent. Closing the dialog without a button means "no". */
async function askForConsent({ preCheckStatus, warnings, errors }: PreCheckAnswer) {
  if (preCheckStatus === 'FAILURE') {
    await customAlert({ title: '提示', content: errors || '暂时无法提交该申请', buttons: [{ text: '取消' }] });
    return null;
  }
  if (preCheckStatus !== 'DOUBLE_CONFIRM') return { ignoreWarning: false };
  const isGiven = await askQuestion({
    title: '提示',
    content: warnings || '是否继续提交申请？',
    answers: [
      { text: '取消', style: 'cancel' },
      { text: '继续', style: 'primary', value: true },
    ],
  });
  return isGiven ? { ignoreWarning: true } : null;
}
