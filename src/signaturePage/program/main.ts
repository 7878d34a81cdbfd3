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

/**
 * Matches the canvas to its size on screen. Called before each use, too: the page may load before its frame has a size,
 * and not every change fires "resize"; the signature would then be an empty picture. Resizing clears the canvas, so the
 * pad redraws its strokes.
 */
function fitCanvas() {
  const density = Math.min(Math.max(window.devicePixelRatio, 1), 2);
  const width = Math.round(canvas.offsetWidth * density);
  const height = Math.round(canvas.offsetHeight * density);
  if (canvas.width === width && canvas.height === height) return;
  canvas.width = width;
  canvas.height = height;
  canvas.getContext('2d')?.scale(density, density);
  pad.redraw();
}
fitCanvas();
window.addEventListener('resize', fitCanvas);
// Before the pad hears of the touch: a redraw in its "beginStroke" would end the stroke as a dot, and all later ones.
window.addEventListener('pointerdown', fitCanvas, true);

const answers: Record<MessageToPad, () => void> = {
  clear() {
    pad.clear();
    hint.hidden = false;
  },
  read() {
    fitCanvas();
    window.postToApp(pad.isEmpty() ? EMPTY_PAD : pad.toDataURL());
  },
};
window.addEventListener('message', ({ data }: MessageEvent<MessageToPad>) => answers[data]?.());
