/*
 * A page around `EditTradePassword` that takes its settings from the route and fetches a fresh
 * encryption key when it opens.
 */
import { useEffect } from 'react';
import { FormPage } from '@/components/FormPage';
import { useRouteSecrets } from '@/navigation/routeSecrets';
import { useRoute } from '@/navigation/useRoute';
import { fetchEncryptionPubkey } from '@/services/http/encryption';
import { EditTradePassword } from './EditTradePassword';

/** Sets the trade password of one account. */
export function EditTradePasswordScreen() {
  // Everything except the title goes on to the form unchanged. The secrets are spread after it, so
  // they win over a route parameter of the same name.
  const { title = '设置交易密码', ...password } = useRoute<'EditTradePasswordScreen'>().params;
  const secrets = useRouteSecrets();
  useEffect(() => void fetchEncryptionPubkey({ forceRefresh: true }), []);
  return (
    <FormPage title={title}>
      <EditTradePassword {...password} {...secrets} />
    </FormPage>
  );
}
