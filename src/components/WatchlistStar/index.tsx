/*
 * A star button that toggles one instrument in the watchlist. Whether it is filled comes from the
 * watchlist store instead of a state of its own. A press runs through usePendingAction, which
 * disables the star meanwhile, and on to setListed, whose result decides between a short toast and
 * a failure message.
 */
import { Pressable, StyleSheet } from 'react-native';
import { customAlert } from '@/components/CustomAlert';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { Icon } from '@/components/Icon';
import { tellLoadFailure } from '@/components/requests/tellFailure';
import { Toast } from '@/components/Toast';
import { useGlobalStore } from '@/stores/global';
import { setListed, useIsListed } from '@/stores/market/watchlist';

interface WatchlistStarProps {
  instrumentId: string;
  /** For lists, where the star is easily pressed instead of the row. */
  asksBeforeRemoval?: boolean;
}

/** Adds an instrument to the watchlist or removes it; the star is filled while it is there. */
export function WatchlistStar({ instrumentId, asksBeforeRemoval = false }: WatchlistStarProps) {
  const colors = useGlobalStore((state) => state.colors);
  const isListed = useIsListed(instrumentId);
  // `isListed` keeps its value from the render that was pressed, so the message after the await
  // still names the change that was asked for, even if the store has changed by then.
  const change = async () => {
    const result = await setListed(instrumentId, !isListed);
    if (result.success) Toast.info(isListed ? '取消自选成功' : '添加自选成功');
    else tellLoadFailure(result, isListed ? '取消自选失败，请重试' : '添加自选失败，请重试');
  };
  // Only a removal can ask first; adding starts at once.
  const { run, pending } = usePendingAction(() => (isListed && asksBeforeRemoval ? askToRemove(change) : change()));
  return (
    <Pressable
      role="button"
      aria-label={isListed ? '取消自选' : '添加自选'}
      disabled={pending}
      hitSlop={12}
      style={pending && styles.pending}
      onPress={run}
    >
      <Icon name="star" size={22} color={isListed ? colors.primary : colors.textTertiary} isFilled={isListed} />
    </Pressable>
  );
}

/**
 * `remove` runs only from the second button. Cancelling has no handler, so the instrument stays
 * listed.
 */
const askToRemove = (remove: () => unknown) =>
  customAlert({
    content: '确定从自选中删除？',
    buttons: [
      { text: '取消', style: 'cancel' },
      { text: '删除', style: 'destructive', onPress: remove },
    ],
  });

const styles = StyleSheet.create({ pending: { opacity: 0.45 } });
