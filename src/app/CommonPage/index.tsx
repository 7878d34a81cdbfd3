import { type RouteProp, useRoute } from '@react-navigation/native';
import { type ReactNode, Suspense } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useOwnWayBack } from '@/app/shared/useOwnWayBack';
import { CustomHeader } from '@/components/CustomHeader';
import { ScrollForm } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { pageTopStyle } from '@/components/styles';
import { Wrapper } from '@/components/Wrapper';
import { useGlobalStore } from '@/stores/global';
import { useFullScreen } from './useFullScreen';

/** Elements and functions: the app's pages are neither stored nor linked to, so nothing has to put these into a text. */
export interface CommonPageParams {
  /** Without a title the page has no header. */
  title?: ReactNode;
  content?: ReactNode;
  headerRight?: ReactNode;
  /** In landscape and without the status bar. */
  isFullScreen?: boolean;
  /** Runs in place of every way back: header, back key and swipe. */
  gestureBackTo?: () => void;
  /** Off for content that scrolls by itself. */
  useScrollView?: boolean;
  styles?: { wrapStyles?: StyleProp<ViewStyle> };
}

/** Shows any content as a page, for pages without a route of their own. */
export function CommonPageScreen() {
  const { params = {} } = useRoute<RouteProp<{ CommonPage: CommonPageParams | undefined }, 'CommonPage'>>();
  const { title, content, headerRight, isFullScreen = false, gestureBackTo, useScrollView = true } = params;
  const wrapStyles = params.styles?.wrapStyles;
  const colors = useGlobalStore((state) => state.colors);
  useFullScreen(isFullScreen);
  useOwnWayBack(gestureBackTo && (() => gestureBackTo()));

  const Frame = title || isFullScreen ? View : Wrapper; // the header keeps clear of the status bar itself
  const page = <Suspense>{content}</Suspense>;
  return (
    <Frame style={[styles.frame, { backgroundColor: colors.secondBackground }, wrapStyles]}>
      {title ? <CustomHeader isBack leftComponent={title} rightComponent={headerRight} /> : null}
      {useScrollView ? (
        <ScrollForm style={[pageTopStyle(), wrapStyles]} contentContainerStyle={styles.stretched}>
          {page}
        </ScrollForm>
      ) : (
        page
      )}
    </Frame>
  );
}

const styles = StyleSheet.create({ frame: { flex: 1 }, stretched: { flexGrow: 1 } });
