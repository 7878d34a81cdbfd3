/*
 * Runs the application for a capital or trade account as a series of screens. The first screen
 * loads the flow and its page before showing the form; later screens are pushed with a mark in
 * their parameters and show the form directly. All share one component for the page, which takes
 * the kind of account and the step from the route. It supplies the navigation, the texts and the
 * reviewer's comments, while the flow deals with the server.
 */
import { useNavigation } from '@react-navigation/native';
import { StyleSheet, Text, View } from 'react-native';
import { useApplyComplete } from '@/components/ApplyComplete';
import { Toast } from '@/components/Toast';
import { settleEarlierForm } from '@/features/accountForm/drafts';
import { FirstPage } from '@/features/accountForm/FirstPage';
import { FormPageScreen } from '@/features/accountForm/FormPageScreen';
import { FormProgress } from '@/features/accountForm/FormProgress';
import { readFormPage } from '@/features/accountForm/fieldValues';
import type { FormStart } from '@/features/accountForm/form';
import { goToAccountOpeningScreen, resetToAccountList } from '@/navigation/goTo';
import { useRoute } from '@/navigation/useRoute';
import { trsAccountRequestCalcForwardApi } from '@/services/http/api/applications';
import { useAccountStore } from '@/stores/account';
import { useGlobalStore } from '@/stores/global';
import { capitalFlow, tradeAccountFlow } from './flows';
import { withKnownValues, withSavedApplication } from './restored';

/** The application form for a capital or trade account: each of its pages is a screen of its own. */
export function AccountOpeningScreen() {
  // A pushed screen continues a form that an earlier screen has started. Loading here again would
  // start over.
  const { type = 'Account', step = 1, isNoFetch = false, fromAccountStepPush } = useRoute<'Account'>().params;
  if (fromAccountStepPush) return <OpeningPage />;

  // Reads the store when called instead of subscribing, so later changes in the store don't reload
  // the form. Without a page, the result is undefined.
  const load = async (): Promise<FormStart | undefined> => {
    const { accountData, latestAccountRequestDetail, capitalAccountStatusInfo } = useAccountStore.getState();
    const saved = latestAccountRequestDetail ?? {};
    if (type === 'Account') {
      const status = capitalAccountStatusInfo ?? {};
      // Saved entries are merged in at the first step only; a later step takes the stored page as
      // it is.
      const page = step === 1 ? withSavedApplication(accountData, saved, status) : accountData;
      // A rejection implies an earlier submission, so this application is a correction and not a
      // first attempt.
      const wasSubmitted = status.approvalStatus === 'REJECTED';
      return { flow: capitalFlow, page, number: step, saved, wasSubmitted };
    }
    // Awaited before the new page is read or requested, so that the earlier form is dealt with
    // before this one begins.
    await settleEarlierForm();
    // With `isNoFetch`, the page already in the store is used and no request is sent.
    const page = isNoFetch ? accountData : (await trsAccountRequestCalcForwardApi({ currentPageName: 'start' })).data;
    return page ? { flow: tradeAccountFlow, page: withKnownValues(readFormPage(page), saved) } : undefined;
  };
  return (
    <FirstPage title={type === 'Account' ? '开户' : '申请交易账户'} load={load}>
      {/* going back replaces the page: the key resets the state */}
      <OpeningPage key={step} />
    </FirstPage>
  );
}

function OpeningPage() {
  const navigation = useNavigation();
  const { type = 'Account', step = 1, fromAccountStepPush, onClose } = useRoute<'Account'>().params;
  const isCapital = type === 'Account';
  const toAccounts = () => resetToAccountList(navigation);
  const showApplyComplete = useApplyComplete();

  // The captcha ids belong to the form just submitted, so they are cleared for both kinds before
  // anything is shown.
  const onSubmitted = () => {
    const { accountStoreUpdateState } = useAccountStore.getState();
    accountStoreUpdateState('smsCaptchaId', '');
    accountStoreUpdateState('emailCaptchaId', '');
    if (isCapital) {
      // The answer may arrive after the user has moved on. Then the current screen is left alone,
      // and only the message appears.
      if (navigation.isFocused()) toAccounts();
      Toast.success('开户申请已提交');
    } else {
      showApplyComplete({
        title: '账户申请已提交',
        description: '您的账户申请已提交，请耐心等待。期间请留意您的短信、邮件等。',
      });
    }
  };

  // Going forward pushes a screen, but going to the previous page lowers the step of the current
  // one: on the first screen, step 3 becomes 2, the key changes and the page is mounted anew. A
  // pushed screen passes no `onBack` and keeps the normal way back. The first screen shows the
  // previous page if its step is above 1, as when an application is resumed midway, and otherwise
  // returns to the accounts. Progress and comments on a rejection appear for capital accounts
  // only.
  return (
    <FormPageScreen
      words={WORDS}
      onNext={() => goToAccountOpeningScreen(navigation, { type, step: step + 1, fromAccountStepPush: true })}
      onSubmitted={onSubmitted}
      onPrevious={() => navigation.setParams({ step: step - 1 })}
      onBack={fromAccountStepPush ? undefined : (showPrevious) => (step > 1 ? showPrevious() : toAccounts())}
      onClose={onClose ?? toAccounts}
      renderHead={({ showProgressBar, nextProgress }) =>
        isCapital && showProgressBar && <FormProgress label="开户进度" progress={nextProgress} />
      }
      renderPageNote={({ nextPageName }) => isCapital && <Rejection page={nextPageName} />}
      renderNote={({ code }) => isCapital && <Rejection field={code} />}
      testID="account.open"
    />
  );
}

const WORDS = {
  goOn: '继续开户',
  quit: '取消开户',
  close: '关闭开户并返回账户列表',
  next: '下一步填写开户信息',
  submit: '提交开户申请',
};

/** The reviewer's comment on a rejected field or page. */
function Rejection({ field, page }: { field?: string; page?: string }) {
  // A given page is compared with the position of each refusal, otherwise the field with its code.
  // The first match is shown.
  const colors = useGlobalStore((state) => state.colors);
  const comment = useAccountStore(
    ({ capitalAccountStatusInfo: status }) =>
      status?.rejectedDetails?.find(({ code, position }) => (page ? position === page : code === field))?.comment,
  );
  // Most fields have no refusal, and an empty comment counts as none.
  if (!comment) return null;
  // Only the comment on a page gets this label and test id; one on a field is read out by its
  // text.
  const ofPage = { testID: 'account.open.reject.banner.page', accessibilityLabel: `本页驳回说明：${comment}` };
  return (
    <View accessible {...(page && ofPage)} style={styles.rejection}>
      <Text style={[styles.rejectionText, { color: colors.text }]}>
        <Text style={{ color: colors.error }}>拒绝理由：</Text>
        {comment}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  rejection: { paddingHorizontal: 12, paddingVertical: 8, borderRadius: 6, backgroundColor: 'rgba(255, 77, 77, 0.1)' },
  rejectionText: { fontSize: 13, lineHeight: 20 },
});
