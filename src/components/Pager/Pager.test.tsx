import { fireEvent, render, screen } from '@testing-library/react-native';
import { Activity } from 'react';
import { ScrollView, Text } from 'react-native';
import { Pager } from '.';

it('changes pages for a swipe, and not for what is reported of it while another screen covers it', () => {
  const changed = jest.fn();
  const screenThatIs = (mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <Pager pageCount={2} index={1} onIndexChange={changed} renderPage={(page) => <Text>{page}</Text>} />
    </Activity>
  );
  const { rerender } = render(screenThatIs('visible'));
  const scroller = screen.UNSAFE_getByType(ScrollView);
  fireEvent(scroller, 'layout', { nativeEvent: { layout: { width: 390, height: 700 } } });
  const scrollToStart = (width: number) =>
    fireEvent.scroll(scroller, { nativeEvent: { contentOffset: { x: 0, y: 0 }, layoutMeasurement: { width } } });
  scrollToStart(0);
  rerender(screenThatIs('hidden'));
  scrollToStart(390);
  expect(changed).not.toHaveBeenCalled();
  rerender(screenThatIs('visible'));
  scrollToStart(390);
  expect(changed).toHaveBeenCalledWith(0);
});
