/*
 * Shows what is stored under an id: a picture, a note for a PDF, or a note that loading failed,
 * with a spinner until one of these is known. `useStoredFile` supplies the state, and the single
 * button follows it: it reloads after a failure, opens a PDF on a web page and shows a picture in
 * the full viewer.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { Image, Pressable, StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { Loading } from '@/components/Loading';
import { PictureViewer } from '@/components/PictureViewer';
import { goToWebViewScreen } from '@/navigation/goTo';
import { getApiUrl } from '@/services/transport/chosenServer';
import { useStoredFile } from './useStoredFile';

/** An overlay for the upload field. Presses go through it, except on the button that opens the file. */
export function StoredFilePreview({ id }: { id: string }) {
  const navigation = useNavigation();
  const color = useQuietColor();
  const [isViewing, setViewing] = useState(false);
  const { uri, isPdf, hasFailed, reload } = useStoredFile(id);
  // The page gets the id, not the loaded content. Encoding keeps characters such as "&" in an id
  // from breaking the query.
  const openPdf = async () => {
    const { docUrl } = await getApiUrl();
    goToWebViewScreen(navigation, { url: `${docUrl}/pdf.html?id=${encodeURIComponent(id)}`, title: 'PDF 预览' });
  };
  // Failure comes first: there is no content then, and `isPdf` is false, so the viewer would open
  // without a picture.
  const open = () => {
    if (hasFailed) return void reload();
    if (isPdf) return void openPdf();
    setViewing(true);
  };
  // The button is a sibling of the layer, not its child, because `pointerEvents: 'none'` also
  // shuts out children.
  return (
    <>
      <View style={[StyleSheet.absoluteFill, styles.layer]}>
        {uri && !isPdf && (
          <Image source={{ uri }} resizeMode="contain" accessibilityLabel="已上传的图片" style={styles.picture} />
        )}
        {isPdf && <Note icon="file" text="已上传 PDF 文件" />}
        {hasFailed && <Note icon="image" text="已上传，预览加载失败" />}
        {!uri && !hasFailed && <Loading color={color} />}
      </View>
      {(uri || hasFailed) && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={hasFailed ? '重新加载预览' : '查看已上传的文件'}
          onPress={open}
          style={styles.open}
        >
          <Icon name={hasFailed ? 'refresh' : 'eye'} size={20} color={color} />
        </Pressable>
      )}
      <PictureViewer visible={isViewing} uri={uri} onClose={() => setViewing(false)} />
    </>
  );
}

function Note({ icon, text }: { icon: 'file' | 'image'; text: string }) {
  const color = useQuietColor();
  return (
    <>
      <Icon name={icon} size={40} color={color} />
      <Text style={[styles.caption, { color }]}>{text}</Text>
    </>
  );
}

const styles = StyleSheet.create({
  layer: { alignItems: 'center', justifyContent: 'center', gap: 4, pointerEvents: 'none' },
  caption: { fontSize: 12, lineHeight: 18 },
  picture: { width: '80%', height: '70%' },
  open: {
    position: 'absolute',
    top: 0,
    right: 0,
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
