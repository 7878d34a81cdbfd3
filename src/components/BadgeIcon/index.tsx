/*
 * Draws an icon in the theme's primary colour or a given one and, on request, lays a red pill with
 * a count over it. The pill is positioned absolutely, so it takes no room in the layout.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '@/components/Icon';
import { useGlobalStore } from '@/stores/global';

interface BadgeIconProps {
  name?: IconName;
  width?: number;
  /** By default the theme's primary colour. */
  color?: string;
  showBadge?: boolean;
  badgeCount?: number;
  /** Offsets from the icon's top and right edge; negative ones lie outside it. */
  badgePosition?: { top: number; right: number };
}

export function BadgeIcon({
  name,
  width = 24,
  color,
  showBadge = false,
  badgeCount = 0,
  badgePosition = { top: -5, right: -25 },
}: BadgeIconProps) {
  const primary = useGlobalStore((state) => state.colors.primary);
  // The width follows the number of characters: 16 for 5, 24 for 42, 32 for 100, which reads
  // "99+". A count of 0 gives an empty pill of 16 × 16, a plain dot.
  const badgeWidth = badgeCount > 99 ? 32 : badgeCount > 9 ? 24 : 16;
  return (
    <View>
      {name && <Icon name={name} size={width} color={color ?? primary} />}
      {showBadge && (
        <View style={[styles.badge, badgePosition, { width: badgeWidth }]}>
          <Text maxFontSizeMultiplier={1} style={styles.count}>
            {badgeCount > 99 ? '99+' : badgeCount || ''}
          </Text>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  badge: { position: 'absolute', zIndex: 1, height: 16, borderRadius: 8, backgroundColor: '#f5222d' },
  count: { fontSize: 12, fontWeight: '600', lineHeight: 16, textAlign: 'center', color: '#fff' },
});
