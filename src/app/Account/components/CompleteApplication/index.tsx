/*
 * Shows the result of an application from the route's parameters alone: a title, rows of labels
 * and values, and a link whose text and target the previous page chose. It requests nothing
 * itself. The button resets the navigation to the account list and the link opens the given page;
 * swiping back is turned off whenever this page gets focus, which leaves these two as the ways on.
 */
import { useNavigation } from '@react-navigation/native';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { useOnFocus } from '@/components/hooks/useOnFocus';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Link } from '@/components/Link';
import { globalColor, globalFont } from '@/components/styles';
import { resetToAccountList } from '@/navigation/goTo';
import { allowSwipeBack } from '@/navigation/leaving';
import { useRoute } from '@/navigation/useRoute';
import { Path, Svg } from '@/platform/svg';
import { useInsets } from '@/platform/useInsets';
import { useGlobalStore } from '@/stores/global';

/** An application that moves money has reached the broker: what it says, and where its record is. */
export function CompleteApplication() {
  const navigation = useNavigation();
  // The rows may be left out, and then only the title stands above the buttons. Each row's title
  // is also its React key, so titles must differ within one list.
  const { title, contentList = [], linkText, linkName, linkParams } = useRoute<'CompleteApplication'>().params;
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  // The top inset is added to the padding of 24, which keeps the content below the status bar when
  // a long result fills the screen.
  const { top } = useInsets();
  useOnFocus(() => allowSwipeBack(navigation, false)); // leads nowhere that the two ways on don't lead to
  return (
    <ScrollView
      style={{ backgroundColor: colors.background }}
      contentContainerStyle={[styles.page, { paddingTop: top + 24 }]}
    >
      <ResultPicture />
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

/** A sheet that was signed and sent. */
const ResultPicture = () => (
  <Svg width={150} height={150} viewBox="0 0 150 150" fill={globalColor.linkText.color} style={styles.picture}>
    <Path
      d="M38 20h56a8 8 0 0 1 8 8v39a34 34 0 0 0-29 55H38a8 8 0 0 1-8-8V28a8 8 0 0 1 8-8ZM44 40h44v6H44ZM44 56h44v6H44ZM44 72h26v6H44Z"
      fillRule="evenodd"
    />
    <Path
      d="M100 74a27 27 0 1 0 0 54 27 27 0 0 0 0-54ZM85.500 101.500l4.500-4.500 7 7 14-14 4.500 4.500-18.500 18.500Z"
      fillRule="evenodd"
    />
  </Svg>
);

/**
 * With flexGrow the content is at least as high as the screen, so a short result is centred while
 * a long one scrolls. Labels have a fixed width of 80, and values take the rest of the row, where
 * a long one wraps instead of pushing the label aside.
 */
const styles = StyleSheet.create({
  page: { flexGrow: 1, justifyContent: 'center', padding: 24 },
  picture: { alignSelf: 'center' },
  title: { marginTop: 8, fontSize: 18, lineHeight: 26, fontWeight: '500', textAlign: 'center' },
  facts: { gap: 12, marginVertical: 28 },
  fact: { flexDirection: 'row', justifyContent: 'space-between', gap: 16 },
  label: { width: 80, fontSize: 15, lineHeight: 22 },
  value: { ...globalFont.numberRegular, flex: 1, fontSize: 15, lineHeight: 22, textAlign: 'right' },
  link: { marginTop: 8, textAlign: 'center' },
});
