import { useState } from 'react';
import { Text } from 'react-native';
import { DateRangeButton } from '@/components/DateRangeButton';
import { type DateRange, RangeCalendar } from '@/components/RangeCalendar';
import { Example, Examples } from '../Example';

const march: DateRange = { startDate: '2025-03-05', endDate: '2025-03-18' };
const none: DateRange = { startDate: null, endDate: null };

export function Section() {
  const [range, setRange] = useState(none);
  return (
    <Examples>
      <Example name="DateRangeButton">
        <DateRangeButton {...range} />
        <DateRangeButton startDate="2025-03-05" endDate="2025-03-05 23:59:59" fontSize={12} />
      </Example>
      <Example name="RangeCalendar">
        <RangeCalendar
          handleDate={setRange}
          quickSelectors={['halfYear', 'threeMonth', 'month', 'week', 'today']}
          isLocalDateTime
        />
        <Text style={{ color: '#888' }}>{`${range.startDate} ~ ${range.endDate}`}</Text>
      </Example>
      <Example name="RangeCalendar with a range, no actions">
        <RangeCalendar dateRange={march} handleDate={() => undefined} isClearShow={false} />
      </Example>
    </Examples>
  );
}
