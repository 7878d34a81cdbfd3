/*
 * Lets the customer choose an instrument, enter an amount and apply for it as the position limit.
 * The page holds both values and hands them to its parts: `InstrumentChoice` sets the instrument
 * through the search page, `AmountField` sets the amount, and `LimitNotes` converts it into the
 * instrument's currency for information only. On submit, `useApplication` gets the amount in the
 * account's currency and takes care of sending it. The records open from the button in the header
 * or when `useApplication` leaves the page.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { FieldsCard } from '@/components/FieldsCard';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Icon } from '@/components/Icon';
import { renderItem } from '@/components/InstrumentLabel';
import { SendingPage } from '@/components/SendingPage';
import { Toast } from '@/components/Toast';
import type { Currency } from '@/config/currencies';
import { goToApplicationRecordsScreen, goToStockSearchScreen } from '@/navigation/goTo';
import { useGlobalStore } from '@/stores/global';
import type { Instrument } from '@/utils/instrument';
import { formatMoney, readDecimal } from '@/utils/number';
import { RecordsButton } from '../components/RecordsButton';
import { Tips } from '../components/Tips';
import { usePageAccountLoad } from '../components/usePageAccount';
import { RATE_MISSING, useExchangeRate } from '../money/useExchangeRate';
import { AmountField } from './AmountField';
import { instrumentLimit } from './operations';
import { useApplication } from './useApplication';

/** The application for the maximum position in one instrument, in the currency of the account. */
export function ApplyForLimitAdjustment() {
  const navigation = useNavigation();
  // `isDetailed` tells a currency that isn't loaded yet from one that the account doesn't have.
  const { account, isDetailed } = usePageAccountLoad();
  const { partyName, accountCurrency } = account;
  const [instrument, choose] = useState<Instrument>();
  // Stays text while it is edited, and becomes a number only on submit.
  const [limit, setLimit] = useState('');
  const openRecords = () =>
    goToApplicationRecordsScreen(navigation, { accountDetail: account, type: 'limitAdjustment' });
  // Emptying both values after acceptance also disables the submit button, so another press can't
  // send the same application again.
  const application = useApplication(instrumentLimit, {
    onAccepted: () => {
      choose(undefined);
      setLimit('');
    },
    leave: openRecords,
  });
  const press = () => {
    if (!instrument) return;
    // With a currency, the application can go out at once. Without one, it goes out only if the
    // detail is loaded and lacks it as well; before that, the customer would apply without a
    // currency that the account may have.
    if (accountCurrency || isDetailed) {
      // The text "100" is sent as the number 100. A currency of null becomes undefined, which
      // drops the field from the JSON body instead of sending null.
      void application.submit({
        limit: Number(limit),
        instrumentId: instrument.instrumentId,
        currency: accountCurrency || undefined,
      });
    } else Toast.fail('账户信息获取失败，请稍后重试');
  };
  return (
    <SendingPage
      title={instrumentLimit.title}
      rightComponent={<RecordsButton onPress={openRecords} />}
      disabled={!instrument || !limit}
      sending={application}
      onSubmit={press}
    >
      <FieldsCard list={[{ label: '账户信息', value: partyName }]} />
      <FieldsCard
        title="选择股票"
        list={[{ type: 'custom', content: <InstrumentChoice instrument={instrument} onSelect={choose} /> }]}
      />
      <FieldsCard
        title="期望单票额度"
        list={[
          { type: 'custom', content: <AmountField value={limit} onChange={setLimit} currency={accountCurrency} /> },
          { type: 'custom', content: <LimitNotes {...{ instrument, limit, accountCurrency }} /> },
        ]}
      />
    </SendingPage>
  );
}

interface InstrumentChoiceProps {
  instrument?: Instrument;
  /**
   * Travels to the search page as a route param and is called from there, while this page stays
   * mounted below it.
   */
  onSelect: (instrument: Instrument) => void;
}

/**
 * Keeps no choice of its own: after `onSelect`, the parent passes the new instrument back in,
 * which replaces the hint by its name and id and turns "选择" into "切换".
 */
function InstrumentChoice({ instrument, onSelect }: InstrumentChoiceProps) {
  const navigation = useNavigation();
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  return (
    <Pressable
      accessibilityRole="button"
      style={({ pressed }) => [styles.choice, pressed && styles.pressed]}
      onPress={() => goToStockSearchScreen(navigation, { onSelect })}
    >
      {instrument ? (
        <View style={styles.instrument}>
          {renderItem({ headerTitle: instrument.instrumentName, bottomTitle: instrument.instrumentId }, true)}
        </View>
      ) : (
        <Text style={[styles.instrument, { color: quietColor }]}>请选择要申请额度的股票</Text>
      )}
      <Text style={{ color: colors.textLink }}>{instrument ? '切换' : '选择'}</Text>
      <Icon name="chevron-thin-right" size={14} color={colors.textLink} />
    </Pressable>
  );
}

/**
 * Takes the amount as it was typed, so the estimate follows each accepted key.
 */
interface LimitNotesProps extends Pick<InstrumentChoiceProps, 'instrument'> {
  limit: string;
  accountCurrency?: Currency;
}

function LimitNotes({ instrument, limit, accountCurrency }: LimitNotesProps) {
  // Converts from the account's currency to the instrument's. Either can be undefined, before an
  // instrument is chosen or when there is no currency.
  const { rate, isMissing } = useExchangeRate({
    affectedModule: 'SINGLE_STOCK_QUOTA',
    from: accountCurrency,
    to: instrument?.currency,
  });
  // Multiplies as a decimal, which avoids the rounding noise of floating point: 100 at a rate of
  // 1.1 gives exactly 110. It stays undefined while there is no rate or no readable amount, and
  // the note then shows "-".
  const converted = rate && readDecimal(limit)?.times(rate);
  // A missing rate replaces only the middle line by a problem; the other two notes stay. It
  // doesn't block the application, since `press` doesn't look at the rate.
  return (
    <View style={styles.notes}>
      <Tips
        lines={[
          '申请时需使用账户币种',
          isMissing
            ? { problem: RATE_MISSING }
            : `证券交易币种额度约为 ${converted ? formatMoney(converted, instrument?.currency) : '-'}`,
          '单票额度以申请结果为准，此处仅做申请用途',
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  choice: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 40 },
  pressed: { opacity: 0.6 },
  instrument: { flex: 1 },
  notes: { marginTop: 12 },
});
