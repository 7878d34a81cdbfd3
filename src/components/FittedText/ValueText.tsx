import { Text, type TextProps } from 'react-native';
import { isAmountText } from '@/utils/number';
import { FittedText } from '.';

/** A value of any kind: an amount shrinks to fit its line, any other text wraps. */
export function ValueText({ children, ...props }: TextProps & { children: string }) {
  const Line = isAmountText(children) ? FittedText : Text;
  return <Line {...props}>{children}</Line>;
}
