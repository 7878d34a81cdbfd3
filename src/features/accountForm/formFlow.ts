import type { CalcForwardStep, FormValues } from '@/services/http/api/applications';
import type { ApiResult, CallOptions } from '@/services/http/types';
import type { SaveDraft } from './drafts';
import type { PageRecord } from './fieldValues';
import type { PictureRequests } from './pictures';
import type { SaveOutcome } from './saveOutcome';

export interface Recalculation {
  /** The field that has changed. */
  code: string;
  page: PageRecord;
  values: FormValues;
}

/**
 * The endpoints and rules of one kind of form. Pass the options on to every request: they name the session in which the
 * customer began.
 */
export interface FormFlow extends PictureRequests {
  step: (step: CalcForwardStep, options: CallOptions) => Promise<ApiResult<PageRecord>>;
  recalculation: (change: Recalculation) => CalcForwardStep;
  /** Rejects values that don't need to be sent, after a message to the user. */
  accepts?: (values: FormValues) => boolean;
  /** Whether the last page is validated before the form is submitted. */
  checksLastPage: boolean;
  save: (values: FormValues, lastPage: PageRecord, options: CallOptions) => Promise<SaveOutcome>;
  saveDraft?: SaveDraft;
}
