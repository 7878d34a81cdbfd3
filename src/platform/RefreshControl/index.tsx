/*
 * Gives the phone's refresh indicator the shared colour and text. `isExtra` is taken out first, as
 * it only concerns the browser's button.
 */
import { RefreshControl as PhoneRefreshControl } from 'react-native';
import { REFRESH_COLOR, REFRESHING_TEXT, type RefreshControlProps } from './types';

/** Pull-to-refresh, for the `refreshControl` of any list. */
export function RefreshControl({ isExtra: _, ...props }: RefreshControlProps) {
  return (
    <PhoneRefreshControl
      colors={[REFRESH_COLOR]}
      tintColor={REFRESH_COLOR}
      title={REFRESHING_TEXT}
      titleColor={REFRESH_COLOR}
      {...props}
    />
  );
}
