import type { ReactElement } from 'react';
import type { ScrollViewProps, ViewProps } from 'react-native';

export interface RefreshControlProps extends Pick<ViewProps, 'style'> {
  refreshing: boolean;
  onRefresh: () => void;
  /** The list does the same in another way too, so a browser needs no button for it. */
  isExtra?: boolean;
  /** The scrolling view, put in by the list itself. */
  children?: ReactElement<ScrollViewProps>;
}

export const REFRESH_COLOR = 'rgb(152, 151, 151)';
export const REFRESHING_TEXT = '正在加载数据...';
