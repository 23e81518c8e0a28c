import { BACKEND_ORIGIN } from '../platform/settings';
import { bytesToBase64 } from '../utils/base64';
import { initCurrency } from '../utils/currency';
import { isRecord, record, text, type Wire } from '../utils/json';
import type { Reply } from '../utils/reply';
import { AccountChanged, account } from './account';
import { isOurs, mediaUrl } from './media';
import { pendingReferral } from './referral';
import { session, sessionHeaders } from './session';

export const SESSION_EXPIRED = 'Session expired';
export const NOT_LOGGED_IN = 'Not logged in';
export const CONNECTION_LOST = 'Connection lost. Check your internet and try again.';
const SOMETHING_WRONG = 'Something went wrong. Please try again.';

const JSON_BODY = { 'Content-Type': 'application/json' };

/** Words by which a transport failure is known, also when a proxy or the server passes it on. */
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
  /** Absent when the server gave none, which is not the same as an empty one. */
  username?: string;
  /** False when only the session could be read: the profile's fields are then defaults. */
  profileRead: boolean;
}

export interface DownloadedFile {
  base64: string;
  byteLength: number;
  mimetype: string;
}

let sessionExpired: (() => void) | undefined;

export function setSessionExpiredCallback(callback: () => void): void {
  sessionExpired = callback;
}

interface CallOptions {
  /** The answer is the same for everyone, so a change of account doesn't spoil it. */
  forAnyone?: boolean;
}

/** The one client through which the app talks to its backend. */
export class BackendClient {
  private refreshing: Promise<boolean> | undefined;

  /** Takes up the stored session and answers whether there is one. */
  async init(): Promise<boolean> {
    return session.restore().catch(() => false);
  }

  /** Prices in local money; signed in or not. */
  loadCurrency(): Promise<void> {
    return initCurrency((path, params) => this.call(path, params, { forAnyone: true }));
  }

  /** Posts any backend path and gives the reply's result as it came. */
  async call<T = Reply>(path: string, params: object = {}, options: CallOptions = {}): Promise<T> {
    try {
      return (await this.attempt(path, params, options, false)) as T;
    } catch (error) {
      throw error instanceof AccountChanged ? error : new Error(memberText(error));
    }
  }

  private async attempt(
    path: string,
    params: object,
    options: CallOptions,
    retried: boolean,
  ): Promise<unknown> {
    const sent = account.count();
    const response = await post(path, { jsonrpc: '2.0', method: 'call', params });
    const again = () => this.attempt(path, params, options, true);
    if (response.status === 401 || response.status === 403) {
      return this.expired(sent, retried, again);
    }
    if (!response.headers.get('content-type')?.includes('application/json')) {
      throw new Error(CONNECTION_LOST);
    }
    const reply = record(await response.json());
    if (!options.forAnyone && account.count() !== sent) throw new AccountChanged();
    const failure = isRecord(reply.error) ? reply.error : undefined;
    if (record(failure?.data).name === 'odoo.http.SessionExpiredException') {
      return this.expired(sent, retried, again);
    }
    const inner = isRecord(reply.result) ? record(reply.result.error) : undefined;
    if (inner?.code === 401 && !retried && session.refreshToken) {
      return this.expired(sent, retried, again);
    }
    if (reply.error) throw new Error(failureText(failure, 'API Error'));
    return reply.result;
  }

  /** The server doesn't know the session: asks once more where that can help, else signs out. */
  private async expired<T>(sent: number, retried: boolean, again: () => Promise<T>): Promise<T> {
    // The refusal of an older session says nothing about the one of now.
    if (account.count() !== sent) throw new AccountChanged();
    if (!retried && session.refreshToken && (await this.sessionHolds())) return again();
    if (account.count() !== sent) throw new AccountChanged();
    await this.endSession();
    throw new Error(SESSION_EXPIRED);
  }

  private sessionHolds(): Promise<boolean> {
    this.refreshing ??= sessionInformation()
      .then(
        (found) => Boolean(found),
        () => false,
      )
      .finally(() => {
        this.refreshing = undefined;
      });
    return this.refreshing;
  }

  private async endSession(): Promise<void> {
    await session.end();
    sessionExpired?.();
  }

  async login(login: string, password: string): Promise<SignIn> {
    const sent = account.count();
    const response = await post(
      '/api/mobile/auth/login',
      { jsonrpc: '2.0', method: 'call', params: { login, password, db: 'brivano' } },
      {},
    );
    const reply = record(await response.json());
    if (account.count() !== sent) throw new AccountChanged();
    if (reply.error) throw new Error(failureText(reply.error, 'Login failed'));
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

  /** Ends the session here at once and on the server when it can be reached. */
  async logout(): Promise<void> {
    const ended = post('/web/session/destroy', { jsonrpc: '2.0', method: 'call', params: {} });
    await Promise.all([ended.catch(() => undefined), this.endSession()]);
  }

  async getUser(): Promise<UserRecord> {
    const sent = account.count();
    const found = await sessionInformation();
    if (account.count() !== sent) throw new AccountChanged();
    if (!found) throw new Error(NOT_LOGGED_IN);
    const read = await this.call('/api/profile/completeness').catch(() => undefined);
    const profile = record(read);
    if (account.count() !== sent) throw new AccountChanged();
    return {
      uid: Number(found.uid),
      name: text(found.name) || text(found.username) || 'Member',
      email: text(found.login),
      phone: text(profile.phone),
      onboardingCompleted: profile.onboarding_completed !== false,
      must_reset_password: Boolean(profile.must_reset_password),
      is_admin: Boolean(found.is_admin),
      is_system: Boolean(found.is_system),
      ...(typeof profile.username === 'string' && { username: profile.username }),
      profileRead: read !== undefined,
    };
  }

  /** Checks an SMS code. A sign-up also carries the referral code that was kept for it. */
  async verifyOtp(
    phone: string,
    code: string,
    createAccount = false,
    name?: string,
  ): Promise<Reply> {
    const referral = createAccount ? await pendingReferral.read() : undefined;
    const reply = await this.call('/api/otp/verify', {
      phone,
      code,
      create_account: createAccount,
      name,
      purpose: createAccount ? 'signup' : 'login',
      ...(referral && { referral_code: referral }),
    });
    if (referral && (reply?.success || reply?.uid)) await pendingReferral.forget();
    return this.adopting(reply);
  }

  async emailVerify(
    email: string,
    code: string,
    options: { password?: string; name?: string; purpose?: string } = {},
  ): Promise<Reply> {
    const { password, name, purpose = 'signup' } = options;
    return this.adopting(
      await this.call('/api/auth/email/verify', { email, code, password, name, purpose }),
    );
  }

  private async adopting(reply: Reply): Promise<Reply> {
    if (reply?.success && reply.session_id) await this.adoptSession(text(reply.session_id));
    return reply;
  }

  rememberReferralCode(code: string | null | undefined): Promise<void> {
    return pendingReferral.remember(code);
  }

  /** Downloads a file; the session goes along to our own origin only. */
  async fetchFileBase64(address: string): Promise<DownloadedFile> {
    return this.download(mediaUrl(address) ?? BACKEND_ORIGIN, false);
  }

  private async download(url: string, retried: boolean): Promise<DownloadedFile> {
    const sent = account.count();
    const ours = isOurs(url);
    const response = await fetch(url, {
      credentials: ours ? 'include' : 'omit',
      headers: ours ? sessionHeaders() : {},
    });
    if (ours && (response.status === 401 || response.status === 403)) {
      return this.expired(sent, retried, () => this.download(url, true));
    }
    if (!response.ok) throw new Error(`Could not load the file (HTTP ${response.status}).`);
    const bytes = await response.arrayBuffer().catch(() => {
      throw new Error('Could not read the downloaded file.');
    });
    return {
      base64: bytesToBase64(new Uint8Array(bytes)),
      byteLength: bytes.byteLength,
      mimetype: response.headers.get('content-type') ?? '',
    };
  }
}

function post(path: string, body: object, headers = sessionHeaders()): Promise<Response> {
  return fetch(`${BACKEND_ORIGIN}${path}`, {
    method: 'POST',
    credentials: 'include',
    headers: { ...JSON_BODY, ...headers },
    body: JSON.stringify(body),
  });
}

/** Who the server takes us for; none without a signed-in member. */
async function sessionInformation(): Promise<Wire | undefined> {
  const response = await post('/web/session/get_session_info', { jsonrpc: '2.0', params: {} });
  const { result } = record(await response.json());
  return isRecord(result) && result.uid && result.is_public !== true ? result : undefined;
}

function failureText(failure: unknown, otherwise: string): string {
  const { data, message } = record(failure);
  return text(record(data).message) || text(message) || otherwise;
}

function memberText(error: unknown): string {
  // The engine's own words for a lost connection or a broken body differ between phones.
  if (error instanceof TypeError || error instanceof SyntaxError) return CONNECTION_LOST;
  const message = error instanceof Error ? error.message : text(error);
  if (message === SESSION_EXPIRED) return message;
  if (TRANSPORT_FAILURES.some((words) => message.includes(words))) return CONNECTION_LOST;
  return message || SOMETHING_WRONG;
}
