import { AUTH_VALIDATION_ENDPOINT, SPEED_TEST_ENDPOINT } from './constants';

const EXCLUDED_PARTS = ['/log/pushlog', '/refreshtoken', '/attachment/download', 'ocr'];

/** Requests that don't count in the evaluation of a server, such as probes, uploads and heavy ones. */
export function isSpeedTestExcludedEndpoint(endpoint: string): boolean {
  if (!endpoint || endpoint === SPEED_TEST_ENDPOINT || endpoint === AUTH_VALIDATION_ENDPOINT) return true;
  const path = endpoint.toLowerCase();
  return EXCLUDED_PARTS.some((part) => path.includes(part));
}
