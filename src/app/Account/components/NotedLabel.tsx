import { useNavigation } from '@react-navigation/native';
import { alertText } from '@/components/alertText';
import { useGlobalStore } from '@/stores/global';

/** The label of a field, with an icon that opens a note about it. */
export function NotedLabel({ text, note }: { text: string; note: string }) {
  const TextColor = useGlobalStore((state) => state.colors.textTertiary);
  return alertText({ navigation: useNavigation(), text, TextColor, title: '提示', contentText: note });
}
