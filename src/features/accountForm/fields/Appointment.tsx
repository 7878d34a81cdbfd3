/*
 * Lets the customer choose a day and a time range for an appointment. The row shows the span found
 * in the form's values and opens a separate page, which keeps its own choice in local state.
 * Nothing reaches the form until the button there is pressed: then the page closes and `onChange`
 * receives the start as the value, together with the result of `appointment`. The choice runs from
 * day to start to end, and each step limits the next.
 */
import { useNavigation } from '@react-navigation/native';
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { customAlert } from '@/components/CustomAlert';
import { DateSheet } from '@/components/DateSheet';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { SelectField, SelectModal } from '@/components/SelectModal';
import type { SelectFieldProps } from '@/components/SelectModal/SelectField';
import { goToCommonScreen } from '@/navigation/goTo';
import { useGlobalStore } from '@/stores/global';
import { chinaNow } from '@/utils/chinaTime';
import type { FieldProps } from '../types';
import { appointment, endTimes, startTimes, windowOf } from './appointmentSlots';

/** Both as "YYYY-MM-DD HH:mm:00". */
interface Span {
  start: string;
  end: string;
}

/**
 * These are handed on unchanged to the `SelectField` of the row, so they have no effect when
 * `children` replaces it.
 */
type RowProps = Pick<SelectFieldProps, 'disabled' | 'loading' | 'textSize' | 'selectorStyle' | 'extra'>;

/** `extra` is the text while nothing is chosen. */
interface AppointmentProps extends FieldProps, RowProps {
  /** Replaces the row, which then opens nothing. */
  children?: ReactNode;
}

/** Chooses a day and a time range on a separate page. */
export function Appointment({
  field,
  values,
  onChange,
  testID,
  disabled,
  loading,
  textSize,
  selectorStyle,
  extra = `请选择${field.name}`,
  children,
}: AppointmentProps) {
  const navigation = useNavigation();
  // The span is read from these two fixed codes, not from the value under `field.code`. A missing
  // value becomes an empty string, which the page can slice and the row counts as not chosen.
  const start = String(values.onSiteVerificationStartDate ?? '');
  const end = String(values.onSiteVerificationEndDate ?? '');
  const confirm = (span: Span) => {
    navigation.goBack();
    onChange(span.start, appointment(span.start, span.end));
  };
  // The page gets the span as it is when the row is pressed.
  const open = () =>
    goToCommonScreen(navigation, {
      title: '预约时间',
      content: <AppointmentPage settings={field.additionalInfo} span={{ start, end }} onConfirm={confirm} />,
    });
  const isChosen = Boolean(start && end);
  // Must stay below `useNavigation`, because hooks have to run in the same order on every render,
  // with or without `children`.
  if (children) return children;
  return (
    <View style={styles.field}>
      <SelectField
        {...{ testID, disabled, loading, textSize, selectorStyle }}
        isSimple={false}
        value={isChosen}
        extra={isChosen ? `${start} ~ ${end}` : extra}
        onPress={open}
      />
      <Label text="时间均为北京时间" />
    </View>
  );
}

interface AppointmentPageProps {
  /**
   * Passed to `windowOf`, whose result limits both the start and the end times.
   */
  settings: FieldProps['field']['additionalInfo'];
  span: Span;
  onConfirm: (span: Span) => void;
}

function AppointmentPage({ settings, span, onConfirm }: AppointmentPageProps) {
  const colors = useGlobalStore((state) => state.colors);
  // Cuts "2030-03-04 09:30:00" into "2030-03-04" and "09:30". An empty span gives empty strings,
  // which mean "not chosen" throughout this page. The span only sets the initial state, so later
  // changes to it are ignored.
  const [date, setDate] = useState(span.start.slice(0, 10));
  const [start, setStart] = useState(span.start.slice(11, 16));
  const [end, setEnd] = useState(span.end.slice(11, 16));
  // One state for all three sheets, so that no two can be open together; `undefined` means that
  // all are closed.
  const [open, setOpen] = useState<'date' | 'start' | 'end'>();
  const window = windowOf(settings);
  // Read on each render, not once, so a page that was left open works with the newer time after
  // its next change of state.
  const now = chinaNow();
  const starts = date ? startTimes(date, window, now) : [];

  // The start times depend on the day and the end times on the start, so a new day clears both.
  // Otherwise a time that isn't offered on that day could be confirmed.
  const chooseDate = (picked: string) => {
    setDate(picked);
    setStart('');
    setEnd('');
  };
  // The list of end times is derived from the start, so an end chosen for the earlier start can't
  // be kept.
  const chooseStart = (picked: string) => {
    setStart(picked);
    setEnd('');
  };
  // Without a day there are no start times to offer, so that is checked first. An empty list is
  // explained as "too late today" only if the chosen day is today in China.
  const openStart = () => {
    if (!date) return customAlert({ title: '请先选择日期' });
    if (date === now.date && starts.length === 0) return customAlert({ title: '今日已过预约时间' });
    return setOpen('start');
  };
  const close = () => setOpen(undefined);
  // The last day offered is 31 January of next year: when `now.date` is "2030-11-03", `max` is
  // "2031-01-31". The button stays disabled until all three parts are chosen, so `onConfirm` never
  // gets a partial span; it adds the seconds again, turning "09:30" into "09:30:00".
  return (
    <View style={[styles.card, { backgroundColor: colors.background }]}>
      <Label text="预约日期" />
      <Box text={date} placeholder="请选择日期" onPress={() => setOpen('date')} />
      <Label text="预约时间段（北京时间）" />
      <View style={styles.span}>
        <Box text={start} placeholder="开始时间" onPress={openStart} />
        <Text style={{ color: colors.textSecondary }}>~</Text>
        <Box
          text={end}
          placeholder="结束时间"
          onPress={() => (start ? setOpen('end') : customAlert({ title: '请先选择开始时间' }))}
        />
      </View>
      <Button
        title="确定"
        disabled={!date || !start || !end}
        onPress={() => onConfirm({ start: `${date} ${start}:00`, end: `${date} ${end}:00` })}
      />
      <DateSheet
        visible={open === 'date'}
        title="预约日期"
        value={date || now.date}
        min={now.date}
        max={`${Number(now.date.slice(0, 4)) + 1}-01-31`}
        onPick={chooseDate}
        onClose={close}
      />
      <TimeList isOpen={open === 'start'} times={starts} chosen={start} onChoose={chooseStart} onClose={close} />
      <TimeList
        isOpen={open === 'end'}
        times={start ? endTimes(start, window) : []}
        chosen={end}
        onChoose={setEnd}
        onClose={close}
      />
    </View>
  );
}

function Label({ text }: { text: string }) {
  return <Text style={[styles.label, { color: useQuietColor() }]}>{text}</Text>;
}

/**
 * An empty `text` shows the placeholder and counts as no value. `onPress` may return anything,
 * such as the result of an alert, and that is dropped.
 */
function Box({ text, placeholder, onPress }: { text: string; placeholder: string; onPress: () => unknown }) {
  return (
    <View style={styles.box}>
      <SelectField
        isSimple={false}
        showArrow={false}
        value={Boolean(text)}
        extra={text || placeholder}
        onPress={() => void onPress()}
      />
    </View>
  );
}

interface TimeListProps {
  isOpen: boolean;
  times: string[];
  chosen: string;
  onChoose: (time: string) => void;
  onClose: () => void;
}

/**
 * Each time is both label and value, so `onChoose` gets the same "HH:mm" text that the page keeps
 * in its state. The list is opened by `isOpen` alone and therefore has no content of its own to
 * press.
 */
function TimeList({ isOpen, times, chosen, onChoose, onClose }: TimeListProps) {
  return (
    <SelectModal
      visible={isOpen}
      option={times.map((time) => ({ label: time, value: time }))}
      value={chosen}
      onChange={onChoose}
      onClose={onClose}
    >
      {null}
    </SelectModal>
  );
}

const styles = StyleSheet.create({
  field: { gap: 4 },
  card: { gap: 12, margin: 16, padding: 16, borderRadius: 8 },
  label: { fontSize: 14, lineHeight: 20 },
  span: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 12 },
  box: { flex: 1 },
});
