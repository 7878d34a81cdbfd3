import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { LoginTypeEnum } from './loginRequest';
import { QuietLink } from './QuietLink';

interface LoginButtonProps {
  onLogin: () => void;
  loading: boolean;
  /** Shows a line below the button that switches to the other way to log in. */
  showLoginTypeSwitch?: boolean;
  onLoginTypeSwitch?: () => void;
  /** The text of that line. */
  loginTypeText?: string;
}

export function LoginButton({
  onLogin,
  loading,
  showLoginTypeSwitch = false,
  onLoginTypeSwitch,
  loginTypeText,
}: LoginButtonProps) {
  return (
    <>
      <Button title="登录" onPress={onLogin} loading={loading} />
      {showLoginTypeSwitch && (
        <View style={styles.line}>
          <QuietLink title={loginTypeText || LoginTypeEnum.CAPTCHA} onPress={onLoginTypeSwitch} />
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  line: { alignItems: 'center', justifyContent: 'center', height: 40, marginTop: 8 },
});
