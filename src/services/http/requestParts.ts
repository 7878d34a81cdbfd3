import { getTrsTfaToken } from '@/services/session';
import { secondFactorOf } from '@/services/session/logins';
import { getApiUrl } from '@/services/transport/chosenServer';
import { getClientInformation } from '@/services/transport/clientInformation';
import type { FetchOptions } from './types';

/** The full address on the server in use. */
export async function addressOf(endpoint: string, { baseUrl, method, params }: FetchOptions): Promise<string> {
  const server = baseUrl ?? (await getApiUrl()).baseUrl;
  const query = method === 'GET' && params ? queryOf(params) : '';
  return `${server}${endpoint}${query && `?${query}`}`;
}

/** Missing values are left out; an array repeats its parameter. */
const queryOf = (params: NonNullable<FetchOptions['params']>) =>
  Object.entries(params)
    .flatMap(([name, value]) => [value].flat().map((single) => [name, single] as const))
    .filter(([, value]) => value !== null && value !== undefined)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`)
    .join('&');

/** All headers but "Authorization", which may have to change before a retry. */
export async function headersOf({ body, account, secondFactor: earnedByCode }: FetchOptions) {
  // A named account's request goes with its own second factor, also while another account is selected.
  const earnedByPassword = account === undefined ? getTrsTfaToken() : secondFactorOf({ partyCode: account });
  const [clientInformation, secondFactor] = await Promise.all([
    getClientInformation(),
    earnedByCode || earnedByPassword,
  ]);
  return {
    ...(!(body instanceof FormData) && { 'Content-Type': 'application/json' }), // `fetch` sets that of a form
    ...(clientInformation && { 'Other-Info': clientInformation }),
    ...(secondFactor && { 'tfa-token': secondFactor }),
  };
}

export const bodyOf = ({ body }: FetchOptions): BodyInit | undefined =>
  body === undefined || body instanceof FormData ? body : JSON.stringify(body);
