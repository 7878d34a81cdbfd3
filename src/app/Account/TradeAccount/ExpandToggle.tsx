/*
 * Draws the arrow that expands or collapses a card. It keeps no state: the caller passes
 * `isExpanded` and changes it in `onToggle`, and the label and direction follow.
 */
import { Pressable, StyleSheet } from 'react-native';
import { AccountIcon } from '../components/AccountIcon';
import { useLabelColor } from '../components/useLabelColor';

/** The arrow at the bottom of a card that expands and collapses it. */
export function ExpandToggle({ isExpanded, onToggle }: { isExpanded: boolean; onToggle: () => void }) {
  const color = useLabelColor();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={isExpanded ? '收起' : '展开'}
      aria-expanded={isExpanded}
      hitSlop={{ top: 15, bottom: 15, left: 30, right: 30 }}
      onPress={onToggle}
      style={({ pressed }) => [styles.arrow, !isExpanded && styles.down, pressed && styles.pressed]}
    >
      <AccountIcon name="expand" size={15} color={color} />
    </Pressable>
  );
}

/**
 * The arrow is taken out of the layout and needs no room of its own. One icon serves both states,
 * turned by 180 degrees while collapsed.
 */
const styles = StyleSheet.create({
  arrow: { position: 'absolute', bottom: 6, alignSelf: 'center' },
  down: { transform: [{ rotate: '180deg' }] },
  pressed: { opacity: 0.7 },
});
