/*
 * Pins the generated colours to exact values, so that a change in the colour arithmetic or in the
 * order of the steps shows up. The last test compares the names of both palettes, which the cast
 * in `createPalette` hides from the compiler.
 */
import { generateColorScaleAdvanced, shadeOf, themeColorScales, themeColors } from '.';

const listed = (scale: string) => scale.split(' ');

it('builds the primary scale around its base colour, and mirrors it for the dark theme', () => {
  const light = listed(
    '#EAF2FF #D6E5FF #C1D8FF #ACCBFF #98BEFF #83B1FF #6FA4FF #5A97FF #488AFD #367EFA #2572F6 #065EF4 #0251D8 #0045BA #00399A #002D79 #002159',
  );
  // Integer keys are listed in ascending order, so the values run from step 100 up.
  expect(Object.values(themeColorScales.primaryLight)).toEqual(light);
  expect(Object.values(themeColorScales.primaryDark)).toEqual(light.toReversed());
});

it('builds greys in even steps down to black', () => {
  const greys = Array.from({ length: 17 }, (_, place) => {
    // Place 0 gives 15 × 16 = 240, "F0"; place 15 gives "0F", which needs the padding.
    const channel = (15 * (16 - place)).toString(16).padStart(2, '0').toUpperCase();
    return `#${channel.repeat(3)}`;
  });
  expect(Object.values(themeColorScales.textLight)).toEqual(greys);
});

it('gives a colour of the same hue with another saturation and value', () => {
  // The largest channel is the value, 0.45 × 255 = 115 or "73"; the smallest is 6 % of that, 7.
  expect(shadeOf('#2572F6', { saturation: 94, value: 45 })).toBe('#072F73');
  expect(shadeOf('#2572F6', { saturation: 88, value: 63 })).toBe('#1347A1');
});

it('refuses a base step that no scale has', () => {
  expect(() => generateColorScaleAdvanced('#2572F6', 125)).toThrow('baseLevel must be one of 100,200,...,900');
});

it('gives both palettes the same 83 names, each with a colour', () => {
  const names = Object.keys(themeColors.light).sort();
  expect(names).toHaveLength(83);
  expect(Object.keys(themeColors.dark).sort()).toEqual(names);
  // Flattened, so that a missing step inside a gradient is found too.
  expect(Object.values(themeColors.dark).flat()).not.toContain(undefined);
  expect(themeColors.light.opacity5).toBe('rgba(0,0,0,0.05)');
  expect(themeColors.dark.opacity100).toBe('rgba(255,255,255,1)');
});
