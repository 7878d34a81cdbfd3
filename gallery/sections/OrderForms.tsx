/*
 * Shows the parts of the order form: number steppers, banners and the price bubble. The first two
 * steppers are controlled by state in `Section`; the others have fixed values and handlers that do
 * nothing, so they show a look and not an input. The banners differ in type, size and whether they
 * can be closed.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Bubble } from '@/app/Trade/OrderScreen/Bubble';
import { Banner } from '@/components/Banner';
import { NumberStepper } from '@/components/NumberStepper';
import { useGlobalStore } from '@/stores/global';
import { Example, Examples } from '../Example';

export function Section() {
  const colors = useGlobalStore((state) => state.colors);
  // A string, because a number would lose the trailing zero of `1234.560`. The stepper allows
  // three decimals and moves by 0.02; the starting price is exactly 61,728 such steps.
  const [price, setPrice] = useState('1234.560');
  // Starts on a whole multiple of the smallest step: 1,234,500 is 12,345 times 100. The stepper is
  // asked to round to that step, with 100 as the minimum.
  const [quantity, setQuantity] = useState('1234500');
  // An array, so the theme colour can change with the store while the layout stays in the static
  // sheet.
  const card = [styles.card, { backgroundColor: colors.background }];
  return (
    <Examples>
      <Example name="NumberStepper">
        <View style={card}>
          <NumberStepper
            label="价格"
            value={price}
            onChange={setPrice}
            min="0"
            step="0.02"
            maxDecimalPlaces={3}
            needRoundPrice
          />
          <NumberStepper
            label="数量"
            value={quantity}
            onChange={setQuantity}
            min="100"
            minStep="100"
            needRoundToStep
            selectTextOnFocus={false}
          />
          <NumberStepper
            label="规模"
            value=""
            onChange={() => {}}
            suffix={<Text style={{ color: colors.textSecondary }}>万</Text>}
          />
          <NumberStepper label="不可修改" value="100" onChange={() => {}} disabled />
          <NumberStepper
            label="样式"
            value="100"
            onChange={() => {}}
            style={{ width: 200 }}
            inputStyle={{ textAlign: 'right' }}
            handleStyle={{ backgroundColor: colors.background }}
          />
        </View>
      </Example>
      <Example name="Banner">
        <View style={styles.banners}>
          <Banner text="当前登录交易账号暂未开通互换服务，无法进行下单操作" />
          <Banner type="error" text="可以关闭的提示" onClose={() => {}} />
          <Banner type="success" text="申请已通过" />
          <Banner text="较大的文字" fontSize={16} style={{ borderColor: colors.primary, borderRadius: 12 }} />
        </View>
      </Example>
      <Example name="Bubble that stays">
        <View style={card}>
          <Bubble isBelow text="高于当前价5.00%" />
          <Text style={{ color: colors.text }}>价格</Text>
        </View>
      </Example>
    </Examples>
  );
}

const styles = StyleSheet.create({
  card: { gap: 12, padding: 16, borderRadius: 8 },
  banners: { gap: 8 },
});
