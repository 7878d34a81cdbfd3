/*
 * Draws the fields of an enquiry and reports each change as a partial entry to the `change` that
 * comes with it. The entries live in `enquiry`; the only state kept here is a counter that
 * remounts the size field. The size can be typed, stepped or picked from presets, and a pick must
 * survive the late blur of the field. Validation and sending happen elsewhere, except for the
 * limit on structures, which is enforced while choosing.
 */
import { type ReactNode, useState } from 'react';
import { Keyboard, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { CustomMultipleTagPicker } from '@/components/CustomMultipleTagPicker';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { Loading } from '@/components/Loading';
import { NumberStepper } from '@/components/NumberStepper';
import { OptionGrid } from '@/components/OptionGrid';
import { SegmentedControl } from '@/components/SegmentedControl';
import { Toast } from '@/components/Toast';
import { useGlobalStore } from '@/stores/global';
import { MAX_STRATEGIES, TERMS } from './enquiry';
import type { EnquiryInForm } from './useEnquiry';

/**
 * The values are strings like the `notional` of the entries, so that a plain comparison marks the
 * chosen preset; a typed '200' marks it too.
 */
const NOTIONALS = ['100', '200', '300', '500'].map((value) => ({ value, label: `${value}万` }));
/**
 * Real booleans as values, so that the choice goes into the entries without conversion.
 */
const YES_NO = [
  { label: '是', value: true },
  { label: '否', value: false },
];

/** The form of an enquiry: structures, terms and size of the options. */
export function EnquiryForm({ enquiry }: { enquiry: EnquiryInForm }) {
  const colors = useGlobalStore((state) => state.colors);
  const { entries, change: onChange, strategies, withOtherRules } = enquiry;
  const { notional } = entries;
  // Counts the taps on presets. The number itself means nothing: it is the key of the size field,
  // and any change of it mounts a new one.
  const [notionalChoices, setNotionalChoices] = useState(0);
  // The blur caused by closing the keyboard may arrive only after this tap has been handled. By
  // then the new key has replaced the field, so a half-typed '60' can't overwrite a tapped '200'.
  // A tap on the preset already in force clears the size: '200' becomes ''. The field can't do
  // that itself, since it doesn't pass on an empty value, for which `Number` gives 0.
  const chooseNotional = (value: string) => {
    Keyboard.dismiss();
    setNotionalChoices(notionalChoices + 1);
    onChange({ notional: value === notional ? '' : value });
  };
  // `withOtherRules` hides the last section. Its entries then still hold their values, but
  // `enquiryBody` leaves them out of the request.
  return (
    <View style={[styles.card, { backgroundColor: colors.background }]}>
      <CustomMultipleTagPicker
        options={strategies.options}
        value={entries.strategies}
        onChange={(chosen) => {
          // `chosen` is the whole new selection. With a fourth structure it isn't passed on, so
          // `value` stays at the three chosen before, and the toast gives the reason.
          if (chosen.length > MAX_STRATEGIES) Toast.info(`最多选择${MAX_STRATEGIES}个结构`);
          else onChange({ strategies: chosen });
        }}
        maxLineCount={2}
        placeholder={<StrategiesState {...strategies} />}
        outerExpandNode={<Heading title="结构" hint={`最多可选择${MAX_STRATEGIES}个结构`} />}
        outerExpandStyle={styles.heading}
      />
      <View style={styles.section}>
        <Heading title="期限" />
        <CustomMultipleTagPicker
          options={TERMS.map((term) => ({ value: term, label: term }))}
          value={entries.terms}
          onChange={(terms) => onChange({ terms })}
          lineCount={6}
        />
      </View>
      <View style={styles.section}>
        <View style={styles.row}>
          <Text style={[styles.title, { color: colors.textSecondary }]}>规模</Text>
          <NumberStepper
            key={notionalChoices} // remounted, so that its blur can't overwrite the choice with what was typed
            label="规模"
            value={notional}
            // an emptied field keeps its last size
            onChange={(size) => Number(size) > 0 && onChange({ notional: size })}
            min="1"
            max="10000000"
            step="50"
            suffix={<Text style={{ color: colors.textSecondary }}>万</Text>}
            style={styles.stepper}
          />
        </View>
        <OptionGrid
          options={NOTIONALS}
          isChosen={(value) => value === notional}
          onPress={chooseNotional}
          columns={4}
          fontSize={14}
        />
      </View>
      {withOtherRules && (
        <View style={styles.section}>
          <Heading title="其他规则" />
          <Rule title="最早可行权日">
            <SegmentedControl
              options={[
                { label: 'T+1', value: 't1' as const },
                { label: 'T+5', value: 't5' as const },
              ]}
              value={entries.earliestVestingDate}
              onChange={(earliestVestingDate) => onChange({ earliestVestingDate })}
              itemWidth={72}
            />
          </Rule>
          <Rule title="连板是否强平">
            <SegmentedControl
              options={YES_NO}
              value={entries.knockedOut}
              onChange={(knockedOut) => onChange({ knockedOut })}
              itemWidth={72}
            />
          </Rule>
          <Rule title="分红是否调整期初价">
            <SegmentedControl
              options={YES_NO}
              value={entries.adjustmentBasedPrice}
              onChange={(adjustmentBasedPrice) => onChange({ adjustmentBasedPrice })}
              itemWidth={72}
            />
          </Rule>
        </View>
      )}
    </View>
  );
}

/** Fits into the space of the structures, so that the fields below never move. */
function StrategiesState({ state, reload }: EnquiryInForm['strategies']) {
  if (state === 'loading') return <Loading />;
  // Once loaded, the result is `false` and nothing is drawn, even if there are no structures to
  // show.
  return state === 'failed' && <Button title="加载失败，点击重试" type="text" size="small" onPress={reload} />;
}

/**
 * Has no `View` of its own: title and hint become direct children of the container, whose style
 * lays them out.
 */
function Heading({ title, hint }: { title: string; hint?: string }) {
  const colors = useGlobalStore((state) => state.colors);
  const quietColor = useQuietColor();
  return (
    <>
      <Text style={[styles.title, { color: colors.textSecondary }]}>{title}</Text>
      {hint && <Text style={[styles.hint, { color: quietColor }]}>{hint}</Text>}
    </>
  );
}

/**
 * Puts the title and its control at the two ends of a row. The title may shrink, so that a long
 * one wraps rather than pushing the control out.
 */
function Rule({ title, children }: { title: string; children: ReactNode }) {
  const color = useGlobalStore((state) => state.colors.text);
  return (
    <View style={styles.row}>
      <Text style={[styles.rule, { color }]}>{title}</Text>
      {children}
    </View>
  );
}

/**
 * The hint takes the width left beside the title and aligns its text to the right, while the
 * stepper grows only up to its `maxWidth`.
 */
const styles = StyleSheet.create({
  card: { gap: 16, padding: 16, borderRadius: 8 },
  section: { gap: 10 },
  heading: { marginBottom: 10 },
  title: { fontSize: 16 },
  hint: { flex: 1, fontSize: 12, textAlign: 'right' },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 16 },
  stepper: { flex: 1, maxWidth: 240 },
  rule: { flexShrink: 1, fontSize: 14 },
});
