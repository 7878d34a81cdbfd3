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

/** A public file of the broker, by its name. */
export const useNamedFile = (name: string | undefined) => useFile(name, byName);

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
      ? { key, uri, isPdf: file.type.startsWith('application/pdf') }
      : { key, hasFailed: true };
    setPreview((current) => (current?.key === key ? answer : current));
  };
  const start = useEffectEvent(reload);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another file is the reason to load
  useEffect(() => void start(), [key]);
  useEffect(() => load.abort, [load]);

  const current = preview?.key === key ? preview : undefined;
  return { uri: current?.uri, isPdf: current?.isPdf ?? false, hasFailed: current?.hasFailed ?? false, reload };
}
