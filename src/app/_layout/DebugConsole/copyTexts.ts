/*
 * Builds the texts that the debug console puts on the clipboard. Reports combine console records
 * with build, server, user and account details; requests and curl commands describe a single
 * record. Requests and curl commands share `headersOf`, which adds placeholders for headers that
 * aren't recorded. JSON output goes through `maskSecrets`, so new JSON texts should use `toJson`
 * or pass the same replacer.
 */
import { CURRENT_VERSION, IOS_BUNDLE_IDENTIFIER } from '@/config/buildSettings';
import { USER_INFO_STORAGE_KEY } from '@/config/storageKeys';
import { readJson } from '@/platform/storage';
import type { ConsoleLogEntry, NetworkRequestRecord } from '@/services/observability/debugConsole';
import { getTrsTfaToken, hasCapitalLogin } from '@/services/session';
import { getApiUrl } from '@/services/transport/chosenServer';
import { getClientInformation } from '@/services/transport/clientInformation';
import { useAccountStore } from '@/stores/account';
import type { UserInfo } from '@/stores/app';
import { MASK, maskSecrets } from '@/utils/maskSecrets';

/**
 * A payload equal to this text stands for a form whose content isn't in the record.
 */
const FORM_DATA = '[FormData]';

/**
 * JSON.stringify calls the replacer for every property at every depth, so nested values pass
 * through the masking as well.
 */
const toJson = (value: unknown) => JSON.stringify(value, maskSecrets, 2);

/** Details for a report: build, server, user and account. */
async function getBaseInfo() {
  const { baseUrl, docUrl } = await getApiUrl();
  const { label, value, username, partyCode, partyName, accountStatus } = useAccountStore.getState().trsAccountDetail;
  // These personal fields are named only to keep them out of `userInfo`. Every other stored field
  // goes into the report, so a new personal field has to be added here.
  const {
    region: _region,
    forename: _forename,
    forenameEn: _forenameEn,
    surname: _surname,
    surnameEn: _surnameEn,
    nameEn: _nameEn,
    noticeEmail: _noticeEmail,
    ...userInfo
  } = await readJson<UserInfo & Record<string, unknown>>(USER_INFO_STORAGE_KEY, {});
  return {
    envInfo: { baseUrl, docUrl, currentVersion: CURRENT_VERSION, iosBundleIdentifier: IOS_BUNDLE_IDENTIFIER },
    tradeAccountDetail: { label, value, username, partyCode, partyName, accountStatus },
    userInfo,
  };
}

/** The text of a report: records of the console, with details of the build and the user. */
export const reportText = async (
  content: { log: ConsoleLogEntry } | { logs: ConsoleLogEntry[] } | { networkRequest: NetworkRequestRecord },
): Promise<string> => toJson({ ...(await getBaseInfo()), ...content });

export async function requestText(request: NetworkRequestRecord): Promise<string> {
  // `headers` and `body` come after the spread so that they replace recorded options of the same
  // name. With no payload, `body` is undefined and JSON leaves it out.
  const options = { ...request.options, headers: await headersOf(request), body: request.payload };
  return toJson({ ...request, options });
}

/** Undefined when there is nothing to copy. */
export function responseText({ response }: NetworkRequestRecord): string | undefined {
  if (!response) return undefined;
  // Text is parsed first so that JSON inside it can be masked and indented. Text that isn't JSON
  // is returned as it is; `toJson` would wrap it in quotes.
  if (typeof response !== 'string') return toJson(response);
  try {
    return toJson(JSON.parse(response));
  } catch {
    return response;
  }
}

/** The request as a curl command, with placeholders for secrets. */
export async function buildCurlCommand(request: NetworkRequestRecord): Promise<string> {
  const method = request.method.toUpperCase();
  const headers = Object.entries(await headersOf(request)).map(([name, value]) => `-H ${quoted(`${name}: ${value}`)}`);
  // `!= null` excludes null and undefined only, so payloads such as 0, false or an empty string
  // still count as a body.
  const hasBody = ['POST', 'PUT', 'PATCH', 'DELETE'].includes(method) && request.payload != null;
  // Each line but the last ends in a backslash, which the shell reads as a continuation. The body
  // has to stay last because a form adds a `#` note, and everything after that would belong to the
  // comment.
  return [
    `curl -X ${method} ${quoted(request.url || request.endpoint)}`,
    ...headers,
    ...(hasBody ? bodyLines(request.payload) : []),
  ].join(' \\\n  ');
}

/** Escapes the text for double quotes in a shell. */
const quoted = (text: string) => `"${text.replace(/[\\"$`]/g, '\\$&')}"`;

function bodyLines(payload: unknown): string[] {
  if (payload === FORM_DATA) return ['--form "file=@/path/to/file"', '# 注意: FormData 需要手动指定文件路径'];
  const text = JSON.stringify(payload, maskSecrets);
  // Single quotes can't be escaped inside single quotes, so each one closes the string, adds an
  // escaped quote and reopens it: `it's` becomes `'it'\''s'`.
  return [`-d '${text.replaceAll("'", "'\\''")}'`];
}

/** All headers of the request. Secret ones aren't recorded; they are added with masked values. */
async function headersOf({ options, payload }: NetworkRequestRecord): Promise<Record<string, string>> {
  const [clientInformation, isLoggedIn, secondFactor] = await Promise.all([
    getClientInformation(),
    hasCapitalLogin(),
    getTrsTfaToken(),
  ]);
  // Spreading false, null or undefined adds nothing, which makes each header optional. Later
  // entries replace recorded headers with exactly the same name.
  return {
    ...(options.headers as Record<string, string> | undefined),
    ...(payload != null && payload !== FORM_DATA && { 'Content-Type': 'application/json' }),
    ...(clientInformation && { 'Other-Info': MASK }),
    ...(isLoggedIn && { Authorization: MASK }),
    ...(secondFactor && { 'tfa-token': MASK }),
  };
}
