import { StyleSheet, Text } from 'react-native';
import { customAlert } from '@/components/CustomAlert';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { tellLoadFailure } from '@/components/requests/tellFailure';
import type { RiskAssessmentInfo } from '@/services/http/api/applications';
import type { ApiResult } from '@/services/http/types';
import { useGlobalStore } from '@/stores/global';
import { riskAssessmentResult, riskAssessmentText, riskAssessmentTitle } from './riskAssessment';

/**
 * Waits for the status of the customer's assessment. Resolves to undefined when they have left or pressed something
 * else, and after an error message.
 */
export async function askRiskAssessment(
  answer: Promise<ApiResult<RiskAssessmentInfo>>,
  isWanted: () => boolean,
): Promise<RiskAssessmentInfo | undefined> {
  const result = await answer;
  if (!isWanted()) return undefined;
  if (!result.data) tellLoadFailure(result, '风险测评状态获取失败，请稍后重试');
  return result.data ?? undefined;
}

interface RiskAssessmentAlert {
  info: RiskAssessmentInfo;
  /** Called when the customer wants to open the questionnaire. */
  onRetest: () => unknown;
  retestText?: string;
  onCancel?: () => unknown;
  isCancelFirst?: boolean;
  /** Shows only the server's message, without level and expiry. */
  messageOnly?: boolean;
  /** Stands for a missing message or level. */
  fallbackContent?: string;
  /** For a decided assessment: shows level and expiry as a table, with or without the decision. */
  result?: 'plain' | 'withVerdict';
}

/**
 * Shows the status of the customer's risk assessment, with a button to repeat it. Resolves when the dialog is closed.
 */
export function showRiskAssessmentAlert({
  info,
  onRetest,
  retestText = '重新测评',
  onCancel,
  isCancelFirst = false,
  messageOnly,
  fallbackContent,
  result,
}: RiskAssessmentAlert): Promise<void> {
  const decided = result && riskAssessmentResult(info);
  const buttons = [
    { text: retestText, onPress: onRetest },
    { text: '取消', style: 'primary', onPress: onCancel } as const,
  ];
  return customAlert({
    title: riskAssessmentTitle(info),
    content: decided ? (
      <Result {...decided} showsVerdict={result === 'withVerdict'} />
    ) : (
      riskAssessmentText(info, { messageOnly, fallbackContent })
    ),
    buttons: isCancelFirst ? buttons.reverse() : buttons,
  });
}

type ResultProps = NonNullable<ReturnType<typeof riskAssessmentResult>> & { showsVerdict: boolean };

function Result({ isPassed, level, expiry, showsVerdict }: ResultProps) {
  const color = useQuietColor();
  return (
    <Text style={[styles.result, { color }]}>
      {showsVerdict && `您${isPassed ? '已' : '未'}通过风险测评\n`}
      {level && <Marked label="当前您的风险等级为" value={level} />}
      {level && expiry && '\n'}
      {expiry && <Marked label="评测结果有效期至" value={expiry} />}
    </Text>
  );
}

function Marked({ label, value }: { label: string; value: string }) {
  const color = useGlobalStore((state) => state.colors.warning);
  return (
    <>
      {label}
      <Text style={{ color }}>【{value}】</Text>
    </>
  );
}

const styles = StyleSheet.create({ result: { fontSize: 14, lineHeight: 22, textAlign: 'center' } });
