import { Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { HeaderTitle } from '@/components/HeaderTitle';
import { InstrumentCell } from '@/components/InstrumentCell';

interface InstrumentTitleProps {
  instrumentId: string;
  /** One line instead of two. */
  simple?: boolean;
  /** Of the single line. */
  size?: 'default' | 'small';
  /** Without it the title can't be pressed. */
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
}

/** Market, name and code of an instrument of which only the id is known. */
export function InstrumentTitle({ instrumentId, simple = false, size, onPress, style }: InstrumentTitleProps) {
  return (
    <Pressable
      accessibilityRole={onPress && 'button'}
      disabled={!onPress}
      style={[styles.title, style]}
      onPress={onPress}
    >
      {simple ? (
        <HeaderTitle isMarketFirst instrument={{ instrumentId }} size={size} />
      ) : (
        <InstrumentCell instrumentId={instrumentId} instrumentName={instrumentId} />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({ title: { alignSelf: 'flex-start', maxWidth: '100%' } });
