/**
 * The icons of the account pages: `body` has the main colour and `accent` the second one. Where shapes of a path
 * overlap, the inner one is a hole. The `...Line` shapes are strokes with round ends.
 */
interface Drawing {
  /** Width and height of the view box; 36 × 36 by default. */
  grid?: readonly [width: number, height: number];
  /**
   * Filled. The holes depend on the even-odd rule: in `bankCards` the card and the stripe inside
   * it both run clockwise, so the non-zero rule would fill the stripe too.
   */
  body?: string;
  /**
   * Used instead of `body`, not together with it, in the entries below. The coordinates are the
   * middle of the stroke, so half its width lies outside them and needs room before the edge of
   * the grid.
   */
  bodyLine?: string;
  /**
   * Left out by icons with a single colour, such as `info` and `expand`.
   */
  accent?: string;
  /**
   * May consist of open pieces: in `termination` a circle around 26, 26 is followed by a bar from
   * x 23 to 29 at y 26, which is its middle.
   */
  accentLine?: string;
}

/** The yuan sign on coins and tickets, centred. */
export const YEN =
  'M14 13h2.3L18 16.1 19.7 13H22l-2.4 4.2h2v1.6H19V20h2.6v1.6H19v1.9h-2v-1.9h-2.6V20H17v-1.2h-2.6v-1.6h2Z';
/**
 * Spans x 6 to 30 and y 12 to 31. The path is closed, so another one can be appended to the
 * string: the arrows of `deposit` and `withdraw` start with their own `M`, lie inside the bag and
 * so become holes. Both arrows reach from y 16 to 27.5, one pointing down and the other up.
 */
const MONEY_BAG = 'M18 12c7 0 12 7 12 15a4 4 0 0 1-4 4H10a4 4 0 0 1-4-4c0-8 5-15 12-15Z';
/**
 * Ends at y 10, two units above the bag, so that a gap separates the two colours.
 */
const BAG_NECK = 'M11.5 5h13l-3 5h-7Z';

/** Leaves space for a sign in the lower right corner. */
const SHEET = 'M29 14V7a3 3 0 0 0-3-3H9a3 3 0 0 0-3 3v21a3 3 0 0 0 3 3h6M11.5 11.5h12M11.5 18h6';
/**
 * The box covers x 6 to 30 and y 15 to 32, with the open shackle above it up to y 4.5. What the
 * password icons draw as their accent has to fit inside the box.
 */
const PADLOCK =
  'M8.5 15h19a2.5 2.5 0 0 1 2.5 2.5v12a2.5 2.5 0 0 1-2.5 2.5h-19A2.5 2.5 0 0 1 6 29.5v-12A2.5 2.5 0 0 1 8.5 15M11.5 15v-4a6.5 6.5 0 0 1 13 0v4';

/**
 * An area is filled where an odd number of shapes overlap. In `exchange` the yuan sign is the
 * second shape, on the disc, and becomes a hole. In `credit` it is the third, after the frame and
 * its inner edge, and is filled again. The sign reaches from y 13 to 23.5, so its middle is at
 * 18.25; that is why the disc of `exchange` is centred there and not at 18.
 */
export const accountIcons = {
  // functions of the accounts
  openAccount: {
    body: 'M9 5h16a2 2 0 0 1 2 2v11h-5v5h-5v8H9a2 2 0 0 1-2-2V7a2 2 0 0 1 2-2ZM11 11h12v2.5H11ZM11 16.5h8V19h-8Z',
    accent: 'M23 21h3v3.5h3.5v3H26V31h-3v-3.5h-3.5v-3H23Z',
  },
  deposit: { body: `${MONEY_BAG}M16.6 16h2.8v6H23l-5 5.5-5-5.5h3.6Z`, accent: BAG_NECK },
  withdraw: { body: `${MONEY_BAG}M16.6 27.5h2.8v-6H23L18 16l-5 5.5h3.6Z`, accent: BAG_NECK },
  bankCards: {
    body: 'M6 12h24a2 2 0 0 1 2 2v14a2 2 0 0 1-2 2H6a2 2 0 0 1-2-2V14a2 2 0 0 1 2-2ZM7 16.5h22v3H7Z',
    accent: 'M7 9.5l19-5a2 2 0 0 1 2.4 1.4l1 3.6Z',
  },
  exchange: {
    body: `M18 9.25a9 9 0 1 0 0 18 9 9 0 0 0 0-18Z${YEN}`,
    accentLine: 'M18 5A13.2 13.2 0 0 0 5.4 22.2l-3-2.6M18 31.5A13.2 13.2 0 0 0 30.6 14.3l3 2.6',
  },
  transfer: {
    body: 'M12.5 11.5h11a1 1 0 0 1 1 1v11a1 1 0 0 1-1 1h-11a1 1 0 0 1-1-1v-11a1 1 0 0 1 1-1ZM18 13.7 13.7 18l4.3 4.3 4.3-4.3Z',
    accentLine: 'M27 6H9.5a3 3 0 0 0-3 3v13l-3.5-3.5M9 30h17.5a3 3 0 0 0 3-3V14l3.5 3.5',
  },
  fundsHistory: {
    body: 'M9 4h18a2 2 0 0 1 2 2v19q-2.75 4-5.5 0-2.75 4-5.5 0-2.75 4-5.5 0-2.75 4-5.5 0V6a2 2 0 0 1 2-2ZM12 10h12v2.5H12ZM12 16h8v2.5h-8Z',
    accentLine: 'M29 30q-2.75 4-5.5 0-2.75 4-5.5 0-2.75 4-5.5 0-2.75 4-5.5 0',
  },
  riskAssessment: {
    body: 'M18 3l10.4 6v12L18 27 7.6 21V9ZM12 15h2.5v5H12ZM16.75 12h2.5v8h-2.5ZM21.5 9H24v11h-2.5Z',
    accentLine: 'M7.6 26 18 32l10.4-6',
  },
  quickTrade: {
    body: 'M8 14h20v12H8ZM19.5 15 14 20.7h3.4L16.5 25l5.5-5.9h-3.4ZM7 28.5h22a1.5 1.5 0 0 1 0 3H7a1.5 1.5 0 0 1 0-3Z',
    accent: 'M18 4l13 7.5H5Z',
  },
  tradeHistory: {
    body: 'M9 7h18a2 2 0 0 1 2 2v20a2 2 0 0 1-2 2H9a2 2 0 0 1-2-2V9a2 2 0 0 1 2-2ZM12 14h12v2.5H12ZM12 20h7v2.5h-7Z',
    accent: 'M14.5 3.5h7a1 1 0 0 1 1 1V7h-9V4.5a1 1 0 0 1 1-1Z',
  },
  instrumentLimit: {
    body: `M7 9h22a2 2 0 0 1 2 2v4.75a2.5 2.5 0 0 0 0 5V25.5a2 2 0 0 1-2 2H7a2 2 0 0 1-2-2v-4.75a2.5 2.5 0 0 0 0-5V11a2 2 0 0 1 2-2Z${YEN}`,
    accent: 'M5 30h26v2.5H5Z',
  },
  contracts: {
    body: 'M11 5h16a2 2 0 0 1 2 2v24l-9-3.5-9 3.5ZM14.5 11h11v2.5h-11ZM14.5 17H21v2.5h-6.5Z',
    accent: 'M8 5h1v26H6V7a2 2 0 0 1 2-2Z',
  },
  more: {
    body: 'M8 16h7a2 2 0 0 1 2 2v10a2 2 0 0 1-2 2H8a2 2 0 0 1-2-2V18a2 2 0 0 1 2-2ZM21 6h7a2 2 0 0 1 2 2v10a2 2 0 0 1-2 2h-7a2 2 0 0 1-2-2V8a2 2 0 0 1 2-2Z',
    accent:
      'M8 6h7a2 2 0 0 1 2 2v4a2 2 0 0 1-2 2H8a2 2 0 0 1-2-2V8a2 2 0 0 1 2-2ZM21 22h7a2 2 0 0 1 2 2v4a2 2 0 0 1-2 2h-7a2 2 0 0 1-2-2v-4a2 2 0 0 1 2-2Z',
  },
  logOut: {
    body: 'M6 8l15-4v28L6 28ZM8.5 16.5h4V13l5.5 5-5.5 5v-3.5h-4Z',
    accent: 'M23 6h5a2 2 0 0 1 2 2v20a2 2 0 0 1-2 2h-5v-3h4V9h-4Z',
  },
  quickEnquiry: {
    body: 'M7 5h16a2 2 0 0 1 2 2v13a2 2 0 0 1-2 2H11l-6 5V7a2 2 0 0 1 2-2ZM16.5 8.5 11 14.2h3.4l-.9 4.3 5.5-5.9h-3.4Z',
    accent: 'M28 11h1a2 2 0 0 1 2 2v18l-6-4H14v-2.5h14Z',
  },
  positions: {
    body: 'M7 11h22v18a2 2 0 0 1-2 2H9a2 2 0 0 1-2-2ZM12 16h12v2.5H12ZM12 22h7v2.5h-7Z',
    accent: 'M9 4h18a2 2 0 0 1 2 2v2H7V6a2 2 0 0 1 2-2Z',
  },
  orders: {
    body: 'M9 6h2.5v4.5h13V6H27a2 2 0 0 1 2 2v21a2 2 0 0 1-2 2H9a2 2 0 0 1-2-2V8a2 2 0 0 1 2-2ZM12 15h12v2.5H12ZM12 21h7v2.5h-7Z',
    accent: 'M14.5 4h7a1 1 0 0 1 1 1v3.5h-9V5a1 1 0 0 1 1-1Z',
  },

  // the menu of a trade account
  renewal: {
    bodyLine: SHEET,
    accent: 'M26 19a7 7 0 1 0 0 14 7 7 0 0 0 0-14ZM25 22h2.2v3.4H30v2.2h-5Z',
  },
  records: { bodyLine: SHEET, accentLine: 'M25 20a5 5 0 1 0 0 10 5 5 0 0 0 0-10M28.8 28.8 32.5 32.5' },
  modify: { bodyLine: SHEET, accent: 'M30 19l3.5 3.5L24 32l-4.5 1 1-4.5Z' },
  credit: { body: `M4 8h28v22H4ZM6.4 10.4v17.2h23.2V10.4Z${YEN}`, accent: 'M4 3h28v2.8H4Z' },
  termination: { bodyLine: SHEET, accentLine: 'M26 19.5a6.5 6.5 0 1 0 0 13 6.5 6.5 0 0 0 0-13M23 26h6' },
  loginPassword: { bodyLine: PADLOCK, accent: 'M18 19a2.5 2.5 0 0 1 1.3 4.6V28h-2.6v-4.4A2.5 2.5 0 0 1 18 19Z' },
  tradePassword: { bodyLine: PADLOCK, accentLine: 'M12.5 21.5h11l-3-2.5M23.5 26h-11l3 2.5' },
  leaveAccount: { bodyLine: SHEET, accentLine: 'M20 26h12.5M28.5 22l4 4-4 4' },

  // icons beside texts
  info: {
    body: 'M18 3a15 15 0 1 0 0 30 15 15 0 0 0 0-30ZM18 5.6a12.4 12.4 0 1 1 0 24.8 12.4 12.4 0 0 1 0-24.8ZM16.5 10.5h3v10h-3ZM16.5 23h3v3h-3Z',
  },
  otherCurrency: {
    grid: [16, 16],
    body: 'M2 7h12l-4-4v1.7l1.1 1.1H2ZM14 9H2l4 4v-1.7l-1.1-1.1H14Z',
  },
  otherAccount: {
    grid: [16, 16],
    bodyLine: 'M14 6H2.5L6 2.5M2 10h11.5L10 13.5',
  },
  expand: { grid: [15, 9], body: 'M7.5 0 15 7.5 13.5 9l-6-6-6 6L0 7.5Z' },
  amountHidden: {
    grid: [16, 16],
    bodyLine: 'M1 8c2-3.5 4.3-5 7-5s5 1.5 7 5c-2 3.5-4.3 5-7 5S3 11.5 1 8M13 2.5l-10 11',
  },
  amountShown: {
    grid: [16, 16],
    bodyLine:
      'M1 8c2-3.5 4.3-5 7-5s5 1.5 7 5c-2 3.5-4.3 5-7 5S3 11.5 1 8M8 5.8a2.2 2.2 0 1 0 0 4.4 2.2 2.2 0 0 0 0-4.4',
  },
  /** Usually a white disc, with a person in the second colour. */
  accountHolder: {
    grid: [16, 16],
    body: 'M8 0a8 8 0 1 0 0 16A8 8 0 0 0 8 0Z',
    accent: 'M8 3.2a2.3 2.3 0 1 0 0 4.6 2.3 2.3 0 0 0 0-4.6ZM4 12.2a3.4 3.4 0 0 1 3.4-3.4h1.2a3.4 3.4 0 0 1 3.4 3.4Z',
  },
} as const satisfies Record<string, Drawing>;

/**
 * Taken from the keys, so a misspelt icon in a table of buttons doesn't compile, and renaming a
 * key shows each typed use that must follow.
 */
export type AccountIconName = keyof typeof accountIcons;

/**
 * Widens the entry to `Drawing`. On the literal types, reading `grid` or `accent` wouldn't
 * compile, because some entries lack them. The default grid isn't filled in here: for most icons
 * `grid` is undefined, and the caller has to apply 36 × 36.
 */
export const drawingOf = (name: AccountIconName): Drawing => accountIcons[name];
