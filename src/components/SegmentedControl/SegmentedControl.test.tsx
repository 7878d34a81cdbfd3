import { render, screen } from '@testing-library/react-native';
import { SegmentedControl } from '.';

it('has its highlight on the selected option from the first render on', () => {
  render(<SegmentedControl options={['是', '否']} value="否" />);
  expect(screen.toJSON()).toHaveProperty('children.0.children.0.props.style', expect.objectContaining({ left: '50%' }));
});
