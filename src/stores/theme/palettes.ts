/*
 * Builds the complete light and dark palettes once, when the module loads. The primary colours and
 * black first become four scales, the dark ones mirrored; `createPalette` then spreads a primary
 * and a grey scale into numbered names and joins them with transparent inks and the colours named
 * by purpose. The scales must exist before `themeColors` reads single steps from them. Since the
 * dark scales run the other way, a step number can keep its role in both themes: 900 is the main
 * text in each.
 */
import { COLOR_STEPS } from '@/config/colors';
import { type ColorScale, type ColorStep, generateColorScaleAdvanced } from './colorScale';

export type AppliedTheme = 'light' | 'dark';

/** The primary colour of each theme. */
export const themeVariable = { light: '#2572F6', dark: '#2572F6' } as const;

/**
 * Both primary scales start from the same blue, so the dark one is the light one reversed, and its
 * step 600 is #6FA4FF instead of the base. The greys need adjustments of 0: black counts as hue 0,
 * so any gained saturation would tint them red. From black at step 900 the channels rise by 15 a
 * step up to 240, so the mirrored 900 is #F0F0F0.
 */
export const themeColorScales = {
  primaryLight: generateColorScaleAdvanced(themeVariable.light, 600, {
    lightSaturationAdjust: 0.3,
    darkSaturationAdjust: 0.2,
  }),
  primaryDark: generateColorScaleAdvanced(themeVariable.dark, 600, {
    lightSaturationAdjust: 0.3,
    darkSaturationAdjust: 0.2,
    isDark: true,
  }),
  textLight: generateColorScaleAdvanced('#000', 900, { lightSaturationAdjust: 0, darkSaturationAdjust: 0 }),
  textDark: generateColorScaleAdvanced('#000', 900, {
    lightSaturationAdjust: 0,
    darkSaturationAdjust: 0,
    isDark: true,
  }),
};

/**
 * `as const` keeps the numbers as literal types, from which `ThemePalette` forms the names
 * `opacity5` to `opacity100`.
 */
const OPACITY_STEPS = [5, 10, 15, 20, 25, 30, 35, 40, 45, 50, 55, 60, 65, 70, 75, 80, 85, 90, 95, 100] as const;
type OpacityStep = (typeof OPACITY_STEPS)[number];

/**
 * The colours that are chosen by purpose. A name added here must get a value in both themes,
 * directly or through `sharedColors`, or the calls of `createPalette` no longer compile.
 */
interface NamedColors {
  background: string;
  secondBackground: string;
  primary: string;
  primaryHover: string;
  primaryActive: string;
  success: string;
  warning: string;
  error: string;
  info: string;
  /** Falling prices. */
  stockGreen: string;
  /** Rising prices. */
  stockRed: string;
  componentGrayBg: string;
  text: string;
  textSecondary: string;
  textTertiary: string;
  textDisabled: string;
  textLink: string;
  textInactive: string;
  border: string;
  borderLight: string;
  divider: string;
  buttonDisabled: string;
  buttonDisabledText: string;
  /**
   * The gradients are tuples, so code that goes over all values of a palette must expect lists
   * among the texts.
   */
  outLinearColor: readonly [string, string];
  innerLinearColor: readonly [string, string, string];
  blueLinearColor: readonly [string, string];
  tabColor: string;
  optionalColor: string;
  inputBgColor: string;
}

/** Every colour that widgets render with; the two themes have the same names. */
export type ThemePalette = NamedColors &
  Record<`primary${ColorStep}` | `common${ColorStep}` | `opacity${OpacityStep}`, string>;

/** Colours of the same value in both themes. */
const sharedColors = {
  success: '#07CD81',
  warning: '#FF8B2C',
  error: '#FF4D4D',
  info: '#15C6DA',
  stockGreen: '#00B89A',
  stockRed: '#FD5001',
  textInactive: '#74797D',
};

/**
 * Knows nothing of light or dark: the caller passes scales that are already mirrored for the dark
 * theme, and an ink to match.
 */
function createPalette({
  primary,
  grey,
  ink,
  named,
}: {
  primary: ColorScale;
  grey: ColorScale;
  /** The three channels of the `opacity` family. */
  ink: string;
  named: NamedColors;
}): ThemePalette {
  // The compiler sees the built names as plain strings, so the cast vouches for them. The 29 named
  // colours, 17 steps of each scale and 20 opacities make 83 names. Step 5 with the ink '0,0,0'
  // becomes 'rgba(0,0,0,0.05)'.
  return {
    ...named,
    ...Object.fromEntries(COLOR_STEPS.map((step) => [`primary${step}`, primary[step]])),
    ...Object.fromEntries(COLOR_STEPS.map((step) => [`common${step}`, grey[step]])),
    ...Object.fromEntries(OPACITY_STEPS.map((step) => [`opacity${step}`, `rgba(${ink},${step / 100})`])),
  } as ThemePalette;
}

const { primaryLight, primaryDark, textLight, textDark } = themeColorScales;

/**
 * `primary` comes from `themeVariable`, because step 600 of the dark scale isn't the base colour.
 * Where one step doesn't suit both themes they differ: `textTertiary` is step 400 in light and 700
 * in dark.
 */
export const themeColors: Record<AppliedTheme, ThemePalette> = {
  light: createPalette({
    primary: primaryLight,
    grey: textLight,
    ink: '0,0,0',
    named: {
      ...sharedColors,
      background: '#FFFFFF',
      secondBackground: '#f6f7f8',
      primary: themeVariable.light,
      primaryHover: primaryLight[500],
      primaryActive: primaryLight[400],
      componentGrayBg: '#e8e9ea',
      text: textLight[900],
      textSecondary: textLight[800],
      textTertiary: textLight[400],
      textDisabled: textLight[400],
      textLink: primaryLight[600],
      border: textLight[100],
      borderLight: textLight[300],
      divider: textLight[200],
      buttonDisabled: textLight[300],
      buttonDisabledText: textLight[500],
      outLinearColor: [primaryLight[300], primaryLight[100]],
      innerLinearColor: ['#FFFFFF7F', '#FFFFFFCC', '#fff'],
      blueLinearColor: [primaryLight[600], primaryLight[500]],
      tabColor: primaryLight[500],
      optionalColor: '#e4e6e6',
      inputBgColor: '#F6F7F8',
    },
  }),
  dark: createPalette({
    primary: primaryDark,
    grey: textDark,
    ink: '255,255,255',
    named: {
      ...sharedColors,
      background: '#1a252c',
      secondBackground: '#07141f',
      primary: themeVariable.dark,
      primaryHover: primaryDark[500],
      primaryActive: primaryDark[400],
      componentGrayBg: '#363f46',
      text: textDark[900],
      textSecondary: textDark[800],
      textTertiary: textDark[700],
      textDisabled: textDark[400],
      textLink: primaryDark[600],
      border: textDark[250],
      borderLight: textDark[300],
      divider: textDark[200],
      buttonDisabled: textDark[300],
      buttonDisabledText: textDark[500],
      outLinearColor: [primaryDark[300], primaryDark[100]],
      innerLinearColor: [primaryDark[250], '#ffffff2a', primaryDark[100]],
      blueLinearColor: [primaryDark[400], primaryDark[500]],
      tabColor: primaryDark[500],
      optionalColor: '#313c45',
      inputBgColor: '#282f33',
    },
  }),
};
