import { customAlert } from '@/components/CustomAlert';
import { askQuestion } from '@/components/CustomAlert/askQuestion';
import { Toast } from '@/components/Toast';
import { openAppSettings } from '@/platform/appSettings';
import { pickPdf, pickPicture, requestCamera, takePicture } from '@/platform/filePicker';
import type { LocalFile } from '@/platform/localFile';
import { toJpegOrPng } from '@/platform/pictures';
import { webSocketManager } from '@/services/realtime/webSocketManager';

/** Resolves to undefined without a file: the user has cancelled, or has seen an error message. */
type Source = () => Promise<LocalFile | undefined>;

const CANCEL = { text: '取消', style: 'cancel' } as const;
const PDF = 'application/pdf';
const MAX_PDF_BYTES = 5 * 1024 * 1024;

/** Chooses a picture or, with `withPdf`, a PDF. Pass it to `readableFile` before you send it. */
export async function chooseProof({ withPdf = false } = {}): Promise<LocalFile | undefined> {
  const choose = await askQuestion<Source>({
    title: withPdf ? '选择上传图片、PDF文件' : '选择上传图片文件',
    answers: [
      { text: '上传图片', value: choosePicture },
      ...(withPdf ? [{ text: '上传 PDF', value: choosePdf }] : []),
      CANCEL,
    ],
  });
  return choose?.();
}

/** From the album or the camera. */
export async function choosePicture(): Promise<LocalFile | undefined> {
  const take = await askQuestion<Source>({
    title: '请选择图片',
    content: '请选择从相册中选择还是拍摄照片',
    answers: [
      { text: '从相册中选择', value: () => pick(pickPicture) },
      { text: '拍摄照片', value: photograph },
      CANCEL,
    ],
  });
  return take?.();
}

/**
 * Converts a picture that the back office couldn't read. That takes seconds, so it is part of what a form waits for, not
 * of choosing the picture. Resolves to undefined after an error message.
 */
export async function readableFile(file: LocalFile): Promise<LocalFile | undefined> {
  if (file.type === PDF) return file;
  try {
    return await toJpegOrPng(file);
  } catch (error) {
    console.error('A picture could not be converted:', error);
    return refuse('图片处理失败', '当前图片格式暂不支持，请重新选择 JPG 或 PNG 图片');
  }
}

async function choosePdf(): Promise<LocalFile | undefined> {
  const file = await pick(pickPdf);
  return file?.bytes && file.bytes > MAX_PDF_BYTES ? refuse('文件过大', '请选择小于5MB的PDF文件') : file;
}

async function photograph(): Promise<LocalFile | undefined> {
  if (await requestCamera().catch(() => false)) return pick(takePicture);
  return void customAlert({
    title: '需要相机权限',
    content: '拍照功能需要访问您的相机，请前往设置开启权限。',
    buttons: [CANCEL, { text: '去设置', style: 'primary', onPress: openAppSettings }],
  });
}

/** Keeps notifications connected while album or camera cover the app, which looks like the background. */
async function pick<Picked>(source: () => Promise<Picked | undefined>): Promise<Picked | undefined> {
  webSocketManager.setIsManualGoBackground(true);
  try {
    return await source();
  } catch (error) {
    console.error('A file could not be picked:', error);
    return void Toast.fail('文件读取失败，请重新选择');
  } finally {
    webSocketManager.setIsManualGoBackground(false);
  }
}

const refuse = (title: string, content: string): undefined => void customAlert({ title, content });
