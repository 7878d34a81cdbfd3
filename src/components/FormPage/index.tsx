import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { useGlobalStore } from '@/stores/global';

/** A page of text fields with its header. */
export function FormPage({ title, children }: { title: string; children: ReactNode }) {
  const backgroundColor = useGlobalStore((state) => state.colors.secondBackground);
  return (
    <View style={[styles.page, { backgroundColor }]}>
      <CustomHeader isBack leftComponent={title} />
      <FormSheet>{children}</FormSheet>
    </View>
  );
}

/** The rounded sheet behind the text fields. */
export function FormSheet({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  const backgroundColor = useGlobalStore((state) => state.colors.background);
  return <View style={[styles.sheet, { backgroundColor }, style]}>{children}</View>;
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  // at least as high as the page
  sheet: { flexGrow: 1, flexShrink: 1, borderTopLeftRadius: 20, borderTopRightRadius: 20, overflow: 'hidden' },
});
