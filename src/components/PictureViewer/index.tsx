/*
 * Lays a picture and a close button over the whole screen, and mounts the picture only when there
 * is a `uri`. The gestures come from `createZoom`: its pan handlers sit on the surrounding view,
 * and its animated transform moves the image without a render. Every way of closing ends in
 * `onClose`, and it is the parent that then changes `visible`.
 */
import { useState } from 'react';
import { Animated, Pressable, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icon } from '@/components/Icon';
import { Overlay } from '@/components/Overlay';
import { createZoom } from './zoom';

interface PictureViewerProps {
  visible: boolean;
  uri?: string;
  /** Called at a tap, a swipe down, the close button and the back key. */
  onClose: () => void;
}

/** Shows a picture in full screen, with pinch to zoom. */
export function PictureViewer({ visible, uri, onClose }: PictureViewerProps) {
  // The button comes after the picture and so lies on top of it: a touch there presses the button
  // instead of starting a drag.
  return (
    <Overlay visible={visible} onRequestClose={onClose}>
      <View style={styles.backdrop}>
        {uri && <ZoomedPicture uri={uri} onClose={onClose} />}
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="关闭预览"
          hitSlop={12}
          onPress={onClose}
          style={styles.close}
        >
          <Icon name="close" size={18} color="#fff" />
        </Pressable>
      </View>
    </Overlay>
  );
}

function ZoomedPicture({ uri, onClose }: { uri: string; onClose: () => void }) {
  // Created once per mount, so that a new render doesn't lose the scale and position. The gestures
  // therefore keep the `onClose` of the first render.
  const [{ panHandlers, transform }] = useState(() => createZoom(onClose));
  return (
    <View accessibilityLabel="图片预览" style={[styles.fill, ownTouches]} {...panHandlers}>
      <Animated.Image source={{ uri }} resizeMode="contain" style={[styles.fill, { transform }]} />
    </View>
  );
}

/** Otherwise a browser would zoom the whole page. */
const ownTouches = { touchAction: 'none' } as ViewStyle;

const styles = StyleSheet.create({
  backdrop: { flex: 1, backgroundColor: 'rgba(0, 0, 0, 0.7)' },
  fill: { flex: 1 },
  close: {
    position: 'absolute',
    top: 50,
    right: 20,
    alignItems: 'center',
    justifyContent: 'center',
    width: 36,
    height: 36,
    borderRadius: 18,
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
});
