import { Text, type TextProps } from 'react-native';

/** A single line whose font shrinks to fit. For amounts, which could be misread if they were cut off or wrapped. */
export const FittedText = (props: TextProps) => <Text numberOfLines={1} adjustsFontSizeToFit {...props} />;
