import { ApplicationPage, type ApplicationPageProps } from '@/components/ApplicationPage';
import { Banner } from '@/components/Banner';

/** The state of a form that sends something. */
interface FormSending extends Pick<ApplicationPageProps, 'pending' | 'isLive'> {
  /** The same form was left while it was being sent, and there is no response yet. */
  isEarlierUnderWay: boolean;
}

export interface SendingPageProps extends Omit<ApplicationPageProps, 'pending' | 'isLive'>, EarlierUnderWayProps {
  sending: FormSending;
}

/** The page of a form that sends nothing while an earlier one of its kind is still under way. */
export function SendingPage({ sending, what, disabled, children, ...page }: SendingPageProps) {
  const { pending, isLive, isEarlierUnderWay } = sending;
  return (
    <ApplicationPage pending={pending} isLive={isLive} disabled={disabled || isEarlierUnderWay} {...page}>
      {isEarlierUnderWay && <EarlierUnderWay what={what} />}
      {children}
    </ApplicationPage>
  );
}

interface EarlierUnderWayProps {
  /** What the form sends. */
  what?: '申请' | '订单' | '操作';
}

export const EarlierUnderWay = ({ what = '申请' }: EarlierUnderWayProps) => (
  <Banner text={`您的上一笔${what}正在提交，收到结果后才能再次提交`} />
);
