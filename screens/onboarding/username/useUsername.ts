/*
 * Loads a suggested name when the page opens, checks what the member types after a pause, and
 * saves the name on request. The pause before a check and the wait before a retry share one timer,
 * so at most one check is scheduled. A name that is already set and a newly saved one both end in
 * `enterApp`.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { api } from '@/api/visitor';
import { toMemberText } from '@/member-frame/kit/errorText';
import { UNREACHABLE } from '@/screens/onboarding/texts';
import { authStore } from '@/services/auth';
import { text } from '@/utils/json';
import { Refused, requireSuccess } from '@/utils/reply';

const CHECK_DELAY_MS = 350;
/** How long to wait before checking again without a connection. Each further wait is longer. */
const RETRY_MS = 2_000;
/**
 * The waits between failed checks are 2, 4, 8, 16 and then 30 seconds, because doubling 16 would
 * pass this limit.
 */
const MAX_RETRY_MS = 30_000;
const MIN_LENGTH = 3;
const TAKEN = 'That username is not available.';

interface Refusal {
  error: string;
  suggestion: string;
}

type Status = 'idle' | 'checking' | 'free' | Refusal;

/** Holds the name that the member wants, checks whether it is free, and saves it. */
export function useUsername(onDone: (username: string) => unknown) {
  const [value, setValue] = useState('');
  const [status, setStatus] = useState<Status>('idle');
  const [error, setError] = useState('');
  const [loading, setLoading] = useState(true);
  const [isSaving, setSaving] = useState(false);
  const [canSkip, setCanSkip] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  /** Counts the checks, so that a reply to an older one can be ignored. */
  const checkCount = useRef(0);
  // A ref changes at once, while `isSaving` changes only with the next render, so this is what
  // stops a second tap in between.
  const isSending = useRef(false);

  /** Throws if the name was saved but the member could not be loaded again. */
  async function enterApp(username: string) {
    await onDone(username);
    if (authStore.get().user?.username === '') throw new Error();
  }

  // As an effect event it sees the latest `onDone`, although the effect that calls it runs once
  // per mount.
  const loadSuggestion = useEffectEvent(async (isOpen: () => boolean) => {
    try {
      const reply = await api.usernameSuggest();
      if (!isOpen()) return;
      if (reply?.already_set === true) {
        await enterApp(text(reply.username));
      } else {
        // A suggestion from the server counts as free without a check of its own. Without one the
        // member starts with an empty field and may skip.
        const suggestion = text(reply?.username).trim();
        setValue(suggestion);
        setStatus(suggestion ? 'free' : 'idle');
        setCanSkip(!suggestion);
      }
    } catch {
      if (!isOpen()) return;
      setError('We could not reach the server. Check your connection.');
      setCanSkip(true);
    }
    if (isOpen()) setLoading(false);
  });

  useEffect(() => {
    let isOpen = true;
    void loadSuggestion(() => isOpen);
    return () => {
      isOpen = false;
      checkCount.current += 1;
      clearTimeout(timer.current);
    };
  }, []);

  /** Cancels the next check, and ignores replies to earlier ones. */
  function dropChecks(): number {
    clearTimeout(timer.current);
    checkCount.current += 1;
    return checkCount.current;
  }

  function changeValue(entry: string) {
    const newValue = entry.replace(/^@+/, '').replace(/\s/g, '');
    setValue(newValue);
    setError('');
    clearTimeout(timer.current);
    timer.current = setTimeout(() => checkName(newValue), CHECK_DELAY_MS);
  }

  async function checkName(username: string, retryMs = RETRY_MS) {
    // Takes a new number, which makes every earlier check outdated. The reply below is used only
    // if this number is still the current one.
    const thisCheck = dropChecks();
    if (username.length < MIN_LENGTH) {
      setStatus('idle');
      return;
    }
    setStatus('checking');
    // A failed request becomes 'idle', which below means "try again". A name that is too short is
    // also 'idle' but has returned before that, so it is not retried.
    const result = await api.usernameCheck(username).then(
      (reply): Status =>
        reply?.available === true
          ? 'free'
          : { error: toMemberText(text(reply?.error), TAKEN), suggestion: text(reply?.suggestion) },
      (): Status => 'idle',
    );
    if (checkCount.current !== thisCheck) return;
    setStatus(result);
    if (result === 'idle') {
      const nextMs = Math.min(2 * retryMs, MAX_RETRY_MS);
      timer.current = setTimeout(() => checkName(username, nextMs), retryMs);
    }
  }

  function accept(suggestion: string) {
    dropChecks();
    setValue(suggestion);
    setStatus('free');
    setError('');
  }

  async function save() {
    if (isSending.current) return;
    isSending.current = true;
    setSaving(true);
    setError('');
    try {
      const username = value.trim();
      const reply = requireSuccess(await api.usernameSet(username), TAKEN);
      await enterApp(text(reply.username) || username);
    } catch (error) {
      // Only a refusal has a message of its own. Other errors, including the one from `enterApp`,
      // show the connection text.
      const refusal = error instanceof Refused ? error : undefined;
      setError(refusal?.message ?? UNREACHABLE);
      const suggestion = text(refusal?.reply.suggestion);
      if (suggestion) {
        dropChecks();
        // The error is empty here because `error` already holds the message.
        setStatus({ error: '', suggestion });
      }
    }
    isSending.current = false;
    setSaving(false);
  }

  const canSave = status === 'free' && value.trim().length >= MIN_LENGTH && !isSaving;
  return { value, status, error, loading, isSaving, canSkip, canSave, changeValue, accept, save };
}
