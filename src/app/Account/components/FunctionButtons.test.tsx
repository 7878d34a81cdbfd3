/*
 * Presses three buttons in turn while the test itself decides when each page may open. `open` puts
 * the resolver of its promise into `answers`, and calling that resolver later stands for the end
 * of loading. `opened` collects the pages that did open, in order.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { FunctionButtons } from './FunctionButtons';
import { fundAccountButtons } from './functionButtons';

const mockNavigation = { isFocused: () => true };
// Jest moves this call above the imports and lets the factory use outer variables only if their
// names start with `mock`.
jest.mock('@react-navigation/native', () => ({ useNavigation: () => mockNavigation }));

it("another button can be pressed while one is loading, whose page then doesn't open", async () => {
  const answers: (() => void)[] = [];
  const opened: string[] = [];
  // `isWanted` is asked after the wait, since a later press may have changed the answer.
  const open = async (name: string, isWanted: () => boolean) => {
    await new Promise<void>((resolve) => answers.push(resolve));
    if (isWanted()) opened.push(name);
  };
  render(
    <FunctionButtons
      items={fundAccountButtons}
      onItemPress={({ name }, isWanted) => (name === '存入资金' ? void opened.push(name) : open(name, isWanted))}
    />,
  );
  const press = (name: string) => act(async () => void fireEvent.press(screen.getByText(name)));
  const loading = () => screen.queryAllByRole('button', { busy: true }).length;

  await press('交易开户');
  await press('交易开户');
  expect([answers.length, loading()]).toEqual([1, 1]);
  await press('存入资金');
  expect(loading()).toBe(0);
  await press('风险测评');
  await act(async () => answers[0]?.());
  expect([opened, loading()]).toEqual([['存入资金'], 1]);
  await act(async () => answers[1]?.());
  expect([opened, loading()]).toEqual([['存入资金', '风险测评'], 0]);
});
