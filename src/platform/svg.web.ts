// A browser draws these by itself; the library's detour through React Native would only cost time and room.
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
