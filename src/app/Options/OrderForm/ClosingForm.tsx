import { type ReactNode, useState } from 'react';
import { Banner } from '@/components/Banner';
import { useIsLasting } from '@/components/hooks/useIsLasting';
import { SendingPage } from '@/components/SendingPage';
import { useSmallestSize } from '@/features/options/minimumSize';
import { checkClosing, emptyOptionForm, type OptionOrderForm } from '@/features/options/rules/orderForm';
import { closableText } from '@/features/options/rules/positions';
import { closingHint } from '@/features/options/rules/sizes';
import { SizeField, WayFields } from './fields';
import { type Loaded, LoadedFigure } from './figures';
import { type OrderInForm, useOrderSending } from './useOrderSending';

interface ClosingFormProps extends Pick<OrderInForm, 'kind' | 'account' | 'doneText'> {
  /** See `useOrderSending`. */
  subject: string;
  title: string;
  buttonTitle: string;
  testID: string;
  initial?: OptionOrderForm;
  productType: string;
  /** In yuan. */
  closable: Loaded<number>;
  /** Why nothing can be sent. */
  refusal?: string;
  longestMinutes?: number;
  /** `closable` is the value on screen when the button was pressed. */
  request: (...order: [...Parameters<OrderInForm['request']>, closable: number]) => ReturnType<OrderInForm['request']>;
  /** The terms. */
  children: ReactNode;
}

/** The form of an order that closes a position, completely or partly. */
export function ClosingForm({
  subject,
  title,
  buttonTitle,
  testID,
  initial = emptyOptionForm,
  productType,
  closable,
  refusal,
  longestMinutes,
  request,
  children,
  ...order
}: ClosingFormProps) {
  const [form, setForm] = useState(initial);
  const sending = useOrderSending(subject);
  const minimum = useSmallestSize(productType);
  const limits = minimum !== undefined && closable.value !== undefined && { minimum, closable: closable.value };
  const isReloading = useIsLasting(closable.isLoading);
  const submit = () => {
    if (!limits) return;
    const mistake = checkClosing(form, { ...limits, longestMinutes });
    sending.submit({ ...order, form, mistake, request: (...checked) => request(...checked, limits.closable) });
  };
  return (
    <SendingPage
      title={title}
      buttonTitle={buttonTitle}
      disabled={refusal !== undefined || !limits || isReloading}
      sending={sending}
      onSubmit={submit}
    >
      {refusal && !sending.pending && <Banner text={refusal} />}
      {children}
      <SizeField
        testID={testID}
        label="平仓规模"
        placeholder="输入平仓规模"
        form={form}
        onChange={setForm}
        hintFor={(size) => (limits ? closingHint(size, limits) : undefined)}
        limitLabel="可平仓规模"
        limit={<LoadedFigure {...closable} text={closableText} />}
      />
      <WayFields title="出场方式" form={form} onChange={setForm} />
    </SendingPage>
  );
}
