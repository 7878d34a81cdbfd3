import { Pressable } from 'react-native';
import { Icon } from '@/components/Icon';

interface RecordsButtonProps {
  onPress: () => void;
  /** For screen readers. */
  label?: string;
  testID?: string;
}

/** In the header of a form: opens what was sent with it before. */
export const RecordsButton = ({ onPress, label = '申请记录', testID }: RecordsButtonProps) => (
  <Pressable accessibilityRole="button" accessibilityLabel={label} testID={testID} hitSlop={10} onPress={onPress}>
    <Icon name="file" size={24} />
  </Pressable>
);
