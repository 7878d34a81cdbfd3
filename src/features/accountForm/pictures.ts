import type { LocalFile } from '@/platform/localFile';
import type { FormValues } from '@/services/http/api/applications';
import type { CallOptions } from '@/services/http/types';
import { storedId } from './storedId';

/** A field that takes a picture, with the values of the whole form. */
export interface PicturedDocument {
  code: string;
  showType: string;
  values: FormValues;
}

export interface PictureRequests {
  /** Runs OCR on a document. Resolves to the recognized values by field code, or to undefined when there are none. */
  readPicture?: (
    picture: LocalFile,
    document: PicturedDocument,
    options: CallOptions,
  ) => Promise<FormValues | undefined>;
  /** Uploads the picture. Resolves to its id, or to undefined after an error toast. */
  storePicture: (picture: LocalFile, options: CallOptions) => Promise<string | undefined>;
}

interface PicturesOptions {
  requests: PictureRequests;
  options: CallOptions;
  documentOf: (code: string) => PicturedDocument;
  /** Called with the values recognized on a picture. */
  onRead: (values: FormValues) => void;
  /** Called with the new value of the field `code`. */
  onStored: (code: string, value: unknown) => void;
  /** Called with the number of pictures that are being processed. */
  onUnderWay: (count: number) => void;
}

/** Turns the customer's pictures into form values: those recognized by OCR, or the id of the uploaded file. */
export function createPictures({ requests, options, documentOf, onRead, onStored, onUnderWay }: PicturesOptions) {
  /** The latest picture by field and side; results for earlier ones are ignored. */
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
        const { [code]: known, ...read } = (await requests.readPicture?.(picture, documentOf(code), options)) ?? {};
        if (isOutdated()) return;
        onRead(read);
        const id = storedId(known) ?? (await requests.storePicture(picture, options));
        if (!id || isOutdated()) return;
        onStored(code, side === undefined ? id : withSide(documentOf(code).values[code], side, id));
      } finally {
        count(-1);
      }
    },
    /** When the page is closed: ignores all pending results. */
    stop: () => latest.clear(),
  };
}

function withSide(value: unknown, side: 0 | 1, id: string) {
  const [front = '', back = ''] = Array.isArray(value) ? value : [];
  return side === 0 ? [id, back] : [front, id];
}
