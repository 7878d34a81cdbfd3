/*
 * Checks when a form page may move on without a press of the button. It opens a form with two
 * fields, fills them one after the other, and looks at the busy state that locks the fields.
 */
import { act, renderHook } from '@testing-library/react-native';
import { openForm } from './form';
import type { FormFlow } from './formFlow';
import { useFormPage } from './useFormPage';

/**
 * The prefix "mock" lets Jest accept this variable inside the hoisted factory below.
 */
const mockNavigation = { isFocused: () => true, addListener: () => () => {} };
jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual('@react-navigation/native'),
  useNavigation: () => mockNavigation,
  useFocusEffect: jest.requireActual('react').useEffect,
}));

it('locks the fields to go on by itself only when nothing else on the page is missing', async () => {
  const step = jest.fn(async () => ({ error: true, success: false, data: null }));
  const attributes = ['faceVerify', 'signature'].map((showType) => ({ code: showType, name: showType, showType }));
  openForm({ flow: { step } as Partial<FormFlow> as FormFlow, page: { attributes } });
  const { result } = renderHook(() =>
    useFormPage({ words: { goOn: '', quit: '', close: '' }, onNext: jest.fn(), onSubmitted: jest.fn() }),
  );
  const completeBy = async (code: string) => {
    act(() => {
      result.current.form.enter({ [code]: 'id' });
      void result.current.goOnIfReady();
    });
    // Read before the next act lets the refused step settle, after which the hook would no longer
    // be busy.
    const { isBusy } = result.current;
    await act(async () => {});
    return isBusy;
  };
  expect(await completeBy('faceVerify')).toBe(false);
  expect(await completeBy('signature')).toBe(true);
  expect(step).toHaveBeenCalledTimes(1);
});
