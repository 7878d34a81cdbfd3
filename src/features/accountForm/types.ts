import type { LocalFile } from '@/platform/localFile';
import type { FormField, FormValues } from '@/services/http/api/applications';

/**
 * What the widget of a field gets. It shows the value and reports what the customer makes of it. Of pages, requests and
 * the server's checks it knows nothing; label, mark and mistake are drawn around it.
 */
export interface FieldProps {
  field: FormField;
  /** As the server or the widget has put it; a widget reads of it what it understands. */
  value: unknown;
  /** `others` are values that come with it and have codes of their own. */
  onChange: (value: unknown, others?: FormValues) => void;
  /** For text fields: the customer has left the field. */
  onBlur: () => void;
  /** Everything that the form holds, of this page and of earlier ones. */
  values: FormValues;
  /**
   * The customer has picked or taken a picture. The form uploads it and has the server read it; the value is then what has
   * come of that, and never the phone's own file. `side` is for a field that holds two pictures, front and back.
   */
  onPicture: (picture: LocalFile, side?: 0 | 1) => void;
  /** For a widget that uploads by itself: the page goes on only when this has settled. */
  waitFor: (upload: Promise<unknown>) => void;
  /** The customer has done what the page is for. Resolves when the next page is there, or this one stays. */
  goOn: () => Promise<unknown>;
  testID?: string;
}
