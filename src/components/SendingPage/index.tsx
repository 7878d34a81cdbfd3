import { useNavigation } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { BottomBtn } from '@/components/BottomBtn';
import { CustomHeader } from '@/components/CustomHeader';
import { ScrollForm, useKeyboardFrame } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { EARLIER_UNDER_WAY } from '@/components/requests/underWay';
import { StandStill } from '@/components/StandStill';
import { useGlobalStore } from '@/stores/global';

interface FormSending {
  /** From the press of the button until that press has ended. */
  pending: boolean;
  /** The form is locked while `pending`, but still shows what the press itself finishes, such as a calculation. */
  isLive?: boolean;
  /** The same form was left while it was being sent, and there is no response yet. */
  isEarlierUnderWay: boolean;
}

export interface SendingPageProps {
  /** Prefix of the test ids of header and button. */
  testID?: string;
  title: string;
  /** At the right of the header. */
  rightComponent?: ReactNode;
  buttonTitle?: string;
  /** Accessibility label, for when the button's title isn't clear enough. */
  buttonLabel?: string;
  disabled?: boolean;
  /** Keeps the button while the keyboard is open. */
  isButtonLasting?: boolean;
  sending: FormSending;
  onSubmit: () => void;
  children: ReactNode;
}

/**
 * A form on cards with a submit button, by default hidden while the keyboard is open. The form stands still while it is
 * being sent, and sends nothing while an earlier one of its kind is still under way.
 */
export function SendingPage({
  testID,
  title,
  rightComponent,
  buttonTitle = '提交申请',
  buttonLabel,
  disabled,
  isButtonLasting = false,
  sending: { pending, isLive, isEarlierUnderWay },
  onSubmit,
  children,
}: SendingPageProps) {
  const navigation = useNavigation();
  const backgroundColor = useGlobalStore((state) => state.colors.secondBackground);
  const isTyping = useKeyboardFrame() !== null;
  const idOf = (part: string) => testID && `${testID}.${part}`;
  const button = (
    <BottomBtn
      testID={idOf('button.submit')}
      title={buttonTitle}
      accessibilityLabel={buttonLabel}
      disabled={disabled}
      loading={pending}
      {...(isEarlierUnderWay && EARLIER_UNDER_WAY)}
      // not while a page opens over the form, such as a list to choose from
      onPress={() => navigation.isFocused() && onSubmit()}
    />
  );
  return (
    <View style={[styles.page, { backgroundColor }]}>
      <CustomHeader
        isBack
        leftComponent={title}
        rightComponent={rightComponent}
        backButtonTestID={idOf('header.back')}
        titleTestID={idOf('header.title')}
      />
      <ScrollForm style={styles.form} footer={isButtonLasting && button}>
        <StandStill when={pending} isLive={isLive} style={styles.cards}>
          {children}
        </StandStill>
      </ScrollForm>
      {!isButtonLasting && !isTyping && button}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  form: { flex: 1 },
  cards: { gap: 12, padding: 12 },
});
