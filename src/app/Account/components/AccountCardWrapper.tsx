import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { gradientBackground } from '@/platform/gradient';
import { useGlobalStore } from '@/stores/global';
import { shadeOf } from '@/stores/theme';

/** Font sizes of all account cards. */
export const ACCOUNT_TYPOGRAPHY = {
  TOTAL_ASSET_AMOUNT: 20,
  TOTAL_ASSET_LABEL: 16,
  PROFIT_LOSS_AMOUNT: 16,
  DETAIL_VALUE: 16,
  DETAIL_LABEL: 14,
};

/** Limits the system's font scaling for labels that share a line above the amounts. */
export const LARGEST_LABEL = 1.2;

interface AccountCardWrapperProps {
  /** The name of the account, in white on the coloured band. */
  header: ReactNode;
  children: ReactNode;
}

/** The frame of an account's figures: a coloured band, with the card overlapping its lower edge. */
export function AccountCardWrapper({ header, children }: AccountCardWrapperProps) {
  const colors = useGlobalStore((state) => state.colors);
  const theme = useGlobalStore((state) => state.theme);
  return (
    <View>
      <View style={[styles.band, { backgroundColor: colors.primary }]}>{header}</View>
      <View
        style={[styles.card, { backgroundColor: colors.background }, theme === 'dark' ? deep(colors) : tinted(colors)]}
      >
        {children}
      </View>
    </View>
  );
}

/** A gradient from white at the bottom to a light tint of the primary colour. */
const tinted = ({ primary }: { primary: string }) => gradientBackground('to top', `${primary}00`, `${primary}26 86%`);

/** A gradient that is dark at two corners and lighter in the middle. */
function deep({ primary }: { primary: string }) {
  const dark = shadeOf(primary, { saturation: 94, value: 45 });
  const light = shadeOf(primary, { saturation: 88, value: 63 });
  return gradientBackground('to top right', `${dark} 4%`, `${light} 49%`, `${dark} 90%`);
}

const styles = StyleSheet.create({
  band: {
    justifyContent: 'flex-start',
    height: 57, // extends below the card's rounded corners
    paddingTop: 9,
    paddingHorizontal: 16,
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
  },
  card: {
    marginTop: -20,
    padding: 16,
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
    borderBottomLeftRadius: 8,
    borderBottomRightRadius: 8,
    boxShadow: '0 -4px 4px rgba(135, 167, 196, 0.15)',
  },
});
