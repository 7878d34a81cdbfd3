import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { BottomBtn } from '@/components/BottomBtn';
import { CustomHeader } from '@/components/CustomHeader';
import { ScrollForm, useKeyboardFrame } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { useGlobalStore } from '@/stores/global';

interface ApplicationPageProps {
  title: string;
  /** Stands at the right of the header. */
  rightComponent?: ReactNode;
  buttonTitle?: string;
  disabled?: boolean;
  pending: boolean;
  onSubmit: () => void;
  children: ReactNode;
}

/** A form on cards, with the button that sends it. While the keyboard shows, the button makes room for it. */
export function ApplicationPage({
  title,
  rightComponent,
  buttonTitle = '提交申请',
  disabled,
  pending,
  onSubmit,
  children,
}: ApplicationPageProps) {
  const backgroundColor = useGlobalStore((state) => state.colors.secondBackground);
  const isTyping = useKeyboardFrame() !== null;
  return (
    <View style={[styles.page, { backgroundColor }]}>
      <CustomHeader isBack leftComponent={title} rightComponent={rightComponent} />
      <ScrollForm style={styles.form} contentContainerStyle={styles.cards}>
        {children}
      </ScrollForm>
      {!isTyping && <BottomBtn title={buttonTitle} disabled={disabled} loading={pending} onPress={onSubmit} />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  form: { flex: 1 },
  cards: { gap: 12, padding: 12 },
});
