/*
 * Draws a framed card with an account's figures, where a second list appears on expanding. What
 * the card holds depends on the state of the account's details: a loading block, an error that
 * reloads when pressed, or the figures with their toggle. The header stays in all three cases. The
 * frame is exported separately and takes its gradients from the theme.
 */
import { type ReactNode, useState } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { gradientBackground } from '@/platform/gradient';
import type { SelectedTradeAccount } from '@/stores/account';
import { useUpToDate } from '@/stores/account/hooks';
import { useGlobalStore } from '@/stores/global';
import { DataItem } from '../components/DataItem';
import { DataRow } from './DataRow';
import { ErrorTips, LoadingBlock } from './ErrorTips';
import { ExpandToggle } from './ExpandToggle';

interface Figure {
  /** Unique within its list. */
  title: string;
  /**
   * May be absent while the title is still shown; the item then gets no value.
   */
  value?: ReactNode;
  tip?: ReactNode;
}

interface TotalAssetsProps {
  header?: ReactNode;
  /**
   * Shown whether or not the card is expanded, and ahead of the second list.
   */
  list1?: readonly Figure[];
  /** Shown when the card is expanded. */
  list2?: readonly Figure[];
  accountDetail: SelectedTradeAccount;
  /**
   * Called for a press on the figures, not for one on the header or on the error.
   */
  onPress?: () => void;
  /** Shown instead of the figures. */
  errTips?: string;
}

/**
 * A trade account's figures; some are collapsed at first, and again after a change of account. Unused, and stays:
 * the account's page has a `TradeAccountCard`.
 */
export function TotalAssets({ header, list1 = [], list2 = [], accountDetail, onPress, errTips }: TotalAssetsProps) {
  // The state and the reload belong to the details of the account in the store; the figures
  // themselves come in as props.
  const { state, reload } = useUpToDate('accountDetail');
  const { partyName } = accountDetail;
  // The flag is kept together with the name it was set for, so that it can be recognised as
  // belonging to an earlier account.
  const [{ isExpanded, owner }, setExpanded] = useState({ isExpanded: false, owner: partyName });
  // Set during rendering, not in an effect: React renders again before it shows anything, so the
  // new account never appears expanded for a moment. After that the names are equal, which ends
  // the repetition.
  if (owner !== partyName) setExpanded({ isExpanded: false, owner: partyName });

  // The default, which stays while loading. An error message from before is therefore hidden
  // during a reload.
  let figures = <LoadingBlock />;
  if (state !== 'loading' && errTips) figures = <ErrorTips message={errTips} onPress={reload} />;
  else if (state !== 'loading')
    figures = (
      <Pressable accessible={false} onPress={onPress}>
        <Figures list={isExpanded ? [...list1, ...list2] : list1} />
        <ExpandToggle isExpanded={isExpanded} onToggle={() => setExpanded({ isExpanded: !isExpanded, owner })} />
      </Pressable>
    );
  return (
    <GradientWrapper>
      {header}
      {figures}
    </GradientWrapper>
  );
}

/**
 * Titles serve as keys, so a title found in both lists would clash once they are joined.
 */
const Figures = ({ list }: { list: readonly Figure[] }) => (
  <DataRow>
    {list.map(({ title, value, tip }) => (
      <DataItem key={title} label={title} value={value} tip={tip} />
    ))}
  </DataRow>
);

/** A frame and its content, each with a gradient. */
export function GradientWrapper({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  const { outLinearColor, innerLinearColor } = useGlobalStore((state) => state.colors);
  const isLight = useGlobalStore((state) => state.theme === 'light');
  return (
    <View style={[styles.frame, gradientBackground(isLight ? 'to right' : 'to top right', ...outLinearColor), style]}>
      <View style={[styles.content, gradientBackground('to bottom', ...innerLinearColor)]}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { borderRadius: 5, overflow: 'hidden' },
  content: { padding: 16 },
});
