import { useId } from 'react';
import { Defs, LinearGradient, Path, Stop, Svg } from '@/platform/svg';
import type { SparklinePoints } from '@/utils/sparkline';
import { sparklinePath } from './sparklinePath';

interface SparklineProps {
  points: SparklinePoints;
  color: string;
  width: number;
  height: number;
}

/** A small line chart without axes. A dashed line in the middle while there is no data. */
export function Sparkline({ points, color, width, height }: SparklineProps) {
  const gradientId = `sparkline${useId()}`; // in a browser the id must be unique on the whole page
  const line = sparklinePath(points, width, height);
  return (
    <Svg width={width} height={height} viewBox={`0 0 ${width} ${height}`} fill="none" aria-hidden>
      {points.length === 0 ? (
        <Path
          d={`M0 ${height / 2}H${width}`}
          stroke={color}
          strokeWidth={1.5}
          strokeLinecap="round"
          strokeDasharray="6 4"
          opacity={0.7}
        />
      ) : (
        <>
          <Defs>
            <LinearGradient id={gradientId} x1="0" y1="0" x2="0" y2="1">
              <Stop offset="0" stopColor={color} stopOpacity={0.4} />
              <Stop offset="1" stopColor={color} stopOpacity={0.05} />
            </LinearGradient>
          </Defs>
          <Path d={`${line}L${width} ${height}H0Z`} fill={`url(#${gradientId})`} />
          <Path d={line} stroke={color} strokeWidth={1.5} strokeLinecap="round" strokeLinejoin="round" />
        </>
      )}
    </Svg>
  );
}
