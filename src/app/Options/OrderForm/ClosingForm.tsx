/*
 * Keeps the size and way of a closing order in local state, checks them on each render against the
 * smallest size and the closable amount, and hands the outcome to `useOrderSending`. The page's
 * button submits the form together with the `request` of the caller. Title, terms and refusal come
 * from outside, so the same form serves a new closing order and the change of an existing one.
 */
import { type ReactNode, useState } from 'react';
import { Banner } from '@/components/Banner';
import { SendingPage } from '@/components/SendingPage';
import { useSmallestSize } from '@/features/options/minimumSize';
import { checkClosing, emptyOptionForm, type OptionOrderForm } from '@/features/options/rules/orderForm';
import { closableText } from '@/features/options/rules/positions';
import { closingHint } from '@/features/options/rules/sizes';
import { SizeField, WayFields } from './fields';
import { type Loaded, LoadedFigure, limitIn } from './figures';
import { type OrderInForm, type OrderRequest, useOrderSending } from './useOrderSending';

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
  /**
   * In minutes. The change of an order passes 1440, which is 24 hours; a new closing order passes
   * nothing.
   */
  longestMinutes?: number;
  /** `closable` is the value on screen when the button was pressed. */
  request: (...order: [...Parameters<OrderRequest>, closable: number]) => ReturnType<OrderRequest>;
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
  // `initial` counts only at the first render: a later value doesn't replace what the customer has
  // typed.
  const [form, setForm] = useState(initial);
  const smallest = useSmallestSize(productType);
  const { value: minimum = 0 } = smallest;
  const { value: shown } = closable;
  // A refusal comes before any mistake in the form, which isn't even checked then.
  const sending = useOrderSending(subject, {
    mistake: refusal ?? checkClosing(form, { minimum, closable: limitIn(closable), longestMinutes }),
    figures: [closable, smallest],
  });
  // Binds the closable amount of the render whose button was pressed, so an amount that arrives
  // later can't slip into the order. Without an amount there is no request either.
  const submit = () =>
    sending.submit({
      ...order,
      form,
      request: shown === undefined ? undefined : (...checked) => request(...checked, shown),
    });
  return (
    <SendingPage
      title={title}
      buttonTitle={buttonTitle}
      disabled={refusal !== undefined}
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
        hintFor={(size) => (shown === undefined ? undefined : closingHint(size, { minimum, closable: shown }))}
        limitLabel="可平仓规模"
        limit={<LoadedFigure {...closable} text={closableText} />}
      />
      <WayFields title="出场方式" form={form} onChange={setForm} />
    </SendingPage>
  );
}
