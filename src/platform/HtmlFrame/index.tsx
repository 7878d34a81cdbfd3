import { useImperativeHandle, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { WebView } from 'react-native-webview';
import { composePage } from './composePage';
import type { HtmlFrameProps, OwnPageProps, WebPageProps } from './types';
import { usePage } from './usePage';

export type { HtmlFrameHandle, HtmlFrameProps } from './types';

const BRIDGE = 'window.postToApp = (text) => window.ReactNativeWebView.postMessage(text);';

/** A web page inside the app: one of the app's own (`html`), or one from the web (`url`). */
export function HtmlFrame(props: HtmlFrameProps) {
  const { ref, title, style = styles.fill, onLoad, onError } = props;
  const webView = useRef<WebView>(null);
  const { content, key, reload } = usePage(props.html ?? props.url, () =>
    props.html === undefined ? props.url : composePage(props.html, BRIDGE, props.startScript),
  );

  useImperativeHandle(ref, () => {
    const run = (script: string) => webView.current?.injectJavaScript(`${script};true;`);
    const postMessage = (text: string) =>
      run(`window.dispatchEvent(new MessageEvent('message', { data: ${JSON.stringify(text)} }))`);
    return { run, postMessage, reload };
  });

  return (
    <View style={style} accessibilityLabel={title}>
      <WebView
        key={key}
        ref={webView}
        style={styles.transparent}
        onLoad={onLoad}
        onError={(event) => {
          event.preventDefault(); // otherwise the library shows an English error page
          onError?.();
        }}
        onRenderProcessGone={onError}
        onContentProcessDidTerminate={onError}
        {...(props.html === undefined ? webPage(content, props) : ownPage(content, props))}
      />
    </View>
  );
}

const ownPage = (html: string, { onMessage, keepsTouch = false }: OwnPageProps) => ({
  source: { html },
  nestedScrollEnabled: keepsTouch,
  onMessage: (event: { nativeEvent: { data: string } }) => onMessage?.(event.nativeEvent.data),
  onShouldStartLoadWithRequest: ({ url }: { url: string }) => url === 'about:blank',
  scrollEnabled: false,
  bounces: false,
  overScrollMode: 'never' as const,
  textZoom: 100, // the page has a fixed layout, which the phone's text size would break
});

const webPage = (uri: string, { userAgent }: WebPageProps) => ({
  source: { uri },
  userAgent,
  mixedContentMode: 'compatibility' as const, // an https page may load images over http, but no scripts
});

const styles = StyleSheet.create({
  fill: { flex: 1 },
  transparent: { backgroundColor: 'transparent' },
});
