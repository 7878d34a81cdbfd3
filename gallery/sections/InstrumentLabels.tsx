/*
 * Shows instrument labels with market tags, with highlighted search text, and as built by
 * `renderItem`. The first group maps pairs of name and code to items; the second gives the same
 * instrument two search texts, one found in its name and the other in its code. A tap there passes
 * the item to `handleSelect`, which shows its code in a toast.
 */
import { View } from 'react-native';
import { InstrumentLabel, renderItem } from '@/components/InstrumentLabel';
import { Toast } from '@/components/Toast';
import { useGlobalStore } from '@/stores/global';
import { Example, Examples } from '../Example';

/**
 * `as const` makes each row a fixed pair, so both parts are typed when destructured. The code is
 * also the React key and must stay unique. The suffixes vary on purpose in case and length, and
 * `IF2506` has none.
 */
const instruments = [
  ['示例控股', '00700.HK'],
  ['浦江银行', '600000.sh'],
  ['深港创新科技（集团）股份有限公司-W 人民币柜台', '000001.SZ'],
  ['创业成长', '300750.SZC'],
  ['Example Holdings Inc.', 'EXMP.US'],
  ['沪深300指数', 'IF2506'],
] as const;

export function Section() {
  const colors = useGlobalStore((state) => state.colors);
  const card = { backgroundColor: colors.background, padding: 12, gap: 12 };
  // `renderItem` is called as a plain function, and its last two calls pass an empty record and
  // `null`.
  return (
    <Examples>
      <Example name="With the market tag">
        <View style={card}>
          {instruments.map(([headerTitle, bottomTitle]) => (
            <InstrumentLabel
              key={bottomTitle}
              isShow
              item={{ header: { headerTitle }, bottom: { bottomTitle, useNumberFont: true } }}
            />
          ))}
        </View>
      </Example>
      <Example name='Search for "控股", then "00", a tap selects'>
        <View style={card}>
          {['控股', '00'].map((search) => (
            <InstrumentLabel
              key={search}
              isShow
              highLightText={search}
              item={{ header: { headerTitle: '示例控股' }, bottom: { bottomTitle: '00700.HK' } }}
              handleSelect={(item) => Toast.show(item.bottom?.bottomTitle ?? '')}
            />
          ))}
        </View>
      </Example>
      <Example name="renderItem: a coloured pair, one line, no texts, no record">
        <View style={card}>
          {renderItem({
            headerTitle: '+12,345.67',
            headerColor: colors.stockRed,
            bottomTitle: '+1.23%',
            bottomColor: colors.stockRed,
          })}
          {renderItem({ headerTitle: '开仓', isShowBottom: false })}
          {renderItem({})}
          {renderItem(null)}
        </View>
      </Example>
    </Examples>
  );
}
