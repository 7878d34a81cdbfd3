/*
 * Shows a dialog with the notes of a new version and a button that opens its download link. The
 * status of the version decides whether the user can dismiss it. If the link can't be opened, the
 * download function returns a text with advice, and a second dialog shows it.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { CustomAlert } from '@/components/CustomAlert';
import { Icon } from '@/components/Icon';
import { Overlay } from '@/components/Overlay';
import { copy } from '@/platform/clipboard';
import { openUrl } from '@/platform/links';
import type { VersionItem } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';

interface NewVersionDialogProps {
  visible: boolean;
  versionItem: VersionItem;
  onClose: () => void;
}

/** Offers a new version for download. The dialog for an emergency version can't be closed. */
export function NewVersionDialog({ visible, versionItem, onClose }: NewVersionDialogProps) {
  const colors = useGlobalStore((state) => state.colors);
  // A missing URL becomes an empty string, which `download` answers with advice without trying to
  // open anything.
  const { appVersion, versionUpdateInfo, status, url = '' } = versionItem;
  const isEmergency = status === 'EMERGENCY';
  // An empty string means that there is nothing to show, so this one state holds both the text of
  // the second dialog and whether it is visible.
  const [advice, setAdvice] = useState('');
  // Overlay's close request also ends up here, so hiding the button alone wouldn't keep an
  // emergency dialog open.
  const close = () => {
    if (!isEmergency) onClose();
  };
  // The dialog with advice is nested in the same overlay, so closing it returns the user to the
  // offer, where the download can be tried again.
  return (
    <Overlay visible={visible} onRequestClose={close}>
      <View style={styles.backdrop}>
        <View role="alertdialog" aria-modal style={[styles.card, { backgroundColor: colors.background }]}>
          <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
            检测到新版本 {appVersion}
          </Text>
          <ScrollView style={styles.notes}>
            <Text style={[styles.notesText, { color: colors.textSecondary }]}>{versionUpdateInfo}</Text>
          </ScrollView>
          {isEmergency && <Text style={[styles.warning, { color: colors.error }]}>当前版本已过期，请更新后使用。</Text>}
          <Button
            title="点击下载"
            type="secondary"
            onPress={async () => setAdvice(await download(url))}
            style={styles.button}
          />
          {!isEmergency && (
            <Pressable
              accessibilityRole="button"
              accessibilityLabel="关闭"
              hitSlop={12}
              onPress={close}
              style={styles.close}
            >
              <Icon name="close" size={18} color={colors.textTertiary} />
            </Pressable>
          )}
        </View>
      </View>
      <CustomAlert
        visible={advice !== ''}
        config={{ title: '跳转失败', content: advice }}
        onClose={() => setAdvice('')}
      />
    </Overlay>
  );
}

/** Opens the URL in the system's browser. Resolves to advice for the user when that fails. */
async function download(url: string): Promise<string> {
  // Callers get advice as a normal result. An empty result means success and leaves the second
  // dialog closed.
  if (!url) return '暂无下载链接，请稍后重试';
  try {
    await openUrl(url);
    return '';
  } catch (error) {
    console.warn('跳转失败', error);
    // Copying can fail as well. The advice then contains the URL itself, so the user can still
    // type it in.
    return copy(url).then(
      () => '下载链接已复制，打开浏览器手动粘贴链接进行下载',
      () => `请在浏览器中打开下载链接：${url}`,
    );
  }
}

/**
 * The card takes at most 80% of the height and only the notes shrink, so long notes scroll while
 * the download button stays visible.
 */
const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 32,
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
  card: { width: '100%', maxWidth: 340, maxHeight: '80%', alignItems: 'center', padding: 24, borderRadius: 12 },
  title: { marginHorizontal: 16, marginBottom: 12, fontSize: 18, fontWeight: '600', textAlign: 'center' },
  notes: { flexGrow: 0, flexShrink: 1 },
  notesText: { fontSize: 14, lineHeight: 22, textAlign: 'center' },
  warning: { marginTop: 12, fontSize: 14 },
  button: { alignSelf: 'stretch', marginTop: 20 },
  close: { position: 'absolute', top: 12, right: 12 },
});
