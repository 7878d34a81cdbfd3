import { alertText } from '@/components/alertText';
import { globalColor } from '@/components/styles';
import { Example, Examples } from '../Example';

const reason = { title: '审批不通过原因', contentText: '存入凭证不清晰，请重新上传银行回单后再次提交。' };

export function Section() {
  return (
    <Examples>
      <Example name="alertText">
        {alertText({ text: '审批不通过', TextColor: globalColor.ABANDON.color, ...reason })}
      </Example>
      <Example name="alertText with a long reason">
        {alertText({ text: '审核不通过', iconColor: '#f80', ...reason, contentText: reason.contentText.repeat(40) })}
      </Example>
    </Examples>
  );
}
