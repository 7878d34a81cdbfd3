/*
 * Turns one string into a single Text: parseTagText splits it into parts, of which line breaks and
 * plain parts become strings and the others become coloured links. A press on a link waits for the
 * server addresses, builds a preview URL from the tag's attributes and opens it on the web view
 * screen.
 */
import { useNavigation } from '@react-navigation/native';
import { type StyleProp, StyleSheet, Text, type TextStyle } from 'react-native';
import { goToWebViewScreen } from '@/navigation/goTo';
import { getApiUrl } from '@/services/transport/chosenServer';
import { useGlobalStore } from '@/stores/global';
import { buildPdfPreviewUrl, type TagAttributes } from '@/utils/pdfAttachment';
import { parseTagText } from '@/utils/tagText';

/** A text from the server with links to documents. */
export function TagText({ style, children }: { style?: StyleProp<TextStyle>; children: string }) {
  const colors = useGlobalStore((state) => state.colors);
  const navigation = useNavigation();
  const open = async (attributes: TagAttributes) => {
    const { docUrl } = await getApiUrl();
    // `||` instead of `??`, so that an empty title attribute also falls back to the text of the
    // link, and without that to an empty title.
    const title = attributes.title || attributes.children || '';
    goToWebViewScreen(navigation, { url: buildPdfPreviewUrl(attributes, docUrl), title });
  };
  return (
    <Text style={[styles.text, { color: colors.textSecondary }, style]}>
      {parseTagText(children).map((part, index) => {
        if (part.type === 'newline') return '\n';
        if (part.type === 'text') return part.content;
        return (
          <Text
            key={index}
            role="link"
            style={{ color: colors.textLink }}
            onPress={(event) => {
              event.stopPropagation(); // the text may be inside a pressable checkbox
              void open(part.attributes);
            }}
          >
            {part.attributes.children}
          </Text>
        );
      })}
    </Text>
  );
}

const styles = StyleSheet.create({ text: { flexShrink: 1, fontSize: 14, lineHeight: 24 } });
