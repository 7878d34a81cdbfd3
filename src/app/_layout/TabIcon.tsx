/*
 * Draws a tab's icon from a single path, as an outline or filled.
 */
import { Path, Svg } from '@/platform/svg';

/** Closed paths, which can be stroked or filled. Overlapping parts are holes when filled. */
const shapes = {
  star: 'M12 3.5l2.6 5.5 6 .8-4.4 4.2 1.1 6-5.3-2.9L6.7 20l1.1-6L3.4 9.8l6-.8Z',
  market: 'M3.5 13h4.5v7.5H3.5ZM9.8 8.5h4.5v12H9.8ZM16 3.5h4.5v17H16Z',
  wallet: 'M3.5 7a2.5 2.5 0 0 1 2.5-2.5h12V8h2.5v12.5H6A2.5 2.5 0 0 1 3.5 18ZM20.5 12H15.5v4.5h5Z',
  user: 'M12 3.5a4 4 0 1 0 0 8 4 4 0 0 0 0-8ZM4 20.5c.6-4 3.7-6 8-6s7.4 2 8 6Z',
};
export type TabIconName = keyof typeof shapes;

export function TabIcon({ name, filled, color }: { name: TabIconName; filled: boolean; color: string }) {
  // The 24-unit grid is shrunk to 20, so the stroke of 1.7 is about 1.4 wide. It is drawn in both
  // states, which keeps the outer size equal; "evenodd" leaves the clasp of the filled wallet
  // open.
  return (
    <Svg width={20} height={20} viewBox="0 0 24 24" aria-hidden>
      <Path
        d={shapes[name]}
        fill={filled ? color : 'none'}
        fillRule="evenodd"
        stroke={color}
        strokeWidth={1.7}
        strokeLinejoin="round"
      />
    </Svg>
  );
}
