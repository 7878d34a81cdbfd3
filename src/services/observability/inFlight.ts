/*
 * Counts pending HTTP requests in total and by host. Each enter needs one leave with a URL of the
 * same host, or the counts stay too high; the peak never falls.
 */
import type { HttpInFlightSnapshot } from '@/services/transport/diagnosticTools';

let inFlightTotal = 0;
/** The most at one time since the app started. */
let inFlightPeak = 0;
const inFlightByHost = new Map<string, number>();

/** Counts a pending request, by host. */
export function enterHttpInFlight(url: string): HttpInFlightSnapshot {
  const host = extractHttpHostFromUrl(url);
  const inFlightSameHost = (inFlightByHost.get(host) ?? 0) + 1;
  inFlightByHost.set(host, inFlightSameHost);
  inFlightTotal += 1;
  inFlightPeak = Math.max(inFlightPeak, inFlightTotal);
  return { inFlightTotal, inFlightSameHost, inFlightPeak };
}

export function leaveHttpInFlight(url: string): void {
  const host = extractHttpHostFromUrl(url);
  const others = (inFlightByHost.get(host) ?? 0) - 1;
  // Hosts without pending requests are removed, which keeps the map from growing.
  if (others > 0) inFlightByHost.set(host, others);
  else inFlightByHost.delete(host);
  inFlightTotal = Math.max(0, inFlightTotal - 1);
}

function extractHttpHostFromUrl(url: string): string {
  try {
    // A relative URL makes `new URL` throw and is counted under `unknown`.
    return new URL(url).host.toLowerCase() || 'unknown';
  } catch {
    return 'unknown';
  }
}
