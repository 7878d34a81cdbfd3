import { useRef } from 'react';
import { Pressable, StyleSheet, Text, TextInput, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { useStandsStill } from '@/components/StandStill';
import { globalFont } from '@/components/styles';
import { Toast } from '@/components/Toast';
import { KindSwitch } from '@/features/credentials/OwnContact';
import { type OwnContact, useOwnContact } from '@/features/credentials/useOwnContact';
import { typeInto } from '@/platform/keyboard';
import type { ContactKind } from '@/services/credentials/contactKind';
import type { TfaPurpose } from '@/services/http/api/verification';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import type { Id } from '@/utils/id';
import { useIdentityCheck } from './useIdentityCheck';

/** The latest choice for each operation: a page that is opened again goes on with the same contact. */
const chosenKinds = new Map<TfaPurpose, ContactKind>();

interface SmsVerificationProps {
  /** The operation that needs the second factor. */
  type: TfaPurpose;
  /** Party code of the trade account concerned. While it is logged in, the code is requested with its login. */
  account?: Id;
  /** The token that was reported before the page was closed and opened again. */
  token?: string;
  /** Without card and title. */
  simple?: boolean;
  /** Called with the second-factor token, and with '' when an earlier one is no longer valid. */
  onChange: (token: string) => void;
}

/** Verifies the user's identity with a code by SMS or e-mail, and reports the second-factor token for the operation. */
export function SmsVerification({ type, account, token, simple = false, onChange }: SmsVerificationProps) {
  const colors = useGlobalStore((state) => state.colors);
  const contact = useOwnContact(chosenKinds.get(type));
  const { kind, switchKind } = contact;
  const changeKind = () => {
    onChange('');
    chosenKinds.set(type, kind === 'phone' ? 'email' : 'phone');
    switchKind();
  };
  return (
    <View style={[styles.content, !simple && [styles.card, { backgroundColor: colors.background }]]}>
      {!simple && (
        <Text accessibilityRole="header" style={[styles.title, { color: colors.textSecondary }]}>
          验证身份
        </Text>
      )}
      <Instruction contact={contact} />
      {/* the key resets code and countdown with the contact to which they belong */}
      <CodeEntry
        key={contact.recipient}
        type={type}
        account={account}
        token={token}
        contact={contact}
        onChange={onChange}
        onKindChange={changeKind}
      />
    </View>
  );
}

function Instruction({ contact: { kinds, kind, phone, email, noWay } }: { contact: OwnContact }) {
  const color = useQuietColor();
  const hasPhone = useAppStore(({ userInfo }) => Boolean(userInfo.fullMobilePhone || userInfo.phoneNumber));
  const texts = {
    phone: `请使用短信验证身份，点击下方获取验证码，验证码将发送至您的预留手机号 ${phone?.countryCode} ${phone?.phoneNumber}`,
    email: `请使用邮箱验证身份，点击下方获取验证码，验证码将发送至您的预留邮箱 ${email}`,
  };
  const obstacle =
    hasPhone && !phone
      ? '请使用短信验证身份，点击下方获取验证码。当前预留手机号格式无法识别，请改用邮箱验证或联系客服'
      : noWay;
  return <Text style={[styles.instruction, { color }]}>{kinds.length > 0 ? texts[kind] : obstacle}</Text>;
}

interface CodeEntryProps extends Pick<SmsVerificationProps, 'type' | 'account' | 'token' | 'onChange'> {
  contact: OwnContact;
  onKindChange: () => void;
}

function CodeEntry({ contact, onKindChange, ...rest }: CodeEntryProps) {
  const colors = useGlobalStore((state) => state.colors);
  const { kind, kinds } = contact;
  const { code, type, length, isVerified, isChecking, request } = useIdentityCheck({ contact, ...rest });
  const standsStill = useStandsStill();
  const input = useRef<TextInput>(null);
  const press = () => {
    if (isVerified) Toast.success('验证码已验证成功');
    else typeInto(input.current);
  };
  return (
    <>
      <View>
        <Pressable
          testID="auth.sms.verification.input.pin"
          accessibilityRole="button"
          accessibilityLabel="验证码输入区域"
          onPress={press}
          style={styles.boxes}
        >
          {Array.from({ length }, (_, place) => (
            <View key={place} style={[styles.box, { backgroundColor: colors.secondBackground }]}>
              <Text style={[styles.digit, globalFont.numberMedium, { color: colors.text }]}>{code[place]}</Text>
            </View>
          ))}
        </Pressable>
        <TextInput
          ref={input}
          testID="auth.sms.verification.input.hidden"
          accessibilityLabel={kind === 'phone' ? '输入手机验证码' : '输入邮箱验证码'}
          value={code}
          onChangeText={type}
          editable={!isVerified && !isChecking && !standsStill}
          maxLength={length}
          keyboardType="number-pad"
          secureTextEntry
          autoCorrect={false}
          autoComplete="off"
          caretHidden
          style={styles.field}
        />
      </View>
      <GetCode request={request} disabled={kinds.length === 0 || isChecking} />
      {kinds.length > 1 && (
        <KindSwitch
          kind={kind}
          onPress={onKindChange}
          disabled={isChecking || request.isBusy}
          testID="auth.sms.verification.button.switch"
          accessibilityLabel={kind === 'phone' ? '切换为邮箱验证' : '切换为手机验证'}
        />
      )}
    </>
  );
}

interface GetCodeProps {
  request: ReturnType<typeof useIdentityCheck>['request'];
  /** True when there is no phone number or address to send a code to, and while a code is being checked. */
  disabled: boolean;
}

function GetCode({ request: { requestCode, isBusy, secondsLeft }, disabled }: GetCodeProps) {
  const linkColor = useGlobalStore((state) => state.colors.textLink);
  const quietColor = useQuietColor();
  if (secondsLeft > 0) {
    return (
      <Text
        testID="auth.sms.verification.text.countdown"
        accessibilityRole="text"
        accessibilityLabel={`${secondsLeft}秒后可重试`}
        style={[styles.get, { color: quietColor }]}
      >
        {secondsLeft}s 后重试
      </Text>
    );
  }
  return (
    <Pressable
      testID="auth.sms.verification.button.getcode"
      accessibilityRole="button"
      accessibilityLabel="点击获取验证码"
      accessibilityState={{ disabled, busy: isBusy }}
      disabled={disabled || isBusy}
      hitSlop={10}
      onPress={requestCode}
      style={isBusy && styles.faded}
    >
      <Text style={[styles.get, { color: disabled ? quietColor : linkColor }]}>点击获取验证码</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  content: { gap: 12 },
  card: { padding: 16, borderRadius: 12 },
  title: { fontSize: 16, lineHeight: 22 },
  instruction: { fontSize: 14, lineHeight: 22 },
  boxes: { flexDirection: 'row', gap: 8 },
  box: { flex: 1, alignItems: 'center', justifyContent: 'center', height: 56, borderRadius: 8 },
  digit: { fontSize: 18 },
  // invisible above the boxes; presses go through to them
  field: { position: 'absolute', width: '100%', height: 56, opacity: 0, pointerEvents: 'none' },
  get: { alignSelf: 'flex-end', fontSize: 14, lineHeight: 20 },
  faded: { opacity: 0.5 },
});
