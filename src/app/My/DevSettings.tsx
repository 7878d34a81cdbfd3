/*
 * Lists the build's version data and the environment in cards, with the raw build data below if
 * there is any. The values are constants of the build and the platform, so nothing is loaded; only
 * the colours come from a store. `buildRows` turns the build data into pairs of title and value,
 * and `Card` draws either such pairs or one block of text.
 */
import { Platform, StyleSheet, Text, View } from 'react-native';
import { ANDROID_CODE, CURRENT_ENV, CURRENT_VERSION, VERSION_BUILD_INFO } from '@/config/buildSettings';
import { useGlobalStore } from '@/stores/global';
import { dayjs } from '@/utils/dayjs';

/** Shows details of the build, for developers. */
export function DevSettings() {
  return (
    <View style={styles.page}>
      <Card title="构建信息" rows={buildRows()} />
      <Card
        title="环境信息"
        rows={[
          ['当前环境', CURRENT_ENV],
          ['当前平台', 'android'],
          ['平台版本', Platform.Version],
          ['打包code', ANDROID_CODE],
        ]}
      />
      {VERSION_BUILD_INFO && <Card title="原始数据" source={JSON.stringify(VERSION_BUILD_INFO, null, 2)} />}
    </View>
  );
}

/**
 * The value may be undefined, so rows can be listed without checking each one; `Card` fills the
 * gaps.
 */
type Row = [title: string, value: string | number | undefined];

function buildRows(): Row[] {
  // A build without this information gives an empty object, so each field is undefined. The
  // version then comes from `CURRENT_VERSION`, which also replaces an empty string, and a missing
  // build time skips the formatting instead of showing the present time.
  const { version, commitHash, branch, buildTime, buildNumber } = VERSION_BUILD_INFO ?? {};
  return [
    ['版本号', version || CURRENT_VERSION],
    ['Commit Hash', commitHash],
    ['分支', branch],
    ['构建时间', buildTime && dayjs(buildTime).format('YYYY/MM/DD HH:mm:ss')],
    ['构建号', buildNumber],
  ];
}

/**
 * The name of a row is its React key, so names have to differ within a card. Empty values are
 * shown as "-", and this includes the number 0. Values and source can be selected for copying.
 */
function Card({ title, rows = [], source }: { title: string; rows?: Row[]; source?: string }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={[styles.card, { backgroundColor: colors.background }]}>
      <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
        {title}
      </Text>
      {rows.map(([name, value]) => (
        <View key={name} style={styles.row}>
          <Text style={[styles.rowTitle, { color: colors.textTertiary }]}>{name}</Text>
          <Text selectable style={[styles.value, { color: colors.textSecondary }]}>
            {value || '-'}
          </Text>
        </View>
      ))}
      {source && (
        <Text selectable style={[styles.source, { color: colors.textSecondary }]}>
          {source}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: 12, padding: 16 },
  card: { gap: 12, padding: 16, borderRadius: 12 },
  title: { fontSize: 16, lineHeight: 22, fontWeight: '600' },
  row: { flexDirection: 'row', gap: 12 },
  rowTitle: { flexShrink: 0, width: 100, fontSize: 14, lineHeight: 20 },
  value: { flex: 1, minWidth: 0, fontSize: 14, lineHeight: 20 },
  source: { fontFamily: Platform.select({ ios: 'Menlo', default: 'monospace' }), fontSize: 12, lineHeight: 18 },
});
