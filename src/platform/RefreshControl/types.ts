import type { ReactElement } from 'react';
import type { ScrollViewProps, ViewProps } from 'react-native';

export interface RefreshControlProps extends Pick<ViewProps, 'style'> {
  refreshing: boolean;
  onRefresh: () => void;
  /** The list can also be refreshed in another way, so a browser needs no button for it. */
  isExtra?: boolean;
  /** The scroll view, passed by the list itself. */
  children?: ReactElement<ScrollViewProps>;
}

export const REFRESH_COLOR = 'rgb(152, 151, 151)';
export const REFRESHING_TEXT = '正在加载数据...';
