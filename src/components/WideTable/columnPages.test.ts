/*
 * Checks which columns share a page at several visible widths; commas separate the pages.
 */
import { columnPages } from './columnPages';

// The first three columns need at least 268 * 0.88 = 235.84 points, so they fit together in 238
// but not in 230.
it.each([
  [400, '80 78 110 85'],
  [238, '80 78 110, 85'], // slightly narrower than their minimum width
  [230, '80 78, 110 85'],
  [50, '80, 78, 110, 85'],
])('columns in %d points: %s', (visible, pages) => {
  const columns = [80, 78, 110, 85].map((width) => ({ width }));
  expect(
    columnPages(columns, visible)
      .map((page) => page.map(({ width }) => width).join(' '))
      .join(', '),
  ).toBe(pages);
});
