/*
 * Draws the review status of a record as a coloured mark, and as a button when an id of a rejected
 * record is passed. A press requests the log entries for that id, picks the one whose process
 * instance belongs to it, and shows its comment in a dialog. While the request is pending, the
 * mark is faded and reported as busy.
 */
import { Pressable, StyleSheet } from 'react-native';
import { showExplanation } from '@/components/ExplainButton';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { Icon } from '@/components/Icon';
import { tellLoadFailure } from '@/components/requests/tellFailure';
import { StateMark } from '@/components/StateMark';
import { globalColor } from '@/components/styles';
import { outCapitalLogErrorsApi } from '@/services/http/api/capital';
import { type Id, isSameId } from '@/utils/id';

interface ReviewMarkProps {
  text: string;
  /** A key of `globalColor`. */
  status?: string;
  /** The id of a rejected record in the review workflow. */
  refusedId?: Id;
}

/** The review status of a record. For a rejected one, a press shows the reason. */
export function ReviewMark({ text, status = '', refusedId }: ReviewMarkProps) {
  const { run, pending } = usePendingAction(async (id: Id) => {
    const result = await outCapitalLogErrorsApi([id]);
    // Without data, the press ends with a failure message and no dialog opens.
    if (!result.data) return tellLoadFailure(result, '原因加载失败，请稍后重试');
    // The response can hold the number 1 for the record "1", so the ids are compared with
    // `isSameId` instead of `===`. No matching entry, or an empty comment, leads to the fallback
    // text.
    const entry = result.data.find(({ processInstance }) => isSameId(processInstance?.businessId, id));
    return showExplanation({
      title: `${text}原因`,
      contentText: entry?.process?.comment || '暂无说明，请联系客户经理',
    });
  });
  // A status that `globalColor` doesn't have leaves the colour undefined instead of throwing.
  const mark = <StateMark text={text} color={globalColor[status]?.color?.toString()} />;
  if (!refusedId) return mark;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${text}，查看原因`}
      accessibilityState={{ busy: pending }}
      hitSlop={12}
      onPress={() => void run(refusedId)}
      style={({ pressed }) => [styles.refused, (pressed || pending) && styles.faded]}
    >
      {mark}
      <Icon name="exclamation-circle" size={14} color={globalColor.ABANDON.color} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  refused: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  faded: { opacity: 0.5 },
});
