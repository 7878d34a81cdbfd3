/*
 * Tries out text and number inputs, the select list and the scrolling sheet, each in its usual and
 * its special states. The editable examples are mostly controlled: the value lives in `Section`,
 * goes down as a prop and comes back through `onChange`. The two `CustomInput` fields are given
 * only a name and no value from here. Each sheet opens by a button that sets its flag, and closes
 * when `onClose` clears it.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { CustomInput } from '@/components/CustomInput';
import { Icon } from '@/components/Icon';
import { Input } from '@/components/Input';
import { NumberInput } from '@/components/NumberInput';
import { ScrollSheet } from '@/components/ScrollSheet';
import { SelectModal } from '@/components/SelectModal';
import { globalFont } from '@/components/styles';
import { useGlobalStore } from '@/stores/global';
import { Example, Examples } from '../Example';

/**
 * The entries differ in account status; the third is also disabled, and the last has a name too
 * long for one line.
 */
const accounts = [
  { label: '衡远一号 QA-000102', value: 1, accountStatus: 'NORMAL' },
  { label: '衡远二号 QA-000103', value: 2, accountStatus: 'SETTLING' },
  { label: '衡远三号 QA-000104', value: 3, accountStatus: 'SETTLED', disabled: true },
  { label: '一个名称很长的交易账户，它的名称在一行里放不下，所以末尾要省略', value: 4, accountStatus: 'PRE_OPEN' },
];

export function Section() {
  const colors = useGlobalStore((state) => state.colors);
  // Kept as a string, so that what is typed is not reformatted by a number conversion. The line
  // below the input prints this state as it is, which shows exactly what the input reported.
  const [amount, setAmount] = useState('1234567.5');
  const [years, setYears] = useState('');
  const [name, setName] = useState('');
  // Starts undefined, so the first two select lists open with nothing chosen. They share this
  // state, and a choice in one shows in the other. The third list has a fixed value, given as the
  // string `"2"` while the options hold numbers.
  const [account, setAccount] = useState<number>();
  // Both the `onClose` of the sheet and the submit button inside it clear this flag.
  const [showsOrder, setShowsOrder] = useState(false);
  const [showsNote, setShowsNote] = useState(false);
  const card = [styles.card, { backgroundColor: colors.background }];
  // The long sheet has 24 rows with a line height of 22, so its text takes at least 528 points
  // before the button is added.
  return (
    <Examples>
      <Example name="Input, NumberInput">
        <View style={card}>
          <Input value={name} onChange={setName} placeholder="请输入姓名" isSimple={false} />
          <Input
            type="number"
            value={amount}
            onChange={setAmount}
            placeholder="请输入金额"
            inputStyle={[styles.amount, globalFont.numberRegular]}
            suffix={<Text style={{ color: colors.textTertiary }}>CNY</Text>}
          />
          <Text style={{ color: colors.textTertiary }}>上报：{amount}</Text>
          <NumberInput value={years} onChange={setYears} min="1" max="50" placeholder="1 至 50" isSimple={false} />
          <Input value="不可修改" disabled isSimple={false} />
        </View>
      </Example>
      <Example name="CustomInput">
        <View style={card}>
          <CustomInput name="phone" placeholder="请输入手机号" keyboardType="phone-pad" />
          <CustomInput
            name="lock"
            placeholder="请输入登录密码"
            secureTextEntry
            suffix={<Icon name="eye-invisible" size={20} color={colors.textTertiary} />}
          />
        </View>
      </Example>
      <Example name="SelectModal">
        <View style={card}>
          <SelectModal option={accounts} value={account} onChange={setAccount} />
          <SelectModal
            option={accounts}
            value={account}
            onChange={setAccount}
            isSimple={false}
            placeholder="选择账户"
          />
          <SelectModal option={accounts} value="2" direction="row-reverse" textSize={16} />
          <SelectModal option={[]} loading placeholder="加载中的列表" />
          <SelectModal option={[]} disabled placeholder="不可选择" />
          <SelectModal option={[]} placeholder="空列表" />
        </View>
      </Example>
      <Example name="ScrollSheet">
        <Button type="secondary" title="打开说明" onPress={() => setShowsNote(true)} />
        <ScrollSheet title="说明" visible={showsNote} onClose={() => setShowsNote(false)}>
          <Text style={[styles.note, { color: colors.textSecondary }]}>
            可用资金为账户总资产减去已占用保证金与冻结资金后的余额，实时变动，以下单时为准。
          </Text>
        </ScrollSheet>
      </Example>
      <Example name="ScrollSheet, taller than the screen">
        <Button type="secondary" title="确认委托" onPress={() => setShowsOrder(true)} />
        <ScrollSheet title="确认委托" visible={showsOrder} onClose={() => setShowsOrder(false)}>
          {Array.from({ length: 24 }, (_, index) => (
            <Text key={index} style={[styles.note, { color: colors.textSecondary }]}>
              第 {index + 1} 项：委托数量超出单票额度，请确认
            </Text>
          ))}
          <Button title="提交委托" onPress={() => setShowsOrder(false)} />
        </ScrollSheet>
      </Example>
    </Examples>
  );
}

const styles = StyleSheet.create({
  card: { gap: 12, padding: 16, borderRadius: 8 },
  amount: { fontSize: 20, textAlign: 'right' },
  note: { fontSize: 14, lineHeight: 22 },
});
