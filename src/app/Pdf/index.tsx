/*
 * Shows a PDF from the route's `pdfUrl` in a frame, or an empty state without one. The URL is the
 * document's key, so another URL mounts a new `Document` whose loading state starts afresh.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { Empty } from '@/components/Empty';
import { Loading } from '@/components/Loading';
import { useRoute } from '@/navigation/useRoute';
import { HtmlFrame } from '@/platform/HtmlFrame';
import { useGlobalStore } from '@/stores/global';

export function PdfScreen() {
  const { pdfUrl, name = '' } = useRoute<'Pdf'>().params;
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader isBack leftComponent={name} />
      {pdfUrl ? <Document key={pdfUrl} url={pdfUrl} name={name} /> : <Empty description="暂无文档" />}
    </View>
  );
}

function Document({ url, name }: { url: string; name: string }) {
  const [isLoading, setLoading] = useState(true);
  // Used for success and failure alike, so the indicator doesn't keep turning over a document that
  // failed to load.
  const ended = () => setLoading(false);
  return (
    <View style={styles.page}>
      <HtmlFrame url={url} title={name} isPdf onLoad={ended} onError={ended} />
      {isLoading && (
        <View style={[StyleSheet.absoluteFill, styles.waiting]}>
          <Loading size="large" />
        </View>
      )}
    </View>
  );
}

/**
 * The waiting layer covers the frame, and `pointerEvents: 'none'` lets touches through to it.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  waiting: { alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
});
