import { useEffect, useEffectEvent, useState } from 'react';
import { downloadAttachmentApi, downloadImageApi } from '@/services/http/api/attachments';
import { latestOnly } from '@/services/http/latestOnly';
import type { ApiResult, CallOptions } from '@/services/http/types';
import { blobToBase64 } from '@/utils/blob';

interface Preview {
  key: string;
  hasFailed?: true;
  isPdf?: boolean;
  /** The content as a data URL. */
  uri?: string;
}

/** A private file for a preview, loaded with the user's login. */
export const useStoredFile = (id: string | undefined) => useFile(id, byId);

/** The same for a video. */
export function useStoredVideo(id: string) {
  const { uri, ...file } = useFile(id, byId);
  return { ...file, uri: uri && asMedia(uri, 'video/mp4') };
}

/** A public recording of the broker, by its name. */
export function useRecording(name: string | undefined) {
  const { uri, ...file } = useFile(name, byName);
  return { ...file, uri: uri && asMedia(uri, soundTypeOf(name)) };
}

type Download = (key: string, options?: CallOptions) => Promise<ApiResult<Blob>>;
const byId: Download = (id, options) => downloadImageApi({ id }, options);
const byName: Download = (name, options) => downloadAttachmentApi({ name }, options);

function useFile(key: string | undefined, download: Download) {
  const [load] = useState(() => latestOnly(download));
  const [preview, setPreview] = useState<Preview>();

  const reload = async () => {
    if (!key) return;
    setPreview({ key });
    const result = await load(key);
    if (!result) return;
    const file = result.data;
    const uri = file && (await blobToBase64(file).catch(() => null));
    const answer: Preview = uri
      ? { key, uri, isPdf: file.type.startsWith('application/pdf') || beginsAsPdf(uri) }
      : { key, hasFailed: true };
    setPreview((current) => (current?.key === key ? answer : current));
  };
  const start = useEffectEvent(reload);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another file is the reason to load
  useEffect(() => void start(), [key]);
  useEffect(() => load.abort, [load]);

  const current = preview?.key === key ? preview : undefined;
  return {
    uri: current?.uri,
    isPdf: current?.isPdf ?? false,
    hasFailed: current?.hasFailed ?? false,
    reload,
    /** Call it when the content turns out to be unusable. */
    reject: () => key && setPreview({ key, hasFailed: true }),
  };
}

// Many stores of files send everything as "application/octet-stream", so the type may say nothing.

const PDF_START = 'JVBERi'; // "%PDF" in base64
const beginsAsPdf = (dataUrl: string) => dataUrl.startsWith(PDF_START, dataUrl.indexOf(',') + 1);

const SOUND_TYPES = new Map([
  ['wav', 'audio/wav'],
  ['m4a', 'audio/mp4'],
  ['aac', 'audio/aac'],
  ['ogg', 'audio/ogg'],
]);

const soundTypeOf = (name = ''): string =>
  SOUND_TYPES.get(name.slice(name.lastIndexOf('.') + 1).toLowerCase()) ?? 'audio/mpeg';

/** Browsers only play what has the type of a sound or video. */
const asMedia = (dataUrl: string, type: string): string =>
  /^data:(audio|video)\//.test(dataUrl) ? dataUrl : `data:${type};base64${dataUrl.slice(dataUrl.indexOf(','))}`;
