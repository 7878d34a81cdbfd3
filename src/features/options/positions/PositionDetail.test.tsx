/*
 * Renders the details of one position from a hand-made record and checks the texts and colours
 * that come out. The clock is fixed and no request is answered, so the result depends on the
 * record alone.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import type { OptionTrade } from '@/services/http/api/options';
import { fakeTransport, settled } from '@/services/transport/fakeTransport';
import { useGlobalStore } from '@/stores/global';
import { PositionDetail } from './PositionDetail';

/**
 * The page calls `useNavigation`, so it has to be rendered inside a navigator.
 */
const Stack = createNativeStackNavigator();

it('reads prices sent as texts and a due date with a zone, and shows a position without its underlying', async () => {
  jest.useFakeTimers({ now: Date.parse('2027-01-15T10:00:00+08:00') });
  fakeTransport();
  // The prices are texts on purpose: compared as texts, "100.5" would come before "95.0" and the
  // first colour would be wrong.
  const position = {
    ...{ id: 1, tradeId: 1, currentPrice: '100.5', exercisePrice: '95.0', exercisePriceDelta: '5.47' },
    ...{ breakEvenPoint: '1000.0', breakEvenPointDelta: '895.02' },
    products: [{ dueDate: '2027-01-16T16:00:00.000+0000' }],
  } as unknown as OptionTrade;
  render(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="CommonPage">{() => <PositionDetail listed={position} />}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await act(settled);
  const { colors } = useGlobalStore.getState();
  const colorOf = (text: string) => StyleSheet.flatten(screen.getByText(text).props.style).color;
  // 100.5 is above 95, hence red, and below 1000, hence green. Both percentages are positive, so
  // the colour alone shows the direction.
  expect([colorOf('5.47%'), colorOf('895.02%')]).toEqual([colors.stockRed, colors.stockGreen]);
  // 16:00 UTC on the 16th is midnight of the 17th at +08:00. The 15th, 16th and 17th make three
  // days, and "-- --" stands for the absent name and number of the underlying.
  for (const text of ['2027-01-17', /剩余3天自然日/, '-- --']) expect(screen.getByText(text)).toBeTruthy();
});
