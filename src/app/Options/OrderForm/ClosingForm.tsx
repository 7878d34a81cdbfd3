import { type ReactNode, useState } from 'react';
import { Banner } from '@/components/Banner';
import { smallestSizeOf } from '@/features/options/minimumSize';
import { checkClosing, emptyOptionForm, type OptionOrderForm } from '@/features/options/rules/orderForm';
import { closableText } from '@/features/options/rules/positions';
import { closingHint } from '@/features/options/rules/sizes';
import { SizeField, WayFields } from './fields';
import { type Loaded, LoadedFigure } from './figures';
import { OrderPage } from './OrderPage';
import { type OrderInForm, useOrderSending } from './useOrderSending';

interface ClosingFormProps extends Pick<OrderInForm, 'kind' | 'account' | 'doneText'> {
  title: string;
  buttonTitle: string;
  testID: string;
  initial?: OptionOrderForm;
  productType: string;
  /** In yuan. */
  closable: Loaded<number>;
  /** Why the position can't be closed. */
  refusal?: string;
  longestMinutes?: number;
  /** `closable` is the value on screen when the button was pressed. */
  request: (...order: [...Parameters<OrderInForm['request']>, closable: number]) => ReturnType<OrderInForm['request']>;
  /** The terms. */
  children: ReactNode;
}

/** The form of an order that closes a position, completely or partly. */
export function ClosingForm({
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
  const sending = useOrderSending(() => void closable.reload());
  const yuan = closable.value;
  const submit = () => {
    if (yuan === undefined) return;
    const findMistake = async () =>
      checkClosing(form, { minimum: await smallestSizeOf(productType), closable: yuan, longestMinutes });
    sending.submit({ ...order, form, findMistake, request: (...checked) => request(...checked, yuan) });
  };
  const hintFor = async (size: string) =>
    yuan === undefined ? undefined : closingHint(size, { minimum: await smallestSizeOf(productType), closable: yuan });
  return (
    <OrderPage
      title={title}
      buttonTitle={buttonTitle}
      disabled={refusal !== undefined || yuan === undefined || closable.isLoading}
      sending={sending}
      onSubmit={submit}
    >
      {refusal && <Banner text={refusal} />}
      {children}
      <SizeField
        testID={testID}
        label="平仓规模"
        placeholder="输入平仓规模"
        form={form}
        onChange={setForm}
        hintFor={hintFor}
        limitLabel="可平仓规模"
        limit={<LoadedFigure {...closable} text={closableText} />}
      />
      <WayFields title="出场方式" form={form} onChange={setForm} />
    </OrderPage>
  );
}
