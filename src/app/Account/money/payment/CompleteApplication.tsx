/*
 * Shows the outcome of a submission purely from its route parameters: the page makes no request of
 * its own. The title and the rows of facts come from whoever opened it, as do the text and target
 * of the link at the bottom. The button resets the navigation to the account list, while the link
 * passes on its own route name and parameters.
 */
import { useNavigation } from '@react-navigation/native';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { useOnFocus } from '@/components/hooks/useOnFocus';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Link } from '@/components/Link';
import { SentPicture } from '@/components/SentPicture';
import { globalFont } from '@/components/styles';
import { resetToAccountList } from '@/navigation/goTo';
import { allowSwipeBack } from '@/navigation/leaving';
import { useRoute } from '@/navigation/useRoute';
import { useInsets } from '@/platform/useInsets';
import { useGlobalStore } from '@/stores/global';

/** The result page after a payment was submitted: its details, and a link to the records. */
export function CompleteApplication() {
  const navigation = useNavigation();
  // Without `contentList` the page has no rows, just the title and the two ways out. The title of
  // a fact is also its React key, so two facts in one list must not share a title.
  const { title, contentList = [], linkText, linkName, linkParams } = useRoute<'CompleteApplication'>().params;
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  // Added to the page's own padding of 24, so an inset of 47 puts the content 71 below the top
  // edge.
  const { top } = useInsets();
  useOnFocus(() => allowSwipeBack(navigation, false)); // the customer leaves with one of the two buttons
  return (
    <ScrollView
      style={{ backgroundColor: colors.background }}
      contentContainerStyle={[styles.page, { paddingTop: top + 24 }]}
    >
      <SentPicture />
      <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
        {title}
      </Text>
      <View style={styles.facts}>
        {contentList.map((fact) => (
          <View key={fact.title} style={styles.fact}>
            <Text style={[styles.label, { color: quietColor }]}>{fact.title}</Text>
            <Text style={[styles.value, { color: colors.text }]}>{fact.value}</Text>
          </View>
        ))}
      </View>
      <Button title="完成" onPress={() => resetToAccountList(navigation)} />
      <Link name={linkName} params={linkParams} navigation={navigation} isReplace style={styles.link}>
        {linkText}
      </Link>
    </ScrollView>
  );
}

/**
 * `flexGrow` lets a short page fill the screen and be centred, while a long one scrolls. Labels
 * keep 80 points, and values wrap in the remaining width.
 */
const styles = StyleSheet.create({
  page: { flexGrow: 1, justifyContent: 'center', padding: 24 },
  title: { marginTop: 8, fontSize: 18, lineHeight: 26, fontWeight: '500', textAlign: 'center' },
  facts: { gap: 12, marginVertical: 28 },
  fact: { flexDirection: 'row', justifyContent: 'space-between', gap: 16 },
  label: { width: 80, fontSize: 15, lineHeight: 22 },
  value: { ...globalFont.numberRegular, flex: 1, fontSize: 15, lineHeight: 22, textAlign: 'right' },
  link: { marginTop: 8, textAlign: 'center' },
});
