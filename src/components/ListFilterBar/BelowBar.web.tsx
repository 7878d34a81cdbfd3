import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Mask } from '@/components/Overlay/Mask';
import type { BelowBar as PhoneBelowBar } from './BelowBar';

/** Part of the page, so that the bar stays in reach. */
export const BelowBar: typeof PhoneBelowBar = ({ onClose, children }) => {
  const { width, height } = useWindowDimensions();
  return (
    <View style={[styles.page, { width, height }]}>
      <Mask label="关闭筛选" onPress={onClose} />
      {children}
    </View>
  );
};

const styles = StyleSheet.create({
  // The page header holds the bar 16 in from the edge of the screen.
  page: { position: 'absolute', top: '100%', left: -16, backgroundColor: 'rgba(0, 0, 0, 0.1)' },
});
