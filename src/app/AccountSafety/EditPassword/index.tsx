/*
 * A page with two tabs, the login password at position 0 and the trade password at position 1, for
 * the user's own account or for a trade account. Both forms stay mounted and report whether they
 * have entries, which decides what happens after a success. If the other form is empty the page
 * closes; otherwise that form is shown and the finished one is mounted afresh. The encryption key
 * is fetched anew when the page opens.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FormPage } from '@/components/FormPage';
import { FormTab } from '@/components/FormTab';
import { useSwipe } from '@/components/hooks/useSwipe';
import { useRoute } from '@/navigation/useRoute';
import type { TradeAccountRecord } from '@/services/http/api/accounts';
import { fetchEncryptionPubkey } from '@/services/http/encryption';
import { EditTradePassword } from './EditTradePassword';
import { LoginPasswordForm } from './LoginPasswordForm';
import { MODULE_PASSWORD_TYPE_MAP, type PasswordOwner } from './owner';

/** Tabs to change the login password and the trade password of one account. */
export function ResetPasswordScreen() {
  const { params } = useRoute<'EditPasswordScreen'>();
  const { title = '修改密码', isCapital = false, accountDetail, moduleType = 'SWAP', callback, index = 0 } = params;
  const [shown, show] = useState(index);
  // A step of 1 shows the trade password, and any other step the login password. With only two
  // tabs, swiping on past the last one changes nothing.
  const swipe = useSwipe((step) => show(step === 1 ? 1 : 0));
  useEffect(() => void fetchEncryptionPubkey({ forceRefresh: true }), []);

  const navigation = useNavigation();
  // A ref, because the marks are read only when a password was changed; keeping them in state
  // would render the page again for nothing.
  const hasEntries = useRef([false, false]);
  const [successes, setSuccesses] = useState([0, 0]);
  /** Closes the page, unless the other tab has entries: then that one comes to the front, and this one is emptied. */
  const finish = (done: number) => {
    // `1 - done` is the other tab: after the login password (0) it looks at the trade password
    // (1), and the reverse.
    if (!hasEntries.current[1 - done]) {
      (callback ?? navigation.goBack)();
      return;
    }
    // The count is part of the tab's key. When tab 0 is done, [0, 0] becomes [1, 0], its key ends
    // in 1 instead of 0, and React discards the old form with its entries. Tab 1 keeps its key and
    // what was typed there.
    setSuccesses((counts) => counts.map((count, item) => (item === done ? count + 1 : count)));
    show(1 - done);
  };
  // Binds both callbacks to the position of the tab, so the positions here must match the order of
  // `tabs`.
  const listenersOf = (tab: number) => ({
    callback: () => finish(tab),
    onEntries: (has: boolean) => {
      hasEntries.current[tab] = has;
    },
  });

  const { login, trade } = isCapital ? ownPasswords : tradeAccountPasswords(moduleType, accountDetail);
  const tabs = [
    { title: isCapital ? 'APP登录密码' : '登录密码', page: <LoginPasswordForm {...login} {...listenersOf(0)} /> },
    { title: isCapital ? '资金账户交易密码' : '交易密码', page: <EditTradePassword {...trade} {...listenersOf(1)} /> },
  ];
  return (
    <FormPage title={title}>
      <View accessibilityRole="tablist" style={styles.bar}>
        {tabs.map((tab, item) => (
          <FormTab isWide key={tab.title} title={tab.title} isSelected={item === shown} onPress={() => show(item)} />
        ))}
      </View>
      <View style={styles.page} {...swipe}>
        {/* both stay mounted, to keep their entries, until a success gives them a new key */}
        {tabs.map((tab, item) => (
          <View key={`${tab.title} ${successes[item]}`} style={item === shown ? styles.page : styles.hidden}>
            {tab.page}
          </View>
        ))}
      </View>
    </FormPage>
  );
}

type Passwords = Record<'login' | 'trade', PasswordOwner>;

/**
 * No user name or account is given for the user's own passwords; the business type alone tells
 * which is meant.
 */
const ownPasswords: Passwords = {
  login: { businessType: 'CHANGE_PASSWORD' },
  trade: { businessType: 'CHANGE_CAPITAL_PASSWORD' },
};

function tradeAccountPasswords(
  moduleType: keyof typeof MODULE_PASSWORD_TYPE_MAP,
  { username, partyName, partyCode }: Partial<TradeAccountRecord> = {},
): Passwords {
  const { login, trade } = MODULE_PASSWORD_TYPE_MAP[moduleType];
  // `||` lets an empty user name fall back to `partyName` too, which `??` wouldn't. Without
  // account details both fields are undefined.
  const owner = { username: username || partyName, account: partyCode };
  return { login: { businessType: login, ...owner }, trade: { businessType: trade, ...owner } };
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  hidden: { display: 'none' },
  bar: { flexDirection: 'row', marginTop: 8 },
});
