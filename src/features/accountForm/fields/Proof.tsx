import { ProofUpload } from '@/features/upload/ProofUpload';
import { storedId } from '../storedId';
import type { FieldProps } from '../types';

/** A picture or PDF that is only uploaded, without OCR. */
export function Proof({ value, onChange, waitFor, testID }: FieldProps) {
  return (
    <ProofUpload
      isWithPDF
      value={storedId(value)}
      onChange={({ id }) => onChange(id)}
      waitFor={waitFor}
      testID={testID}
    />
  );
}

/** The passport page with the photo, on which the server runs OCR. */
export function Passport({ value, onPicture, testID }: FieldProps) {
  return <ProofUpload value={storedId(value)} onPick={(picture) => onPicture(picture)} testID={testID} />;
}
