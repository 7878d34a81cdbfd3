/*
 * Has buttons that call up toasts and alerts, and shows the `ApplyComplete` view below them.
 * `Toast` and `customAlert` are plain function calls, so what they show is drawn by the layers
 * that `Gallery` mounts and not by this section. The alerts range from a single short sentence to
 * a text repeated twelve times, and `OverSheet` adds one that is called from an open sheet.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ApplyComplete } from '@/components/ApplyComplete';
import { Button } from '@/components/Button';
import { customAlert } from '@/components/CustomAlert';
import { Sheet } from '@/components/Sheet';
import { Toast } from '@/components/Toast';
import { Example, Examples } from '../Example';

/**
 * Long enough to wrap in a toast. The risk alert repeats it twelve times to get more text than
 * fits at once.
 */
const longText =
  '委托价格偏离最新价较多，提交后可能立即以对手价成交。请核对证券代码、方向、价格与数量，确认无误后再提交委托。';
/**
 * Returns a promise, so the alert can tell that the work behind its button takes two seconds, as a
 * slow request would.
 */
const twoSeconds = () => new Promise((resolve) => setTimeout(resolve, 2000));

/**
 * `customAlert` returns a promise, and `void` drops it on purpose: these handlers don't wait for
 * an answer.
 */
export function Section() {
  return (
    <Examples>
      <Example name="Toast">
        <View style={styles.buttons}>
          <Button size="small" type="secondary" title="文字" onPress={() => Toast.show('已复制', 3)} />
          <Button size="small" type="secondary" title="成功" onPress={() => Toast.success('委托已提交', 3)} />
          <Button size="small" type="secondary" title="失败" onPress={() => Toast.fail(longText, 3)} />
          <Button size="small" type="secondary" title="提示" onPress={() => Toast.info('请输入委托数量', 3)} />
          <Button size="small" type="secondary" title="加载" onPress={() => Toast.loading('加载中...', 3)} />
          <Button
            size="small"
            type="secondary"
            title="离线"
            onPress={() => Toast.offline('当前网络异常，请检查网络连接', 3)}
          />
        </View>
      </Example>
      <Example name="customAlert">
        <View style={styles.buttons}>
          <Button
            size="small"
            type="secondary"
            title="一个按钮"
            onPress={() => void customAlert({ title: '说明', content: '今日交易已结束。' })}
          />
          <Button
            size="small"
            type="secondary"
            title="撤单"
            onPress={() =>
              void customAlert({
                title: '确认撤单',
                content: longText,
                buttons: [
                  { text: '取消', style: 'cancel' },
                  { text: '撤单', style: 'destructive', onPress: twoSeconds },
                ],
              })
            }
          />
          <Button
            size="small"
            type="secondary"
            title="长文"
            onPress={() =>
              void customAlert({
                title: '风险揭示',
                content: longText.repeat(12),
                buttons: [{ text: '暂不' }, { text: '同意并继续', style: 'primary' }],
              })
            }
          />
          <OverSheet />
        </View>
      </Example>
      <Example name="ApplyComplete">
        <ApplyComplete />
      </Example>
    </Examples>
  );
}

/**
 * Lets one see whether an alert lies above the sheet it was called from. The sheet is mounted only
 * while open, so each opening starts with a new one.
 */
function OverSheet() {
  const [isOpen, setIsOpen] = useState(false);
  // Asking doesn't touch `isOpen`, so the sheet stays open under the alert until its own `onClose`
  // is called.
  const ask = () => void customAlert({ title: '放弃修改？', content: '已填写的内容不会保存。' });
  return (
    <>
      <Button size="small" type="secondary" title="弹层" onPress={() => setIsOpen(true)} />
      {isOpen && (
        <Sheet visible title="修改" onClose={() => setIsOpen(false)}>
          <Button title="放弃" onPress={ask} style={styles.inSheet} />
        </Sheet>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  inSheet: { margin: 16 },
});
