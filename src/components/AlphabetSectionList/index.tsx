/*
 * Renders sections of pressable rows under headings and, unless switched off, a narrow column of
 * section titles on top of the right edge. Tapping a title scrolls the list through a ref to the
 * section with the same index, so both are built from the same `sections` array and in the same
 * order. The caller decides what a row contains and what a press does.
 */
import { type ReactNode, useRef } from 'react';
import { Pressable, ScrollView, SectionList, StyleSheet, Text, View } from 'react-native';
import { useGlobalStore } from '@/stores/global';

interface AlphabetSectionListProps<Item> {
  /**
   * Titles serve as React keys in the index, so they must differ from one another.
   */
  sections: readonly { title: string; data: readonly Item[] }[];
  itemContent: (item: Item) => ReactNode;
  onItemPress: (item: Item) => void;
  /** The index at the right edge, for jumping to a section. */
  showAnchors?: boolean;
}

/** A long list with section headings, such as countries by initial. */
export function AlphabetSectionList<Item>({
  sections,
  itemContent,
  onItemPress,
  showAnchors = true,
}: AlphabetSectionListProps<Item>) {
  const colors = useGlobalStore((state) => state.colors);
  // Null until the list is mounted, hence the optional call in the index.
  const list = useRef<SectionList<Item, { title: string; data: readonly Item[] }>>(null);
  return (
    <View style={styles.fill}>
      <SectionList
        ref={list}
        sections={sections}
        keyExtractor={(item, index) => `${item}${index}`}
        onScrollToIndexFailed={() => {}} // the row isn't measured yet; the list has scrolled as near as it can
        renderSectionHeader={({ section: { title } }) => (
          <Text style={[styles.heading, { color: colors.text, backgroundColor: colors.secondBackground }]}>
            {title}
          </Text>
        )}
        renderItem={({ item }) => (
          <Pressable onPress={() => onItemPress(item)} style={[styles.item, { borderBottomColor: colors.border }]}>
            {itemContent(item)}
          </Pressable>
        )}
      />
      {showAnchors && (
        <ScrollView style={styles.anchors} showsVerticalScrollIndicator={false}>
          {sections.map(({ title }, sectionIndex) => (
            <Text
              key={title}
              accessibilityRole="button"
              onPress={() => list.current?.scrollToLocation({ sectionIndex, itemIndex: 0 })}
              style={[styles.anchor, { color: colors.textLink }]}
            >
              {title}
            </Text>
          ))}
        </ScrollView>
      )}
    </View>
  );
}

/**
 * Rows take 92% of the width so that the index, 30 wide and laid over the list, has room beside
 * them: at a width of 400 the rows end at 368 and the index begins at 370.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  heading: { paddingHorizontal: 16, paddingVertical: 6, fontSize: 16, fontWeight: '600' },
  item: { width: '92%', paddingHorizontal: 16, paddingVertical: 12, borderBottomWidth: 1 },
  anchors: { position: 'absolute', top: '15%', right: 0, bottom: 0, width: 30 },
  anchor: { paddingVertical: 2, fontWeight: '600', textAlign: 'center' },
});
