/*
 * Draws a fixed picture in the theme's colours. The view box is as large as the picture, so one
 * unit is one layout pixel. The order matters: the second bubble covers the lower right corner of
 * the first, from x 53 to 78 and y 40 to 48, because it comes later and is filled with the
 * background colour. It is hidden from screen readers, as it is mere decoration.
 */
import { Circle, Path, Rect, Svg } from '@/platform/svg';
import { useGlobalStore } from '@/stores/global';

/** Two speech bubbles, one asking and one answering. */
export function HelpPicture() {
  const { primary, background } = useGlobalStore((state) => state.colors);
  return (
    <Svg width={108} height={84} viewBox="0 0 108 84" aria-hidden>
      <Circle cx={62} cy={42} r={38} fill={primary} fillOpacity={0.08} />
      <Path
        d="M24 10h46a8 8 0 0 1 8 8v22a8 8 0 0 1-8 8H42L30 58V48h-6a8 8 0 0 1-8-8V18a8 8 0 0 1 8-8Z"
        fill={primary}
      />
      <Path
        d="M41 24.5a6 6 0 1 1 8.6 5.4c-1.8.9-2.6 1.9-2.6 3.6M47 38.8v.01"
        stroke="#fff"
        strokeWidth={3}
        strokeLinecap="round"
        fill="none"
      />
      <Path
        d="M60 40h32a7 7 0 0 1 7 7v15a7 7 0 0 1-7 7h-3v8l-10-8H60a7 7 0 0 1-7-7V47a7 7 0 0 1 7-7Z"
        fill={background}
        stroke={primary}
        strokeOpacity={0.35}
        strokeWidth={1.5}
      />
      <Rect x={62} y={49} width={28} height={3.5} rx={1.75} fill={primary} fillOpacity={0.5} />
      <Rect x={62} y={57} width={18} height={3.5} rx={1.75} fill={primary} fillOpacity={0.3} />
    </Svg>
  );
}
