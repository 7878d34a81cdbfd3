/*
 * Checks that the pager reports a page only for scroll events that belong to a visible, laid-out
 * screen.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { ScrollView, Text } from 'react-native';
import { Pager } from '.';

it('changes pages after a swipe, but ignores scroll events while another screen covers it', () => {
  const changed = jest.fn();
  render(
    <Pager pageCount={2} index={1} onIndexChange={changed} renderPage={(page) => <Text>{`page ${page}`}</Text>} />,
  );
  const scroller = screen.UNSAFE_getByType(ScrollView);
  const layOut = (width: number) => fireEvent(scroller, 'layout', { nativeEvent: { layout: { width, height: 700 } } });
  const scrollToStart = (width: number) =>
    fireEvent.scroll(scroller, { nativeEvent: { contentOffset: { x: 0, y: 0 }, layoutMeasurement: { width } } });
  layOut(390);
  // Both guards are tried: first an event of width 0, then, after a layout of width 0, one that
  // still claims 390.
  scrollToStart(0);
  layOut(0);
  scrollToStart(390);
  expect(changed).not.toHaveBeenCalled();
  expect(screen.getByText('page 1')).toBeTruthy();
  // The old width again puts page 1 back in place, so the next scroll to 0 counts as a swipe.
  layOut(390);
  scrollToStart(390);
  expect(changed).toHaveBeenCalledWith(0);
});
