/** Alert banners, per theme. */
export const ALERT_COLOR_MAP = {
  light: {
    warning: { backgroundColor: '#fffbe6', borderColor: '#ffe58f' },
    error: { backgroundColor: '#f8dede', borderColor: '#ffc3c3' },
    success: { backgroundColor: '#c8f2d7', borderColor: '#85d5a3' },
  },
  dark: {
    warning: { backgroundColor: '#2b2111', borderColor: '#594214' },
    error: { backgroundColor: '#7e3939', borderColor: '#9e5555' },
    success: { backgroundColor: '#2d7045', borderColor: '#529e7b' },
  },
} as const;

/** Flashed behind a quote value that has just risen or fallen. */
export const highlightBgMap = {
  light: { up: '#f8dede', down: '#c8f2d7' },
  dark: { up: '#7e3939', down: '#2d7045' },
} as const;

/** The same flash as a gradient from the first colour to the second. */
export const highlightGradientMap = {
  light: { up: ['#f6f7f8', '#ffd0ba'], down: ['#f3f7f7', '#9cebd1'] },
  dark: { up: ['#07141f', '#7e3939'], down: ['#0f1d28', '#2d7045'] },
} as const;

/** The steps of a colour scale: one shade each in the palettes. */
export const COLOR_STEPS = [
  100, 150, 200, 250, 300, 350, 400, 450, 500, 550, 600, 650, 700, 750, 800, 850, 900,
] as const;
