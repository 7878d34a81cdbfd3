/*
 * Picks the screen by the route's `type`, so that changing this param is enough to get from
 * verifying to setting.
 */
import { useRoute } from '@/navigation/useRoute';
import { GesturePasswordLockSetting } from './GesturePasswordLockSetting';
import { GesturePasswordLockVerify } from './GesturePasswordLockVerify';

/** The unlock pattern of the app. */
export function GesturePasswordLock() {
  const { type } = useRoute<'GesturePasswordLock'>().params;
  return type === 'setting' ? <GesturePasswordLockSetting /> : <GesturePasswordLockVerify type={type} />;
}
