/*
 * Checks the app's dialog through `customAlert` and the mounted `GlobalCustomAlert`: when it
 * closes, when its promise resolves, and what happens to alerts that cover each other. The tests
 * share one alert store, so each closes what it has opened before it ends.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { type CustomAlertConfig, customAlert, GlobalCustomAlert } from '.';

/**
 * Lets resolved promises and the state updates that follow them finish before the next check.
 */
const settle = () => act(async () => {});
const open = (config: CustomAlertConfig) => {
  // The promise has to be carried out of the callback, because `act` doesn't return it.
  let closed = Promise.resolve();
  act(() => {
    closed = customAlert(config);
  });
  return closed;
};
const press = async (text: string) => {
  fireEvent.press(screen.getByText(text));
  await settle();
};
/**
 * A resolved promise wins the race, as its callbacks run before a timer's. A pending one loses to
 * the timer and gives false.
 */
const isDone = async (promise: Promise<unknown>) =>
  Promise.race([promise.then(() => true), new Promise((resolve) => setTimeout(() => resolve(false)))]);

it('shows an alert that was opened before the component was mounted, with "确定" as its only button', async () => {
  const closed = customAlert({ title: '提示', content: '今日休市' });
  render(<GlobalCustomAlert />);
  expect(screen.getByText('今日休市')).toBeTruthy();
  await press('确定');
  expect(screen.queryByText('今日休市')).toBeNull();
  expect(await isDone(closed)).toBe(true);
});

it('runs a pending action once, and again only if it has failed', async () => {
  const answers: { resolve: () => void; reject: (error: Error) => void }[] = [];
  const report = jest.spyOn(console, 'error').mockReturnValue();
  const cancelOrder = jest.fn(() => new Promise<void>((resolve, reject) => answers.push({ resolve, reject })));
  render(<GlobalCustomAlert />);
  const closed = open({
    title: '确认撤单',
    buttons: [{ text: '撤单', onPress: cancelOrder }, { text: '取消' }],
  });
  await press('撤单');
  // While the first press is being answered, neither the same button nor "取消" may do anything.
  await press('撤单');
  await press('取消');
  expect(cancelOrder).toHaveBeenCalledTimes(1);
  expect(screen.getByText('确认撤单')).toBeTruthy();

  // A rejected action must leave the dialog open, its promise pending and the button usable again.
  answers[0]?.reject(new Error('refused'));
  await settle();
  expect(await isDone(closed)).toBe(false);
  expect(report).toHaveBeenCalled();
  report.mockRestore();
  await press('撤单');
  answers[1]?.resolve();
  await settle();
  expect(screen.queryByText('确认撤单')).toBeNull();
  expect(await isDone(closed)).toBe(true);
});

// The second alert opens before the first one closes, so closing must remove the first by its id
// and not hide the whole dialog.
it('keeps an alert open that was opened by a button of the previous one', async () => {
  render(<GlobalCustomAlert />);
  const first = open({
    title: '第一',
    buttons: [{ text: '继续', onPress: () => void customAlert({ title: '第二' }) }],
  });
  await press('继续');
  expect(screen.queryByText('第一')).toBeNull();
  expect(screen.getByText('第二')).toBeTruthy();
  expect(await isDone(first)).toBe(true);
  await press('确定');
  expect(screen.queryByText('第二')).toBeNull();
});

it('comes back to a question that another alert has covered, with its running action', async () => {
  let end = () => {};
  const cancelOrder = jest.fn(() => new Promise<void>((resolve) => (end = resolve)));
  render(<GlobalCustomAlert />);
  const question = open({ title: '确认撤单', buttons: [{ text: '撤单', onPress: cancelOrder }] });
  await press('撤单');
  open({ title: '申请结果未知' });
  // The covered alert is still mounted but not displayed, and the query doesn't find hidden
  // elements.
  expect(screen.queryByText('确认撤单')).toBeNull();
  await press('确定');
  expect([screen.queryByText('申请结果未知'), await isDone(question)]).toEqual([null, false]);
  // The action is still running, so this press must not start it a second time.
  await press('撤单');
  expect(cancelOrder).toHaveBeenCalledTimes(1);
  end();
  await settle();
  expect([screen.queryByText('确认撤单'), await isDone(question)]).toEqual([null, true]);
});
