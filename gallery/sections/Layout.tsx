/*
 * Gathers the building blocks of a page: cards of fields, collapsible panels, buttons, and the
 * views for empty, loading, refreshing and long content. Nearly all of it is fixed sample data,
 * and `Section` keeps no state of its own. Components that react to the user, such as the panels
 * and the pull to refresh, therefore have to manage that themselves.
 */
import { StyleSheet, Text, View } from 'react-native';
import { BlockList } from '@/components/BlockList';
import { BottomBtn, BottomBtnContainer } from '@/components/BottomBtn';
import { Button } from '@/components/Button';
import { CustomCollapse, CustomCollapsePanel } from '@/components/CustomCollapse';
import { Empty } from '@/components/Empty';
import { FieldsCard } from '@/components/FieldsCard';
import { FormCard } from '@/components/FormCard';
import { GroupTitle } from '@/components/GroupTitle';
import { Link } from '@/components/Link';
import { PullToRefresh } from '@/components/PullToRefresh';
import { SkeletonLoader } from '@/components/SkeletonLoader';
import { Spin } from '@/components/Spin';
import { useGlobalStore } from '@/stores/global';
import { Example, Examples } from '../Example';

/**
 * The list of `FieldsCard` mixes the values it may be given: strings, the number 7.1284 and a
 * `Text` element with its own colour. An entry with the type `custom` has `content` in place of a
 * label and a value. The title may be a string or an element as well, as the two `GroupTitle`
 * examples show.
 */
export function Section() {
  const colors = useGlobalStore((state) => state.colors);
  // Text in React Native takes no colour from the views around it, so each plain `Text` below
  // needs this style to follow the theme.
  const text = { color: colors.text };
  // Some examples get a `height`, among them the empty view, the spinner and the two scrolling
  // ones. A scroller needs a bounded box, or it would grow to the size of its content: with 200
  // rows of 16 points of padding above and below, that is over 6,400 points, shown through a box
  // of 120. The refresh handler returns a promise that resolves after 1500 ms, which marks the end
  // of the refresh.
  return (
    <Examples>
      <Example name="FieldsCard">
        <FieldsCard
          title="兑换详情"
          list={[
            { label: '兑出金额', value: '1,250,000.00 CNY' },
            { label: '参考汇率', value: 7.1284 },
            { label: '按合约约定应于到期日支付的预估金额', value: '¥-123,456,789,012.00' },
            { label: '备注', value: '客户于下午三时后提交，按次一交易日的参考汇率成交，最终以结算单为准' },
            { label: '状态', value: <Text style={{ color: colors.success }}>审核通过</Text> },
            { type: 'custom', content: <Link>查看结算单</Link> },
          ]}
        />
      </Example>
      <Example name="GroupTitle, on both kinds of card">
        <View style={styles.stack}>
          <FieldsCard title={<GroupTitle title="结构信息" />} list={[{ label: '结构', value: '100C' }]} />
          <FormCard title={<GroupTitle title="进场方式" />}>
            <Text style={text}>限价</Text>
          </FormCard>
        </View>
      </Example>
      <Example name="CustomCollapse">
        <CustomCollapse>
          <CustomCollapsePanel title={<Text style={text}>交易费用</Text>} defaultActive>
            <Text style={[styles.padded, text]}>佣金 0.03%，最低 5.00</Text>
          </CustomCollapsePanel>
          <CustomCollapsePanel title={<Text style={text}>展期费用</Text>}>
            <Text style={[styles.padded, text]}>按日计收</Text>
          </CustomCollapsePanel>
        </CustomCollapse>
      </Example>
      <Example name="BottomBtn: ready, busy, disabled">
        <View style={styles.stack}>
          <BottomBtn />
          <BottomBtn title="提交" loading />
          <BottomBtn title="下一步" disabled />
          <BottomBtnContainer>
            <Button type="secondary" size="small" title="撤单" />
          </BottomBtnContainer>
        </View>
      </Example>
      <Example name="Button">
        <View style={styles.stack}>
          <Button title="买入 浦江银行 600000 委托数量一百股并以最新价成交" />
          <View style={styles.row}>
            <Button style={styles.share} type="secondary" title="取消" />
            <Button style={styles.share} type="danger" title="注销账户" />
            <Button style={styles.share} type="text" title="忘记密码" />
          </View>
          <View style={styles.row}>
            <Button style={styles.share} type="secondary" title="取消" disabled />
            <Button style={styles.share} type="danger" title="注销账户" loading />
            <Button style={styles.share} type="text" title="忘记密码" disabled />
          </View>
        </View>
      </Example>
      <Example name="Empty" height={220}>
        <Empty description="暂无委托记录" whiteBg />
      </Example>
      <Example name="SkeletonLoader" height={80}>
        <SkeletonLoader loading>
          <Text style={text}>资金明细</Text>
        </SkeletonLoader>
      </Example>
      <Example name="Spin" height={140}>
        <Spin loading text="正在提交">
          <Text style={text}>资金明细</Text>
        </Spin>
      </Example>
      <Example name="PullToRefresh" height={120}>
        <PullToRefresh onRefresh={() => new Promise((resolve) => setTimeout(resolve, 1500))}>
          <Text style={[styles.padded, text, { backgroundColor: colors.background }]}>总资产 1,250,000.00</Text>
        </PullToRefresh>
      </Example>
      <Example name="ScrollView: 200 blocks" height={120}>
        <BlockList>
          {Array.from({ length: 200 }, (_, index) => (
            <Text key={index} style={[styles.padded, text, { backgroundColor: colors.background }]}>
              第 {index + 1} 条
            </Text>
          ))}
        </BlockList>
      </Example>
    </Examples>
  );
}

/**
 * `share` gives the three buttons of a row equal widths, whatever the length of their titles.
 */
const styles = StyleSheet.create({
  padded: { padding: 16 },
  stack: { gap: 8 },
  row: { flexDirection: 'row', gap: 8 },
  share: { flex: 1 },
});
