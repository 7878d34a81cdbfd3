import { useNavigation, usePreventRemove } from '@react-navigation/native';

/**
 * Runs `onBack` in place of every way back: header, back key and swipe; it may then `leave` after all. Whoever closes
 * the page otherwise, such as the end of the login, gets through.
 */
export function useOwnWayBack(onBack: ((leave: () => void) => void) | undefined) {
  const navigation = useNavigation();
  usePreventRemove(onBack !== undefined, ({ data: { action } }) => {
    const leave = () => navigation.dispatch(action);
    if (action.type === 'GO_BACK' || action.type === 'POP') onBack?.(leave);
    else leave();
  });
}
