/*
 * Checks which start and end times are offered for an appointment. The present moment is passed in
 * as a fixed date and time, so no row depends on when the tests run.
 */
import { endTimes, startTimes, windowOf } from './appointmentSlots';

const usual = windowOf({});
/**
 * The period is text here, which windowOf turns into the number 45. The last start is 12:00 less
 * 45 minutes, so the starts are 09:00, 09:45, 10:30 and 11:15.
 */
const long = windowOf({ startTime: '09:00', endTime: '12:00', period: '45' as unknown as number });

it.each([
  ['another day', '2026-05-07', '12:00:00', usual, 18, '09:00', '17:30'],
  ['early', '2026-05-06', '07:10:00', usual, 18, '09:00', '17:30'],
  ['in the morning', '2026-05-06', '10:10:00', usual, 15, '10:30', '17:30'],
  ['at the start of a slot', '2026-05-06', '10:30:00', usual, 14, '11:00', '17:30'],
  ['just before the last one', '2026-05-06', '17:29:00', usual, 1, '17:30', '17:30'],
  ['after it', '2026-05-06', '17:31:00', usual, 0, undefined, undefined],
  ['with long slots', '2026-05-06', '10:10:00', long, 2, '10:30', '11:15'],
  ['with a period that makes no sense', '2026-05-07', '10:10:00', windowOf({ period: -5 }), 18, '09:00', '17:30'],
])('%s', (_, date, time, window, count, first, last) => {
  const starts = startTimes(date, window, { date: '2026-05-06', time });
  expect([starts.length, starts[0], starts.at(-1)]).toEqual([count, first, last]);
});

it('ends a whole number of slots later, and within the day', () => {
  expect([endTimes('09:00', usual).length, endTimes('17:30', usual), endTimes('11:15', long)]).toEqual([
    18,
    ['18:00'],
    ['12:00'],
  ]);
});
