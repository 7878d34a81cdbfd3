import type { ReactElement } from 'react';
import type { ScrollViewProps, ViewProps } from 'react-native';

export interface RefreshControlProps extends Pick<ViewProps, 'style'> {
  refreshing: boolean;
  onRefresh: () => void;
  /** The scrolling view, put in by the list itself. */
  children?: ReactElement<ScrollViewProps>;
}

export const REFRESH_COLOR = 'rgb(152, 151, 151)';
export const REFRESHING_TEXT = '正在加载数据...';
