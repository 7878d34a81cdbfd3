/*
 * Turns its children into the items of a `FlatList`, so that a page can list unlike elements
 * without a data array. The settings in `FixedSettings` are set here and withheld from callers.
 */
import { Children, isValidElement, type ReactNode } from 'react';
import { FlatList, type FlatListProps, StyleSheet, View } from 'react-native';

type FixedSettings =
  | 'style'
  | 'data'
  | 'renderItem'
  | 'keyExtractor'
  | 'initialNumToRender'
  | 'maxToRenderPerBatch'
  | 'windowSize'
  | 'onEndReachedThreshold'
  | 'automaticallyAdjustContentInsets';

interface BlockListProps extends Omit<FlatListProps<ReactNode>, FixedSettings> {
  /** Each child is an item, rendered when it comes near the visible area. */
  children?: ReactNode;
}

/** A virtualized list of arbitrary elements. */
export function BlockList({ children, ...rest }: BlockListProps) {
  // `rest` is spread first so that the fixed settings win. `Children.toArray` drops null,
  // undefined and booleans and gives elements keys; text has none and falls back to its index. A
  // fragment counts as one item.
  return (
    <View style={styles.block}>
      <FlatList
        {...rest}
        style={styles.list}
        data={Children.toArray(children)}
        renderItem={({ item }) => <>{item}</>}
        keyExtractor={(item, index) => (isValidElement(item) && item.key) || String(index)}
        initialNumToRender={15}
        maxToRenderPerBatch={15}
        windowSize={2}
        onEndReachedThreshold={0.5}
        automaticallyAdjustContentInsets={false}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  block: { maxHeight: '100%' },
  list: { width: '100%', overflow: 'hidden', borderBottomLeftRadius: 5, borderBottomRightRadius: 5 },
});
