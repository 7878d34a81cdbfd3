/*
 * Draws random puzzles as SVG data URIs and checks the drag on the device. The hole's position
 * travels in the puzzle's data, where the check reads it again, so nothing is stored between the
 * two calls.
 */
import type { PuzzleSource } from './puzzles';

const SIZE = { width: 300, height: 160 };
const PIECE = 44;
const TOLERANCE = 6;

/** Puzzles for showing the widget without a server. */
export const demoPuzzles: PuzzleSource = {
  get: async () => {
    // The ranges keep the 44 px piece inside the picture: at most 215 + 44 = 259 of 300 across and
    // 95 + 44 = 139 of 160 down.
    const [left, top, hue] = [between(80, 215), between(20, 95), between(0, 360)];
    const sky = `<linearGradient id="s"><stop stop-color="hsl(${hue},60%,70%)"/><stop offset="1" stop-color="hsl(${hue + 80},60%,50%)"/></linearGradient>`;
    const square = (x: number, fill: string) =>
      `<rect x="${x}" y="${top}" width="${PIECE}" height="${PIECE}" rx="8" fill="${fill}" stroke="#fff"/>`;
    return {
      id: `demo_${Date.now()}`,
      backgroundImage: svg(
        SIZE.width,
        `${sky}<rect width="100%" height="100%" fill="url(#s)"/>${square(left, 'rgba(0,0,0,.35)')}`,
      ),
      templateImage: svg(PIECE + 2, square(1, `hsl(${hue + 40},60%,60%)`)),
      backgroundImageWidth: SIZE.width,
      backgroundImageHeight: SIZE.height,
      data: { left },
    };
  },
  check: async ({ id, data }, drag) => {
    // Scales the drag from screen to picture pixels: 155 on a width of 310 becomes 150, which
    // passes for a hole at 144 to 156.
    const distance = (drag.left / drag.bgImageWidth) * SIZE.width - Number(data?.left);
    return Math.abs(distance) <= TOLERANCE ? { id } : { refusal: '验证失败，请重试' };
  },
};

const between = (least: number, most: number) => Math.round(least + Math.random() * (most - least));

const svg = (width: number, content: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${SIZE.height}">${content}</svg>`,
  )}`;
