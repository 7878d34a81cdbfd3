/**
 * Inserts scripts before everything else in a page except its doctype, without which the browser would use quirks mode.
 */
export function composePage(html: string, ...scripts: (string | undefined)[]): string {
  const doctype = /^\s*<!doctype[^>]*>/i.exec(html)?.[0] ?? '';
  const elements = scripts.map((script) => (script ? `<script>${withoutEndOfScript(script)}</script>` : ''));
  return `${doctype}${elements.join('')}${html.slice(doctype.length)}`;
}

/** Escapes script tags in the script's own strings, which would otherwise end the element. */
const withoutEndOfScript = (script: string) => script.replace(/<(?=\/script|script|!--)/gi, '\\x3C');
