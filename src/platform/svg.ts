export {
  Circle,
  Defs,
  default as Svg,
  G,
  LinearGradient,
  Path,
  Polygon,
  Polyline,
  Rect,
  Stop,
} from 'react-native-svg';
