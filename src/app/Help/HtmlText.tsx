/*
 * Parses HTML into a tree and walks it with components that call each other. Blocks splits a list
 * of nodes into block elements and runs of inline content; Block lays out one element and hands
 * its children back to Blocks; Paragraph turns a run into one Text, with nested Inline parts.
 * Styles of outer elements travel down as `style`, because native views don't pass text styles on
 * to the texts inside them.
 */
import { type ChildNode, type Element, isTag, isText } from 'domhandler';
import { parseDocument } from 'htmlparser2';
import { type ReactNode, useEffect, useState } from 'react';
import { Image, StyleSheet, Text, type TextStyle, View } from 'react-native';
import { openUrl } from '@/platform/links';
import { useGlobalStore } from '@/stores/global';

/**
 * Renders the server's HTML as native texts and pictures, without a web view. So no script can run, and the colours
 * match the theme.
 */
export const HtmlText = ({ html }: { html: string }) => <Blocks nodes={parseDocument(html).children} />;

/**
 * Dropped together with all they contain. Other unknown elements still show their content.
 */
const hidden = new Set(['script', 'style', 'head', 'template', 'iframe', 'object', 'form']);
/**
 * An image counts as a block, so it gets a view of its own instead of a place within a text.
 */
const blocks = new Set(
  'address article blockquote center dd div dl dt figcaption figure footer h1 h2 h3 h4 h5 h6 header hr img li main ol p pre section table tbody td tfoot th thead tr ul'.split(
    ' ',
  ),
);

interface NodesProps {
  nodes: readonly ChildNode[];
  /** Text style inherited from the parent elements. */
  style?: TextStyle;
}

/** Renders block elements one below the other, and the inline content between them as paragraphs. */
function Blocks({ nodes, style }: NodesProps) {
  const shown: ReactNode[] = [];
  let line: ChildNode[] = [];
  const endLine = () => {
    // A run without visible text, such as the line breaks between two tags, makes no paragraph and
    // so no extra gap.
    if (line.some(hasText)) shown.push(<Paragraph key={shown.length} nodes={line} style={style} />);
    line = [];
  };
  for (const node of nodes) {
    if (!hasBlock(node)) {
      line.push(node);
      continue;
    }
    endLine();
    shown.push(<Block key={shown.length} element={node} style={style} />);
  }
  // Inline content after the last block has nothing behind it that would end its line.
  endLine();
  return <View style={styles.blocks}>{shown}</View>;
}

/**
 * Looks inside as well: a `b` around a `p` is treated as a block, since a paragraph within a Text
 * would lose its layout. The bold style still reaches the paragraph through `style`.
 */
const hasBlock = (node: ChildNode): node is Element =>
  isTag(node) && !hidden.has(node.name) && (blocks.has(node.name) || node.children.some(hasBlock));

/**
 * Spaces, non-breaking ones included, and `br` don't count as text.
 */
const hasText = (node: ChildNode): boolean =>
  isText(node) ? /[^\s\u00a0]/.test(node.data) : isTag(node) && !hidden.has(node.name) && node.children.some(hasText);

function Block({ element, style }: { element: Element; style?: TextStyle }) {
  const colors = useGlobalStore((state) => state.colors);
  const { name, children, attribs } = element;
  // The element's own style wins over the inherited one, so an `h2` within a `b` has size 18 and
  // is bold. This creates just the element; it renders only in the cases that return it.
  const content = <Blocks nodes={children} style={{ ...style, ...textStyles[name] }} />;
  switch (name) {
    case 'img':
      return <Picture uri={attribs.src ?? ''} label={attribs.alt} />;
    case 'hr':
      return <View style={[styles.rule, { backgroundColor: colors.border }]} />;
    case 'ul':
    case 'ol':
      // The filter removes the white space between the items, which would otherwise take up
      // numbers.
      return children.filter(isTag).map((item, index) => (
        <View key={index} style={styles.item}>
          <Text style={[styles.text, styles.marker, { color: colors.textTertiary }]}>
            {name === 'ol' ? `${index + 1}.` : '•'}
          </Text>
          <View style={styles.cell}>
            <Blocks nodes={item.children} style={style} />
          </View>
        </View>
      ));
    case 'blockquote':
      return <View style={[styles.quote, { borderLeftColor: colors.opacity20 }]}>{content}</View>;
    case 'tr':
      // Cells share the row's width equally. Columns line up as long as the rows have the same
      // number of cells.
      return (
        <View style={[styles.tableRow, { borderBottomColor: colors.border }]}>
          {children.filter(isTag).map((cell, index) => (
            <View key={index} style={styles.cell}>
              <Blocks nodes={cell.children} style={{ ...style, ...textStyles[cell.name] }} />
            </View>
          ))}
        </View>
      );
    default:
      return content;
  }
}

function Paragraph({ nodes, style }: NodesProps) {
  const color = useGlobalStore((state) => state.colors.textSecondary);
  // Starts at the first node with text, which skips leading spaces and `br`. There is one, because
  // `endLine` makes no paragraph without text.
  return (
    <Text selectable style={[styles.text, { color }, style]}>
      {nodes.slice(nodes.findIndex(hasText)).map((node, index) => (
        <Inline key={index} node={node} isFirst={index === 0} />
      ))}
    </Text>
  );
}

function Inline({ node, isFirst = false }: { node: ChildNode; isFirst?: boolean }): ReactNode {
  const linkColor = useGlobalStore((state) => state.colors.textLink);
  if (isText(node)) {
    // Collapses white space as a browser does, but keeps non-breaking spaces. The first text also
    // loses its leading space: a line break and a space before a word leave just the word.
    const text = node.data.replace(/[ \t\r\n]+/g, ' ');
    return isFirst ? text.trimStart() : text;
  }
  if (!isTag(node) || hidden.has(node.name)) return null;
  if (node.name === 'br') return '\n';
  const content = node.children.map((child, index) => <Inline key={index} node={child} />);
  const address = node.attribs.href ?? '';
  // Other addresses, or none, leave the content as plain text that can't be pressed.
  if (!/^https?:\/\//i.test(address)) return <Text style={textStyles[node.name]}>{content}</Text>;
  const open = () => openUrl(address).catch((error) => console.warn('A link in a text did not open:', error));
  return (
    <Text role="link" onPress={open} style={{ color: linkColor }}>
      {content}
    </Text>
  );
}

/** At most as wide as the page. Rendered once the picture's size is known, which gives the height. */
function Picture({ uri, label }: { uri: string; label?: string }) {
  const [size, setSize] = useState<{ width: number; height: number }>();
  const isAllowed = /^(https?:\/\/|data:image\/)/i.test(uri);
  useEffect(() => {
    if (!isAllowed) return;
    Image.getSize(
      uri,
      (width, height) => setSize({ width, height }),
      (error) => console.warn('A picture in a text did not load:', error),
    );
  }, [uri, isAllowed]);
  // Stays empty for an address that isn't allowed or a picture that fails to load.
  if (!size) return null;
  // The ratio sets the height when the width is limited: a picture of 600 by 300 has ratio 2, so
  // on a page 300 wide it is 150 high.
  const shape = { width: size.width, aspectRatio: size.width / size.height };
  return <Image source={{ uri }} accessibilityLabel={label} style={[styles.picture, shape]} />;
}

const bold: TextStyle = { fontWeight: '600' };
/**
 * `heading(20)` has a line height of 30. Without its own, a heading would keep the 26 of normal
 * text.
 */
const heading = (fontSize: number): TextStyle => ({ ...bold, fontSize, lineHeight: fontSize * 1.5 });
/**
 * Looked up by tag name for both blocks and inline elements. A tag without an entry gives
 * undefined, which changes nothing.
 */
const textStyles: Record<string, TextStyle | undefined> = {
  b: bold,
  strong: bold,
  th: bold,
  dt: bold,
  i: { fontStyle: 'italic' },
  em: { fontStyle: 'italic' },
  u: { textDecorationLine: 'underline' },
  s: { textDecorationLine: 'line-through' },
  del: { textDecorationLine: 'line-through' },
  h1: heading(20),
  h2: heading(18),
  h3: heading(17),
  h4: heading(16),
  h5: heading(15),
  h6: heading(15),
};

const styles = StyleSheet.create({
  blocks: { gap: 10 },
  text: { fontSize: 15, lineHeight: 26 },
  rule: { height: StyleSheet.hairlineWidth },
  item: { flexDirection: 'row', gap: 6 },
  marker: { minWidth: 16, textAlign: 'right' },
  cell: { flex: 1 },
  quote: { paddingLeft: 12, borderLeftWidth: 3 },
  tableRow: { flexDirection: 'row', gap: 12, paddingBottom: 10, borderBottomWidth: StyleSheet.hairlineWidth },
  picture: { maxWidth: '100%', borderRadius: 6 },
});
