import { useNavigation, usePreventRemove } from '@react-navigation/native';

/**
 * Intercepts every way back (header, back key, swipe) and runs `onBack` instead, which may call `leave`. Other
 * navigation, such as to the login page after the end of the login, isn't intercepted.
 */
export function useOwnWayBack(onBack: ((leave: () => void) => void) | undefined) {
  const navigation = useNavigation();
  usePreventRemove(onBack !== undefined, ({ data: { action } }) => {
    const leave = () => navigation.dispatch(action);
    if (action.type === 'GO_BACK' || action.type === 'POP') onBack?.(leave);
    else leave();
  });
}
