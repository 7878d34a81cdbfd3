/*
 * Lays out the page header in its main arrangements: with a back button, a long title, search and
 * messages, a custom left node and a close button. A last row shows the badge by itself. The
 * unread count is put into the global store when the module loads, so it is there before the first
 * render.
 */
import { StyleSheet, Text, View } from 'react-native';
import { BadgeIcon } from '@/components/BadgeIcon';
import { CustomHeader } from '@/components/CustomHeader';
import { useGlobalStore } from '@/stores/global';
import { Example, Examples } from '../Example';

useGlobalStore.setState({ unreadCount: { byType: { APP_SYSTEM: 12 } } });

export function Section() {
  const colors = useGlobalStore((state) => state.colors);
  // The badge counts cover zero and both sides of each step to a further digit: 9 and 10, then 99
  // and 100.
  return (
    <Examples>
      <Example name="back and title">
        <CustomHeader isBack leftComponent="货币兑换" />
      </Example>
      <Example name="long title">
        <CustomHeader
          isBack
          leftComponent="场外期权信用额度申请与风险揭示说明"
          rightComponent="记录"
          onRightPress={() => {}}
        />
      </Example>
      <Example name="search and messages">
        <CustomHeader isBack leftComponent="行情" showSearch showNotice />
      </Example>
      <Example name="own node at the left, filters below">
        <CustomHeader
          isCustom
          leftComponent={<Text style={{ fontSize: 18, color: colors.text }}>自选　持仓　全部股票</Text>}
          showSearch
          showNotice
          bottomComponent={<Text style={{ color: colors.textTertiary }}>全部　沪深　港股　美股</Text>}
        />
      </Example>
      <Example name="close button">
        <CustomHeader leftComponent="开户" onClose={() => {}} />
      </Example>
      <Example name="BadgeIcon">
        <View style={styles.icons}>
          {[0, 9, 10, 99, 100].map((count) => (
            <BadgeIcon key={count} name="bell" showBadge badgeCount={count} badgePosition={{ top: -5, right: -14 }} />
          ))}
        </View>
      </Example>
    </Examples>
  );
}

const styles = StyleSheet.create({ icons: { flexDirection: 'row', gap: 32, paddingVertical: 8 } });
