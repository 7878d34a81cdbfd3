import { useEffectEvent, useImperativeHandle, useLayoutEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { composePage } from './composePage';
import type { HtmlFrameProps } from './types';
import { usePage } from './usePage';

export type { HtmlFrameHandle, HtmlFrameProps } from './types';

/** Accepts messages from the app only. Those that run a script are hidden from the page's own listeners. */
const BRIDGE = `
window.postToApp = (text) => parent.postMessage(text, '*');
window.addEventListener('message', (event) => {
  const script = event.source === parent && event.data?.run;
  if (event.source !== parent || script) event.stopImmediatePropagation();
  if (script) (0, eval)(script);
});`;

export function HtmlFrame(props: HtmlFrameProps) {
  const { ref, title, style = styles.fill, onLoad } = props;
  const frame = useRef<HTMLIFrameElement>(null);
  const { content, key, reload } = usePage(props.html ?? props.url, () =>
    props.html === undefined ? props.url : composePage(props.html, BRIDGE, props.startScript),
  );

  const onWindowMessage = useEffectEvent(({ source, data }: MessageEvent) => {
    const isOwn = source !== null && source === frame.current?.contentWindow;
    if (isOwn && typeof data === 'string' && props.html !== undefined) props.onMessage?.(data);
  });
  // A layout effect, so that it listens before the page loads and sends its first message.
  useLayoutEffect(() => {
    const listener = (event: MessageEvent) => onWindowMessage(event);
    window.addEventListener('message', listener);
    return () => window.removeEventListener('message', listener);
  }, []);

  useImperativeHandle(ref, () => {
    const post = (message: unknown) => frame.current?.contentWindow?.postMessage(message, '*');
    return { run: (script) => post({ run: script }), postMessage: post, reload };
  });

  // Without "allow-same-origin" the app's own page can't access the app's storage and document. A page from the web
  // needs it to reach its own server; it has another origin and can't access them anyway.
  const source =
    props.html === undefined
      ? { src: content, sandbox: props.isPdf ? undefined : 'allow-scripts allow-same-origin allow-forms allow-popups' }
      : { srcDoc: content, sandbox: 'allow-scripts' };
  return (
    <View style={style}>
      <iframe key={key} ref={frame} title={title} onLoad={onLoad} style={{ border: 0, flex: 1 }} {...source} />
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
