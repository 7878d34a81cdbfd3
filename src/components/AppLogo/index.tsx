import { Defs, LinearGradient, Path, Rect, Stop, Svg } from '@/platform/svg';

/** The app's mark: a beam in balance over a road that leads upwards and out of sight. */
export function AppLogo({ size = 72 }: { size?: number }) {
  return (
    <Svg width={size} height={size} viewBox="0 0 72 72" aria-hidden>
      <Defs>
        <LinearGradient id="sky" x1="0" y1="0" x2="1" y2="1">
          <Stop offset="0" stopColor="#4C8DFF" />
          <Stop offset="1" stopColor="#1650D0" />
        </LinearGradient>
      </Defs>
      <Rect width="72" height="72" rx="18" fill="url(#sky)" />
      <Path
        d="M14 46 C26 46 30 40 36 32 C42 24 46 18 58 18"
        stroke="#fff"
        strokeWidth="6"
        strokeLinecap="round"
        fill="none"
      />
      <Path d="M14 26 H30 M42 46 H58" stroke="#fff" strokeOpacity="0.55" strokeWidth="6" strokeLinecap="round" />
    </Svg>
  );
}
