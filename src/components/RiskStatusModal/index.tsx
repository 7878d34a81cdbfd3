/*
 * Passes its content and styles on to a closable `Sheet` and keeps no state of its own: it stays
 * open until the parent sets `visible` to false.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { Sheet } from '@/components/Sheet';

interface RiskStatusModalProps {
  title?: ReactNode;
  children?: ReactNode;
  visible: boolean;
  /** The only report; the opening screen then hides the sheet. */
  onClose: () => void;
  modalStyles?: {
    headerStyles?: StyleProp<ViewStyle>;
    bodyStyles?: StyleProp<ViewStyle>;
    titleStyles?: StyleProp<TextStyle>;
  };
}

/** The sheet for short explanations and small choices. */
export function RiskStatusModal({ title, children, visible, onClose, modalStyles = {} }: RiskStatusModalProps) {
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
      <View style={[styles.body, bodyStyles]}>{children}</View>
    </Sheet>
  );
}

/**
 * The minimum height keeps a sheet with one short sentence from collapsing. `paddingTop` wins over
 * `padding`, so there are 4 above the content and 16 on the other sides.
 */
const styles = StyleSheet.create({ body: { flexShrink: 1, minHeight: 250, padding: 16, paddingTop: 4 } });
