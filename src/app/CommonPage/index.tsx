/*
 * Frames content from the route's parameters as a page with an optional title, full-screen mode
 * and scrolling. The content is passed as an element, so the caller sets its props before
 * navigating and this page just places it.
 */
import { Suspense } from 'react';
import { StyleSheet, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { useFullScreen } from '@/components/hooks/useFullScreen';
import { ScrollForm } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { pageTopStyle } from '@/components/styles';
import { Wrapper } from '@/components/Wrapper';
import { useOwnWayBack } from '@/navigation/useOwnWayBack';
import { useRoute } from '@/navigation/useRoute';
import { useGlobalStore } from '@/stores/global';

/** Renders any content as a page, for pages without a route of their own. */
export function CommonPageScreen() {
  const { params } = useRoute<'CommonPage'>();
  const { title, content, headerRight, isFullScreen = false, gestureBackTo, useScrollView = true } = params;
  const wrapStyles = params.styles?.wrapStyles;
  const colors = useGlobalStore((state) => state.colors);
  useFullScreen(isFullScreen);
  // Without a function of the caller's, the hook gets undefined instead of a wrapper that would
  // call nothing. The wrapper calls the function without arguments.
  useOwnWayBack(gestureBackTo && (() => gestureBackTo()));

  const Frame = title || isFullScreen ? View : Wrapper; // the header leaves space for the status bar itself
  // Content that loads lazily suspends here, below the header, so the title and the back button
  // stay visible meanwhile.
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

/**
 * Short content is stretched to the height of the page; longer content scrolls.
 */
const styles = StyleSheet.create({ frame: { flex: 1 }, stretched: { flexGrow: 1 } });
