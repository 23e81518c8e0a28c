import { readStored, writeStored } from '@/services/stored';
import { number, text } from '@/utils/json';
import type { Form, Method, Tab } from './signInCalls';

const KEY = 'code_asked_for';
/** How long the server accepts a code. */
const LIFE_MS = 10 * 60_000;

interface CodeRequest extends Pick<Form, 'name' | 'phone' | 'email'> {
  tab: Tab;
  method: Method;
  /** The server's notice that the code was sent. Undefined until there is a reply. */
  notice: string | undefined;
}

/**
 * Stores what a visitor typed before they asked for a code, but never the password. A phone with
 * little memory may close the app while they read the code, and asking for a new code would make it
 * invalid.
 */
export const storeCodeRequest = ({ name, phone, email, tab, method, notice }: CodeRequest) =>
  writeStored(KEY, { name, phone, email, tab, method, notice, at: Date.now() });

export const forgetCodeRequest = () => writeStored(KEY, undefined);

export async function readCodeRequest(): Promise<CodeRequest | undefined> {
  const stored = await readStored(KEY);
  const age = Date.now() - number(stored.at);
  if (age < 0 || age > LIFE_MS) {
    await forgetCodeRequest();
    return undefined;
  }
  return {
    tab: stored.tab === 'login' ? 'login' : 'signup',
    method: stored.method === 'email' ? 'email' : 'phone',
    name: text(stored.name),
    phone: text(stored.phone),
    email: text(stored.email),
    notice: text(stored.notice) || undefined,
  };
}
