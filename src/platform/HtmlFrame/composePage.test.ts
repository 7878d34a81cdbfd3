/*
 * Checks where the scripts go, that an undefined one leaves no empty element, and how script tags
 * are escaped.
 */
import { composePage } from './composePage';

it('inserts the start script unchanged, right after the doctype', () => {
  const page = composePage('<!DOCTYPE html><p>页</p>', 'bridge()', undefined, 'title = "</script><script>"');
  expect(page).toBe(
    '<!DOCTYPE html><script>bridge()</script><script>title = "\\x3C/script>\\x3Cscript>"</script><p>页</p>',
  );
});
