/*
 * Shows a signature page in an HTML frame, reads the drawing from it and uploads the picture. The
 * confirm button posts a read message to the page, which answers with either EMPTY_PAD or the
 * picture as text. The picture goes through onRead to the upload in SignaturePad, and onSigned
 * gets the new id together with the data URL. While the upload runs, the pad can't be closed,
 * cleared or confirmed again.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { Overlay } from '@/components/Overlay';
import { uploadFile } from '@/components/requests/uploadFile';
import { StandStill } from '@/components/StandStill';
import { Toast } from '@/components/Toast';
import { HtmlFrame, type HtmlFrameHandle } from '@/platform/HtmlFrame';
import { useInsets } from '@/platform/useInsets';
import { signaturePage } from '@/signaturePage';
import { EMPTY_PAD, type MessageToPad } from '@/signaturePage/messages';

export interface Signature {
  /** The id of the uploaded picture. */
  id: string;
  /** The picture as a data URL. */
  uri: string;
}

interface SignaturePadProps {
  visible: boolean;
  onClose: () => void;
  onSigned: (signature: Signature) => void;
}

/**
 * A full-screen signature pad, rotated to landscape on an upright phone, since signatures are wide. Stays open until
 * the picture is uploaded.
 */
export function SignaturePad({ visible, onClose, onSigned }: SignaturePadProps) {
  const { run: store, pending } = usePendingAction(async (uri: string) => {
    const stored = await uploadFile({ uri, name: 'signature.png', type: 'image/png' });
    // Without a stored file nothing is reported, so the pad stays open with the drawing and the
    // customer can confirm again.
    if (stored) onSigned({ id: stored.id, uri });
  });
  // Pad is mounted only while visible, so each opening starts with a fresh page and isReady false.
  // A request to close, such as the Android back button, is ignored during the upload.
  return (
    <Overlay visible={visible} animationType="slide" onRequestClose={() => !pending && onClose()}>
      {visible && <Pad isBusy={pending} onClose={onClose} onRead={store} />}
    </Overlay>
  );
}

interface PadProps {
  isBusy: boolean;
  onClose: () => void;
  onRead: (uri: string) => void;
}

function Pad({ isBusy, onClose, onRead }: PadProps) {
  const frame = useRef<HtmlFrameHandle>(null);
  // Set by the page's onLoad. Until then clearing and confirming are disabled, because the page
  // may not be listening yet; cancelling is possible.
  const [isReady, setReady] = useState(false);
  // The size inside the insets, known only after the first layout. The frame isn't rendered while
  // the width is 0, so the page never starts in an empty box.
  const [space, setSpace] = useState({ width: 0, height: 0 });
  const { top, bottom, left, right } = useInsets();
  const say = (message: MessageToPad) => frame.current?.postMessage(message);
  return (
    <View style={[styles.window, { paddingTop: top, paddingBottom: bottom, paddingLeft: left, paddingRight: right }]}>
      <View style={styles.space} onLayout={({ nativeEvent }) => setSpace(nativeEvent.layout)}>
        {space.width > 0 && (
          <View style={[styles.pad, lyingAcross(space)]}>
            <StandStill when={isBusy} isLive style={styles.paper}>
              <HtmlFrame
                ref={frame}
                title="签名板"
                html={signaturePage}
                onLoad={() => setReady(true)}
                onMessage={(text) => (text === EMPTY_PAD ? Toast.info('请先签名') : onRead(text))}
              />
            </StandStill>
            <View style={styles.bar}>
              <Button title="取消" type="secondary" disabled={isBusy} onPress={onClose} {...quiet} />
              <Button
                title="清空"
                type="secondary"
                disabled={isBusy || !isReady}
                onPress={() => say('clear')}
                {...quiet}
              />
              <Button
                title="确定"
                loading={isBusy}
                disabled={!isReady}
                onPress={() => say('read')}
                style={styles.button}
              />
            </View>
          </View>
        )}
      </View>
    </View>
  );
}

/** Fills a portrait screen with a box rotated by 90°; a landscape one, as on a computer, needs no rotation. */
function lyingAcross({ width, height }: { width: number; height: number }) {
  if (width >= height) return { width, height };
  // Shifts the box so that its centre meets that of the space, since a rotation turns around the
  // centre. In a space of 400 by 800, aside is 200: the box is 800 by 400 at left -200 and top
  // 200, centred on (200, 400), and after the turn it covers the space exactly.
  const aside = (height - width) / 2;
  return { width: height, height: width, left: -aside, top: aside, transform: [{ rotate: '90deg' }] };
}

const styles = StyleSheet.create({
  // white like paper, in both themes
  window: { flex: 1, backgroundColor: '#fff' },
  space: { flex: 1, overflow: 'hidden' },
  pad: { position: 'absolute' },
  paper: { flex: 1 },
  bar: {
    height: 60,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    backgroundColor: '#f8f8f8',
  },
  button: { width: 120, minHeight: 36 },
  onPaper: { color: '#555' },
});
/**
 * Shared by the cancel and clear buttons. The text colour is fixed because the paper stays white
 * in both themes. It reads styles while the module loads, so it has to come after them.
 */
const quiet = { style: styles.button, textStyle: styles.onPaper };
