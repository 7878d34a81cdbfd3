import { Text, type TextProps } from 'react-native';

/** One line that grows smaller where it doesn't fit. For amounts: one that is cut or broken reads like another amount. */
export const FittedText = (props: TextProps) => <Text numberOfLines={1} adjustsFontSizeToFit {...props} />;
