/*
 * Shows the question from the global store and, on consent, saves the login by phone, email or trs
 * data. The dialog has no buttons of its own: they are part of its content, because their number
 * decides their layout. Each answer runs the optional callback from the config and then hides the
 * dialog through the store.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { CustomAlert } from '@/components/CustomAlert';
import { Toast } from '@/components/Toast';
import {
  type SaveResult,
  saveEmailLoginHistory,
  savePhoneLoginHistory,
  saveTrsLoginHistory,
} from '@/services/credentials/savedLogins';
import { type PasswordSaveAlertConfig, useGlobalStore } from '@/stores/global';

/** Asks whether to save a password on the phone. Opened by `showPasswordSaveAlertDialog` of the global store. */
export function PasswordSaveAlert() {
  // Both values are needed: the dialog stays away while the flag is set without a config.
  const visible = useGlobalStore((state) => state.showPasswordSaveAlert);
  const config = useGlobalStore((state) => state.passwordSaveAlertConfig);
  if (!visible || !config) return null;
  return (
    <CustomAlert
      visible
      config={{ title: config.title, content: <Question config={config} />, buttons: [] }}
      onClose={stayOpen}
    />
  );
}

/** The back key doesn't close the dialog. */
const stayOpen = () => {};

function Question({ config }: { config: PasswordSaveAlertConfig }) {
  const colors = useGlobalStore((state) => state.colors);
  const { message, description, primaryButtonText, secondaryButtonText, cancelButtonText } = config;
  const close = useGlobalStore((state) => state.hidePasswordSaveAlert);
  // Returns a press handler. The callback runs before the dialog closes, and without a callback
  // the press only closes it.
  const answer = (action?: () => void) => () => {
    action?.();
    close();
  };
  // The dialog stays open until saving has finished. onPrimaryPress then runs even if the result
  // was a failure, so it doesn't prove that the password was saved.
  const save = async () => {
    if (config.saveData) await keep(config.saveData);
    answer(config.onPrimaryPress)();
  };

  // True if exactly one of the two optional buttons has a text. With only a cancel text, false !==
  // true gives a row with the primary button first. With both texts the buttons are stacked, with
  // cancel at the top.
  const isRow = Boolean(secondaryButtonText) !== Boolean(cancelButtonText);
  const look = isRow ? styles.half : undefined;
  const primary = <Button key="primary" title={primaryButtonText} onPress={save} style={look} />;
  const secondary = secondaryButtonText && (
    <Button
      key="secondary"
      title={secondaryButtonText}
      type={isRow ? 'secondary' : 'text'}
      onPress={answer(config.onSecondaryPress)}
      style={look}
    />
  );
  const cancel = cancelButtonText && (
    <Button
      key="cancel"
      title={cancelButtonText}
      type={isRow ? 'secondary' : 'danger'}
      onPress={answer(config.onCancelPress)}
      style={look}
    />
  );
  return (
    <View>
      <Text style={[styles.text, { color: colors.textSecondary }]}>{message}</Text>
      {description ? <Text style={[styles.text, { color: colors.textTertiary }]}>{description}</Text> : null}
      <View style={[styles.buttons, isRow && styles.row]}>
        {isRow ? [primary, cancel, secondary] : [cancel, primary, secondary]}
      </View>
    </View>
  );
}

type SaveData = NonNullable<PasswordSaveAlertConfig['saveData']>;

/**
 * Reports the result in a toast and returns nothing, so the caller goes on in the same way after
 * success and failure.
 */
async function keep(saveData: SaveData) {
  // Without a secure store only the login name is saved, which counts as a failure here.
  if ((await saveLogin(saveData)) === 'saved') Toast.info('密码已保存');
  else Toast.fail('保存失败');
}

/**
 * The first kind of data present wins, in the order phone, email, trs. Without any of them nothing
 * is stored and the result is `failed`.
 */
async function saveLogin({ phoneData, emailData, trsData, password }: SaveData): Promise<SaveResult> {
  if (phoneData) return savePhoneLoginHistory(phoneData, password);
  if (emailData) return saveEmailLoginHistory(emailData, password);
  return trsData ? saveTrsLoginHistory(trsData, password) : 'failed';
}

const styles = StyleSheet.create({
  text: { marginBottom: 8, fontSize: 14, lineHeight: 22, textAlign: 'center' },
  buttons: { gap: 10, marginTop: 12 },
  row: { flexDirection: 'row' },
  half: { flex: 1 },
});
