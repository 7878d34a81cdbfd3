import { normalizePdfAttachmentTagAttributes, type TagAttributes } from './pdfAttachment';
import { generateUUID } from './random';

export type TagTextItem =
  | { id: string; type: 'text'; content: string }
  | { id: string; type: 'newline' }
  | { id: string; type: 'tag'; typeName: string; attributes: TagAttributes };

/**
 * Cuts a server text such as `请阅读<a type="pdf" id="7">风险揭示书</a>` into what a screen draws.
 * Tags don't nest. A "<" that opens no complete tag ("本金<5万") is plain text.
 */
export function parseStringToSchemaJSON(text: string | null | undefined): TagTextItem[] {
  const items: TagTextItem[] = [];
  if (!text) return items;
  const tag = /<([a-z][^<>]*)>([\s\S]*?)<\//gi;
  let textStart = 0;
  for (let match = tag.exec(text); match; match = tag.exec(text)) {
    const [, opening = '', inner = ''] = match;
    const [typeName = '', ...attributeTexts] = opening.split(' ');
    addText(items, text.slice(textStart, match.index));
    const attributes = { ...readAttributes(attributeTexts), children: inner.trim() };
    items.push({
      id: generateUUID(),
      type: 'tag',
      typeName,
      attributes: normalizePdfAttachmentTagAttributes(typeName, attributes),
    });
    textStart = tag.lastIndex + `${typeName}>`.length;
    tag.lastIndex = textStart;
  }
  addText(items, text.slice(textStart));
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
