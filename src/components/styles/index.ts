import type { TextStyle, ViewStyle } from 'react-native';

const meanings = {
  up: { color: 'rgb(234, 83, 80)' },
  down: { color: 'rgb(45, 184, 93)' },
  primaryColor: { color: '#108ee9' },
  activeColor: { color: '#2276f3' },
  linkText: { color: 'rgb(16, 142, 233)' },
  tabTitle: { color: 'rgb(152, 151, 151)' },
  title: { color: 'rgb(60, 60, 60)', fontWeight: '600', fontSize: 16 },

  // approval statuses, by the server's codes
  REVIEWED: { color: 'rgb(21, 198, 218)' },
  NO_TO_REVIEWED: { color: 'rgb(99, 111, 132)' },
  TO_BE_REVIEWED: { color: 'rgb(241, 129, 38)' },
  ROLLBACK: { color: 'rgb(234, 83, 80)' },
  ABANDON: { color: 'rgb(234, 83, 80)' },

  CNY: { color: 'rgb(241, 129, 38)' },
  USD: { color: 'rgb(132, 84, 196)' },
  HKD: { color: 'rgb(21, 198, 218)' },
} as const satisfies Record<string, TextStyle>;

/**
 * Text colours with a meaning, the same in both themes. Record screens also look up the server's status and currency
 * codes here; unknown codes have none.
 */
export const globalColor: typeof meanings & Readonly<Record<string, TextStyle | undefined>> = meanings;

// By default the digits of this font differ in width, and numbers below each other wouldn't be aligned.
const numberFont = (fontFamily: string): TextStyle => ({
  fontFamily,
  fontVariant: ['tabular-nums'],
  includeFontPadding: false,
});

/**
 * For amounts, prices, dates and codes. Use the bold family, not `fontWeight: 'bold'`, with which phones switch to the
 * system font.
 */
export const globalFont = {
  numberRegular: numberFont('DinRegular'),
  numberMedium: numberFont('DinMedium'),
  numberBold: numberFont('DinBold'),
};

/** Colours of the market beside an instrument's code; `instrumentColor` is the scale of lists. */
export const marketTagColors: Readonly<Record<string, string | undefined>> = {
  HK: 'rgba(176, 116, 255, 1)',
  SH: 'rgba(21, 198, 218, 1)',
  SZ: 'rgba(241, 129, 38, 1)',
  SZC: 'rgba(239, 74, 19, 1)',
};

/** Market suffix colours in instrument lists. */
export const instrumentColor: Readonly<Record<string, string | undefined>> = {
  HK: 'rgba(176, 116, 255, 1)',
  SH: 'rgba(21, 198, 218, 1)',
  SZ: 'rgba(255, 145, 55, 1)',
  SZC: 'rgba(255, 145, 55, 1)',
};

const pageTop: ViewStyle = { borderTopLeftRadius: 20, borderTopRightRadius: 20, marginTop: 6, elevation: 0 };

/** The rounded sheet with a page's content below its header. The parameter is ignored. */
export const pageTopStyle = (_theme?: unknown): ViewStyle => pageTop;

/** Props of texts in a page's header: the font scale is limited, since a longer text would be cut off there. */
export const headerText = { maxFontSizeMultiplier: 1.1 };
