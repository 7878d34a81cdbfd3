import { useEffect, useEffectEvent, useState } from 'react';
import { downloadImageApi } from '@/services/http/api/attachments';
import { latestOnly } from '@/services/http/latestOnly';
import { blobToBase64 } from '@/utils/blob';

interface Preview {
  id: string;
  hasFailed?: true;
  isPdf?: boolean;
  /** The content as a data URL. */
  uri?: string;
}

/** A stored file for its preview. It is private, so it comes under the user's login. */
export function useStoredFile(id: string | undefined) {
  const [load] = useState(() => latestOnly(downloadImageApi));
  const [preview, setPreview] = useState<Preview>();

  const reload = async () => {
    if (!id) return;
    setPreview({ id });
    const result = await load({ id });
    if (!result) return;
    const file = result.data;
    const uri = file && (await blobToBase64(file).catch(() => null));
    const answer: Preview = uri ? { id, uri, isPdf: file.type.startsWith('application/pdf') } : { id, hasFailed: true };
    setPreview((current) => (current?.id === id ? answer : current));
  };
  const start = useEffectEvent(reload);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another file is the reason to load
  useEffect(() => void start(), [id]);
  useEffect(() => load.abort, [load]);

  const current = preview?.id === id ? preview : undefined;
  return { uri: current?.uri, isPdf: current?.isPdf ?? false, hasFailed: current?.hasFailed ?? false, reload };
}
