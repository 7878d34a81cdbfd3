import { useNavigation } from '@react-navigation/native';
import { alertText } from '@/components/alertText';
import { useGlobalStore } from '@/stores/global';

interface NotedLabelProps {
  text: string;
  note: string;
  testID?: string;
  accessibilityLabel?: string;
}

/** The label of a field, with an icon that opens a note about it. */
export function NotedLabel({ note, ...label }: NotedLabelProps) {
  const TextColor = useGlobalStore((state) => state.colors.textTertiary);
  return alertText({ navigation: useNavigation(), TextColor, title: '提示', contentText: note, ...label });
}
