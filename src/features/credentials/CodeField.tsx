/*
 * Draws a code input and its request button from one shared object, the result of
 * `useCodeRequest`. That object holds the typed code, whether typing is allowed, the pending
 * request and the countdown, so the components here keep no state of their own. Typed text is
 * converted to half-width characters before it goes back into that object.
 */
import { StyleSheet } from 'react-native';
import { Button } from '@/components/Button';
import { CustomInput } from '@/components/CustomInput';
import { Toast } from '@/components/Toast';
import { useGlobalStore } from '@/stores/global';
import { toHalfWidth } from '@/utils/number';
import type { useCodeRequest } from './useCodeRequest';

interface CodeFieldProps {
  request: ReturnType<typeof useCodeRequest>;
  /** Prefix of the test ids. */
  testID: string;
  /** Accessibility labels of the button, for its action and while that is pending. */
  labels: { get: string; busy: string };
  maxLength?: number;
  mb: number;
}

/**
 * Serves as the placeholder while the field is locked and as the toast if the field is focused in
 * that state.
 */
const NOT_REQUESTED = '请先请求验证码';

/** The field for a verification code, with the button that requests one. */
export function CodeField({ request, testID, labels, maxLength, mb }: CodeFieldProps) {
  const { code, typeCode, canTypeCode } = request;
  return (
    <CustomInput
      name="safety"
      value={code}
      onChangeText={(text) => typeCode(toHalfWidth(text))}
      placeholder={canTypeCode ? '请输入验证码' : NOT_REQUESTED}
      disabled={!canTypeCode}
      onFocus={() => !canTypeCode && Toast.show(NOT_REQUESTED)}
      keyboardType="number-pad"
      maxLength={maxLength}
      style={{ marginBottom: mb }}
      containerStyle={styles.box}
      suffix={<GetCodeButton request={request} testID={`${testID}.button.getcode`} labels={labels} />}
    />
  );
}

/**
 * While a request is pending, the test id and the accessibility label change, whatever the
 * countdown says. The visible title follows the countdown alone.
 */
function GetCodeButton({ request, testID, labels }: Pick<CodeFieldProps, 'request' | 'testID' | 'labels'>) {
  const color = useGlobalStore((state) => state.colors.text);
  const { requestCode, isBusy, secondsLeft } = request;
  // With 42 seconds left the button is disabled and reads 42秒后可重发; at 0 it offers the request
  // again.
  const isWaiting = secondsLeft > 0;
  const label = isWaiting ? `${secondsLeft}秒后可重发验证码` : labels.get;
  return (
    <Button
      size="small"
      title={isWaiting ? `${secondsLeft}秒后可重发` : '获取验证码'}
      onPress={requestCode}
      loading={isBusy}
      disabled={isWaiting}
      testID={isBusy ? `${testID}.loading` : testID}
      accessibilityLabel={isBusy ? labels.busy : label}
      style={styles.button}
      textStyle={isWaiting && { color }}
    />
  );
}

const styles = StyleSheet.create({
  box: { paddingRight: 8 },
  button: { borderRadius: 4 },
});
