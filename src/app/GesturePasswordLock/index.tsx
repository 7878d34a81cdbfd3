import { type RouteProp, useRoute } from '@react-navigation/native';
import { GesturePasswordLockSetting } from './GesturePasswordLockSetting';
import { GesturePasswordLockVerify } from './GesturePasswordLockVerify';

interface GesturePasswordLockParams {
  /** Draw a new pattern, or prove the old one to switch it off or to change it. */
  type?: 'setting' | 'verification' | 'modify';
}

/** The unlock pattern of the app. */
export function GesturePasswordLock() {
  const { params } = useRoute<RouteProp<{ GesturePasswordLock?: GesturePasswordLockParams }, 'GesturePasswordLock'>>();
  return params?.type === 'setting' ? (
    <GesturePasswordLockSetting />
  ) : (
    <GesturePasswordLockVerify type={params?.type} />
  );
}
