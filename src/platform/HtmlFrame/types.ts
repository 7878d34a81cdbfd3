import type { Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

/** What the app can do with an open page. Calls are lost until `onLoad`. */
export interface HtmlFrameHandle {
  /** Reaches the page as a "message" event of its window. */
  postMessage(text: string): void;
  /** Runs a script in the page. Prefer `postMessage` for anything that carries a text from outside. */
  run(script: string): void;
  /** Loads the page from the start, in a fresh frame. */
  reload(): void;
}

interface FrameProps {
  ref?: Ref<HtmlFrameHandle>;
  /** Label for screen readers. */
  title: string;
  /** Fills the available space by default. */
  style?: StyleProp<ViewStyle>;
  onLoad?: () => void;
  /** The page couldn't be loaded or has crashed; only `reload` helps. Never called in a browser. */
  onError?: () => void;
}

/** A page that ships with the app. It can't navigate elsewhere, and doesn't scroll as a whole. */
export interface OwnPageProps extends FrameProps {
  html: string;
  url?: undefined;
  /** Runs before anything else in the page. A change takes effect at the next load. */
  startScript?: string;
  /** Touches on the page don't scroll the screen around it. In a browser that is always so. */
  keepsTouch?: boolean;
  /** Receives what the page says with `window.postToApp(text)`. */
  onMessage?: (text: string) => void;
}

/** A page from the web. It can't send messages to the app. */
export interface WebPageProps extends FrameProps {
  url: string;
  html?: undefined;
  /** The user agent that the page sees; ignored in a browser. */
  userAgent?: string;
  /** A browser shows a PDF only in an `iframe` without `sandbox`. */
  isPdf?: boolean;
}

export type HtmlFrameProps = OwnPageProps | WebPageProps;
