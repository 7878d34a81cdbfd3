// Browsers render SVG natively; the library's wrappers would only cost time and bundle size.
export const Circle = 'circle';
export const Defs = 'defs';
export const G = 'g';
export const LinearGradient = 'linearGradient';
export const Path = 'path';
export const Polygon = 'polygon';
export const Polyline = 'polyline';
export const Rect = 'rect';
export const Stop = 'stop';
export const Svg = 'svg';
