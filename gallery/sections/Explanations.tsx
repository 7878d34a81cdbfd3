/*
 * Shows the explain button with a short reason and with one forty times as long.
 */
import { ExplainButton } from '@/components/ExplainButton';
import { globalColor } from '@/components/styles';
import { Example, Examples } from '../Example';

/**
 * Spread into both buttons. The second one's longer `contentText` has to follow the spread, or
 * this one would replace it.
 */
const reason = { title: '审批不通过原因', contentText: '存入凭证不清晰，请重新上传银行回单后再次提交。' };

export function Section() {
  return (
    <Examples>
      <Example name="ExplainButton">
        <ExplainButton text="审批不通过" textColor={globalColor.ABANDON.color} {...reason} />
      </Example>
      <Example name="ExplainButton with a long reason">
        <ExplainButton text="审核不通过" iconColor="#f80" {...reason} contentText={reason.contentText.repeat(40)} />
      </Example>
    </Examples>
  );
}
