/*
 * Shows the upload field without a file and with one that can't be loaded, and a picture viewer
 * opened by a button. The picture is a data URI, so the viewer needs no server for it.
 */
import { useState } from 'react';
import { Button } from '@/components/Button';
import { PictureViewer } from '@/components/PictureViewer';
import { ProofUpload } from '@/features/upload/ProofUpload';
import { Example, Examples } from '../Example';

/** A drawing of a sheet of paper, in place of a photo. */
const picture = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" width="300" height="400"><rect width="300" height="400" fill="#dfe7f2"/><text x="60" y="200" font-size="40">1,000.00</text></svg>',
)}`;

export function Section() {
  // The viewer doesn't close by itself: it is visible while this is true, and `onClose` has to
  // reset it.
  const [isViewing, setViewing] = useState(false);
  return (
    <Examples>
      <Example name="ProofUpload, empty">
        <ProofUpload text="添加凭证" isWithPDF onChange={() => {}} />
      </Example>
      <Example name="ProofUpload, its file can't be loaded">
        <ProofUpload value="unknown" onChange={() => {}} />
      </Example>
      <Example name="PictureViewer">
        <Button size="small" type="secondary" title="查看图片" onPress={() => setViewing(true)} />
        <PictureViewer visible={isViewing} uri={picture} onClose={() => setViewing(false)} />
      </Example>
    </Examples>
  );
}
