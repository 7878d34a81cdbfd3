/** Puts scripts in front of everything else in a page, but behind its doctype, without which it would be laid out in the old way. */
export function composePage(html: string, ...scripts: (string | undefined)[]): string {
  const doctype = /^\s*<!doctype[^>]*>/i.exec(html)?.[0] ?? '';
  const elements = scripts.map((script) => (script ? `<script>${withoutEndOfScript(script)}</script>` : ''));
  return `${doctype}${elements.join('')}${html.slice(doctype.length)}`;
}

/** A text inside a script must not be taken for the end of the script. */
const withoutEndOfScript = (script: string) => script.replace(/<(?=\/script|script|!--)/gi, '\\x3C');
