/*
 * Shows customers without a capital account the state of their application and the button that
 * starts or repeats it. The status comes from the account store, while `useCapitalOpening` runs
 * the requests and holds a found draft. When it has one, the dialog at the bottom appears and its
 * choice goes back to the hook.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { Icon } from '@/components/Icon';
import { ScrollSheet } from '@/components/ScrollSheet';
import { useAccountStore } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';
import { AccountIntro } from '../../components/AccountIntro';
import { applicationTexts, FIRST_PAGE, isInReview } from './application';
import { useCapitalOpening } from './useCapitalOpening';
import { wayStyles } from './wayStyles';

/**
 * Prefix of the test IDs in this page, the status box and the dialog, so changing it renames them
 * all.
 */
const TEST_ID = 'account.open.entry.capital';

/** Shown without a capital account: opens the application form, and shows the status of an earlier application. */
export function CapitalNoAccount({ onRefresh }: { onRefresh: () => unknown }) {
  // Selects a boolean, so other changes of the status info don't re-render this component through
  // this selector.
  const isRejected = useAccountStore((state) => state.capitalAccountStatusInfo?.approvalStatus === 'REJECTED');
  const opening = useCapitalOpening();
  return (
    <AccountIntro onRefresh={onRefresh}>
      <Application />
      <Button
        testID={`${TEST_ID}.open`}
        accessibilityLabel={isRejected ? '开户重新提交' : '开始资金账户开户'}
        title={isRejected ? '开户重新提交' : '开户'}
        loading={opening.isBusy}
        style={wayStyles.button}
        onPress={opening.start}
      />
      <ResumeQuestion {...opening} />
    </AccountIntro>
  );
}

/** The status of the application or the account. */
function Application() {
  const status = useAccountStore((state) => state.capitalAccountStatusInfo);
  const texts = status ? applicationTexts(status) : [];
  // Statuses without a text, such as `STAGING`, render no box at all, rather than an empty
  // coloured one.
  if (!status || texts.length === 0) return null;
  // `PENDING` and `CHECKING` share the ID ending in `pending`; others use their own name in lower
  // case, so `REJECTED` ends in `rejected`.
  return (
    <View
      testID={`${TEST_ID}.status.${isInReview(status) ? 'pending' : status.approvalStatus?.toLowerCase()}`}
      style={styles.application}
    >
      {texts.map((text) => (
        <Text key={text} style={styles.applicationText}>
          {text}
        </Text>
      ))}
    </View>
  );
}

/**
 * Taken from the hook's return type, so the dialog's props follow any change there.
 */
type ResumeQuestionProps = Pick<ReturnType<typeof useCapitalOpening>, 'draft' | 'dropDraft' | 'resume'>;

/**
 * Both buttons resume with the same status, and so with the same saved entries; starting from the
 * first page replaces only `page`. The checks on `draft` are needed because the sheet stays
 * mounted while there is none.
 */
function ResumeQuestion({ draft, dropDraft, resume }: ResumeQuestionProps) {
  const colors = useGlobalStore((state) => state.colors);
  const prompt = '您还有未完成的开户步骤，是否要继续上次的开户？';
  // Visibility follows `draft` alone: closing the sheet drops it from the hook's state and sends
  // no request, and the next press of the open button looks for a draft again.
  return (
    <ScrollSheet visible={draft !== undefined} onClose={dropDraft} modalStyles={{ bodyStyles: styles.question }}>
      <View testID={`${TEST_ID}.modal.alerticon`} accessible accessibilityRole="image" accessibilityLabel="提示">
        <Icon name="exclamation-circle" size={32} color={colors.warning} />
      </View>
      <Text
        testID={`${TEST_ID}.modal.title`}
        accessibilityRole="header"
        style={[styles.questionTitle, { color: colors.text }]}
      >
        是否继续开户步骤？
      </Text>
      <Text testID={`${TEST_ID}.modal.prompt`} style={[styles.prompt, { color: colors.textSecondary }]}>
        {prompt}
      </Text>
      <View style={styles.choices}>
        <Button
          testID={`${TEST_ID}.modal.fromstart`}
          accessibilityLabel="从首页重新开始开户"
          title="首页开始"
          type="secondary"
          style={styles.choice}
          onPress={() => draft && resume({ ...draft, page: FIRST_PAGE })}
        />
        <Button
          testID={`${TEST_ID}.modal.resume`}
          accessibilityLabel="继续上次未完成的开户步骤"
          title="继续步骤"
          style={styles.choice}
          onPress={() => draft && resume(draft)}
        />
      </View>
    </ScrollSheet>
  );
}

/**
 * The two `choice` buttons share the row equally through `flex: 1`, which needs `choices`
 * stretched to the full width, as `question` centres its children.
 */
const styles = StyleSheet.create({
  application: {
    gap: 4,
    maxWidth: 300,
    paddingVertical: 6,
    paddingHorizontal: 16,
    borderRadius: 14,
    backgroundColor: '#ffe5d9',
  },
  // higher contrast than the palette's red
  applicationText: { fontSize: 13, lineHeight: 18, textAlign: 'center', color: '#c23a00' },
  question: { alignItems: 'center', gap: 12, minHeight: 200 },
  questionTitle: { fontSize: 17, lineHeight: 24, fontWeight: '500' },
  prompt: { fontSize: 14, lineHeight: 22, textAlign: 'center' },
  choices: { flexDirection: 'row', gap: 12, alignSelf: 'stretch', marginTop: 8 },
  choice: { flex: 1 },
});
