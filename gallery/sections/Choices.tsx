/*
 * Shows the segmented control and the tag pickers: single, multiple, folded and disabled. Small
 * components such as `HeldControl` and `Tags` each own the value of one example, so a press in one
 * leaves the others alone. Two segmented controls are given no value and so show how the widget
 * behaves without an owner.
 */
import { type ComponentProps, useState } from 'react';
import { Text, View } from 'react-native';
import { CustomMultipleTagPicker } from '@/components/CustomMultipleTagPicker';
import { CustomTagPicker } from '@/components/CustomTagPicker';
import { SegmentedControl } from '@/components/SegmentedControl';
import { useGlobalStore } from '@/stores/global';
import { Example, Examples } from '../Example';

const yesNo = [
  { label: '是', value: 'true' },
  { label: '否', value: 'false' },
];
const currencies = [
  { label: '人民币', value: 'CNY' },
  { label: '美元', value: 'USD' },
  { label: '港币', value: 'HKD' },
];
/**
 * The index starts at 0 and the values at 1, so '2周' is 1 and '其他' is 10. One label is far longer
 * than the rest, which puts the line breaks to the test.
 */
const terms = [
  '2周',
  '1个月',
  '2个月',
  '3个月',
  '6个月',
  '12个月',
  '18个月',
  '24个月',
  '到期日为交割日的合约',
  '其他',
].map((label, value) => ({ label, value: value + 1 }));

export function Section() {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Examples>
      <Example name="SegmentedControl">
        <SegmentedControl options={['前复权', '后复权', '不复权']} itemWidth={72} />
      </Example>
      <Example name="SegmentedControl, held by its owner">
        <HeldControl options={yesNo} />
      </Example>
      <Example name="SegmentedControl, full width">
        <HeldControl options={['增加额度', '减少额度']} widthType="percent" />
      </Example>
      <Example name="SegmentedControl, disabled">
        <SegmentedControl options={['前复权', '后复权', '不复权']} defaultValue="后复权" disabled />
      </Example>
      <View style={{ backgroundColor: colors.background, padding: 16, gap: 20 }}>
        <Example name="CustomTagPicker">
          <OneTag />
        </Example>
        <Example name="CustomTagPicker, several">
          <SeveralTags />
        </Example>
        <Example name="CustomMultipleTagPicker">
          <Tags options={currencies} lineCount={3} />
        </Example>
        <Example name="CustomMultipleTagPicker, folded under a heading">
          <Tags options={terms} maxLineCount={2} outerExpandNode={<Heading />} outerExpandStyle={{ marginBottom: 8 }} />
        </Example>
        <Example name="CustomMultipleTagPicker, folded">
          <Tags options={terms} maxLineCount={1} hasBadge={false} />
        </Example>
      </View>
    </Examples>
  );
}

/**
 * Nothing is chosen at first, and null says so: the control still receives a value, unlike the
 * examples that pass none. `value` and `onChange` follow the spread, so they win over those of the
 * caller.
 */
function HeldControl(props: ComponentProps<typeof SegmentedControl<string>>) {
  const [value, setValue] = useState<string>();
  return <SegmentedControl {...props} value={value ?? null} onChange={setValue} />;
}

/**
 * Takes the first five terms, which leaves out the long label.
 */
function OneTag() {
  const [value, setValue] = useState<string | number>('3');
  return <CustomTagPicker<string | number> options={terms.slice(0, 5)} value={value} onChange={setValue} />;
}

/**
 * With `multipleSelection` the value is an array, even while a single currency is chosen.
 */
function SeveralTags() {
  const [value, setValue] = useState<string[]>(['USD']);
  return <CustomTagPicker multipleSelection options={currencies} value={value} onChange={setValue} />;
}

/**
 * Generic because `currencies` has strings as values and `terms` has numbers. The first option is
 * chosen at the start, giving ['CNY'] or [1], and without options the array is empty. The
 * initialiser runs on mount, so options that change later don't reset the choice.
 */
function Tags<Value>(props: ComponentProps<typeof CustomMultipleTagPicker<Value>>) {
  const [value, setValue] = useState<Value[]>(() => props.options?.slice(0, 1).map((option) => option.value) ?? []);
  return <CustomMultipleTagPicker {...props} value={value} onChange={setValue} />;
}

const Heading = () => <Text style={{ flex: 1, color: '#888' }}>期限</Text>;
