import type { RiskAssessmentInfo } from '@/services/http/api/applications';

/** The title of the dialog with the status of a customer's risk assessment. */
export function riskAssessmentTitle(
  { latestDataPendingApproval, operation }: Partial<RiskAssessmentInfo>,
  defaultTitle = '风险测评',
): string {
  if (latestDataPendingApproval) return '风险测评审批中';
  if (operation === 'ACCEPT') return '风险测评审批通过';
  if (operation === 'REJECT') return '风险测评审批退回';
  return defaultTitle;
}

/** `messageOnly` omits level and expiry. `fallbackContent` stands for a missing message or level. */
export function riskAssessmentText(
  { message, level, failureTime }: Partial<RiskAssessmentInfo>,
  { messageOnly = false, fallbackContent = '低风险' } = {},
): string {
  if (messageOnly) return message || fallbackContent;
  const text = message || `当前您的风险承受等级为 ${level || fallbackContent}`;
  return failureTime ? `${text}，有效期至：${failureTime}` : text;
}

/**
 * Level and expiry of a decided assessment. Some servers send them only within the message. Undefined when both are
 * missing.
 */
export function riskAssessmentResult({ operation, message = '', level, failureTime }: Partial<RiskAssessmentInfo>) {
  if (operation !== 'ACCEPT' && operation !== 'REJECT') return undefined;
  const inMessage = (pattern: RegExp) => pattern.exec(message)?.[1] ?? '';
  const shownLevel = level || inMessage(/风险等级为【([^】]+)】/);
  const expiry = failureTime || inMessage(/有效期至：?【([^】]+)】/) || inMessage(/有效期至：?([^，。\n\r]+)$/);
  return shownLevel || expiry ? { isPassed: operation === 'ACCEPT', level: shownLevel, expiry } : undefined;
}
