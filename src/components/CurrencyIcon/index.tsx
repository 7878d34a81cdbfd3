/*
 * Shows a currency's flag, either as a 3:2 rectangle or cropped to a circle. Both shapes draw the
 * same flag component and differ in the view box and the rounding of the clipping view.
 */
import type { ComponentType } from 'react';
import { View } from 'react-native';
import type { CurrencyPicture } from '@/config/currencies';
import { Svg } from '@/platform/svg';
import { ChinaFlag, HongKongFlag, UnitedStatesFlag } from './flags';

/**
 * Doubles as the mark of a long flag, so a new long picture must use this very constant.
 */
const LONG = '0 0 30 20';

/** Each flag with the part of it that is visible. */
const pictures: Record<CurrencyPicture, [flag: ComponentType, viewBox: string]> = {
  chinaLong: [ChinaFlag, LONG],
  chinaRound: [ChinaFlag, '-1.5 -3.5 18 18'],
  unitedStatesLong: [UnitedStatesFlag, LONG],
  unitedStatesRound: [UnitedStatesFlag, '0 0 20 20'],
  hongKongLong: [HongKongFlag, LONG],
  hongKongRound: [HongKongFlag, '5 0 20 20'],
};

interface CurrencyIconProps {
  /** From `CurrencyImageMap` or `CurrencyLongImageMap`; a currency without a picture renders nothing. */
  picture: CurrencyPicture | undefined;
  height?: number;
}

export function CurrencyIcon({ picture, height = 20 }: CurrencyIconProps) {
  if (!picture) return null;
  const [Flag, viewBox] = pictures[picture];
  const isLong = viewBox === LONG;
  // A height of 20 gives 30 × 20 for a long flag and 20 × 20 with a radius of 10, a circle, for a
  // round one.
  const width = isLong ? height * 1.5 : height;
  return (
    <View aria-hidden style={{ width, height, borderRadius: isLong ? 2 : height / 2, overflow: 'hidden' }}>
      <Svg width={width} height={height} viewBox={viewBox}>
        <Flag />
      </Svg>
    </View>
  );
}
