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
  /** What the frame shows, for those who can't see it. */
  title: string;
  /** Fills the space there is when left out. */
  style?: StyleProp<ViewStyle>;
  onLoad?: () => void;
  /** The page couldn't be loaded, or has died since; only a `reload` helps. A browser doesn't tell. */
  onError?: () => void;
}

/** A page that ships with the app. It may not lead anywhere else, and doesn't scroll as a whole. */
export interface OwnPageProps extends FrameProps {
  html: string;
  url?: undefined;
  /** Runs before anything else in the page. A changed one counts from the next load. */
  startScript?: string;
  /** A finger on the page belongs to it alone: the screen around it doesn't begin to scroll. A browser sees to that itself. */
  keepsTouch?: boolean;
  /** Receives what the page says with `window.postToApp(text)`. */
  onMessage?: (text: string) => void;
}

/** A page from the web. It can't talk to the app. */
export interface WebPageProps extends FrameProps {
  url: string;
  html?: undefined;
  /** Which browser the page is told it runs in; a real browser always tells its own name. */
  userAgent?: string;
  /** A browser shows a PDF document only in a frame without restrictions. */
  isPdf?: boolean;
}

export type HtmlFrameProps = OwnPageProps | WebPageProps;
