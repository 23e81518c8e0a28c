import { useState } from 'react';
import { ageOf, timestamp } from '../../../services/unfinishedWork';
import { useFormDraft } from './useFormDraft';

/** No server accepts a code for longer. */
const LIFE_MS = 10 * 60_000;

const NONE = { sentTo: '', at: 0, isGuess: false };

/**
 * Remembers where a code was sent, even if the phone ends the app while the member reads it. When
 * the page opens again after the code has expired, `sentTo` is empty. The name must be unique in
 * the whole app.
 */
export function useCodeRecipient(name: string): [sentTo: string, set: (to: string) => void] {
  const [{ sentTo, ...sent }, change] = useFormDraft(name, () => NONE, { copy: name });
  const [expired] = useState(() => (ageOf(sent) > LIFE_MS ? sent.at : undefined));
  const set = (to: string) => change(to ? { sentTo: to, ...timestamp() } : NONE);
  return [sent.at === expired ? '' : sentTo, set];
}
