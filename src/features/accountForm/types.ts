import type { LocalFile } from '@/platform/localFile';
import type { FormField, FormValues } from '@/services/http/api/applications';

/**
 * The props of a field's widget. It shows the value and reports changes, and knows nothing of pages, requests or
 * validation; label, required mark and validation message are rendered around it.
 */
export interface FieldProps {
  field: FormField;
  /** From the server or from the widget itself, so the widget must cope with unexpected types. */
  value: unknown;
  /** `others` are further values that change with it, by their own codes. */
  onChange: (value: unknown, others?: FormValues) => void;
  /** For text fields: call it on blur. */
  onBlur: () => void;
  /** All values of the form, including those of earlier pages. */
  values: FormValues;
  /** All fields of the page, also those that aren't shown. */
  attributes: FormField[];
  /**
   * Call it when the customer has chosen or taken a picture. The form runs OCR on it or uploads it, and then sets the
   * value, which is never the phone's own file. `side` is for a field with two pictures, front and back.
   */
  onPicture: (picture: LocalFile, side?: 0 | 1) => void;
  /** For widgets that upload files themselves: the next page waits for the promise. */
  waitFor: (upload: Promise<unknown>) => void;
  /**
   * For widgets that load their options: the next page waits for the promise, and a value that isn't among them is
   * replaced by the first. Undefined means that they couldn't be loaded.
   */
  onOptions: (options: Promise<string[] | undefined>) => void;
  /** Opens the next page. Resolves when that is open, or when this one stays. */
  goOn: () => Promise<unknown>;
  testID?: string;
}
