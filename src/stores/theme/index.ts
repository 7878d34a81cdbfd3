export { type ColorScale, type ColorScaleOptions, generateColorScaleAdvanced } from './colorScale';
export { type AppliedTheme, type ThemePalette, themeColorScales, themeColors, themeVariable } from './palettes';
