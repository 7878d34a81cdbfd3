import { StyleSheet, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { ScrollForm } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { EnquiryForm } from '@/features/options/EnquiryForm';
import { EnquiryBar } from '@/features/options/EnquiryForm/EnquiryBar';
import { InstrumentChoice } from '@/features/options/EnquiryForm/InstrumentChoice';
import { useEnquiry } from '@/features/options/EnquiryForm/useEnquiry';
import { useGlobalStore } from '@/stores/global';

/** Requests quotes for options on several underlyings at once. */
export function QuickEnquiryScreen() {
  const colors = useGlobalStore((state) => state.colors);
  const enquiry = useEnquiry();
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader isBack leftComponent="快捷询价" />
      <ScrollForm contentContainerStyle={styles.content}>
        <View style={[styles.card, { backgroundColor: colors.background }]}>
          <InstrumentChoice
            chosen={enquiry.entries.instruments}
            onChange={(instruments) => enquiry.change({ instruments })}
          />
        </View>
        <EnquiryForm enquiry={enquiry} />
      </ScrollForm>
      <EnquiryBar onPress={enquiry.submit} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { gap: 10, padding: 12 },
  card: { padding: 16, borderRadius: 8 },
});
