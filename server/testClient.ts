/*
 * Starts a real server and talks to it over HTTP, so tests cover routing, headers and encryption
 * as a client meets them. Startup has a fixed order: listen, fetch the server's public key, then
 * build the helpers that encrypt with it. The login helpers read solved captcha codes from a
 * development route and return tokens, which the caller passes back in later requests.
 */
import { constants, createPublicKey, publicEncrypt } from 'node:crypto';
import { type IncomingHttpHeaders, type RequestOptions, request } from 'node:http';
import { createServer, type ServerOptions } from './app';
import type { SentCode } from './codes';
import { AUTH } from './paths';
import { DEMO_PASSWORD, PAY_PASSWORD, TRADE_PASSWORD } from './seed';
import type { TokenPair } from './sessions';

interface Sent {
  body?: unknown;
  token?: string;
  tfaToken?: string;
}

interface Exchange {
  status: number;
  headers: IncomingHttpHeaders;
  text: string;
}

/** Uses Node's `http`, since the Jest preset replaces `fetch` by a mock. */
const exchange = (url: string, { body, ...options }: RequestOptions & { body?: string }) =>
  new Promise<Exchange>((resolve, reject) => {
    // An answer with an error status such as 400 resolves like any other, so tests can inspect
    // refusals. The promise rejects when the request itself fails, for example when nothing
    // listens at the address.
    request(url, options, async (answer) => {
      const chunks: Buffer[] = [];
      for await (const chunk of answer) chunks.push(chunk);
      resolve({ status: answer.statusCode ?? 0, headers: answer.headers, text: Buffer.concat(chunks).toString() });
    })
      .on('error', reject)
      .end(body);
  });

/** Starts a server for one test file, with functions that send requests like the app. */
export async function startTestServer(options: ServerOptions = {}) {
  // The caller's options are spread last, so a test can replace the silent log with its own.
  const server = await createServer({ log: () => {}, ...options });

  const address = await server.listen();

  const send = async (method: 'GET' | 'POST' | 'DELETE', url: string, { body, token, tfaToken }: Sent = {}) => {
    const answer = await exchange(address + url, {
      method,
      headers: {
        'content-type': 'application/json',
        ...(token && { authorization: `Bearer ${token}` }),
        ...(tfaToken && { 'tfa-token': tfaToken }),
      },
      body: body === undefined ? undefined : JSON.stringify(body),
    });
    // Other answers, such as the public key sent as plain text, stay strings. An answer without a
    // content type counts as text too.
    const isJson = answer.headers['content-type']?.includes('json');
    return { ...answer, data: isJson ? JSON.parse(answer.text) : answer.text };
  };
  const post = (url: string, sent?: Sent) => send('POST', url, sent);
  const get = (url: string, sent?: Sent) => send('GET', url, sent);

  const { data: publicKey } = await get(`${AUTH}/auth/getPubKey`);
  const key = createPublicKey({ key: Buffer.from(publicKey, 'base64'), format: 'der', type: 'spki' });
  // This padding contains random bytes, so encrypting the same text twice gives different results;
  // tests can't compare the encrypted values.
  const encrypt = (text: string) =>
    publicEncrypt({ key, padding: constants.RSA_PKCS1_PADDING }, Buffer.from(text)).toString('base64');

  const newestCode = async (): Promise<SentCode> => (await get('/__dev/codes')).data[0];

  /** The body of a login by password, with its captcha solved. */
  const passwordLogin = async (phone = '+8613800138000') => {
    // The picture must be requested before the code is read, since its code is taken to be the
    // newest one. Logins prepared in parallel could pick up each other's code, so await them one
    // after another.
    const { data: picture } = await get(`${AUTH}/auth/getCapthcaImage`);
    return {
      phoneNumber: encrypt(phone),
      password: encrypt(DEMO_PASSWORD),
      region: 'CN',
      loginMethod: 'PASSWORD',
      imageCaptchaId: picture.uuid,
      imageCaptchaCode: (await newestCode()).code,
      phoneInfo: '{}',
    };
  };
  const logIn = async (phone?: string): Promise<TokenPair> =>
    (await post(`${AUTH}/auth/app_login`, { body: await passwordLogin(phone) })).data;
  const logInTrade = async (partyName: string): Promise<TokenPair> =>
    (
      await post(`${AUTH}/auth/trs_login`, {
        body: { username: encrypt(partyName), password: encrypt(TRADE_PASSWORD) },
      })
    ).data;
  /** A second factor of the account whose token this is. */
  const earnSecondFactor = async (token: string): Promise<string> =>
    (
      await post(`${AUTH}/payPassword/getTfaTokenByPayPassword`, {
        token,
        body: { payPassword: encrypt(PAY_PASSWORD) },
      })
    ).data.token;

  return { server, address, send, get, post, encrypt, newestCode, passwordLogin, logIn, logInTrade, earnSecondFactor };
}

export type TestServer = Awaited<ReturnType<typeof startTestServer>>;
