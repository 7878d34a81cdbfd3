/*
 * Draws the fund account buttons as coloured tiles in a `CellGrid` and runs the matching capital
 * function on a press. The handlers come from `useCapitalFunctions`, except that
 * `useTileFunctions` replaces the two that ask for the risk assessment. A press makes a watch on
 * the page with `watchPage` and hands it to the handler, and the replaced ones pass it on to
 * `askRiskAssessment` as `isWanted`. `Tile` sends the press through `usePendingAction` instead of
 * calling the handler directly.
 */
import { useNavigation } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import { usePendingAction } from '@/components/hooks/usePendingAction';
import { goToAccountOpeningScreen, goToRiskAssessmentScreen } from '@/navigation/goTo';
import { transitionMark } from '@/navigation/transitionMark';
import { getRiskAssessmentHandleApi, getRiskAssessmentStatusApi } from '@/services/http/api/applications';
import { useGlobalStore } from '@/stores/global';
import { AccountIcon } from '../components/AccountIcon';
import { fundAccountButtons } from '../components/accountButtons';
import { askRiskAssessment, showRiskAssessmentAlert } from '../components/riskAssessmentAlert';
import { watchPage } from '../watchPage';
import { CellGrid } from './CellGrid';
import { type CapitalAction, useCapitalFunctions } from './Home/useCapitalFunctions';

const BLUE = '#2276f3';
const GREEN = 'rgb(73, 182, 117)';
const ORANGE = 'rgb(255, 133, 58)';

/**
 * The `Record` over `CapitalAction` makes the compiler demand a colour here as soon as an action
 * is added to that type.
 */
const COLORS: Record<CapitalAction, string> = {
  saveCapital: BLUE,
  drawAccountCapital: BLUE,
  exchange: GREEN,
  capitalTransfer: GREEN,
  capitalLog: GREEN,
  bankManagement: ORANGE,
  createTrsAccount: ORANGE,
  riskAssessment: '#EC8172',
};

/** The functions of the capital account as coloured tiles. Unused, and stays: its page has `FunctionButtons`. */
export function CapitalTiles() {
  const navigation = useNavigation();
  const functions = useTileFunctions();
  return (
    <CellGrid>
      {fundAccountButtons.map(({ name, icon, action }) => (
        <Tile
          key={action}
          icon={<AccountIcon name={icon} size={25} color={COLORS[action]} accentColor={COLORS[action]} />}
          title={name}
          onPress={() => functions[action](watchPage(navigation))}
        />
      ))}
    </CellGrid>
  );
}

/** Like those of the function buttons, but for the words in which they tell of the risk assessment. */
function useTileFunctions(): ReturnType<typeof useCapitalFunctions> {
  const navigation = useNavigation();
  const onRetest = () => goToRiskAssessmentScreen(navigation, { step: 1, ...transitionMark() });
  return {
    ...useCapitalFunctions(),
    // Has to stay below the spread: the later property wins, so moving the spread down would bring
    // the shared handler back.
    createTrsAccount: async (isWanted) => {
      const info = await askRiskAssessment(getRiskAssessmentStatusApi(), isWanted);
      // Without an answer the action ends silently, with neither an alert nor a change of screen.
      if (!info) return;
      if (!info.allow) return showRiskAssessmentAlert({ info, onRetest, isCancelFirst: true });
      goToAccountOpeningScreen(navigation, { type: 'TrsAccount', step: 1, ...transitionMark() });
    },
    riskAssessment: async (isWanted) => {
      const info = await askRiskAssessment(getRiskAssessmentHandleApi({ type: 'RISK_ASSESSMENT' }), isWanted);
      if (!info) return;
      const isPending = info.latestDataPendingApproval;
      // Not allowed and nothing pending goes straight to the test. Not allowed but pending shows
      // the alert with '确定' on the retest button, and allowed without anything pending shows it
      // with the alert's own wording, as `retestText` is then undefined.
      if (!info.allow && !isPending) return onRetest();
      return showRiskAssessmentAlert({ info, onRetest, result: 'plain', retestText: isPending ? '确定' : undefined });
    },
  };
}

interface TileProps {
  icon: ReactNode;
  title: string;
  textSize?: number;
  onPress?: () => unknown;
}

export function Tile({ icon, title, textSize = 12, onPress }: TileProps) {
  const color = useGlobalStore((state) => state.colors.textSecondary);
  const { run } = usePendingAction(onPress);
  return (
    <Pressable
      accessibilityRole="button"
      onPress={() => void run()}
      style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
    >
      {icon}
      <Text style={{ fontSize: textSize, color }}>{title}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  tile: { alignItems: 'center', justifyContent: 'center', gap: 5, width: '100%', height: '100%' },
  pressed: { opacity: 0.45 },
});
