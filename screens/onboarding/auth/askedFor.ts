import { readStored, writeStored } from '../../../services/stored';
import { number, text } from '../../../utils/json';
import type { Form, Tab } from './roads';

const KEY = 'code_asked_for';
/** For as long as the server takes the code. */
const LIFE_MS = 10 * 60_000;

interface Asked extends Pick<Form, 'name' | 'phone'> {
  tab: Tab;
  /** What the visitor read about it. */
  notice: string;
}

/**
 * Who waits for an SMS. A phone with little memory closes the app while its owner reads the code,
 * and asking for another one would void it. Where nothing can be kept, the form starts empty.
 */
export const keepAsked = ({ name, phone, tab, notice }: Asked) =>
  writeStored(KEY, { name, phone, tab, notice, at: Date.now() });

export const forgetAsked = () => writeStored(KEY, undefined);

export async function askedBefore(tab: Tab): Promise<Asked | undefined> {
  const kept = await readStored(KEY);
  const age = Date.now() - number(kept.at);
  if (age < 0 || age > LIFE_MS) await forgetAsked();
  else if (kept.tab === tab) {
    return { tab, name: text(kept.name), phone: text(kept.phone), notice: text(kept.notice) };
  }
  return undefined;
}
