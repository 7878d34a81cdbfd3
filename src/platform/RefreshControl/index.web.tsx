import { cloneElement } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { REFRESH_COLOR, REFRESHING_TEXT, type RefreshControlProps } from './types';

/** A browser has no pull-to-refresh, so there is a button above the list. */
export function RefreshControl({ refreshing, onRefresh, isExtra = false, style, children }: RefreshControlProps) {
  if (isExtra) return children;
  return (
    <View style={[style, styles.frame]}>
      <Pressable role="button" disabled={refreshing} onPress={onRefresh} style={styles.button}>
        <Text style={styles.text}>{refreshing ? REFRESHING_TEXT : '刷新'}</Text>
      </Pressable>
      {/* The list has passed its own style to this frame, too. It is replaced here, or margins would count twice. */}
      {children && cloneElement(children, { style: styles.list })}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flexDirection: 'column', overflow: 'hidden' },
  button: { alignItems: 'center', justifyContent: 'center', height: 28 },
  text: { color: REFRESH_COLOR, fontSize: 12 },
  list: { flexGrow: 1, flexShrink: 1, overflow: 'scroll' },
});
