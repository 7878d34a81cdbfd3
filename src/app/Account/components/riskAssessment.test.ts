/*
 * Fixes which source wins when an assessment carries several: the pending flag over a decision,
 * the server's message over the level, and separate fields over values within the message.
 */
import { riskAssessmentResult, riskAssessmentText, riskAssessmentTitle } from './riskAssessment';

it('shows a pending assessment rather than an earlier decision', () => {
  expect(riskAssessmentTitle({ latestDataPendingApproval: true, operation: 'ACCEPT' })).toBe('风险测评审批中');
  expect(riskAssessmentTitle({ latestDataPendingApproval: false, operation: 'REJECT' })).toBe('风险测评审批退回');
  expect(riskAssessmentTitle({})).toBe('风险测评');
});

// In the last case the level C3 is ignored, since `messageOnly` goes from an empty message
// straight to the fallback.
it.each([
  [{ message: '请先测评', failureTime: '2026-06-30' }, false, '请先测评，有效期至：2026-06-30'],
  [{ message: '请先测评', failureTime: '2026-06-30' }, true, '请先测评'],
  [{ level: 'C3' }, false, '当前您的风险承受等级为 C3'],
  [{ message: '', level: 'C3' }, true, '低风险'],
])('shows %j (message only: %p) as "%s"', (info, messageOnly, text) => {
  expect(riskAssessmentText(info, { messageOnly })).toBe(text);
});

// The first case keeps C2 although its message says C4. In the last one, the expiry without
// brackets isn't read, because its pattern must reach the end of the text without meeting "。".
it.each([
  [{ level: 'C2', failureTime: '2027-01-01', message: '风险等级为【C4】' }, 'C2', '2027-01-01'],
  [{ message: '您的风险等级为【C4】，有效期至：2026-12-31' }, 'C4', '2026-12-31'],
  [{ message: '有效期至【2026-12-31】，请留意' }, '', '2026-12-31'],
  [{ message: '风险等级为【C4】，有效期至2026-12-31。' }, 'C4', ''],
])('parses level and expiry of %j', (info, level, expiry) => {
  expect(riskAssessmentResult({ operation: 'ACCEPT', ...info })).toEqual({ isPassed: true, level, expiry });
});

it('has no result without a decision, or without level and expiry', () => {
  expect(riskAssessmentResult({ level: 'C4', failureTime: '2026-12-31' })).toBeUndefined();
  expect(riskAssessmentResult({ operation: 'REJECT', message: '资料不全' })).toBeUndefined();
});
