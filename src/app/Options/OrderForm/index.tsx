import { useRoute } from '@/navigation/useRoute';
import { OrderChange } from './OrderChange';
import { QuoteOrder } from './QuoteOrder';

/** Places an order on a quote, or changes an existing order. */
export function OptionOrderScreen() {
  const { params } = useRoute<'OptionSubmitOrderScreen'>();
  return 'order' in params ? <OrderChange {...params} /> : <QuoteOrder {...params} />;
}
