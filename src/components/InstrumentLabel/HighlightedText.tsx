import { Text, type TextStyle } from 'react-native';
import { globalFont } from '@/components/styles';

const HIGHLIGHT_COLOR = '#187edf';

/**
 * Splits the text at every occurrence of `search`. Odd indexes are the occurrences, even ones the text between them.
 */
export function splitAtMatches(text: string, search: string): string[] {
  if (!search) return [text];
  const literal = search.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
  return text.split(new RegExp(`(${literal})`, 'gi'));
}

interface HighlightedTextProps {
  text: string;
  search?: string;
  useNumberFont?: boolean;
}

/** Use it inside a `Text`, whose style it inherits. */
export function HighlightedText({ text, search = '', useNumberFont = false }: HighlightedTextProps) {
  if (!search) return text;
  return splitAtMatches(text, search).map((piece, index) => {
    const style: TextStyle = { fontSize: index === 0 ? 14 : 13 };
    if (index % 2 === 1) style.color = HIGHLIGHT_COLOR;
    return (
      <Text key={index} style={[useNumberFont && globalFont.numberMedium, style]}>
        {piece}
      </Text>
    );
  });
}
