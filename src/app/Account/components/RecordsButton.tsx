import { Pressable } from 'react-native';
import { Icon } from '@/components/Icon';

interface RecordsButtonProps {
  onPress: () => void;
  /** The accessibility label. */
  label?: string;
  testID?: string;
}

/** The button in the header of a form that opens the earlier applications. */
export const RecordsButton = ({ onPress, label = '申请记录', testID }: RecordsButtonProps) => (
  <Pressable accessibilityRole="button" accessibilityLabel={label} testID={testID} hitSlop={10} onPress={onPress}>
    <Icon name="file" size={24} />
  </Pressable>
);
