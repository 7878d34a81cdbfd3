import { useState } from 'react';

/**
 * The content of the page. It changes only with the source or at a reload: a changed start script must not reload a
 * running page.
 */
export function usePage(source: string, compose: () => string) {
  const [page, setPage] = useState(() => ({ source, content: compose(), loads: 0 }));
  const renew = () => setPage({ source, content: compose(), loads: page.loads + 1 });
  if (page.source !== source) renew();
  return { content: page.content, key: page.loads, reload: renew };
}
