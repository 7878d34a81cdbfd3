import type { ReactNode } from 'react';
import { ScrollView, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { Sheet } from '@/components/Sheet';

interface ScrollSheetProps {
  title?: ReactNode;
  children?: ReactNode;
  visible: boolean;
  /** Called for every way of closing; the parent then hides the sheet. */
  onClose: () => void;
  modalStyles?: {
    headerStyles?: StyleProp<ViewStyle>;
    bodyStyles?: StyleProp<ViewStyle>;
    titleStyles?: StyleProp<TextStyle>;
  };
}

/** A sheet for explanations, choices and confirmations. It scrolls when it is higher than the screen. */
export function ScrollSheet({ title, children, visible, onClose, modalStyles = {} }: ScrollSheetProps) {
  const { headerStyles, bodyStyles, titleStyles } = modalStyles;
  return (
    <Sheet
      closable
      visible={visible}
      onClose={onClose}
      title={title}
      headerStyle={headerStyles}
      titleStyle={titleStyles}
    >
      <ScrollView keyboardShouldPersistTaps="handled" style={styles.scrolling}>
        <View style={[styles.body, bodyStyles]}>{children}</View>
      </ScrollView>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  scrolling: { flexGrow: 0, flexShrink: 1 },
  body: { minHeight: 250, padding: 16, paddingTop: 4 },
});
