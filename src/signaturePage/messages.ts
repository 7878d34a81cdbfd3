/** What the app says to the page. */
export type MessageToPad = 'clear' | 'read';

/** The page's answer to "read" while nothing is drawn; else it is the picture as the data URL of a PNG. */
export const EMPTY_PAD = 'empty';
