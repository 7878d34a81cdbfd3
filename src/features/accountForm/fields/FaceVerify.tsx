/*
 * Records a short face video, uploads it and has the server verify it before the form gets a
 * value. A hook holds the state: the current step, the recorded file and whether a video from
 * before still counts; the component picks what to draw from these. Camera permission is requested
 * only when no earlier video counts. On success the video's id and the verification's id are
 * reported together, and the next page opens after a short pause. Leaving the page stops the flow
 * after the request under way.
 */
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { customAlert } from '@/components/CustomAlert';
import { useIsMounted } from '@/components/hooks/useIsMounted';
import { Icon } from '@/components/Icon';
import { Loading } from '@/components/Loading';
import { tellLoadFailure } from '@/components/requests/tellFailure';
import { uploadFile } from '@/components/requests/uploadFile';
import { Toast } from '@/components/Toast';
import { useStoredVideo } from '@/features/upload/useStoredFile';
import { canOpenAppSettings, openAppSettings } from '@/platform/appSettings';
import {
  BLOCKED_ADVICE,
  type CameraPermission,
  FaceCamera,
  RECORDING_NEEDS,
  requestRecording,
} from '@/platform/FaceCamera';
import { LoopingVideo } from '@/platform/LoopingVideo';
import type { LocalFile } from '@/platform/localFile';
import { verifyFaceVideoApi } from '@/services/http/api/attachments';
import { sessionNumber } from '@/services/session';
import { useAccountStore } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';
import { earlierVideoCounts } from '../earlierVideo';
import { storedId } from '../storedId';
import type { FieldProps } from '../types';

/**
 * Used for both the recording and the text of the guide, so the two can't disagree.
 */
const SECONDS = 4;
/** Time to read that the video was accepted. */
const GO_ON_AFTER_MS = 1000;

/**
 * The usual path is ready, opening, recording, recorded, uploading, verifying, passed. A camera
 * failure leads to broken and a negative verdict to refused; both need a new recording. An upload
 * or check that brings no result goes back to recorded, with the file kept.
 */
type Step =
  'ready' | 'opening' | 'recording' | 'broken' | 'recorded' | 'uploading' | 'verifying' | 'refused' | 'passed';

/** A short video of the customer's face, which the server compares with the identity document. */
export function FaceVerify(props: FieldProps) {
  const { step, video, earlierId, record, upload, cameraProps } = useFaceVideo(props);
  const [permission, setPermission] = useState<CameraPermission>();
  // If the earlier video stops counting while the page is open, this turns true and the effect
  // asks for the permission then.
  const needsCamera = !earlierId;
  useEffect(() => {
    if (needsCamera) void requestRecording().then(setPermission);
  }, [needsCamera]);

  // These returns go from the narrowest case to the widest: no answer yet, no usable camera, and
  // then any other answer but granted. Swapping the last two would show the permission request to
  // someone who has no camera.
  if (needsCamera && !permission) return <Loading style={styles.circle} />;
  if (needsCamera && permission === 'unavailable') return <NoCamera onAnswer={setPermission} />;
  if (needsCamera && permission !== 'granted') return <PermissionNeeded onAnswer={setPermission} />;
  const isCameraOn = step === 'opening' || step === 'recording';
  const canRetake = step === 'recorded';
  return (
    <View style={styles.field}>
      <Circle>
        {earlierId && <EarlierVideo id={earlierId} />}
        {isCameraOn && <FaceCamera seconds={SECONDS} {...cameraProps} style={styles.fill} />}
        {video && <LoopingVideo uri={video.uri} label="刚拍摄的视频" style={styles.fill} />}
        {!earlierId && !video && !isCameraOn && (
          <CameraButton title={step === 'ready' ? '点击拍摄' : '点击重拍'} onPress={record} />
        )}
        {step === 'uploading' && <Working text="上传中..." />}
        {step === 'verifying' && <Working text="验证中..." />}
      </Circle>
      {canRetake || step === 'uploading' || step === 'verifying' ? (
        <View style={styles.buttons}>
          <Button title="重拍" type="secondary" size="small" disabled={!canRetake} onPress={record} />
          <Button title="上传" size="small" disabled={!canRetake} onPress={upload} />
        </View>
      ) : (
        <StatusLine step={earlierId ? 'passed' : step} />
      )}
      <Guide />
    </View>
  );
}

/** Each video that was verified, with the person whom it shows: it still counts after a look back to earlier pages. */
const verified = new Set<string>();

/**
 * Owns the whole flow of one video. The component gets the step, the file and the handlers, and
 * the camera's events come back in through cameraProps.
 */
function useFaceVideo({ value, values, onChange, waitFor, goOn }: FieldProps) {
  const [step, setStep] = useState<Step>('ready');
  const [video, setVideo] = useState<LocalFile>();
  // Fixed at the first render. A video uploaded later on this page changes the value but not this
  // id, so it isn't taken for an earlier one.
  const [earlierId] = useState(() => storedId(value));
  const isEarlier = earlierId !== undefined && earlierId === storedId(value);
  const person = { certName: String(values.name ?? ''), certNo: String(values.idCardNumber ?? '') };
  // Ties a video to the name and number it was checked against. Changing either gives another
  // text, so the video is no longer found among the verified ones.
  const proof = (videoId = '') => JSON.stringify({ videoId, ...person });
  const isStillValid = useAccountStore((state) => earlierVideoCounts(state.capitalAccountStatusInfo ?? {}));
  // Either the account's status lets the earlier video count, or it was verified for this same
  // person since the app started.
  const doesEarlierCount = isStillValid || verified.has(proof(earlierId));
  const isOutdated = isEarlier && !doesEarlierCount;

  const isMounted = useIsMounted();

  // Clears the value, so that the customer can't continue with a video that is no longer valid.
  const forget = useEffectEvent(() => onChange(''));
  // Runs on the change to outdated. Once the value is cleared it no longer equals the earlier id,
  // so isOutdated turns false and nothing repeats.
  useEffect(() => {
    if (isOutdated) forget();
  }, [isOutdated]);

  // Also serves as the retake: dropping the old file takes its playback off the circle, and the
  // opening step mounts the camera in its place.
  const record = () => {
    setVideo(undefined);
    setStep('opening');
  };

  // Uploads the file, has it verified and reports the result. The name and number sent are those
  // of the render in which the upload was pressed, and the same ones are remembered on success.
  async function sendAndVerify(recorded: LocalFile) {
    setStep('uploading');
    // Read once, before the first wait, so that both requests are tied to the same session even if
    // another one starts during the upload.
    const session = sessionNumber();
    const stored = await uploadFile(recorded, { session });
    // The customer may leave during the upload. Nothing is verified or reported then.
    if (!isMounted.current) return;
    if (!stored) return setStep('recorded');

    setStep('verifying');
    const result = await verifyFaceVideoApi({ videoId: stored.id, ...person }, { session });
    if (!isMounted.current) return;
    const { data } = result;
    // No verdict was reached, so the file is kept and can be uploaded again. Without data, even a
    // request that succeeded counts as a failure here.
    if (!data) {
      tellLoadFailure(result, result.success ? '验证无有效结果，请重试' : '验证失败，请重试');
      return setStep('recorded');
    }
    // Anything but 'T' is a verdict against this video. The file is dropped, so it can't be sent
    // again and the customer has to record a new one.
    if (data.result !== 'T') {
      Toast.info(data.message ? `验证失败，${data.message}` : '验证失败，请重新拍摄');
      setVideo(undefined);
      return setStep('refused');
    }
    setStep('passed');
    // Remembered so that the video still counts when the customer returns to this page and the
    // component starts with fresh state.
    verified.add(proof(stored.id));
    onChange(stored.id, { caVerificationResultId: data.id });
    Toast.info('身份验证成功');
    // The check runs when the timer fires, not when it is set. A customer who leaves within that
    // second isn't pushed to another page.
    setTimeout(() => isMounted.current && goOn(), GO_ON_AFTER_MS);
  }

  return {
    step,
    video,
    /** The earlier video, while it is still valid. */
    earlierId: isEarlier && doesEarlierCount ? earlierId : undefined,
    record,
    // The promise goes to waitFor, so the form knows about the upload and verification under way.
    // Without a recorded file a press does nothing.
    upload: () => {
      if (video) waitFor(sendAndVerify(video));
    },
    cameraProps: {
      onStart: () => setStep('recording'),
      onRecorded: (recorded: LocalFile) => {
        setVideo(recorded);
        setStep('recorded');
      },
      // With the step broken and no file, the circle shows the camera button again, titled as a
      // retake.
      onFailed: (error: unknown) => {
        console.warn('The face video could not be recorded:', error);
        setStep('broken');
      },
    },
  };
}

interface CameraNeededProps {
  onAnswer: (permission: CameraPermission) => void;
}

/**
 * A retry runs the same request again, and its answer decides in the parent whether this screen
 * stays.
 */
function NoCamera({ onAnswer }: CameraNeededProps) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={styles.field}>
      <Text style={[styles.line, { color: colors.text }]}>
        未检测到可用的摄像头，请连接摄像头或关闭正在使用它的程序后重试，也可以使用手机继续
      </Text>
      <Button title="重试" size="small" onPress={async () => onAnswer(await requestRecording())} />
    </View>
  );
}

/**
 * Shown until the permission is granted. Its button asks again, and the answer replaces the one
 * held by the parent.
 */
function PermissionNeeded({ onAnswer }: CameraNeededProps) {
  const colors = useGlobalStore((state) => state.colors);
  const ask = async () => {
    const permission = await requestRecording();
    onAnswer(permission);
    // Only a permission that is blocked needs the settings. After other answers the customer can
    // press the button again.
    if (permission !== 'blocked') return;
    // Where the app can't open the settings, no buttons are passed and the alert holds just the
    // advice.
    void customAlert({
      title: `需要${RECORDING_NEEDS}`,
      content: BLOCKED_ADVICE,
      buttons: canOpenAppSettings
        ? [
            { text: '取消', style: 'cancel' },
            { text: '去设置', style: 'primary', onPress: openAppSettings },
          ]
        : undefined,
    });
  };
  return (
    <View style={styles.field}>
      <Text style={[styles.line, { color: colors.text }]}>需要{RECORDING_NEEDS}</Text>
      <Button title="授权" size="small" onPress={ask} />
    </View>
  );
}

function Circle({ children }: { children: ReactNode }) {
  const colors = useGlobalStore((state) => state.colors);
  return <View style={[styles.circle, { backgroundColor: colors.secondBackground }]}>{children}</View>;
}

function CameraButton({ title, onPress }: { title: string; onPress: () => void }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={title}
      onPress={onPress}
      style={({ pressed }) => [styles.fill, styles.centred, pressed && styles.faded]}
    >
      <Icon name="camera" size={44} color={colors.primary} />
      <Text style={[styles.line, { color: colors.textLink }]}>{title}</Text>
    </Pressable>
  );
}

/**
 * A loaded video comes first, then the wait, and last the failure, where the whole circle becomes
 * the retry button.
 */
function EarlierVideo({ id }: { id: string }) {
  const { uri, hasFailed, reload } = useStoredVideo(id);
  const colors = useGlobalStore((state) => state.colors);
  if (uri) return <LoopingVideo uri={uri} label="已通过验证的视频" style={styles.fill} />;
  if (!hasFailed) return <Working text="加载中..." />;
  return (
    <Pressable accessibilityRole="button" onPress={() => void reload()} style={[styles.fill, styles.centred]}>
      <Text style={[styles.line, { color: colors.error }]}>下载视频出错</Text>
      <Text style={[styles.line, { color: colors.error }]}>点击重试</Text>
    </Pressable>
  );
}

/**
 * Covers the circle with a dim layer. It is placed after the video among the circle's children, so
 * it lies on top while the video goes on playing.
 */
function Working({ text }: { text: string }) {
  return (
    <View style={[StyleSheet.absoluteFill, styles.centred, styles.dimmed]}>
      <Loading size="large" color="#fff" accessibilityLabel={text} />
      <Text style={[styles.line, styles.onDim]}>{text}</Text>
    </View>
  );
}

/**
 * Recording has a hint of its own. The steps recorded, uploading and verifying show the two
 * buttons in place of a status line, so they have no entry.
 */
const STATUS: Partial<Record<Step, { text: string; color: 'text' | 'error' | 'success' }>> = {
  ready: { text: '按照要求拍摄身份验证视频', color: 'text' },
  opening: { text: '正在打开摄像头...', color: 'text' },
  broken: { text: '拍摄错误，点击重新拍摄', color: 'error' },
  refused: { text: '认证失败，点击重新拍摄', color: 'error' },
  passed: { text: '视频认证已成功', color: 'success' },
};

function StatusLine({ step }: { step: Step }) {
  const colors = useGlobalStore((state) => state.colors);
  if (step === 'recording') return <RecordingHint />;
  const { text, color = 'text' } = STATUS[step] ?? {};
  return <Text style={[styles.line, { color: colors[color] }]}>{text}</Text>;
}

/** Asks the customer to nod, which shows that the face isn't a photo. */
function RecordingHint() {
  const colors = useGlobalStore((state) => state.colors);
  const [isNodding, setNodding] = useState(false);
  // The request to nod shows from 1000 ms to 2500 ms, in the middle of the 4 seconds. The timers
  // start when the hint is mounted, which happens once recording has started, and are cleared if
  // it goes away earlier.
  useEffect(() => {
    const timers = [setTimeout(() => setNodding(true), 1000), setTimeout(() => setNodding(false), 2500)];
    return () => timers.forEach(clearTimeout);
  }, []);
  return <Text style={[styles.line, { color: colors.text }]}>{isNodding ? '点点头' : '视频拍摄中...'}</Text>;
}

function Guide() {
  const colors = useGlobalStore((state) => state.colors);
  const marked = { color: colors.textLink };
  const line = [styles.guideLine, { color: colors.textSecondary }];
  return (
    <View style={styles.guide}>
      <Text style={[styles.guideTitle, { color: colors.text }]}>视频验证要求</Text>
      <Text style={line}>
        1、拍摄时请确保拍摄时长为<Text style={marked}> {SECONDS}秒 </Text>的视频；
      </Text>
      <Text style={line}>
        2、拍摄时请确保<Text style={marked}> 光线均匀、避免逆光、人物清晰和正面拍摄</Text>；
      </Text>
      <Text style={line}>3、拍摄完成请耐心等待认证完成，如遇拒绝请根据原因修改;</Text>
    </View>
  );
}

/**
 * The radius of 110 is half of 220, which makes a circle, and the hidden overflow cuts the square
 * camera picture and the video to it.
 */
const styles = StyleSheet.create({
  field: { alignItems: 'center', gap: 16, paddingVertical: 8 },
  circle: { width: 220, height: 220, borderRadius: 110, overflow: 'hidden', alignSelf: 'center' },
  fill: { width: '100%', height: '100%' },
  centred: { alignItems: 'center', justifyContent: 'center', gap: 8 },
  dimmed: { backgroundColor: 'rgba(0, 0, 0, 0.35)' },
  onDim: { color: '#fff' },
  line: { fontSize: 14, lineHeight: 22, textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: 16 },
  guide: { alignSelf: 'stretch', gap: 4 },
  guideTitle: { fontSize: 16, lineHeight: 24, fontWeight: '600' },
  guideLine: { fontSize: 14, lineHeight: 24 },
  faded: { opacity: 0.5 },
});
