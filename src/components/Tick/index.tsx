import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/Icon';
import { useGlobalStore } from '@/stores/global';

interface TickProps {
  isSet: boolean;
  /** "round" for radio buttons. */
  shape?: 'square' | 'round';
}

/** The mark of a checkbox. The control around it has the state for screen readers. */
export function Tick({ isSet, shape = 'square' }: TickProps) {
  const colors = useGlobalStore((state) => state.colors);
  const look = isSet
    ? { borderColor: colors.primary, backgroundColor: colors.primary }
    : { borderColor: colors.textInactive };
  return (
    <View style={[styles.tick, styles[shape], look]}>{isSet && <Icon name="check" size={12} color="#fff" />}</View>
  );
}

const styles = StyleSheet.create({
  tick: { flexShrink: 0, alignItems: 'center', justifyContent: 'center', width: 18, height: 18, borderWidth: 1.5 },
  square: { borderRadius: 4 },
  round: { borderRadius: 9 },
});
