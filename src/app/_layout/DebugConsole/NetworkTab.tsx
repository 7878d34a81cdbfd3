/*
 * Renders the recorded network requests, a count of them and a switch for recording responses.
 * Requests and switch state come from the debug console store, and colours from the global store.
 * A press on a row copies a full report with build and user details, while the buttons inside it
 * copy just the request, a curl command or the response. The texts come from `copyTexts`; this
 * code picks the text and the message that go to the clipboard.
 */
import type { RefObject } from 'react';
import { Pressable, type ScrollView, StyleSheet, Text, View } from 'react-native';
import { copyToClipboard } from '@/components/copyToClipboard';
import { Toast } from '@/components/Toast';
import {
  MAX_NETWORK_REQUESTS,
  type NetworkRequestRecord,
  useDebugConsole,
} from '@/services/observability/debugConsole';
import { useGlobalStore } from '@/stores/global';
import { CheckBox } from './CheckBox';
import { buildCurlCommand, reportText, requestText, responseText } from './copyTexts';
import { RecordList } from './RecordList';
import { RecordRow } from './RecordRow';
import { statusLabel } from './statusLabel';
import { formatTimestamp } from './view';

/**
 * `list` belongs to the caller. It is handed on to the ScrollView in `RecordList`, so code outside
 * this tab can reach the scroll position.
 */
export function NetworkTab({ list }: { list: RefObject<ScrollView | null> }) {
  const requests = useDebugConsole((state) => state.networkRequests);
  const recordResponse = useDebugConsole((state) => state.recordResponse);
  const setRecordResponse = useDebugConsole((state) => state.setRecordResponse);
  const colors = useGlobalStore((state) => state.colors);
  return (
    <RecordList
      ref={list}
      items={requests}
      renderItem={(request) => <RequestRow request={request} />}
      emptyText="暂无网络请求记录"
      footer={
        <>
          <Text style={{ color: colors.textTertiary }}>
            {`共 ${requests.length} 条网络请求 MAX:${MAX_NETWORK_REQUESTS}条`}
          </Text>
          <CheckBox label="记录请求结果" checked={recordResponse} onChange={setRecordResponse} />
        </>
      }
    />
  );
}

/**
 * The row is itself pressable and contains further pressables. React Native gives a touch to the
 * innermost one, so a copy button doesn't also trigger the row's report.
 */
function RequestRow({ request }: { request: NetworkRequestRecord }) {
  const colors = useGlobalStore((state) => state.colors);
  // `duration` is compared with undefined further down, so a request that took 0 ms still shows
  // "0ms". An empty `endpoint` falls back to `url`.
  const { method, duration, timestamp, endpoint, url, response } = request;
  const status = statusLabel(request, colors);
  return (
    <RecordRow color={status.color} onPress={() => void copyToClipboard(reportText({ networkRequest: request }))}>
      <View style={styles.head}>
        <Text style={[styles.strong, { color: colors.primary }]}>{method.toUpperCase()}</Text>
        <Text style={[styles.strong, { color: status.color }]}>{status.text}</Text>
        {duration !== undefined && <Text style={[styles.small, { color: colors.textSecondary }]}>{duration}ms</Text>}
        <Text style={[styles.small, styles.time, { color: colors.textTertiary }]}>{formatTimestamp(timestamp)}</Text>
      </View>
      <Text numberOfLines={3} style={[styles.endpoint, { color: colors.text }]}>
        {endpoint || url}
      </Text>
      <View style={styles.copies}>
        <CopyButton label="复制请求" onPress={() => void copyToClipboard(requestText(request), '已复制请求到剪贴板')} />
        <CopyButton
          label="复制 cURL"
          onPress={() => void copyToClipboard(buildCurlCommand(request), '已复制curl命令到剪贴板')}
        />
        <CopyButton label="复制 Response" isFaint={!response} onPress={() => copyResponse(request)} />
      </View>
    </RecordRow>
  );
}

function copyResponse(request: NetworkRequestRecord) {
  // This check must come before `responseText`: JSON.stringify doesn't include the bytes of a
  // Blob, so the copied text would lack the data.
  if (request.response instanceof Blob) {
    Toast.fail('Blob 数据无法复制');
    return;
  }
  // Undefined for a missing or empty response, which leads to the failure toast instead of an
  // empty clipboard.
  const text = responseText(request);
  if (text) void copyToClipboard(text, '已复制返回数据到剪贴板');
  else Toast.fail('无返回数据');
}

/**
 * `isFaint` changes only the colour. The button still reacts, so a press without a response
 * reaches `copyResponse` and tells the user why nothing was copied.
 */
function CopyButton({ label, isFaint, onPress }: { label: string; isFaint?: boolean; onPress: () => void }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <Pressable accessibilityRole="button" hitSlop={6} onPress={onPress}>
      <Text style={[styles.small, { color: isFaint ? colors.textTertiary : colors.textLink }]}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  strong: { fontSize: 12, fontWeight: '600' },
  small: { fontSize: 12 },
  time: { marginLeft: 'auto' },
  endpoint: { fontSize: 13, lineHeight: 18 },
  copies: { flexDirection: 'row', gap: 20, paddingTop: 2 },
});
