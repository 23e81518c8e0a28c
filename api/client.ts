import { BACKEND_ORIGIN } from '@/platform/settings';
import type { CallBody, MediaSource, OnProgress, SavedFile } from '@/platform/types';
import { bytesToBase64 } from '@/utils/base64';
import { initCurrency } from '@/utils/currency';
import { isPhoneFull, messageOf, NO_ROOM, NoReply, Unconfirmed } from '@/utils/failure';
import { isRecord, number, readJson, record, text, type Wire } from '@/utils/json';
import { type Reply, refusalOf } from '@/utils/reply';
import { retryOnce } from '@/utils/retryOnce';
import { setServerTime } from '@/utils/time';
import { withTimeout } from '@/utils/withTimeout';
import { AccountChanged, account, SessionExpired } from './account';
import { isOurs, mediaUrl } from './media';
import { pendingReferral } from './referral';
import {
  CONNECTION_LOST,
  currentIdempotencyKey,
  FILE_TIMEOUT_MS,
  idempotencyHeader,
  LONG_TIMEOUT_MS,
  lostReplyError,
  request,
  SHORT_TIMEOUT_MS,
  SOMETHING_WRONG,
  TOO_LARGE,
  withIdempotencyKey,
} from './request';
import { session, sessionHeaders } from './session';

const UNREADABLE_FILE = 'Could not read the downloaded file.';

/** A request with a photo gets more time, as it takes long on a slow connection. */
const SLOWEST_BYTES_PER_MS = 10;
/** How long to wait for data that the app can do without. */
const OPTIONAL_MS = 4_000;

/** Requests for the same data share one reply if they begin within this time. */
const MOMENT_MS = 1_000;

const JSON_BODY = { 'Content-Type': 'application/json' };

/**
 * Parts of error messages that mean a lost connection, even if a proxy or the server passes them
 * on.
 */
const TRANSPORT_FAILURES = [
  'Unexpected token',
  'not valid JSON',
  'Failed to fetch',
  'Network request failed',
  'Load failed',
  'network',
];

export interface SignIn {
  uid: number;
  name: string;
  email: string;
  must_reset_password: boolean;
  needs_email_verify: boolean;
}

export interface UserRecord {
  uid: number;
  name: string;
  email: string;
  phone: string;
  onboardingCompleted: boolean;
  must_reset_password: boolean;
  is_admin: boolean;
  is_system: boolean;
  /** `undefined` if the server sent no username. If it is empty, the member has none. */
  username?: string;
  /**
   * False if only the session could be loaded. In that case, the profile's fields have default
   * values.
   */
  hasProfile: boolean;
}

interface DownloadedFile {
  base64: string;
  byteLength: number;
  mimetype: string;
}

let onSessionExpired: (() => void) | undefined;

export function setSessionExpiredCallback(callback: () => void): void {
  onSessionExpired = callback;
}

interface CallOptions {
  /** The reply is the same for everyone, so it is still valid after a change of account. */
  isForAnyone?: boolean;
  /** If there is no reply, the request ends after seconds, not minutes. */
  isQuick?: boolean;
  /** The request changes nothing, so the phone may send it twice. */
  isRepeatable?: boolean;
  /** Only for requests with a file. */
  onProgress?: OnProgress;
}

type Send = () => Promise<Response>;

/** The session that a request went out with. */
interface Session {
  sessionNumber: number;
  token: string | undefined;
}

/** The one client through which the app talks to its backend. */
export class BackendClient {
  private sessionCheck: { sessionNumber: number; isValid: Promise<boolean> } | undefined;
  private readonly recentReads = new Map<string, { at: number; reply: Promise<unknown> }>();

  /** Restores the stored session. Returns whether there is one. */
  async init(): Promise<boolean> {
    return session.restore().catch(() => false);
  }

  /** Loads the local currency for prices, signed in or not. Returns whether that worked. */
  loadCurrency(): Promise<boolean> {
    const options = { isForAnyone: true, isQuick: true, isRepeatable: true };
    return initCurrency((path, params) => this.call(path, params, options));
  }

  /**
   * Posts to a path of the backend. Returns the reply's `result` unchanged, or null if there is
   * none. For requests that change nothing, use `read`.
   */
  async call<T = Reply>(
    path: string,
    params: object = {},
    options: CallOptions = {},
  ): Promise<T | null> {
    return this.sendForAccount(() => postJson(path, rpc(params), options), options);
  }

  /**
   * Like `call`, but for requests that change nothing. Gives up sooner, as a retry does no harm. If
   * a page and the frame around it ask for the same data at almost the same time, only one request
   * is sent.
   */
  read<T = Reply>(path: string, params?: object): Promise<T | null> {
    const requestKey = JSON.stringify([account.sessionNumber(), path, params ?? {}]);
    const recent = this.recentReads.get(requestKey);
    const at = performance.now();
    if (recent && at - recent.at < MOMENT_MS) return recent.reply as Promise<T | null>;
    const reply = this.call<T>(path, params, { isQuick: true, isRepeatable: true });
    const entry = { at, reply };
    this.recentReads.set(requestKey, entry);
    const forget = () => {
      if (this.recentReads.get(requestKey) === entry) this.recentReads.delete(requestKey);
    };
    reply.then(forget, forget);
    return reply;
  }

  /** Posts a body that was prepared before because it contains a file. */
  async callWithFile<T = Reply>(
    path: string,
    body: CallBody,
    options: CallOptions = {},
  ): Promise<T | null> {
    const send = async () => {
      const headers = { ...JSON_BODY, ...sessionHeaders(), ...idempotencyHeader() };
      const sessionNumber = account.sessionNumber();
      const upload = body.post(`${BACKEND_ORIGIN}${path}`, headers, options.onProgress);
      const response = await upload.catch(() => {
        throw new Unconfirmed(CONNECTION_LOST);
      });
      session.readCookie(sessionNumber);
      return response;
    };
    // Once the file has arrived, the upload is done, even if somebody else is signed in by then.
    return this.sendForAccount(send, { ...options, isForAnyone: true });
  }

  private async sendForAccount<T>(send: Send, options: CallOptions): Promise<T | null> {
    const sessionNumber = account.sessionNumber();
    // Replies to requests from before or during a change may not include it, so they aren't shared.
    const forgetReads = () => options.isRepeatable || this.recentReads.clear();
    forgetReads();
    try {
      const result = await this.trySending(send, options, false);
      account.noteRequestEnd(sessionNumber);
      return (result ?? null) as T | null;
    } catch (error) {
      const hasExpired = error instanceof SessionExpired;
      // If this reply has signed the member out, they still have to see its message.
      if (!hasExpired || error instanceof AccountChanged) account.noteRequestEnd(sessionNumber);
      const failure = hasExpired ? error : toMemberError(error, options);
      const hasLeft = !options.isForAnyone && account.sessionNumber() !== sessionNumber;
      // Somebody who signed in meanwhile must not be asked whether the work was done.
      throw hasLeft && failure instanceof NoReply ? new AccountChanged() : failure;
    } finally {
      forgetReads();
    }
  }

  private async trySending(send: Send, options: CallOptions, isRetry: boolean): Promise<unknown> {
    const startSession = currentSession();
    const key = currentIdempotencyKey();
    const response = await send();
    const isJson = response.headers.get('content-type')?.includes('application/json');
    const reply = isJson ? await readBody(response, options) : undefined;
    if (!options.isForAnyone) requireSameSession(startSession);
    if (isExpiry(reply?.error)) return this.expireSession(startSession);
    // A 401 inside the result only counts with a refresh token, which some phones still have from
    // an older version of the app.
    const { code } = record(record(reply?.result).error);
    const status = code === 401 && !isRetry && session.refreshToken ? code : response.status;
    if (await this.checkSession(status, startSession, isRetry)) {
      return withIdempotencyKey(key, () => this.trySending(send, options, true));
    }
    if (status === 413) throw new Error(TOO_LARGE);
    if (!reply) throw new Error(CONNECTION_LOST);
    const { result, error } = reply;
    // The backend may have done the work before a proxy replied.
    if (!response.ok && result === undefined && isFromProxy(error, response)) {
      throw new Unconfirmed(SOMETHING_WRONG);
    }
    if (error) throw new Error(failureText(error, SOMETHING_WRONG));
    return result;
  }

  /**
   * Signs out if a status of 401 or 403 means that the session has ended. It may also come from a
   * firewall or a restarting server. Returns whether to repeat the request, which can help once
   * after a 401.
   */
  private async checkSession(
    status: number,
    startSession: Session,
    isRetry: boolean,
  ): Promise<boolean> {
    if (status !== 401 && status !== 403) return false;
    // If an older session was refused, the current one may still be valid.
    requireSameSession(startSession);
    if (!session.isLoggedIn) return false;
    const isOver = (status === 401 && isRetry) || !(await this.isSessionValid());
    if (isOver) return this.expireSession(startSession);
    requireSameSession(startSession);
    return status === 401;
  }

  /**
   * Asks the server whether the session is valid. All calls of one session share the request.
   * Throws if the server doesn't say.
   */
  private isSessionValid(): Promise<boolean> {
    const sessionNumber = account.sessionNumber();
    if (this.sessionCheck?.sessionNumber === sessionNumber) return this.sessionCheck.isValid;
    const isValid = this.isSignedIn().finally(() => {
      if (this.sessionCheck?.isValid === isValid) this.sessionCheck = undefined;
    });
    this.sessionCheck = { sessionNumber, isValid };
    return isValid;
  }

  private async expireSession(startSession: Session): Promise<never> {
    requireSameSession(startSession);
    // Without a session there is nothing to end, and the member may be signing in.
    if (session.isLoggedIn) await this.endSession();
    throw new SessionExpired();
  }

  private async endSession(): Promise<void> {
    const forgetting = session.end();
    onSessionExpired?.();
    await forgetting;
  }

  async login(login: string, password: string): Promise<SignIn> {
    const startSession = currentSession();
    const params = rpc({ login, password, db: 'brivano' });
    const response = await postJson('/api/mobile/auth/login', params, QUICK, {});
    const reply = await readBody(response, QUICK);
    requireSameSession(startSession);
    if (!reply) throw new Error(CONNECTION_LOST);
    if (reply.error) throw new Error(failureText(reply.error, 'Login failed'));
    // Without a result the server has said nothing about the password.
    if (!reply.result) throw new Error(SOMETHING_WRONG);
    const result = record(reply.result);
    if (!result.success || !result.uid) {
      throw new Error(text(result.error) || 'Invalid credentials');
    }
    await session.begin(text(result.session_id) || undefined);
    return {
      uid: Number(result.uid),
      name: text(result.name) || (login.split('@')[0] ?? login),
      email: text(result.login) || login,
      must_reset_password: Boolean(result.must_reset_password),
      needs_email_verify: Boolean(result.needs_email_verify),
    };
  }

  /** Signs in with the session that another sign-in route returned. */
  async adoptSession(token: string): Promise<void> {
    if (token) await session.begin(token);
  }

  /** Ends the session here at once, and on the server if it can be reached. */
  async logout(): Promise<void> {
    const signingOut = postJson('/web/session/destroy', rpc({}), QUICK);
    await Promise.all([signingOut.catch(() => undefined), this.endSession()]);
  }

  /** Whether the server still accepts the session. Throws if the server doesn't say. */
  async isSignedIn(): Promise<boolean> {
    return Boolean(await loadSessionInfo());
  }

  async getUser(): Promise<UserRecord> {
    const startSession = currentSession();
    // The session and the profile are requested at the same time, as each reply takes a second on a
    // slow connection.
    const readingProfile = this.read('/api/profile/completeness').catch(() => undefined);
    const information = await loadSessionInfo();
    requireSameSession(startSession);
    if (!information) throw new SessionExpired('Not logged in');
    const profileReply = await withTimeout(readingProfile, OPTIONAL_MS, undefined);
    const profile = record(profileReply);
    requireSameSession(startSession);
    const uid = Number(information.uid);
    const onboardingCompleted = profile.onboarding_completed !== false;
    const hasProfile = isRecord(profileReply) && refusalOf(profileReply) === undefined;
    if (hasProfile) await pendingReferral.confirmJoined(uid, !onboardingCompleted);
    return {
      uid,
      name: text(information.name) || text(information.username) || 'Member',
      email: text(information.login),
      phone: text(profile.phone),
      onboardingCompleted,
      must_reset_password: Boolean(profile.must_reset_password),
      is_admin: Boolean(information.is_admin),
      is_system: Boolean(information.is_system),
      ...(typeof profile.username === 'string' && { username: profile.username }),
      hasProfile,
    };
  }

  /** Checks an SMS code. */
  async verifyOtp(
    phone: string,
    code: string,
    createAccount = false,
    name?: string,
  ): Promise<Reply | null> {
    const path = '/api/otp/verify';
    const purpose = createAccount ? 'signup' : 'login';
    const params = { phone, code, create_account: createAccount, name, purpose };
    return this.adoptSessionOf(
      await (createAccount ? this.callSignUp(path, params) : this.call(path, params, QUICK)),
    );
  }

  async emailVerify(
    email: string,
    code: string,
    options: { password?: string; name?: string; purpose?: string } = {},
  ): Promise<Reply | null> {
    const { password, name, purpose } = options;
    const params = { email, code, password, name, purpose: purpose || 'signup' };
    return this.adoptSessionOf(await this.callSignUp('/api/auth/email/verify', params));
  }

  bazeloToken(accessToken: string): Promise<Reply | null> {
    return this.callSignUp('/api/auth/bazelo-token', { access_token: accessToken });
  }

  /** Calls a route that may create an account. Adds the stored referral code. */
  async callSignUp(path: string, params: Wire): Promise<Reply | null> {
    const referral = await pendingReferral.read();
    // If the link was for a gift, the server has to know this before there is an account.
    if (referral) {
      const startingGuest = retryOnce(() => this.call('/api/guest/init', { ref: referral }, QUICK));
      await withTimeout(startingGuest, OPTIONAL_MS, undefined).catch(() => undefined);
    }
    const joinParams = { ...params, ...(referral && { referral_code: referral }) };
    const reply = await this.call(path, joinParams, QUICK);
    if (referral && (reply?.success || reply?.uid)) await pendingReferral.markSent(referral);
    return reply;
  }

  private async adoptSessionOf(reply: Reply | null): Promise<Reply | null> {
    if (reply?.success && reply.session_id) await this.adoptSession(text(reply.session_id));
    return reply;
  }

  rememberReferralCode(code: string | null | undefined): Promise<void> {
    return pendingReferral.remember(code);
  }

  /** Downloads a file. The session is only sent to our own origin. */
  async fetchFileBase64(address: string): Promise<DownloadedFile> {
    const { bytes, headers } = await this.fileFrom(address, async ({ uri, headers: cookie }) => {
      const credentials = cookie ? 'include' : 'omit';
      const response = await request(uri, { credentials, headers: { ...cookie } }, FILE_TIMEOUT_MS);
      const { status, ok, headers } = response;
      return {
        status,
        headers,
        bytes: ok ? await response.arrayBuffer().catch(ignoreError) : undefined,
      };
    });
    if (!bytes || isCutShort(bytes, headers)) throw new Error(UNREADABLE_FILE);
    return {
      base64: bytesToBase64(new Uint8Array(bytes)),
      byteLength: bytes.byteLength,
      mimetype: headers.get('content-type') ?? '',
    };
  }

  /** Downloads a file straight to the phone's storage. */
  saveFile(address: string, save: (source: MediaSource) => Promise<SavedFile>): Promise<SavedFile> {
    return this.fileFrom(address, (source) => save(source).catch(throwSaveError));
  }

  private async fileFrom<File extends { status: number }>(
    address: string,
    load: (source: MediaSource) => Promise<File>,
    isRetry = false,
  ): Promise<File> {
    const uri = mediaUrl(address);
    if (!uri) throw new Error(UNREADABLE_FILE);
    const startSession = currentSession();
    const isOwnFile = isOurs(uri);
    const headers = isOwnFile ? sessionHeaders() : undefined;
    const file = await load({ uri, ...(headers && { headers }) });
    const { status } = file;
    // If the session wasn't sent, the refusal says nothing about it.
    if (headers?.Cookie && (await this.checkSession(status, startSession, isRetry))) {
      return this.fileFrom(address, load, true);
    }
    if (status < 200 || status > 299) throw new Error(`Could not load the file (HTTP ${status}).`);
    if (isOwnFile) requireSameSession(startSession);
    return file;
  }
}

const ignoreError = () => undefined;

/** Replaces the phone's error messages, which are about hosts and sockets. */
function throwSaveError(error: unknown): never {
  throw new Error(isPhoneFull(error) ? NO_ROOM : CONNECTION_LOST);
}

function currentSession(): Session {
  return { sessionNumber: account.sessionNumber(), token: session.token };
}

function requireSameSession(startSession: Session): void {
  if (
    startSession.sessionNumber !== account.sessionNumber() ||
    startSession.token !== session.token
  ) {
    throw new AccountChanged();
  }
}

/** On Android, an interrupted download ends like a complete one, only shorter. */
function isCutShort(bytes: ArrayBuffer, headers: Headers): boolean {
  return (
    !headers.get('content-encoding') && bytes.byteLength < number(headers.get('content-length'))
  );
}

/** Returns the reply's JSON, or `undefined` if it is incomplete, or a proxy's page. */
async function readBody(response: Response, options: CallOptions): Promise<Wire | undefined> {
  const reading = response.text().then(readJson, () => undefined);
  const body = await withTimeout(reading, timeoutOf(options), undefined);
  return isRecord(body) ? body : undefined;
}

/** Proxies send no error, only a text, or one that repeats the status. */
function isFromProxy(error: unknown, { status }: Response): boolean {
  const { code, data } = record(error);
  return !isRecord(error) || (code === status && !data);
}

function isExpiry(failure: unknown): boolean {
  return record(record(failure).data).name === 'odoo.http.SessionExpiredException';
}

const rpc = (params: object) => ({ jsonrpc: '2.0', method: 'call', params });

const QUICK: CallOptions = { isQuick: true };
const timeoutOf = ({ isQuick }: CallOptions) => (isQuick ? SHORT_TIMEOUT_MS : LONG_TIMEOUT_MS);

async function postJson(
  path: string,
  content: object,
  options: CallOptions,
  headers = sessionHeaders(),
): Promise<Response> {
  const body = JSON.stringify(content);
  const init = {
    method: 'POST',
    credentials: 'include',
    headers: { ...JSON_BODY, ...headers },
    body,
    isRepeatable: options.isRepeatable,
  } as const;
  const ms = timeoutOf(options) + body.length / SLOWEST_BYTES_PER_MS;
  const sentAt = Date.now();
  const sessionNumber = account.sessionNumber();
  const response = await request(`${BACKEND_ORIGIN}${path}`, init, ms);
  setServerTime(response.headers.get('date'), Date.now() - sentAt);
  session.readCookie(sessionNumber, response.headers.get('set-cookie'));
  return response;
}

/**
 * Returns what the server knows about the session. `undefined` if nobody is signed in. Throws if
 * the server doesn't say.
 */
async function loadSessionInfo(): Promise<Wire | undefined> {
  const content = { jsonrpc: '2.0', params: {} };
  const response = await postJson('/web/session/get_session_info', content, {
    ...QUICK,
    isRepeatable: true,
  });
  const reply = await readBody(response, QUICK);
  if (isExpiry(reply?.error)) return undefined;
  // Any other refusal may come from a proxy or a restarting server, even with status 401.
  if (!response.ok || reply?.result === undefined) throw lostReplyError(true);
  const { result } = reply;
  return isRecord(result) && result.uid && result.is_public !== true ? result : undefined;
}

/**
 * Errors that mean a crash on the server. Others, such as a ValueError, may have a message for
 * members.
 */
const SERVER_CRASH = /^(builtins\.(Attribute|Index|Key|Name|Type)Error$|psycopg2\.)/;

/**
 * Returns the server's message, or `otherwise` if the server crashed: "'partner_id'" tells members
 * nothing.
 */
function failureText(failure: unknown, otherwise: string): string {
  const { data, message } = record(failure);
  const { name, message: detail } = record(data);
  if (SERVER_CRASH.test(text(name))) return otherwise;
  return text(detail) || text(message) || otherwise;
}

function toMemberError(error: unknown, { isQuick, isRepeatable }: CallOptions): Error {
  const message = memberText(error);
  const isLost = error instanceof NoReply || message === CONNECTION_LOST;
  return isLost
    ? lostReplyError(isQuick === true || isRepeatable === true, message)
    : new Error(message);
}

function memberText(error: unknown): string {
  const message = messageOf(error);
  if (TRANSPORT_FAILURES.some((part) => String(error).includes(part))) return CONNECTION_LOST;
  return message || SOMETHING_WRONG;
}
