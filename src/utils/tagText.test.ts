/*
 * Checks how a server text is cut into texts, line breaks and tags, and which query a PDF link's
 * attributes lead to.
 */
import { buildPdfPreviewUrl } from './pdfAttachment';
import { parseTagText } from './tagText';

/** The items in short: texts as they are, "|" for a line break, [name, attributes] for a tag. */
const parse = (text: string | null) =>
  parseTagText(text).map((item) => {
    // Ids are left out, since they differ from run to run.
    if (item.type === 'text') return item.content;
    return item.type === 'newline' ? '|' : [item.typeName, item.attributes];
  });

// Attributes are split at spaces, so a quoted title keeps only its first word. Breaks at either
// end vanish, and those with only blanks between them merge into one.
it.each([
  [null, []],
  [' \t ', []],
  ['\n\n一\r\n\n\r二 \n', ['一', '|', '二 ']],
  ['一\n<b>二</b>\n \n三', ['一', '|', ['b', { children: '二' }], '|', '三']],
  [
    '请阅读<a type="pdf" id=\'7\' title="风险 揭示">  揭示书 </a>。',
    ['请阅读', ['a', { type: 'pdf', id: '7', title: '风险', children: '揭示书' }], '。'],
  ],
  ['本金<5万，见<a id="1">说明</a>', ['本金<5万，见', ['a', { id: '1', children: '说明' }]]],
  ['阅读<br><a id="1">协议</a>，并<hr>签署', ['阅读', '|', ['a', { id: '1', children: '协议' }], '，并<hr>签署']],
  ['a <b', ['a <b']],
  ['未完<a id="1">说明', ['未完<a id="1">说明']],
])('%j is cut into its items', (text, items) => {
  expect(parse(text)).toEqual(items);
});

// A blank id gives way to the name, and empty tag text to the title.
it.each([
  [{ id: ' 7 ', name: 'x', children: '协议&说明' }, 'id=7&title=%E5%8D%8F%E8%AE%AE%26%E8%AF%B4%E6%98%8E'],
  [{ id: ' ', name: 'a b.pdf', title: 'T', children: '' }, 'name=a%20b.pdf&title=T'],
  [{}, 'title='],
])('a PDF link with %j opens "/pdf.html?%s"', (attributes, query) => {
  expect(buildPdfPreviewUrl(attributes, 'https://doc')).toBe(`https://doc/pdf.html?${query}`);
});
