/*
 * Supplies the slider page as one HTML string, and the script that hands it a puzzle. The page
 * reads its settings once at the start, then follows a single pointer from press to release. The
 * release posts the track and the piece's position in screen pixels, together with the picture's
 * displayed width for scaling. From then on the page ignores new drags, though its refresh button
 * still works. A "passed" verdict replaces the whole content; a "refused" one colours the slider
 * and shows its text for two seconds. Another attempt takes a newly opened page.
 */
import type { CaptchaChallenge, CaptchaCheckData } from '@/services/http/api/verification';
import type { ThemePalette } from '@/stores/theme';

/** Messages from the page to the app. */
export type PageMessage = { type: 'refresh' } | { type: 'slide_end'; drag: Omit<CaptchaCheckData, 'data'> };

/** Messages from the app to the page. */
export type Verdict = { type: 'passed' } | { type: 'refused'; text: string };

/**
 * Passes the puzzle and the theme to the page as data, never as markup, so that nothing in the server's response can
 * become part of the page.
 */
export function settingsScript(challenge: CaptchaChallenge, colors: ThemePalette): string {
  // The page turns each of these names into a CSS variable, such as --primary, and its stylesheet
  // refers to them by those names. A colour added or renamed here must therefore match there. The
  // page also appends 26 and 59 to the primary colour for the filled part of the track, giving
  // about 15% and 35% opacity, so that colour must be six-digit hex.
  const { background, secondBackground, textSecondary, componentGrayBg, primary } = colors;
  // The puzzle's id and its data stay in the app, which is why the message type for a finished
  // drag leaves out the data. Width and height fall back separately when missing or 0: without
  // both, the ratio is 300 / 200 = 1.5. The page derives its size from it. In a view 280 px high
  // and 360 px wide, the content is min(320, 340, 212 * 1.5) = 318 px wide, which leaves room for
  // the slider below.
  const settings = {
    colors: { background, secondBackground, textSecondary, componentGrayBg, primary },
    backgroundImage: challenge.backgroundImage,
    templateImage: challenge.templateImage,
    ratio: (challenge.backgroundImageWidth || 300) / (challenge.backgroundImageHeight || 200),
  };
  // Has to run before the page's own script, whose first statement takes the settings apart and
  // would throw if they were undefined. The pictures are then assigned as image sources, and a
  // drag can't start until both have loaded. The thumb and the piece travel different distances,
  // so the page converts between them: with a track of 320 px the thumb can move 276, and a piece
  // 50 px wide can move 270, so an offset of 138 puts the piece at 135.
  return `window.captcha = ${JSON.stringify(settings)};`;
}

/** The page of the slider captcha: shows the pictures, follows the finger and reports the drag. */
export const sliderPage = `<!doctype html>
<html lang="zh">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, maximum-scale=1, user-scalable=no">
<style>
* { box-sizing: border-box; -webkit-tap-highlight-color: transparent; }
html, body { height: 100%; margin: 0; overflow: hidden; touch-action: none; user-select: none;
  -webkit-user-select: none; -webkit-touch-callout: none; background: var(--background);
  font: 13px/1 system-ui, sans-serif; }
main { position: relative; margin: 10px auto 0;
  /* the slider below a tall picture must stay in view */
  width: min(320px, 100vw - 20px, (100vh - 68px) * var(--ratio)); }
#picture { position: relative; aspect-ratio: var(--ratio); overflow: hidden; border-radius: 8px 8px 0 0;
  background: var(--secondBackground); }
#picture img { position: absolute; top: 0; left: 0; height: 100%; }
#background { width: 100%; }
#refresh { position: absolute; top: 8px; right: 8px; width: 30px; height: 30px; padding: 7px; border: 0;
  border-radius: 50%; background: rgba(0, 0, 0, .35); }
#refresh::after { content: ''; position: absolute; inset: -8px; }
#track { position: relative; height: 44px; margin-top: 12px; border-radius: 22px; background: var(--componentGrayBg);
  color: var(--textSecondary); line-height: 44px; text-align: center; transition: background .2s; }
#fill { position: absolute; top: 0; left: 0; width: 44px; height: 44px; border-radius: 22px; opacity: 0;
  background: linear-gradient(90deg, var(--primaryFaint), var(--primarySoft)); }
#thumb { position: absolute; top: 0; left: 0; width: 44px; height: 44px; padding: 12px; border-radius: 50%;
  background: var(--background); color: var(--textSecondary); box-shadow: 0 1px 6px rgba(0, 0, 0, .3); }
svg { display: block; width: 100%; fill: none; stroke: currentColor; stroke-width: 2; stroke-linecap: round;
  stroke-linejoin: round; }
#tip { position: absolute; bottom: 52px; left: 50%; max-width: 90%; padding: 8px 14px; border-radius: 16px;
  overflow: hidden; white-space: nowrap; text-overflow: ellipsis; transform: translateX(-50%); opacity: 0;
  transition: opacity .3s; pointer-events: none; background: rgba(0, 0, 0, .7); color: #fff; }
.refused #track { background: rgba(244, 67, 54, .15); }
.refused #thumb { box-shadow: 0 1px 6px rgba(244, 67, 54, .5); }
#passed { display: grid; place-content: center; min-height: 240px; gap: 12px; color: #4caf50; font-size: 16px;
  text-align: center; }
#passed b { font-size: 40px; }
</style>
<main>
  <div id="picture">
    <img id="background" alt="" draggable="false"><img id="piece" alt="" draggable="false">
    <button id="refresh" aria-label="换一张图片"><svg viewBox="0 0 24 24" style="color:#fff"
      ><path d="M19.5 12a7.5 7.5 0 1 1-2.2-5.3L20 9.2M20 4v5.2h-5.2"/></svg></button>
  </div>
  <div id="track">向右拖动滑块完成验证<div id="fill"></div>
    <div id="thumb"><svg viewBox="0 0 24 24"><path d="m9 4 8 8-8 8"/></svg></div>
  </div>
  <div id="tip" role="alert"></div>
</main>
<script>
const { colors, backgroundImage, templateImage, ratio } = window.captcha;
const style = document.documentElement.style;
for (const name in colors) style.setProperty('--' + name, colors[name]);
style.setProperty('--primaryFaint', colors.primary + '26');
style.setProperty('--primarySoft', colors.primary + '59');
style.setProperty('--ratio', ratio);

const find = (id) => document.getElementById(id);
const [background, piece, track, fill, thumb, tip] = ['background', 'piece', 'track', 'fill', 'thumb', 'tip'].map(find);
background.src = backgroundImage;
piece.src = templateImage;

const THUMB = 44;
const post = (message) => window.postToApp(JSON.stringify(message));
const widthOf = (element) => element.getBoundingClientRect().width;
const isLoaded = (image) => image.complete && image.naturalWidth > 0;
let drag = null;
let checking = false; // until the app opens the page with another puzzle

thumb.onpointerdown = (event) => {
  if (drag || checking || !isLoaded(background) || !isLoaded(piece)) return;
  thumb.setPointerCapture(event.pointerId);
  drag = { pointer: event.pointerId, x: event.clientX, y: event.clientY, startTime: Date.now(), offset: 0, lastY: 0,
    trackList: [{ x: 0, y: 0, t: 0, type: 'down' }] };
};
thumb.onpointermove = (event) => {
  if (event.pointerId !== drag?.pointer) return;
  const x = Math.round(event.clientX - drag.x);
  drag.lastY = Math.round(event.clientY - drag.y);
  drag.offset = Math.min(Math.max(x, 0), widthOf(track) - THUMB);
  drag.trackList.push({ x, y: drag.lastY, t: Date.now() - drag.startTime, type: 'move' });
  show(drag.offset);
};
thumb.onpointerup = (event) => {
  if (event.pointerId !== drag?.pointer) return;
  const { startTime, offset, lastY, trackList } = drag;
  const stopTime = Date.now();
  trackList.push({ x: offset, y: lastY, t: stopTime - startTime, type: 'up' });
  drag = null;
  checking = true;
  const { width, height } = background.getBoundingClientRect();
  post({ type: 'slide_end', drag: { bgImageWidth: width, bgImageHeight: height, templateImageWidth: widthOf(piece),
    templateImageHeight: height, startTime, stopTime, left: pieceLeft(offset), top: 0, trackList } });
};
thumb.onpointercancel = () => { // the phone took the finger away: no attempt
  drag = null;
  show(0);
};

const pieceLeft = (offset) => offset / (widthOf(track) - THUMB) * (widthOf(background) - widthOf(piece));
function show(offset) {
  thumb.style.transform = 'translateX(' + offset + 'px)';
  fill.style.width = offset + THUMB / 2 + 'px';
  fill.style.opacity = offset ? 1 : 0;
  piece.style.transform = 'translateX(' + pieceLeft(offset) + 'px)';
}

find('refresh').onclick = () => post({ type: 'refresh' });

window.addEventListener('message', ({ data }) => {
  const verdict = JSON.parse(data);
  if (verdict.type === 'passed') {
    document.querySelector('main').innerHTML = '<div id="passed"><b>✔</b>验证成功</div>';
    return;
  }
  document.body.className = 'refused';
  tip.textContent = verdict.text;
  tip.style.opacity = 1;
  setTimeout(() => { tip.style.opacity = 0; }, 2000);
});
</script>`;
