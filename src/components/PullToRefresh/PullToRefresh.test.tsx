import { act, render, screen } from '@testing-library/react-native';
import { ScrollView } from 'react-native';
import { PullToRefresh } from '.';

it('ends the loading state when a refresh fails, and can be pulled again', async () => {
  const report = jest.spyOn(console, 'error').mockReturnValue();
  const failure = new Error('offline');
  const onRefresh = jest.fn().mockRejectedValueOnce(failure).mockResolvedValue(undefined);
  render(<PullToRefresh onRefresh={onRefresh} />);
  const control = () => screen.UNSAFE_getByType(ScrollView).props.refreshControl.props;
  await act(async () => control().onRefresh());
  expect(report).toHaveBeenCalledWith('Error during refresh:', failure);
  expect(control().refreshing).toBe(false);
  await act(async () => control().onRefresh());
  expect(onRefresh).toHaveBeenCalledTimes(2);
});
