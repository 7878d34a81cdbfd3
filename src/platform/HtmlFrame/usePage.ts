import { useState } from 'react';

/**
 * The content of the page that is open now. It only changes when the source does, or with a reload: whatever else went
 * into it (the start script) must not throw a running page away.
 */
export function usePage(source: string, compose: () => string) {
  const [page, setPage] = useState(() => ({ source, content: compose(), loads: 0 }));
  const renew = () => setPage({ source, content: compose(), loads: page.loads + 1 });
  if (page.source !== source) renew();
  return { content: page.content, key: page.loads, reload: renew };
}
