/*
 * Draws the pictures for login codes, a passport and a slider puzzle without an image library. The
 * first two paint into a buffer with three bytes per pixel, row by row, which `encodePng` packs
 * into a file. The puzzle is written as SVG text, and its two pictures share one scene so that
 * they match. Code and puzzle come back as data URLs, the passport as a plain buffer.
 */
import { crc32, deflateSync } from 'node:zlib';
import type { Random } from './random';

type Color = [red: number, green: number, blue: number];

/** Digits as 5 rows of 3 dots. */
const DIGITS = [
  ['111', '101', '101', '101', '111'],
  ['010', '110', '010', '010', '111'],
  ['111', '001', '111', '100', '111'],
  ['111', '001', '111', '001', '111'],
  ['101', '101', '111', '001', '001'],
  ['111', '100', '111', '001', '111'],
  ['111', '100', '111', '101', '111'],
  ['111', '001', '010', '010', '010'],
  ['111', '101', '111', '101', '111'],
  ['111', '101', '111', '001', '111'],
];

/** 4 digits on 90 × 35 pixels, as a PNG: phones don't render SVG pictures. */
export function drawCodePicture(code: string, random: Random): string {
  const [width, height, dot] = [90, 35, 5];
  const pixels = Buffer.alloc(width * height * 3, 245);
  const paint = (x: number, y: number, [red, green, blue]: Color) => {
    // Without this check, a speck at x = 90 would land at the start of the next row. Pixel (2, 1)
    // starts at byte (90 + 2) × 3 = 276.
    if (x >= 0 && x < width && y >= 0 && y < height) pixels.set([red, green, blue], (y * width + x) * 3);
  };

  // Specks come first, so that the digits cover them and stay readable.
  for (let speck = 0; speck < 160; speck++) {
    paint(random.integer(0, width), random.integer(0, height), [random.integer(120, 220), 170, 200]);
  }
  [...code].forEach((digit, index) => {
    const color: Color = [random.integer(20, 140), random.integer(20, 110), random.integer(60, 180)];
    // Digits start at 6, 27, 48 and 69 and are 15 wide, so the fourth ends at 84. With a height of
    // 25 and a top between 2 and 8, they also fit vertically.
    const [left, top] = [6 + index * 21, 5 + random.integer(-3, 3)];
    // A letter has no entry in the table and leaves a gap.
    DIGITS[Number(digit)]?.forEach((row, rowIndex) => {
      [...row].forEach((filled, column) => {
        if (filled === '0') return;
        // Walks through the 5 × 5 square of one dot: pixel 7 is column 2, row 1.
        for (let pixel = 0; pixel < dot * dot; pixel++) {
          paint(left + column * dot + (pixel % dot), top + rowIndex * dot + Math.floor(pixel / dot), color);
        }
      });
    });
  });
  return `data:image/png;base64,${encodePng(width, height, pixels).toString('base64')}`;
}

/** A passport's page with the portrait, as a PNG. */
export function drawPassport(): Buffer {
  const [width, height] = [300, 200];
  const pixels = Buffer.alloc(width * height * 3, 228);
  const paint = (left: number, top: number, right: number, bottom: number) => {
    // The right and bottom edges are exclusive. There is no bounds check here, so rectangles must
    // lie within the picture.
    for (let y = top; y < bottom; y++) pixels.fill(160, (y * width + left) * 3, (y * width + right) * 3);
  };
  paint(20, 30, 100, 135);
  for (const y of [40, 65, 90, 115]) paint(120, y, 260, y + 8);
  for (const y of [155, 173]) paint(20, y, 280, y + 8);
  return encodePng(width, height, pixels);
}

/**
 * Expects exactly width × height × 3 bytes.
 */
function encodePng(width: number, height: number, pixels: Buffer): Buffer {
  const header = Buffer.alloc(13);
  header.writeUInt32BE(width, 0);
  header.writeUInt32BE(height, 4);
  header.set([8, 2, 0, 0, 0], 8); // 8 bits each of red, green and blue
  // PNG wants a filter type before each row; 0 means unfiltered. A row of 90 pixels thus takes 271
  // bytes.
  const rows = Array.from({ length: height }, (_, row) =>
    Buffer.concat([Buffer.from([0]), pixels.subarray(row * width * 3, (row + 1) * width * 3)]),
  );
  // The length covers the data alone, while the checksum covers name and data.
  const chunk = (name: string, data: Buffer) => {
    const named = Buffer.concat([Buffer.from(name), data]);
    const [size, check] = [Buffer.alloc(4), Buffer.alloc(4)];
    size.writeUInt32BE(data.length);
    check.writeUInt32BE(crc32(named));
    return Buffer.concat([size, named, check]);
  };
  return Buffer.concat([
    Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]),
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(Buffer.concat(rows))),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

/** The slider puzzle: a landscape with a gap, and the piece that fits it on a strip of the full height. */
export const PUZZLE = { width: 300, height: 180, pieceWidth: 54 };

/**
 * `gapLeft` should lie between 0 and 246, so that the piece's 54 pixels fit into the width of 300.
 */
export function drawPuzzle(gapLeft: number, random: Random): { background: string; piece: string } {
  const { width, height, pieceWidth } = PUZZLE;
  // The shape reaches 52 below this point, so it ends at 152 at the lowest, inside the height of
  // 180.
  const top = random.integer(20, height - 80);
  const hue = random.integer(0, 359);
  const hills = [0, 1, 2, 3].map((index) => {
    // The centres lie up to 60 below the picture and the radius is at least 90, so each hill
    // shows.
    const [x, y, radius] = [random.integer(0, width), height + random.integer(10, 60), random.integer(90, 150)];
    return `<circle cx="${x}" cy="${y}" r="${radius}" fill="hsl(${hue + 25 * index},45%,${62 - 9 * index}%)"/>`;
  });
  const scene = `<defs><linearGradient id="sky" x2="0" y2="1"><stop stop-color="hsl(${hue},70%,68%)"/><stop offset="1" stop-color="hsl(${hue + 50},80%,88%)"/></linearGradient></defs>
    <rect width="${width}" height="${height}" fill="url(#sky)"/>
    <circle cx="${random.integer(40, width - 40)}" cy="${random.integer(25, 60)}" r="18" fill="#fff6d8"/>${hills.join('')}`;
  // A square of 40 with a knob at the top and one at the right: 54 wide in all.
  const outline = `M0 12 h14 a8 8 0 1 1 12 0 h14 v14 a8 8 0 1 1 0 12 v14 h-40 z`;
  const svg = (shownWidth: number, content: string) =>
    `data:image/svg+xml;base64,${Buffer.from(
      `<svg xmlns="http://www.w3.org/2000/svg" width="${shownWidth}" height="${height}" viewBox="0 0 ${shownWidth} ${height}">${content}</svg>`,
    ).toString('base64')}`;

  // The piece shifts the same scene left by `gapLeft` and cuts it at the same `top`, so it shows
  // just what the gap covers.
  return {
    background: svg(
      width,
      `${scene}<path d="${outline}" transform="translate(${gapLeft} ${top})" fill="#0006" stroke="#fffc"/>`,
    ),
    piece: svg(
      pieceWidth,
      `<clipPath id="piece"><path d="${outline}" transform="translate(0 ${top})"/></clipPath>
      <g clip-path="url(#piece)"><g transform="translate(${-gapLeft} 0)">${scene}</g></g>
      <path d="${outline}" transform="translate(0 ${top})" fill="none" stroke="#fff" stroke-width="1.5"/>`,
    ),
  };
}
