import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Mask } from '@/components/Overlay/Mask';
import type { BelowBar as PhoneBelowBar } from './BelowBar';

/** In a browser it is part of the page, so that the filter bar can still be used. */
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
  // Aligns with the edge of the screen: the page header has a padding of 16.
  page: { position: 'absolute', top: '100%', left: -16, backgroundColor: 'rgba(0, 0, 0, 0.1)' },
});
