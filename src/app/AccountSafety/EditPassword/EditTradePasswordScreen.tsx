import { type RouteProp, useRoute } from '@react-navigation/native';
import { useEffect } from 'react';
import { FormPage } from '@/components/FormPage';
import { fetchEncryptionPubkey } from '@/services/http/encryption';
import { useRouteSecrets } from '@/utils/routeSecrets';
import { EditTradePassword } from './EditTradePassword';
import type { PasswordOwner } from './owner';

interface EditTradePasswordParams extends Partial<PasswordOwner> {
  title?: string;
  /** Runs after a success in place of going back. */
  callback?: () => void;
}

/** Sets the trade password of one account. */
export function EditTradePasswordScreen() {
  const { params = {} } =
    useRoute<RouteProp<{ EditTradePasswordScreen?: EditTradePasswordParams }, 'EditTradePasswordScreen'>>();
  const { title = '设置交易密码', businessType, username, callback } = params;
  const secrets = useRouteSecrets();
  useEffect(() => void fetchEncryptionPubkey({ forceRefresh: true }), []);
  return (
    <FormPage title={title}>
      <EditTradePassword businessType={businessType} username={username} callback={callback} {...secrets} />
    </FormPage>
  );
}
