import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { FormCard } from '.';

function Broken(): null {
  throw new Error('no data');
}

it('replaces only the row that fails to render', () => {
  jest.spyOn(console, 'error').mockImplementation(() => {}); // React reports the error there as well
  render(
    <FormCard>
      <Text>金额</Text>
      <Broken />
    </FormCard>,
  );
  expect(screen.getByText('渲染错误')).toBeTruthy();
  expect(screen.getByText('金额')).toBeTruthy();
});
