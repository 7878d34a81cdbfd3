import { CustomAlert } from '@/components/CustomAlert';
import { forcedLogout, loginFlags } from '@/services/session';
import { goToLogin } from '../navigationRef';
import { useLoginFlag } from '../useLoginFlag';

const reasons = {
  multipleLogin: {
    title: '登录已失效',
    message: '当前设备登录已失效，请重新登录，如有疑问，请联系您的客户经理。',
  },
  modifyAccountInBackend: {
    title: '您的账号登录信息已被修改',
    message: '您的账号已在后台被修改，当前账号已经强制下线。若非本人操作，请及时修改密码，请注意您的账号及财产安全。',
  },
};

/** Shows why the server has ended the login. Its only button leads to the login page. */
export function ForcedLogoutModal() {
  const isMultipleLogin = useLoginFlag('multipleLogin');
  const isAccountModified = useLoginFlag('modifyAccountInBackend');
  if (!isMultipleLogin && !isAccountModified) return null;

  // One dialog at a time: if there are two reasons, the second one follows.
  const flag = isMultipleLogin ? 'multipleLogin' : 'modifyAccountInBackend';
  const { title, message } = reasons[flag];
  const confirm = () => {
    loginFlags.set(flag, false);
    if (!forcedLogout()) goToLogin(); // the login page resets the flags, so a second reason has to be shown first
  };
  return (
    <CustomAlert
      visible
      config={{
        title,
        content: loginFlags.get(`${flag}Msg`) || message,
        buttons: [{ text: '确定', style: 'primary', onPress: confirm }],
      }}
      onClose={stayOpen}
    />
  );
}

/** The back key doesn't close the dialog. */
const stayOpen = () => {};
