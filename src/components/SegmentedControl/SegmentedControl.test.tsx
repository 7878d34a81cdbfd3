/*
 * Checks which option the control marks as selected, both by the position of the highlight and by
 * the accessibility state.
 */
import { render, screen } from '@testing-library/react-native';
import { SegmentedControl } from '.';

it('has its highlight on the selected option from the first render on', () => {
  render(<SegmentedControl options={['是', '否']} value="否" />);
  // "否" is the second of two equally wide options, so its highlight starts at 1/2 of the width.
  expect(screen.toJSON()).toHaveProperty('children.0.children.0.props.style', expect.objectContaining({ left: '50%' }));
});

it('selects nothing for a value that it does not offer, until there is one that it does', () => {
  const checked = () => screen.getAllByRole('radio').map((option) => option.props.accessibilityState.checked);
  render(<SegmentedControl options={['前复权', '不复权']} value="后复权" />);
  // An unknown value must not fall back to the first option.
  expect(checked()).toEqual([false, false]);
  screen.rerender(<SegmentedControl options={['前复权', '不复权']} value="不复权" />);
  expect(checked()).toEqual([false, true]);
});
