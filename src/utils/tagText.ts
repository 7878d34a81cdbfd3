import { normalizePdfAttachmentTagAttributes, type TagAttributes } from './pdfAttachment';
import { generateUUID } from './random';

export type TagTextItem =
  | { id: string; type: 'text'; content: string }
  | { id: string; type: 'newline' }
  | { id: string; type: 'tag'; typeName: string; attributes: TagAttributes };

/**
 * Parses a server text such as `请阅读<a type="pdf" id="7">风险揭示书</a>` into the items that a screen renders. Tags can't be
 * nested. A tag without a closing tag and any other "<" ("本金<5万") are plain text, but `<br>` breaks the line.
 */
export function parseTagText(text: string | null | undefined): TagTextItem[] {
  const items: TagTextItem[] = [];
  if (!text) return items;
  const lines = text.replace(/<br\s*\/?>/gi, '\n');
  let textStart = 0;
  for (const match of lines.matchAll(/<([a-z][^\s<>]*)([^<>]*)>([\s\S]*?)<\/\1>/gi)) {
    const [whole, typeName = '', attributeText = '', inner = ''] = match;
    addText(items, lines.slice(textStart, match.index));
    const attributes = { ...readAttributes(attributeText.split(' ')), children: inner.trim() };
    items.push({
      id: generateUUID(),
      type: 'tag',
      typeName,
      attributes: normalizePdfAttachmentTagAttributes(typeName, attributes),
    });
    textStart = match.index + whole.length;
  }
  addText(items, lines.slice(textStart));
  if (items[0]?.type === 'newline') items.shift();
  if (items.at(-1)?.type === 'newline') items.pop();
  return items;
}

function readAttributes(texts: string[]): TagAttributes {
  const pairs = texts.map((text) => text.split('=')).filter((parts) => parts.length === 2);
  return Object.fromEntries(pairs.map(([name = '', value = '']) => [name, value.replace(/["']/g, '')]));
}

function addText(items: TagTextItem[], text: string) {
  for (const piece of text.replace(/\r\n?/g, '\n').split(/(\n+)/)) {
    if (piece.startsWith('\n')) {
      if (items.at(-1)?.type !== 'newline') items.push({ id: generateUUID(), type: 'newline' });
    } else if (/[^ \t]/.test(piece)) {
      items.push({ id: generateUUID(), type: 'text', content: piece });
    }
  }
}
