import { ExplainButton } from '@/components/ExplainButton';
import { useQuietColor } from '@/components/hooks/useQuietColor';

interface NotedLabelProps {
  text: string;
  note: string;
  /** By default the colour of labels. */
  color?: string;
  testID?: string;
  accessibilityLabel?: string;
}

/** The label of a field, with an icon that opens an explanation. */
export function NotedLabel({ note, color, ...label }: NotedLabelProps) {
  const labelColor = useQuietColor();
  return <ExplainButton textColor={color ?? labelColor} title="提示" contentText={note} {...label} />;
}
