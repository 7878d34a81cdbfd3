/*
 * A text button that runs an action, opens a page, or does both in that order. The props decide:
 * `handlePress` is the action, and `name` with `navigation` is the page, which `openPage` opens.
 */
import type { ReactNode } from 'react';
import { Pressable, type PressableProps, type StyleProp, StyleSheet, Text, type TextStyle } from 'react-native';
import { type Navigation, openPage } from '@/navigation/openPage';
import type { RouteName } from '@/navigation/routes';
import { useGlobalStore } from '@/stores/global';

type Route = {
  /** The page to open after `handlePress`. */
  name: RouteName;
  navigation: Navigation;
};

/**
 * A link with a `name` must also get a `navigation`. Without a `name`, `params` and `isReplace`
 * have no effect.
 */
type LinkProps = (Route | { name?: undefined; navigation?: Route['navigation'] }) & {
  params?: object;
  /** Replaces the present page instead of opening on top of it. */
  isReplace?: boolean;
  handlePress?: () => void;
  style?: StyleProp<TextStyle>;
  testID?: string;
  accessibilityLabel?: string;
  accessibilityRole?: PressableProps['accessibilityRole'];
  children?: ReactNode;
};

export function Link({
  name,
  navigation,
  params,
  isReplace = false,
  handlePress,
  style,
  accessibilityRole = 'button',
  children,
  ...rest
}: LinkProps) {
  const color = useGlobalStore((state) => state.colors.textLink);
  // The action isn't awaited: a promise it returns may still be pending when the page opens. If it
  // throws, no page opens.
  const press = () => {
    handlePress?.();
    if (name) openPage(navigation, { name, params }, isReplace);
  };
  return (
    <Pressable
      accessibilityRole={accessibilityRole}
      onPress={press}
      style={({ pressed }) => [styles.area, pressed && styles.faded]}
      {...rest}
    >
      <Text style={[styles.text, style, { color }]}>{children}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  area: { paddingVertical: 8 },
  text: { fontSize: 14 },
  faded: { opacity: 0.45 },
});
