import type { LocalFile } from '@/platform/localFile';
import type { FormValues } from '@/services/http/api/applications';
import type { CallOptions } from '@/services/http/types';

/** A field that takes a picture, with the values of the whole form. */
export interface PicturedDocument {
  code: string;
  showType: string;
  values: FormValues;
}

export interface PictureRequests {
  /** Has the server read a document. Resolves to what it has found, by field code; to undefined when there is nothing. */
  readPicture?: (
    picture: LocalFile,
    document: PicturedDocument,
    options: CallOptions,
  ) => Promise<FormValues | undefined>;
  /** Resolves to the id under which the picture is stored, and to undefined after telling the user of a failure. */
  storePicture: (picture: LocalFile, options: CallOptions) => Promise<string | undefined>;
}

interface PicturesOptions {
  requests: PictureRequests;
  options: CallOptions;
  documentOf: (code: string) => PicturedDocument;
  /** The server's values for fields of the form. */
  write: (values: FormValues) => void;
  /** How many pictures are being read or stored. */
  onUnderWay: (count: number) => void;
}

/** Turns the pictures that the customer takes into values of the form: what the server has read, or the id of the file. */
export function createPictures({ requests, options, documentOf, write, onUnderWay }: PicturesOptions) {
  /** By field and side. What comes of an earlier picture no longer counts. */
  const latest = new Map<string, LocalFile>();
  let underWay = 0;

  const count = (change: 1 | -1) => {
    underWay += change;
    onUnderWay(underWay);
  };

  return {
    /** `side` is for a field that holds two pictures. */
    async take(code: string, picture: LocalFile, side?: 0 | 1) {
      const place = `${code} ${side}`;
      latest.set(place, picture);
      const isOutdated = () => latest.get(place) !== picture;
      count(1);
      try {
        const found = await requests.readPicture?.(picture, documentOf(code), options);
        if (isOutdated()) return;
        if (found) write(found);
        if (found && Object.hasOwn(found, code)) return;
        const id = await requests.storePicture(picture, options);
        if (!id || isOutdated()) return;
        write({ [code]: side === undefined ? id : withSide(documentOf(code).values[code], side, id) });
      } finally {
        count(-1);
      }
    },
    /** The page goes: what is under way changes nothing any more. */
    stop: () => latest.clear(),
  };
}

function withSide(value: unknown, side: 0 | 1, id: string) {
  const [front = '', back = ''] = Array.isArray(value) ? value : [];
  return side === 0 ? [id, back] : [front, id];
}
