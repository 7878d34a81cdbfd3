/*
 * Supplies the parts of a form that confirms a user by a code sent to their own phone or e-mail
 * address. The hint, the code field and the submit button take the same `contact` object, so
 * switching the kind changes all of them together. An empty `kinds` means that no code can be
 * sent: the hint then gives the reason, the field disappears and the button is disabled.
 */
import type { ComponentProps } from 'react';
import { Pressable, type PressableProps, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { EARLIER_UNDER_WAY, useIsEarlierUnderWay } from '@/components/requests/underWay';
import type { ContactKind } from '@/services/credentials/contactKind';
import { fullNumber } from '@/services/credentials/phoneNumber';
import { useGlobalStore } from '@/stores/global';
import { EmailSafetyInput } from './EmailSafetyInput';
import { SafetyInput } from './SafetyInput';
import type { OwnContact } from './useOwnContact';

/** Shows where the code is sent. */
export function ContactHint({ contact, emailHint = '获取邮箱验证码' }: { contact: OwnContact; emailHint?: string }) {
  const color = useQuietColor();
  const { kinds, kind, phone, email, noWay } = contact;
  // Both texts are built each time, though one at most is shown. The phone number may be missing,
  // hence the check before it is formatted.
  const texts = { phone: `请使用 ${phone && fullNumber(phone)} 获取手机验证码`, email: `请使用 ${email} ${emailHint}` };
  return <Text style={[styles.hint, { color }]}>{kinds.length > 0 ? texts[kind] : noWay}</Text>;
}

/**
 * Derived from the props of `SafetyInput`, so the options can't drift apart from what that field
 * accepts.
 */
type SmsOptions = Pick<ComponentProps<typeof SafetyInput>, 'type' | 'onGetSmsCode' | 'enableCaptcha'>;

interface ContactCodeProps {
  contact: OwnContact;
  /** The purpose of the code. */
  type: SmsOptions['type'];
  /** Options for codes by SMS, if they are requested differently from those by e-mail. */
  sms?: Partial<SmsOptions>;
}

/** The field for the code, with the button that requests it. */
export function ContactCode({ contact, type, sms }: ContactCodeProps) {
  const { kinds, kind, phone, email, codes } = contact;
  if (kinds.length === 0) return null;
  // Both fields work on the same `codes`. For SMS, `sms` is spread after these values, so a `type`
  // in it replaces the shared one.
  const shared = { type, codes, mb: 16 };
  // SMS needs a number as well as the selected kind; the check also tells TypeScript that `phone`
  // is set.
  return kind === 'phone' && phone ? (
    <SafetyInput phone={phone} {...shared} {...sms} />
  ) : (
    <EmailSafetyInput email={email} {...shared} />
  );
}

interface ContactSubmitProps {
  contact: OwnContact;
  onSubmit: () => void;
  /**
   * Shows the button as loading and locks the switch, so the kind can't change while the form is
   * being sent.
   */
  pending: boolean;
  /** The subject under which the form is sent with `sendTracked`. */
  subject: string;
}

/** The submit button, with a link to switch between SMS and e-mail. */
export function ContactSubmit({ contact, onSubmit, pending, subject }: ContactSubmitProps) {
  const { kinds, kind, switchKind } = contact;
  // When this is true, the props in `EARLIER_UNDER_WAY` are spread last and win over those set
  // before them on the button.
  const isEarlierUnderWay = useIsEarlierUnderWay(subject, { pending });
  return (
    <View style={styles.submit}>
      <Button
        title="确定"
        onPress={onSubmit}
        loading={pending}
        disabled={kinds.length === 0}
        {...(isEarlierUnderWay && EARLIER_UNDER_WAY)}
      />
      {kinds.length > 1 && <KindSwitch kind={kind} onPress={switchKind} disabled={pending} />}
    </View>
  );
}

/**
 * The props picked from `Pressable` are passed on to it, so a screen can set its own test id and
 * label.
 */
interface KindSwitchProps extends Pick<PressableProps, 'testID' | 'accessibilityLabel' | 'disabled'> {
  /** The selected kind. */
  kind: ContactKind;
  onPress: () => void;
}

/** Switches between SMS and e-mail. */
export function KindSwitch({ kind, disabled, ...rest }: KindSwitchProps) {
  // The text names the kind to switch to, not the selected one: with 'phone' selected it reads
  // 邮箱验证.
  const color = useGlobalStore((state) => state.colors.textLink);
  return (
    <Pressable
      accessibilityRole="button"
      disabled={disabled}
      hitSlop={12}
      style={({ pressed }) => [styles.switch, (pressed || disabled) && styles.faded]}
      {...rest}
    >
      <Text style={[styles.switchText, { color }]}>{kind === 'phone' ? '邮箱验证' : '手机验证'}</Text>
      <Icon name="chevron-thin-right" size={12} color={color} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  hint: { marginBottom: 12, fontSize: 14, lineHeight: 20 },
  submit: { gap: 20, marginTop: 16 },
  switch: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-end', gap: 4 },
  switchText: { fontSize: 14, lineHeight: 20 },
  faded: { opacity: 0.5 },
});
