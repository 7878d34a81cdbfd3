import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { useIsMounted } from '@/components/hooks/useIsMounted';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { Loading } from '@/components/Loading';
import { type StoredFile, uploadFile } from '@/components/requests/uploadFile';
import type { LocalFile } from '@/platform/localFile';
import { useGlobalStore } from '@/stores/global';
import { chooseProof, readableFile } from './chooseFile';
import { StoredFilePreview } from './StoredFilePreview';

interface ProofUploadProps {
  /** The id of the stored file. */
  value?: string;
  /** Called after an upload; a failed one leaves the value unchanged. */
  onChange?: (file: StoredFile) => void;
  /** Called when an upload starts and ends, to block the page meanwhile. */
  setLoading?: (isLoading: boolean) => void;
  /** Called with the promise of each upload, for a page that has to wait for it. */
  waitFor?: (upload: Promise<unknown>) => void;
  /** Replaces the upload, for a page that does more with a picture than store it. */
  onPick?: (file: LocalFile) => void;
  isWithPDF?: boolean;
  text?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A field for one document, with a preview of the uploaded one. */
export function ProofUpload({
  value,
  onChange,
  setLoading,
  waitFor,
  onPick,
  isWithPDF = false,
  text = '请上传',
  style,
  testID,
}: ProofUploadProps) {
  const colors = useGlobalStore((state) => state.colors);
  const isMounted = useIsMounted();

  const { run: store, pending } = usePendingAction(async (file: LocalFile) => {
    setLoading?.(true);
    const readable = await readableFile(file);
    const stored = readable && (await uploadFile(readable));
    setLoading?.(false);
    if (stored && isMounted.current) onChange?.(stored);
  });
  const choose = async () => {
    const file = await chooseProof({ withPdf: isWithPDF });
    if (!file || !isMounted.current) return;
    if (onPick) return onPick(file);
    const upload = Promise.resolve(store(file));
    waitFor?.(upload);
  };
  return (
    <View style={[styles.box, { borderColor: colors.textInactive }, style]}>
      <Pressable
        testID={testID}
        accessibilityRole="button"
        accessibilityLabel={value ? `${text}，已上传，点击更换` : text}
        accessibilityState={{ busy: pending }}
        disabled={pending}
        onPress={() => void choose()}
        style={styles.area}
      >
        {pending && <Loading accessibilityLabel="上传中" />}
        {!pending && !value && <Invitation text={text} />}
      </Pressable>
      {!pending && value ? <StoredFilePreview id={value} /> : null}
    </View>
  );
}

function Invitation({ text }: { text: string }) {
  const color = useQuietColor();
  return (
    <>
      <Icon name="plus" size={28} color={color} />
      <Text style={[styles.caption, { color }]}>{text}</Text>
    </>
  );
}

const styles = StyleSheet.create({
  box: { width: '100%', height: 160, borderWidth: 1, borderStyle: 'dashed', borderRadius: 6 },
  area: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 4 },
  caption: { fontSize: 12, lineHeight: 18 },
});
