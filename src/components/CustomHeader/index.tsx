import { useNavigation } from '@react-navigation/native';
import { type ReactNode, useState } from 'react';
import { Pressable, type PressableProps, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { BadgeIcon } from '@/components/BadgeIcon';
import { Icon } from '@/components/Icon';
import { Wrapper } from '@/components/Wrapper';
import { goToNotificationScreen, goToStockSearchScreen } from '@/navigation/goTo';
import type { PageToReturnTo } from '@/navigation/routes';
import { useGlobalStore } from '@/stores/global';
import { useBackKey } from './useBackKey';

export interface CustomHeaderProps {
  /** The title, as text or node. With `isCustom` a node at the left instead. */
  leftComponent?: ReactNode;
  isCustom?: boolean;
  isBack?: boolean;
  /** Replaces the default action, going back one screen, of the back button and the phone's back key. */
  onGoBack?: () => void;
  /** While it is on, `rightComponent` does not show. */
  showSearch?: boolean;
  onSearch?: () => void;
  /** Passed to the search screen, which returns to this page. */
  fromPage?: PageToReturnTo;
  /** The search screen replaces this one. */
  isReplace?: boolean;
  showNotice?: boolean;
  onClose?: () => void;
  rightComponent?: ReactNode;
  onRightPress?: () => void;
  /** Below the bar, for filters. */
  bottomComponent?: ReactNode;
  /** Applied to both the frame and the bar. */
  style?: StyleProp<ViewStyle>;
  backButtonTestID?: string;
  backButtonAccessibilityLabel?: string;
  closeButtonTestID?: string;
  closeButtonAccessibilityLabel?: string;
  titleTestID?: string;
  titleAccessibilityLabel?: string;
}

/** The header of every screen. It also handles the phone's back key while its screen has the focus. */
export function CustomHeader({
  leftComponent,
  isCustom = false,
  isBack = false,
  onGoBack,
  showSearch = false,
  onSearch,
  fromPage,
  isReplace,
  showNotice = false,
  onClose,
  rightComponent,
  onRightPress,
  bottomComponent,
  style,
  backButtonTestID,
  backButtonAccessibilityLabel = '返回上一页',
  closeButtonTestID,
  closeButtonAccessibilityLabel = '关闭',
  titleTestID,
  titleAccessibilityLabel,
}: CustomHeaderProps) {
  const colors = useGlobalStore((state) => state.colors);
  const navigation = useNavigation();
  const goBack = () => {
    if (onGoBack) onGoBack();
    else if (navigation.canGoBack()) navigation.goBack();
  };
  useBackKey(goBack);

  const search = () => {
    if (onSearch) onSearch();
    else goToStockSearchScreen(navigation, fromPage && { fromPage }, isReplace);
  };
  const hasControls = showSearch || showNotice || onClose || rightComponent;
  // Both sides are as wide as the controls, so the title is centred and gets all the room between them.
  const [sideWidth, setSideWidth] = useState(NARROWEST_SIDE);
  const side = [styles.side, { minWidth: sideWidth }];
  const bar = { backgroundColor: colors.secondBackground };

  return (
    <Wrapper style={[styles.frame, bar, style]}>
      <View style={[styles.bar, bar, style]}>
        <View style={[side, isCustom && styles.customLeft]}>
          {isBack && (
            <HeaderButton
              testID={backButtonTestID}
              accessibilityLabel={backButtonAccessibilityLabel}
              onPress={goBack}
              style={styles.back}
            >
              <Icon name="chevron-thin-left" size={18} color={colors.textSecondary} />
            </HeaderButton>
          )}
          {isCustom && leftComponent}
        </View>

        {!isCustom && (
          <View style={styles.center}>
            {typeof leftComponent === 'string' ? (
              <Text
                testID={titleTestID}
                accessibilityRole="header"
                accessibilityLabel={titleAccessibilityLabel ?? leftComponent}
                numberOfLines={2}
                maxFontSizeMultiplier={1.1} // there is no room for more lines
                style={[styles.title, leftComponent.length > LONG_TITLE && styles.longTitle, { color: colors.text }]}
              >
                {leftComponent}
              </Text>
            ) : (
              leftComponent
            )}
          </View>
        )}

        <View style={[side, styles.right]}>
          {hasControls && (
            <View
              style={styles.controls}
              onLayout={({ nativeEvent }) => setSideWidth(Math.max(NARROWEST_SIDE, nativeEvent.layout.width))}
            >
              {showSearch && (
                <HeaderButton testID="header.button.search" accessibilityLabel="搜索" onPress={search}>
                  <Icon name="search" size={20} color={colors.common700} />
                </HeaderButton>
              )}
              {showNotice && <NoticeButton onPress={() => goToNotificationScreen(navigation)} />}
              {onClose && (
                <HeaderButton
                  testID={closeButtonTestID}
                  accessibilityLabel={closeButtonAccessibilityLabel}
                  onPress={onClose}
                  style={[styles.close, { borderColor: colors.borderLight, backgroundColor: colors.secondBackground }]}
                >
                  <Icon name="close" size={18} color={colors.textSecondary} />
                </HeaderButton>
              )}
              {!showSearch && rightComponent != null && <RightNode onPress={onRightPress}>{rightComponent}</RightNode>}
            </View>
          )}
        </View>
      </View>
      <View style={[styles.band, bar]}>{bottomComponent}</View>
    </Wrapper>
  );
}

const NARROWEST_SIDE = 50;
/** Longer titles may need two lines: the titles of forms come from the server. */
const LONG_TITLE = 12;

/** No button role without an action: a screen reader couldn't reach buttons inside it. */
function RightNode({ onPress, children }: { onPress?: () => void; children: ReactNode }) {
  const color = useGlobalStore((state) => state.colors.text);
  const node =
    typeof children === 'string' ? (
      <Text numberOfLines={1} style={[styles.rightText, { color }]}>
        {children}
      </Text>
    ) : (
      children
    );
  return onPress ? <HeaderButton onPress={onPress}>{node}</HeaderButton> : node;
}

function NoticeButton({ onPress }: { onPress: () => void }) {
  const color = useGlobalStore((state) => state.colors.common700);
  const unread = useGlobalStore((state) => state.unreadCount?.byType?.APP_SYSTEM ?? 0);
  const overhang = unread > 99 ? 24 : unread > 9 ? 16 : 9;
  return (
    <HeaderButton
      testID="header.button.notification"
      accessibilityLabel="通知消息"
      onPress={onPress}
      style={{ marginRight: overhang - 9 }} // keeps the same distance to its surroundings as a short badge
    >
      <BadgeIcon
        name="message"
        width={20}
        color={color}
        showBadge={unread > 0}
        badgeCount={unread}
        badgePosition={{ top: -4, right: -overhang }}
      />
    </HeaderButton>
  );
}

interface HeaderButtonProps extends PressableProps {
  style?: StyleProp<ViewStyle>;
}

function HeaderButton({ style, ...rest }: HeaderButtonProps) {
  return (
    <Pressable
      accessibilityRole="button"
      hitSlop={{ top: 15, bottom: 15, left: 5, right: 5 }}
      style={({ pressed }) => [style, pressed && styles.faded]}
      {...rest}
    />
  );
}

const styles = StyleSheet.create({
  frame: { zIndex: 10 },
  bar: { flexDirection: 'row', alignItems: 'center', height: 48 },
  side: { flexGrow: 1, flexBasis: 0, flexDirection: 'row', alignItems: 'center' },
  // including the space of the empty centre
  customLeft: { flexGrow: 3, paddingLeft: 16 },
  back: { height: 38, justifyContent: 'center', paddingLeft: 16, paddingRight: 12 },
  center: { flexShrink: 1, alignItems: 'center' },
  title: { maxWidth: '100%', fontSize: 18, fontWeight: '500', textAlign: 'center' },
  longTitle: { paddingHorizontal: 10, fontSize: 15, lineHeight: 19 },
  right: { justifyContent: 'flex-end' },
  controls: { flexDirection: 'row', alignItems: 'center', gap: 18, maxWidth: 200, paddingRight: 16 },
  close: { height: 32, justifyContent: 'center', paddingHorizontal: 12, borderWidth: 1, borderRadius: 16 },
  rightText: { fontSize: 18 },
  band: { paddingHorizontal: 16 },
  faded: { opacity: 0.5 },
});
