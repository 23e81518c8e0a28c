import { useState } from 'react';
import { ageOf, timestamp } from '@/services/unfinishedWork';
import { useFormDraft } from './useFormDraft';

/** No server accepts a code for longer. */
const MAX_AGE_MS = 10 * 60_000;

const NO_CODE = { sentTo: '', at: 0, isGuess: false };

/**
 * Remembers where a code was sent, even if the phone ends the app while the member reads it. When
 * the page opens again after the code has expired, `sentTo` is empty. The name must be unique in
 * the whole app.
 */
export function useCodeRecipient(name: string): [sentTo: string, set: (to: string) => void] {
  const [{ sentTo, ...sentTime }, change] = useFormDraft(name, () => NO_CODE, { copy: name });
  const [expiredAt] = useState(() => (ageOf(sentTime) > MAX_AGE_MS ? sentTime.at : undefined));
  const setSentTo = (address: string) =>
    change(address ? { sentTo: address, ...timestamp() } : NO_CODE);
  return [sentTime.at === expiredAt ? '' : sentTo, setSentTo];
}
