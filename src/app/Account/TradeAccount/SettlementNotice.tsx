/*
 * Loads the server's settlement notice and shows it as a strip that can be closed. The hook owns
 * the text and the one request that fills it; the component draws what it is given and reports
 * whether it is visible. An empty text means that there is no notice.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { closeSettlementInfoApi, getSettlementInfoApi } from '@/services/http/api/system';
import { latestOnly } from '@/services/http/latestOnly';
import { useGlobalStore } from '@/stores/global';

/**
 * The server's notice about the settlement of trade accounts. After closing, the next load shows it again if it still
 * applies.
 */
export function useSettlementNotice() {
  // The state initializer runs once, so all renders share one wrapper. With a new one for each
  // render, close couldn't abort a request started earlier.
  const [request] = useState(() =>
    latestOnly((_: undefined, options) => getSettlementInfoApi({ ...options, isQuiet: true })),
  );
  const [text, setText] = useState('');
  const load = async () => {
    const result = await request(undefined);
    // The text changes only with a usable answer. An empty answer or one without the field clears
    // the notice, whereas a failed or dropped request, such as a 503, keeps the one shown.
    if (result?.data || result?.isEmpty) setText(result.data?.TRS_SETTLEMENT_ALERT ?? '');
  };
  const close = () => {
    // Aborts before clearing, or a response still on its way would bring the notice back just
    // after the customer closed it.
    request.abort();
    setText('');
    // Not awaited: the notice disappears at once, whatever the server answers.
    void closeSettlementInfoApi({ isQuiet: true });
  };
  return { text, load, close };
}

interface SettlementNoticeProps {
  text: string;
  close: () => void;
  /** Called at first, and whenever the notice appears or disappears. */
  onVisibleChange?: (isVisible: boolean) => void;
}

export function SettlementNotice({ text, close, onVisibleChange }: SettlementNoticeProps) {
  // Needs to be a six-digit hex colour, because the background appends 1a to it as the alpha
  // value, which is 26 of 255 or about 10%.
  const primary = useGlobalStore((state) => state.colors.primary);
  const color = useQuietColor();
  // Calls the latest callback without being a dependency of the effect, so a parent that passes a
  // new function at each render doesn't cause another report.
  const tell = useEffectEvent((isVisible: boolean) => onVisibleChange?.(isVisible));
  useEffect(() => tell(text !== ''), [text]);
  // Has to stay below the hooks: they must run at each render, and the effect must also report
  // that the notice has gone.
  if (!text) return null;
  return (
    <View role="status" style={[styles.notice, { backgroundColor: `${primary}1a` }]}>
      <Text style={[styles.text, { color }]}>{text}</Text>
      <Pressable accessibilityRole="button" accessibilityLabel="关闭结算提示" hitSlop={10} onPress={close}>
        <Icon name="close" size={14} color={color} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 28,
    paddingHorizontal: 12,
    paddingVertical: 5,
    borderRadius: 14,
  },
  text: { flex: 1, fontSize: 12, lineHeight: 18 },
});
