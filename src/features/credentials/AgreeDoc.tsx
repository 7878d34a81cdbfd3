/*
 * Renders the sentence with which a user accepts the service agreement and the privacy policy,
 * each title being a link to its document. The tick belongs to the parent, which passes it in and
 * is told of each press. Without a change handler the same words appear as plain text, and the
 * links work in both cases.
 */
import { useNavigation } from '@react-navigation/native';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Tick } from '@/components/Tick';
import { goToWebViewScreen } from '@/navigation/goTo';
import { getApiUrl } from '@/services/transport/chosenServer';
import { useGlobalStore } from '@/stores/global';

interface AgreeDocProps {
  hasAgreeDoc?: boolean;
  /** Without it there is no checkbox. */
  onChange?: (hasAgreeDoc: boolean) => void;
  /** Locks the checkbox. The documents can still be opened. */
  disabled?: boolean;
  /** Called before a document opens, for example to close a dialog that would cover it. */
  onOpen?: () => void;
}

/**
 * The name goes into the address unescaped and is also the React key, so it must be unique and fit
 * for a query string. The checkbox label below spells out both titles by hand and has to change
 * with this list. A separator follows each entry but the last: with two entries, after index 0
 * alone.
 */
const documents = [
  { title: '服务协议', name: 'serviceAgreement' },
  { title: '隐私政策', name: 'privacyPolicy' },
];

/** The documents that the user has to accept, with a checkbox. */
export function AgreeDoc({ hasAgreeDoc = false, onChange, disabled = false, onOpen }: AgreeDocProps) {
  const colors = useGlobalStore((state) => state.colors);
  const navigation = useNavigation();
  // Calls onOpen before waiting for the server's address, so a covering dialog can close without
  // that delay. The address is asked for at each press, not kept from an earlier one.
  const open = async ({ title, name }: (typeof documents)[number]) => {
    onOpen?.();
    const { docUrl } = await getApiUrl();
    goToWebViewScreen(navigation, { url: `${docUrl}/pdf.html?name=${name}`, title });
  };
  // Computed once up here because hooks can't be called inside the branches and the loop that use
  // this style.
  const plain = [styles.text, { color: useQuietColor() }];
  return (
    <View style={[styles.row, styles.wrapping]}>
      {onChange ? (
        <Pressable
          accessibilityRole="checkbox"
          accessibilityLabel="阅读并同意服务协议和隐私政策"
          accessibilityState={{ checked: hasAgreeDoc, disabled }}
          aria-checked={hasAgreeDoc}
          disabled={disabled}
          hitSlop={{ top: 10, bottom: 10, left: 10 }}
          onPress={() => onChange(!hasAgreeDoc)}
          style={styles.tickArea}
        >
          <Tick shape="round" isSet={hasAgreeDoc} />
          <Text style={plain}>阅读并同意</Text>
        </Pressable>
      ) : (
        <Text style={plain}>阅读并同意</Text>
      )}
      {documents.map((document, index) => (
        <View key={document.name} style={styles.row}>
          <Pressable accessibilityRole="link" hitSlop={{ top: 10, bottom: 10 }} onPress={() => void open(document)}>
            <Text style={[styles.text, { color: colors.textLink }]}>《{document.title}》</Text>
          </Pressable>
          {index < documents.length - 1 && <Text style={plain}>、</Text>}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  wrapping: { flexWrap: 'wrap' },
  tickArea: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  text: { fontSize: 13, lineHeight: 20 },
});
