/*
 * Draws the pictures of each currency from both picture maps at four heights. The currencies are
 * read from `Currency` itself, so a new one appears without a change here but needs an entry in
 * both maps.
 */
import { StyleSheet, View } from 'react-native';
import { CurrencyIcon } from '@/components/CurrencyIcon';
import { Currency, CurrencyImageMap, CurrencyLongImageMap } from '@/config/currencies';
import { Example, Examples } from '../Example';

const currencies = Object.values(Currency);

/**
 * The two lists can use the same keys, because React compares keys within one array.
 */
export function Section() {
  return (
    <Examples>
      {[16, 20, 40, 120].map((height) => (
        <Example key={height} name={`CurrencyIcon, height ${height}`}>
          <View style={styles.row}>
            {currencies.map((currency) => (
              <CurrencyIcon key={currency} picture={CurrencyImageMap[currency]} height={height} />
            ))}
            {currencies.map((currency) => (
              <CurrencyIcon key={currency} picture={CurrencyLongImageMap[currency]} height={height} />
            ))}
          </View>
        </Example>
      ))}
    </Examples>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 } });
