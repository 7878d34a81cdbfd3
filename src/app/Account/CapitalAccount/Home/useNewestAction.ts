import { useNavigation } from '@react-navigation/native';
import { useRef, useState } from 'react';
import { watchPage } from '../../watchPage';

/**
 * For buttons that open pages, some after a request: a press on another button replaces the pending one. `isWanted`
 * returns false after that, and once the customer has left the page: then nothing may open any more.
 */
export function useNewestAction<Action>(open: (action: Action, isWanted: () => boolean) => unknown) {
  const navigation = useNavigation();
  const newest = useRef<{ action: Action }>(undefined);
  const [loading, setLoading] = useState<Action>();
  const press = async (action: Action) => {
    if (newest.current?.action === action) return; // a second tap while the request is pending
    const mine = { action };
    newest.current = mine;
    const isNewest = () => newest.current === mine;
    const isStillHere = watchPage(navigation);
    const opening = open(action, () => isNewest() && isStillHere());
    setLoading(opening ? action : undefined);
    try {
      await opening;
    } finally {
      if (isNewest()) {
        newest.current = undefined;
        setLoading(undefined);
      }
    }
  };
  return { press, loading };
}
