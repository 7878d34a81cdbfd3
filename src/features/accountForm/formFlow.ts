import type { LocalFile } from '@/platform/localFile';
import type { CalcForwardStep, FormValues } from '@/services/http/api/applications';
import type { ApiResult, CallOptions } from '@/services/http/types';
import type { SaveDraft } from './drafts';
import type { PageRecord } from './fieldValues';
import type { SaveOutcome } from './saveOutcome';

/** A field that takes a picture, with the values of the whole form. */
export interface PicturedDocument {
  code: string;
  showType: string;
  values: FormValues;
}

interface Recalculation {
  /** The field that has changed. */
  code: string;
  page: PageRecord;
  values: FormValues;
}

interface StepResult extends ApiResult<PageRecord> {
  /** The server has sent no values: those of the page are from the app. */
  isWithoutValues?: boolean;
}

/**
 * The endpoints and rules of one kind of form. Pass the options on to every request: they name the session in which the
 * customer began.
 */
export interface FormFlow {
  step: (step: CalcForwardStep, options: CallOptions) => Promise<StepResult>;
  recalculation: (change: Recalculation) => CalcForwardStep;
  /** Runs OCR on a document. Resolves to the recognized values by field code, or to undefined when there are none. */
  readPicture?: (
    picture: LocalFile,
    document: PicturedDocument,
    options: CallOptions,
  ) => Promise<FormValues | undefined>;
  /** Uploads the picture. Resolves to its id, or to undefined after an error toast. */
  storePicture: (picture: LocalFile, options: CallOptions) => Promise<string | undefined>;
  /** Rejects values that don't need to be sent, after a message to the user. */
  accepts?: (values: FormValues) => boolean;
  /** Whether the last page is validated before the form is submitted. */
  checksLastPage: boolean;
  save: (values: FormValues, lastPage: PageRecord, options: CallOptions) => Promise<SaveOutcome>;
  saveDraft?: SaveDraft;
}
