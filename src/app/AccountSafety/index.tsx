/*
 * Shows the login contacts and the notice e-mail of the user as rows in titled cards, and leads on
 * to binding a missing contact or changing a password. The rows read the profile from the app
 * store; when the page gets focus, the store is asked to load the profile and the system
 * configuration again. Whether a row can be pressed follows from its value and its handler, so the
 * page only passes both and the row decides. The forms for binding are handed as content to the
 * common page, which gives them a title and a way back.
 */
import { useNavigation } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { useOnFocus } from '@/components/hooks/useOnFocus';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { useOfferedKinds } from '@/features/credentials/useContactKind';
import { goToCommonScreen, goToEditPasswordScreen } from '@/navigation/goTo';
import { isProfileLoaded, useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { BindEmail, BindPhone } from './BindContact';

/** Shows the user's contacts, with buttons to bind missing ones and to change the passwords. */
export function AccountSafety() {
  const colors = useGlobalStore((state) => state.colors);
  const navigation = useNavigation();
  const profile = useAppStore((state) => state.userInfo);
  /** Until the profile is loaded, no contact counts as missing. */
  const known = (contact: string | undefined) => (isProfileLoaded(profile) ? contact : '--');
  // Rows for a login contact of a kind that isn't offered are left out. The row for the notice
  // e-mail doesn't depend on this.
  const kinds = useOfferedKinds();
  // The actions are taken from the store at the time of focus, so they cause no subscription.
  // Nothing waits for their promises: the page shows what the store holds until new values arrive.
  useOnFocus(() => {
    const { initUserInfo, getSystemConfigHandle } = useAppStore.getState();
    void initUserInfo();
    void getSystemConfigHandle();
  });
  // Returns the handler instead of navigating at once, because it is called while the rows are
  // rendered. The content is then just an element; it is mounted when the common page renders it.
  const open = (title: string, content: ReactNode) => () => goToCommonScreen(navigation, { title, content });

  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader isBack leftComponent="账号安全" />
      <ScrollView contentContainerStyle={styles.content}>
        <Section
          title="账号管理"
          note="以上为登录App的账号,如需修改接收结单、交易等证券消息的邮箱,请至消息接收管理设置。"
        >
          {kinds.includes('phone') && (
            <Row label="手机号" value={known(profile.fullMobilePhone)} onPress={open('绑定手机号', <BindPhone />)} />
          )}
          {kinds.includes('email') && (
            <Row label="邮箱" value={known(profile.email)} onPress={open('绑定邮箱', <BindEmail field="email" />)} />
          )}
        </Section>
        <Section title="密码管理">
          <Row label="修改密码" invitation="" onPress={() => goToEditPasswordScreen(navigation, { isCapital: true })} />
        </Section>
        <Section title="消息接收管理" note="以上消息接收管理用于接收证券类信息通知,可以与登录App的邮箱不同。">
          {kinds.includes('phone') && <Row label="手机号" value={profile.fullMobilePhone || '--'} />}
          <Row
            label="邮箱"
            value={known(profile.noticeEmail)}
            onPress={open('绑定消息接收邮箱', <BindEmail field="noticeEmail" />)}
          />
        </Section>
      </ScrollView>
    </View>
  );
}

/**
 * The quiet title and note stand outside the card, which holds the rows alone.
 */
function Section({ title, note, children }: { title: string; note?: string; children: ReactNode }) {
  const backgroundColor = useGlobalStore((state) => state.colors.background);
  const quietColor = useQuietColor();
  return (
    <View style={styles.section}>
      <Text accessibilityRole="header" style={[styles.title, { color: quietColor }]}>
        {title}
      </Text>
      <View style={[styles.card, { backgroundColor }]}>{children}</View>
      {note && <Text style={[styles.note, { color: quietColor }]}>{note}</Text>}
    </View>
  );
}

interface RowProps {
  label: string;
  /** A row with a value can't be pressed. */
  value?: string;
  /** Shown when there is no value. */
  invitation?: string;
  /**
   * Without a handler, a row can't be pressed even if it has no value.
   */
  onPress?: () => void;
}

/**
 * The default invitation replaces `undefined` but not an empty string. The row for the password
 * passes an empty one, so it shows just its label and the arrow and can still be pressed.
 */
function Row({ label, value, invitation = '去绑定', onPress }: RowProps) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  // The placeholder '--' counts as a value: while the profile is loading, a contact row is plain
  // text and nobody is invited to bind a contact that may exist. With the profile loaded and the
  // e-mail undefined or empty, the row becomes a button.
  const isOpen = !value && onPress !== undefined;
  return (
    <Pressable
      accessibilityRole={isOpen ? 'button' : undefined}
      disabled={!isOpen}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && [styles.pressed, { backgroundColor: colors.border }]]}
    >
      <Text style={[styles.label, { color: colors.text }]}>{label}</Text>
      <Text style={[styles.value, { color: quietColor }]}>{value || invitation}</Text>
      {isOpen && <Icon name="chevron-thin-right" size={14} color={quietColor} />}
    </Pressable>
  );
}

/**
 * The card clips its rows, or the background of a pressed row would cover the rounded corners. A
 * long value wraps in the space that the label leaves, since the label doesn't shrink and the
 * value may.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { gap: 20, padding: 16, paddingBottom: 32 },
  section: { gap: 8 },
  title: { fontSize: 14, lineHeight: 20 },
  card: { borderRadius: 12, overflow: 'hidden' },
  note: { fontSize: 12, lineHeight: 18 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 52, paddingVertical: 8, paddingHorizontal: 16 },
  pressed: { opacity: 0.7 },
  label: { flexShrink: 0, fontSize: 16, lineHeight: 22 },
  value: { flex: 1, minWidth: 0, fontSize: 14, lineHeight: 20, textAlign: 'right' },
});
