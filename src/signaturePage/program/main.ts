import SignaturePad from 'signature_pad';
import { EMPTY_PAD, type MessageToPad } from '../messages';

declare global {
  interface Window {
    postToApp: (text: string) => void;
  }
}

const canvas = document.getElementById('pad') as HTMLCanvasElement;
const hint = document.getElementById('hint') as HTMLElement;
const pad = new SignaturePad(canvas, { backgroundColor: '#fff', penColor: '#111', minWidth: 1.5, maxWidth: 4.5 });
pad.addEventListener('beginStroke', () => {
  hint.hidden = true;
});

/** The canvas forgets its picture with its size; the pad still has the strokes. */
function fitCanvas() {
  const density = Math.min(Math.max(window.devicePixelRatio, 1), 2);
  canvas.width = canvas.offsetWidth * density;
  canvas.height = canvas.offsetHeight * density;
  canvas.getContext('2d')?.scale(density, density);
  pad.redraw();
}
fitCanvas();
window.addEventListener('resize', fitCanvas);

const answers: Record<MessageToPad, () => void> = {
  clear() {
    pad.clear();
    hint.hidden = false;
  },
  read: () => window.postToApp(pad.isEmpty() ? EMPTY_PAD : pad.toDataURL()),
};
window.addEventListener('message', ({ data }: MessageEvent<MessageToPad>) => answers[data]?.());
