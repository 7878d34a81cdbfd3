/*
 * Shows the date range button and the calendar. The first calendar reports to `setRange`, and that
 * one state feeds both the first button and the line of text, so a choice can be checked in two
 * places. The second calendar has a fixed range and drops what is chosen.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import { AnimatedCalendar, type DateRange } from '@/components/AnimatedCalendar';
import { DateRangeButton } from '@/components/DateRangeButton';
import { Example, Examples } from '../Example';

const march: DateRange = { startDate: '2025-03-05', endDate: '2025-03-18' };
/**
 * Null means not chosen yet, so the text starts as `null ~ null`.
 */
const none: DateRange = { startDate: null, endDate: null };

export function Section() {
  const [range, setRange] = useState(none);
  return (
    <Examples>
      <Example name="DateRangeButton">
        <DateRangeButton {...range} />
        <DateRangeButton startDate="2025-03-05" endDate="2025-03-05 23:59:59" fontSize={12} />
      </Example>
      <Example name="AnimatedCalendar">
        <AnimatedCalendar
          handleDate={setRange}
          quickSelectors={['halfYear', 'threeMonth', 'month', 'week', 'today']}
          isLocalDateTime
        />
        <Text style={{ color: '#888' }}>{`${range.startDate} ~ ${range.endDate}`}</Text>
      </Example>
      <Example name="AnimatedCalendar with a range, no actions">
        <AnimatedCalendar dateRange={march} handleDate={() => undefined} isClearShow={false} />
      </Example>
    </Examples>
  );
}
