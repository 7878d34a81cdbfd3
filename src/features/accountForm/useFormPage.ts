import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';
import { customAlert } from '@/components/CustomAlert';
import { askQuestion } from '@/components/CustomAlert/askQuestion';
import { useOnFocus } from '@/components/hooks/useOnFocus';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { tellLoadFailure } from '@/components/requests/tellFailure';
import { Toast } from '@/components/Toast';
import { resetToAccountList } from '@/navigation/goTo';
import { leaveLater } from '@/navigation/leaving';
import { isReady, type PageRecord } from './fieldValues';
import { presentForm } from './form';
import { createFormPage } from './formPage';

export interface FormPageOptions {
  /**
   * `goOn` and `quit` are the buttons of the question after a warning; the others are accessibility labels of the
   * buttons in header and footer.
   */
  words: { goOn: string; quit: string; close: string; next?: string; submit?: string };
  /** Called with this page when the next one can be opened. */
  onNext: (page: PageRecord) => void;
  onSubmitted: () => void;
  /** Called when the previous page has been loaded and can replace this one. */
  onPrevious?: () => void;
}

/** The present page of the open form, with its dialogs and toasts. */
export function useFormPage({ words, onNext, onSubmitted, onPrevious }: FormPageOptions) {
  const navigation = useNavigation();

  const confirm = async (warnings: string[]) => {
    const answer = await askQuestion({
      title: '提示',
      content: warnings.join('; '),
      answers: [
        { text: words.quit, value: 'quit' },
        { text: words.goOn, style: 'primary', value: 'goOn' },
      ],
    });
    if (answer === 'quit') void leaveLater(navigation, () => resetToAccountList(navigation), 200);
    return answer === 'goOn';
  };

  const [form] = useState(presentForm);
  const [page] = useState(() =>
    createFormPage(form, {
      isInFront: () => navigation.isFocused(),
      tell: (texts) =>
        void customAlert({
          title: '提示',
          content: texts.join(';'),
          buttons: [{ text: '我知道了', style: 'primary' }],
        }),
      confirm,
      tellNotSent: () => Toast.info('您已离开页面，申请未提交'),
      tellPictureLost: () => Toast.info('图片未上传完成，请返回原页面重新上传', 3),
      tellFailure: (result) => tellLoadFailure(result, '提交失败，请稍后重试'),
    }),
  );
  useEffect(() => page.open(), [page]);
  useOnFocus(page.comeBack);

  /** Only one step at a time, whether from the button, a card, a passed check or the back button. */
  const { run, pending } = usePendingAction(async (direction: 'next' | 'previous') => {
    if (!navigation.isFocused()) return;
    Keyboard.dismiss();
    if (direction === 'previous') {
      if (await page.previous()) onPrevious?.();
    } else if (page.store.getState().record.finalPage) {
      if (await page.submit()) onSubmitted();
    } else if (await page.next()) {
      onNext(page.store.getState().record);
    }
  });
  return {
    page,
    form,
    goOn: async () => run('next'),
    /** For a field that completes the page. While another is missing, the customer may be busy with that. */
    goOnIfReady: async () => {
      const { record } = page.store.getState();
      if (!record.finalPage && isReady(record, form.values())) await run('next');
    },
    goBack: async () => run('previous'),
    isBusy: pending,
  };
}
