/*
 * Shows the help page: a header with a refresh button, a heading, and one card of questions per
 * category. The data comes from useHelp; the screen calls load from an effect and hands the same
 * function to the retry button, while the header button calls refresh. Pressing a question builds
 * on what is already loaded: its text goes to the common page as a ready element. The components
 * read the colours from the global store themselves, so only the questions travel down as props.
 */
import { useNavigation } from '@react-navigation/native';
import { LinearGradient } from 'expo-linear-gradient';
import { useEffect } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { CustomHeader } from '@/components/CustomHeader';
import { Empty } from '@/components/Empty';
import { Icon } from '@/components/Icon';
import { LoadFailed } from '@/components/LoadFailed';
import { goToCommonScreen } from '@/navigation/goTo';
import { useInsets } from '@/platform/useInsets';
import type { HelpItem } from '@/services/http/api/help';
import { useGlobalStore } from '@/stores/global';
import { Answer } from './Answer';
import { HelpPicture } from './HelpPicture';
import { useHelp } from './useHelp';

export function HelpCenterScreen() {
  const { categories, hasFailed, load, refresh } = useHelp();
  const colors = useGlobalStore((state) => state.colors);
  const { bottom } = useInsets();
  // The arrow function with void drops the promise of load, because an effect may return nothing
  // but a cleanup function.
  useEffect(() => void load(), [load]);
  // The extra card depends on both states. While categories is undefined and nothing has failed,
  // it stays away, so a first load shows only the heading. A failed first load shows LoadFailed,
  // and an empty list shows Empty. With loaded categories hasFailed is ignored, so a failed
  // refresh leaves the list as it is.
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <Backdrop />
      <CustomHeader
        isBack
        leftComponent="帮助中心"
        rightComponent={
          <View aria-label="刷新">
            <Icon name="refresh" size={20} />
          </View>
        }
        onRightPress={() => void refresh()}
        style={styles.header}
      />
      <ScrollView contentContainerStyle={[styles.content, { paddingBottom: bottom + 30 }]}>
        <Heading />
        {categories?.map(([name, items]) => (
          <Category key={name} name={name} items={items} />
        ))}
        {(categories ? categories.length === 0 : hasFailed) && (
          <View style={[styles.card, styles.empty, { backgroundColor: colors.background }]}>
            {categories ? <Empty description="找不到内容" /> : <LoadFailed onRetry={load} />}
          </View>
        )}
      </ScrollView>
    </View>
  );
}

/** A light gradient behind the page. */
function Backdrop() {
  const isDark = useGlobalStore((state) => state.theme === 'dark');
  // The dark colours are translucent and tint the page's own background, while the light ones are
  // opaque until the style's opacity of 0.7 lets some of it through. The dark 0.16 thus ends up at
  // about 0.11. "as const" keeps the tuples' length visible to the type checker.
  const sheen = isDark
    ? (['rgba(72, 138, 253, 0.16)', 'rgba(72, 138, 253, 0)', 'rgba(72, 138, 253, 0.1)'] as const)
    : (['#dbe8ff', '#ffffff', '#e6efff'] as const);
  return <LinearGradient colors={sheen} end={{ x: 1, y: 1 }} style={[StyleSheet.absoluteFill, styles.backdrop]} />;
}

function Heading() {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={styles.heading}>
      <View style={styles.headingTexts}>
        <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
          常见问题
        </Text>
        <Text style={[styles.subtitle, { color: colors.textTertiary }]}>快速找到答案，轻松解决难题</Text>
      </View>
      <HelpPicture />
    </View>
  );
}

/**
 * The index is enough as a key, because Question keeps no state of its own that could end up with
 * another item after a refresh.
 */
function Category({ name, items }: { name: string; items: HelpItem[] }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={[styles.card, { backgroundColor: colors.background }]}>
      <Text accessibilityRole="header" style={[styles.category, { color: colors.text }]}>
        {name}
      </Text>
      {items.map((item, index) => (
        <Question key={index} item={item} />
      ))}
    </View>
  );
}

function Question({ item: { question, answer } }: { item: HelpItem }) {
  const colors = useGlobalStore((state) => state.colors);
  const navigation = useNavigation();
  // The element holds the question and answer of this render, so what is handed over on a press
  // doesn't change when the list is refreshed later.
  const content = <Answer question={question} answer={answer} />;
  return (
    <Pressable
      accessibilityRole="button"
      onPress={() => goToCommonScreen(navigation, { title: '帮助中心', content })}
      style={({ pressed }) => [styles.question, { borderTopColor: colors.opacity10 }, pressed && styles.faded]}
    >
      <Text numberOfLines={1} style={[styles.questionText, { color: colors.textSecondary }]}>
        {question}
      </Text>
      <Icon name="chevron-thin-right" size={14} color={colors.textTertiary} />
    </Pressable>
  );
}

/**
 * flexGrow lets short content fill the scroll view. The card has less padding below than above,
 * since its last row already has a minimum height of 50. The flex of questionText makes a long
 * question shrink to one line instead of pushing the chevron out.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  backdrop: { opacity: 0.7 },
  header: { backgroundColor: 'transparent' },
  content: { flexGrow: 1, gap: 12, paddingHorizontal: 16 },
  heading: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 8, paddingLeft: 4 },
  headingTexts: { flex: 1, gap: 6 },
  title: { fontSize: 24, lineHeight: 32, fontWeight: '600' },
  subtitle: { fontSize: 13, lineHeight: 20 },
  card: { paddingHorizontal: 16, paddingTop: 14, paddingBottom: 4, borderRadius: 12 },
  empty: { minHeight: 280 },
  category: { marginBottom: 10, fontSize: 16, lineHeight: 22, fontWeight: '600' },
  question: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 50,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  questionText: { flex: 1, fontSize: 15, lineHeight: 22 },
  faded: { opacity: 0.7 },
});
