import type { FormField, FormValues } from '@/services/http/api/applications';
import { type ChinaTime, chinaNow, recordTime } from '@/utils/chinaTime';

/** A time range as the form's values. The server reads it under either pair of names. */
export const appointment = (start: string | null, end: string | null): FormValues => ({
  onSiteVerificationStartDate: start,
  onSiteVerificationEndDate: end,
  startTime: start,
  endTime: end,
});

/** The server may send "2026-12-29T09:30:00" for "2026-12-29 09:30:00". What is no time stays as it is. */
export const readAppointmentTime = (sent: unknown): unknown =>
  typeof sent === 'string' ? recordTime(sent, sent) : sent;

/** The values from the server, with their appointment in the form in which it is chosen and sent. */
export function withReadAppointment(values: FormValues): FormValues {
  const codes = Object.keys(appointment(null, null)).filter((code) => Object.hasOwn(values, code));
  return { ...values, ...Object.fromEntries(codes.map((code) => [code, readAppointmentTime(values[code])])) };
}

/** An appointment that has passed, as in a draft from another day, counts as not chosen. */
export function withoutPassedAppointment(values: FormValues): FormValues {
  const { date, time } = chinaNow();
  const start = values.onSiteVerificationStartDate;
  return start && String(start) <= `${date} ${time}` ? appointment(null, null) : {};
}

/** The hours in which appointments are possible, and their length in minutes. */
interface Window {
  start: number;
  end: number;
  period: number;
}

export function windowOf({ startTime, endTime, ...info }: NonNullable<FormField['additionalInfo']> = {}): Window {
  const period = Number(info.period); // may come as a text
  return {
    start: minutesOf(startTime || '09:00'),
    end: minutesOf(endTime || '18:00'),
    period: period > 0 ? period : 30,
  };
}

/** The possible start times on a day; today only later ones. */
export function startTimes(date: string, { start, end, period }: Window, now: ChinaTime): string[] {
  const earliest = date === now.date ? now.time.slice(0, 5) : '';
  return slots(start, end - period, period).filter((time) => time > earliest);
}

export const endTimes = (start: string, { end, period }: Window): string[] =>
  slots(minutesOf(start) + period, end, period);

const minutesOf = (time: string) => {
  const [hours = 0, minutes = 0] = time.split(':').map(Number);
  return hours * 60 + minutes;
};

const timeOf = (minutes: number) =>
  [Math.floor(minutes / 60), minutes % 60].map((part) => String(part).padStart(2, '0')).join(':');

const slots = (first: number, last: number, step: number) =>
  Array.from({ length: Math.max(0, Math.floor((last - first) / step) + 1) }, (_, index) =>
    timeOf(first + index * step),
  );
