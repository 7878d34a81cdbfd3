/*
 * Shows a box that takes a picture, or a PDF where allowed, and previews what is stored. A press
 * opens the chooser; the file then goes to the page's own handler or is uploaded, and the page
 * gets the stored file through its callback. The box keeps no id itself: the preview appears once
 * the page passes the new id back as the value. That id drives the download, whose outcome decides
 * between picture, note, spinner and retry button.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect, useRef, useState } from 'react';
import {
  ActivityIndicator,
  Image,
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from 'react-native';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { PictureViewer } from '@/components/PictureViewer';
import { type StoredFile, uploadFile } from '@/components/requests/uploadFile';
import { goToWebViewScreen } from '@/navigation/goTo';
import type { LocalFile } from '@/platform/localFile';
import { getApiUrl } from '@/services/transport/chosenServer';
import { useGlobalStore } from '@/stores/global';
import { chooseProof } from './chooseFile';
import { useStoredFile } from './useStoredFile';

interface ProofUploadProps {
  /** The id of the stored file. */
  value?: string;
  /** Called once the file is stored; a failed upload leaves the value as it is. */
  onChange: (file: StoredFile) => void;
  /** Told when an upload begins and ends, to cover the page meanwhile. */
  setLoading?: (isLoading: boolean) => void;
  /** In place of the box's own upload, where the page does more with a picture than store it. */
  onPick?: (file: LocalFile) => void;
  isWithPDF?: boolean;
  /**
   * The caption of the empty box; once a file is there, it remains as the start of the spoken
   * label.
   */
  text?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** Takes one document into a form and shows the one that is there. */
export function ProofUpload({
  value,
  onChange,
  setLoading,
  onPick,
  isWithPDF = false,
  text = '请上传',
  style,
  testID,
}: ProofUploadProps) {
  const colors = useGlobalStore((state) => state.colors);
  // A ref, because the functions below read it after waiting, when a value captured at render
  // could be out of date.
  const isOpen = useRef(true);
  // Set to true again on each run: in development, React's strict mode runs the cleanup once and
  // then the effect again, which would otherwise leave the box marked as closed.
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  // The loading state is ended even if the box has gone meanwhile, since it covers the page and
  // not the box; only the change is held back then.
  const { run: store } = usePendingAction(async (file: LocalFile) => {
    setLoading?.(true);
    const stored = await uploadFile(file);
    setLoading?.(false);
    if (stored && isOpen.current) onChange(stored);
  });
  // No file means nothing happens. With a handler from the page, neither the upload nor the
  // loading calls here take place.
  const choose = async () => {
    const file = await chooseProof({ withPdf: isWithPDF });
    if (file && isOpen.current) (onPick ?? store)(file);
  };
  // The pressable area stays in place under a stored file, so that a press on the box chooses a
  // replacement. The preview must come after it to lie on top.
  return (
    <View style={[styles.box, { borderColor: colors.textInactive }, style]}>
      <Pressable
        testID={testID}
        accessibilityRole="button"
        accessibilityLabel={value ? `${text}，已上传，点击更换` : text}
        onPress={() => void choose()}
        style={styles.area}
      >
        {value ? null : <Invitation text={text} />}
      </Pressable>
      {value ? <StoredProof id={value} /> : null}
    </View>
  );
}

/**
 * Returns a fragment, so the icon and caption are direct children of the pressable area and take
 * its centring and gap.
 */
function Invitation({ text }: { text: string }) {
  const color = useQuietColor();
  return (
    <>
      <Icon name="plus" size={28} color={color} />
      <Text style={[styles.caption, { color }]}>{text}</Text>
    </>
  );
}

/** Lies over the box; presses go through to it, but for those on the button that opens the file. */
function StoredProof({ id }: { id: string }) {
  const navigation = useNavigation();
  const color = useQuietColor();
  const [isViewing, setViewing] = useState(false);
  const { uri, isPdf, hasFailed, reload } = useStoredFile(id);
  const openPdf = async () => {
    const { docUrl } = await getApiUrl();
    goToWebViewScreen(navigation, { url: `${docUrl}/pdf.html?id=${encodeURIComponent(id)}`, title: 'PDF 预览' });
  };
  // One state shows at a time: a PDF has content too, so the picture also checks the kind, and the
  // spinner waits for content or failure. The corner button retries after a failure, and otherwise
  // opens the PDF page or the picture viewer.
  return (
    <View style={[StyleSheet.absoluteFill, styles.area, styles.throughPress]}>
      {uri && !isPdf && (
        <Image source={{ uri }} resizeMode="contain" accessibilityLabel="已上传的图片" style={styles.picture} />
      )}
      {isPdf && <Note icon="file" text="已上传 PDF 文件" />}
      {hasFailed && <Note icon="image" text="已上传，预览加载失败" />}
      {!uri && !hasFailed && <ActivityIndicator color={color} accessibilityLabel="加载中" />}
      {(uri || hasFailed) && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={hasFailed ? '重新加载预览' : '查看已上传的文件'}
          onPress={() => void (hasFailed ? reload() : isPdf ? openPdf() : setViewing(true))}
          style={styles.open}
        >
          <Icon name={hasFailed ? 'refresh' : 'eye'} size={20} color={color} />
        </Pressable>
      )}
      <PictureViewer visible={isViewing} uri={uri} onClose={() => setViewing(false)} />
    </View>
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
  box: { width: '100%', height: 160, borderWidth: 1, borderStyle: 'dashed', borderRadius: 6 },
  area: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 4 },
  throughPress: { pointerEvents: 'box-none' },
  caption: { fontSize: 12, lineHeight: 18 },
  picture: { width: '80%', height: '70%', pointerEvents: 'none' },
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
