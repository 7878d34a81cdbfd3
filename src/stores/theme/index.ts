export { type ColorScale, type ColorScaleOptions, generateColorScaleAdvanced, shadeOf } from './colorScale';
export { type AppliedTheme, type ThemePalette, themeColorScales, themeColors, themeVariable } from './palettes';
