/*
 * Shows a title, up to three centred lines of text, a picture and the caller's buttons on a sheet
 * that can be pulled to refresh. The texts come from the server's configuration in the app store,
 * with built-in ones for a missing title or first line. The caller decides what a refresh does and
 * which buttons there are.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { PullToRefresh } from '@/components/PullToRefresh';
import { pageTopStyle } from '@/components/styles';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { AccountPicture } from './AccountPicture';

/**
 * The common start of the keys under which the server's tips hold this page's title and lines.
 */
const TEXTS = 'capital.create.request';

interface AccountIntroProps {
  /** Replaces the server's title for new customers. */
  title?: string;
  /** Shows only the first line of the server's texts. */
  isShort?: boolean;
  onRefresh: () => unknown;
  /** The buttons at the bottom. */
  children: ReactNode;
}

/** The page for customers without an account of this kind, or whose account isn't ready. */
export function AccountIntro({ title, isShort = false, onRefresh, children }: AccountIntroProps) {
  const backgroundColor = useGlobalStore((state) => state.colors.background);
  const color = useGlobalStore((state) => state.colors.text);
  const quietColor = useQuietColor();
  const tips = useAppStore((state) => state.systemConfig.systemVariable.tips);
  const more = isShort ? [] : [tips[`${TEXTS}.text2`], tips[`${TEXTS}.text3`]];
  // Only a missing first line gets the default, as ?? keeps an empty one, which the filter then
  // drops. Without text1 and with an empty text3, the default and text2 remain. The lines are also
  // the React keys, so they should differ from each other.
  const lines = [tips[`${TEXTS}.text1`] ?? '全面覆盖沪深市场，毫秒级行情数据', ...more].filter(Boolean);
  return (
    <View style={[pageTopStyle(), styles.sheet, { backgroundColor }]}>
      <PullToRefresh onRefresh={onRefresh}>
        <View style={styles.page}>
          <View>
            <Text accessibilityRole="header" style={[styles.title, { color }]}>
              {title ?? tips[`${TEXTS}.title`] ?? '请登录资金账号'}
            </Text>
            {lines.map((line) => (
              <Text key={line} style={[styles.line, { color: quietColor }]}>
                {line}
              </Text>
            ))}
          </View>
          <AccountPicture />
          <View style={styles.ways}>{children}</View>
        </View>
      </PullToRefresh>
    </View>
  );
}

const styles = StyleSheet.create({
  sheet: { flex: 1, overflow: 'hidden' },
  page: {
    flexGrow: 1,
    justifyContent: 'space-between',
    gap: 20,
    paddingHorizontal: 24,
    paddingTop: 28,
    paddingBottom: 32,
  },
  title: { marginBottom: 10, fontSize: 22, lineHeight: 30, fontWeight: '600', textAlign: 'center' },
  line: { fontSize: 14, lineHeight: 22, textAlign: 'center' },
  ways: { alignItems: 'center', gap: 12 },
});
