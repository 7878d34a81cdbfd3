import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import { useAccountStore } from '@/stores/account';

/**
 * Call it at a press. The returned function tells whether the customer has stayed on the page ever since, before the
 * result of a request opens something. The two pages of the account tab count as different.
 */
export function watchPage(navigation: Pick<NavigationProp<ParamListBase>, 'isFocused' | 'addListener'>): () => boolean {
  const { tabIndex } = useAccountStore.getState();
  let hasLeft = false;
  const leave = () => {
    hasLeft = true;
    stopOnBlur();
    stopOnChange();
  };
  const stopOnBlur = navigation.addListener('blur', leave);
  const stopOnChange = useAccountStore.subscribe((state) => {
    if (state.tabIndex !== tabIndex) leave();
  });
  return () => !hasLeft && navigation.isFocused(); // the event comes after the next render
}
