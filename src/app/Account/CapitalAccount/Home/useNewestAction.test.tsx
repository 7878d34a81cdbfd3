/*
 * Drives the real button row through `useNewestAction` with requests that the test answers by
 * hand. This makes it possible to press other buttons in between and to answer in a chosen order,
 * then compare what opened and how many buttons are busy.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { fundAccountButtons } from '../../components/accountButtons';
import { FunctionButtons } from '../../components/FunctionButtons';
import type { CapitalAction } from './useCapitalFunctions';
import { useNewestAction } from './useNewestAction';

/**
 * The page counts as focused throughout, so only a newer press can make `isWanted` false.
 */
const mockNavigation = { isFocused: () => true, addListener: () => () => {} };
jest.mock('@react-navigation/native', () => ({ useNavigation: () => mockNavigation }));

/**
 * One resolver per request, in the order of the presses; calling `answers[0]` completes the first.
 */
const answers: (() => void)[] = [];
const opened: string[] = [];
async function open(action: CapitalAction, isWanted: () => boolean) {
  await new Promise<void>((resolve) => answers.push(resolve));
  if (isWanted()) opened.push(action);
}

function Buttons() {
  // `void` yields undefined, so this action counts as finished at once and shows no loading state.
  const { press, loading } = useNewestAction((action: CapitalAction, isWanted) =>
    action === 'saveCapital' ? void opened.push(action) : open(action, isWanted),
  );
  return <FunctionButtons items={fundAccountButtons} onItemPress={({ action }) => press(action)} loading={loading} />;
}

it("another button can be pressed while one is loading, whose page then doesn't open", async () => {
  render(<Buttons />);
  const press = (name: string) => act(async () => void fireEvent.press(screen.getByText(name)));
  const loading = () => screen.queryAllByRole('button', { busy: true }).length;

  await press('交易开户');
  await press('交易开户');
  expect([answers.length, loading()]).toEqual([1, 1]);
  await press('存入资金');
  expect(loading()).toBe(0);
  await press('风险测评');
  // The replaced request answers late: it opens nothing, and the newer button stays busy.
  await act(async () => answers[0]?.());
  expect([opened, loading()]).toEqual([['saveCapital'], 1]);
  await act(async () => answers[1]?.());
  expect([opened, loading()]).toEqual([['saveCapital', 'riskAssessment'], 0]);
});
