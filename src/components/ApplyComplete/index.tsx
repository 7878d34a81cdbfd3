/*
 * Builds the page that takes a form's place once its application has been submitted. The hook
 * hands back a function that a form calls with the texts to show; this puts an `ApplyComplete`
 * element into a `CommonPage`. Both the page's button and its `gestureBackTo` lead to the account
 * list, so there are two ways out and neither ends at the form.
 */
import { useNavigation } from '@react-navigation/native';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { SentPicture } from '@/components/SentPicture';
import { Toast } from '@/components/Toast';
import { resetToAccountList } from '@/navigation/goTo';
import { useReplacePage } from '@/navigation/useReplacePage';
import { useGlobalStore } from '@/stores/global';

interface ApplyCompleteProps {
  title?: string;
  description?: string;
}

/**
 * Stands in for a missing title in the toast and on the page, so that both say the same.
 */
const SUBMITTED = '申请已提交，请耐心等候';

/**
 * Replaces a form after its submission, so that the user can't return to it. If the form has been left meanwhile, a
 * toast shows the result.
 */
export function useApplyComplete() {
  const navigation = useNavigation();
  const replacePage = useReplacePage();
  return (texts: ApplyCompleteProps) => {
    // Focus is read when the result arrives, not when the hook runs, because the user may leave
    // during the request. It must be read before the replacement, which can itself change what is
    // focused.
    if (!navigation.isFocused()) Toast.success(texts.title ?? SUBMITTED, 3);
    replacePage('CommonPage', {
      content: <ApplyComplete {...texts} />,
      gestureBackTo: () => resetToAccountList(navigation, { index: 0 }),
    });
  };
}

/**
 * An absent or empty description leaves out its line, whereas an empty title stays empty, since
 * only undefined selects the default.
 */
export function ApplyComplete({ title = SUBMITTED, description }: ApplyCompleteProps) {
  const navigation = useNavigation();
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  return (
    <View style={[styles.page, { backgroundColor: colors.background }]}>
      <View accessible role="img" aria-label="申请已提交成功" testID="account.open.complete.icon.success">
        <SentPicture />
      </View>
      <Text testID="account.open.complete.title" role="heading" style={[styles.title, { color: colors.text }]}>
        {title}
      </Text>
      {description ? (
        <Text testID="account.open.complete.description" style={[styles.description, { color: quietColor }]}>
          {description}
        </Text>
      ) : null}
      <Button
        title="完成"
        testID="account.open.complete.button.done"
        accessibilityLabel="完成并返回账户列表"
        onPress={() => resetToAccountList(navigation)}
        style={styles.button}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, justifyContent: 'center', gap: 12, padding: 24 },
  title: { fontSize: 18, lineHeight: 26, fontWeight: '500', textAlign: 'center' },
  description: { fontSize: 14, lineHeight: 22, textAlign: 'center' },
  button: { marginTop: 24 },
});
