/*
 * Derives colour scales and single shades from one hex colour. A new colour is worked out in HSL,
 * where the hue is kept while saturation and lightness change, and comes back as hex through
 * `toRgb` and `toHex`. The functions share no state, but they rely on each other's ranges: `toHex`
 * needs the whole channels that `toRgb` rounds, and `toRgb` needs a saturation of at most 100.
 */
import { COLOR_STEPS } from '@/config/colors';

export type ColorStep = (typeof COLOR_STEPS)[number];
export type ColorScale = Record<ColorStep, string>;

export interface ColorScaleOptions {
  /** How much saturation the lighter steps gain. */
  lightSaturationAdjust?: number;
  darkSaturationAdjust?: number;
  /** Mirrors the scale, so that 100 is the darkest step. */
  isDark?: boolean;
}

/** Builds the 17 steps of a colour scale around one base colour, which stands unchanged at `baseStep`. */
export function generateColorScaleAdvanced(
  baseColor: string,
  baseStep = 600,
  { lightSaturationAdjust = 0.2, darkSaturationAdjust = 0.1, isDark = false }: ColorScaleOptions = {},
): ColorScale {
  const base = COLOR_STEPS.indexOf(baseStep as ColorStep);
  // `indexOf` gives -1 for an unknown step. Without this check each place would count as darker,
  // and the base colour would stand nowhere.
  if (base < 0) throw new Error('baseLevel must be one of 100,200,...,900');
  const rgb = readHex(baseColor);
  const { hue, saturation, lightness } = toHsl(rgb);

  const shades = COLOR_STEPS.map((_, place) => {
    // Skips the way through HSL, so that rounding can't shift the base colour.
    if (place === base) return toHex(rgb);
    const lighter = place < base;
    // Stays below 1. With the base at position 10 of 17, counted from 0, the first step has 10/11
    // and the last 6/7: a lightness of 55.5 rises to 96 or falls to 17.4.
    const distance = lighter ? (base - place) / (base + 1) : (place - base) / (COLOR_STEPS.length - base);
    // The cap matters for light steps: a saturation of 92 plus 0.3 × 100 × 10/11 would make 119,
    // and channels could leave 0 to 255.
    return toHex(
      toRgb({
        hue,
        saturation: Math.min(
          100,
          saturation + 100 * distance * (lighter ? lightSaturationAdjust : darkSaturationAdjust),
        ),
        lightness: lighter ? lightness + (100 - lightness) * distance : lightness * (1 - 0.8 * distance),
      }),
    );
  });
  // Turns the shades but not the steps: a base at position 10 of 17 moves to position 6.
  if (isDark) shades.reverse();
  return Object.fromEntries(COLOR_STEPS.map((step, place) => [step, shades[place]])) as ColorScale;
}

/** A colour of the same hue; saturation and value in percent. */
export function shadeOf(color: string, { saturation, value }: { saturation: number; value: number }): string {
  const { hue } = toHsl(readHex(color));
  // From HSV to HSL: saturation 94 and value 45 give a lightness of 45 × 0.53 = 23.85, then a
  // saturation of 100 × 21.15 / 23.85 = 88.7.
  const lightness = value * (1 - saturation / 200);
  const reach = Math.min(lightness, 100 - lightness);
  // `reach` is 0 for black and white, where the division would be 0 / 0.
  return toHex(toRgb({ hue, lightness, saturation: reach === 0 ? 0 : (100 * (value - lightness)) / reach }));
}

type Rgb = [red: number, green: number, blue: number];
/** Hue in degrees, the others in percent. */
interface Hsl {
  hue: number;
  saturation: number;
  lightness: number;
}

function readHex(color: string): Rgb {
  const digits = color.slice(1);
  const pairs = digits.length === 3 ? [...digits].map((digit) => digit + digit) : (digits.match(/../g) ?? []);
  return pairs.map((pair) => Number.parseInt(pair, 16)) as Rgb;
}

function toHex(rgb: Rgb) {
  return `#${rgb.map((channel) => channel.toString(16).padStart(2, '0')).join('')}`.toUpperCase();
}

function toHsl(rgb: Rgb): Hsl {
  const [red, green, blue] = rgb.map((channel) => channel / 255) as Rgb;
  const max = Math.max(red, green, blue);
  const min = Math.min(red, green, blue);
  const chroma = max - min;
  const lightness = (max + min) / 2;
  // A grey has no hue, and the divisions below would be by 0.
  if (chroma === 0) return { hue: 0, saturation: 0, lightness: lightness * 100 };
  // `%` keeps the sign, so 6 is added first: a red leaning to blue would otherwise get a negative
  // hue. #2572F6 is mostly blue: (37 - 114) / 209 + 4 = 3.63, a hue of 218.
  const sector =
    max === red
      ? ((green - blue) / chroma + 6) % 6
      : max === green
        ? (blue - red) / chroma + 2
        : (red - green) / chroma + 4;
  return {
    hue: sector * 60,
    saturation: (chroma / (1 - Math.abs(2 * lightness - 1))) * 100,
    lightness: lightness * 100,
  };
}

function toRgb({ hue, saturation, lightness }: Hsl): Rgb {
  const light = lightness / 100;
  // The furthest a channel may lie from the lightness without leaving 0 to 1.
  const reach = (saturation / 100) * Math.min(light, 1 - light);
  const channel = (offset: number) => {
    const place = (offset + hue / 30) % 12;
    return Math.round(255 * (light - reach * Math.max(-1, Math.min(place - 3, 9 - place, 1))));
  };
  return [channel(0), channel(8), channel(4)];
}
