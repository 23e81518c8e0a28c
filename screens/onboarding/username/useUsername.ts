import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { api } from '../../../api/visitor';
import { inWords } from '../../../member-frame/kit/errorText';
import { authStore } from '../../../services/auth';
import { text } from '../../../utils/json';
import { Refused, requireSuccess } from '../../../utils/reply';
import { UNREACHABLE } from '../texts';

const PAUSE_MS = 350;
/** How long to wait before checking again without a connection. Each further wait is longer. */
const AGAIN_MS = 2_000;
const LONGEST_MS = 30_000;
const SHORTEST = 3;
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
  const [saving, setSaving] = useState(false);
  const [maySkip, setMaySkip] = useState(false);
  const pending = useRef<ReturnType<typeof setTimeout>>(undefined);
  /** Counts the checks, so that a reply to an older one can be ignored. */
  const checks = useRef(0);
  const sending = useRef(false);

  /** Throws if the name was saved but the member could not be loaded again. */
  async function enter(username: string) {
    await onDone(username);
    if (authStore.get().user?.username === '') throw new Error();
  }

  const begin = useEffectEvent(async (isOpen: () => boolean) => {
    try {
      const reply = await api.usernameSuggest();
      if (!isOpen()) return;
      if (reply?.already_set === true) {
        await enter(text(reply.username));
      } else {
        const suggestion = text(reply?.username).trim();
        setValue(suggestion);
        setStatus(suggestion ? 'free' : 'idle');
        setMaySkip(!suggestion);
      }
    } catch {
      if (!isOpen()) return;
      setError('We could not reach the server. Check your connection.');
      setMaySkip(true);
    }
    if (isOpen()) setLoading(false);
  });

  useEffect(() => {
    let isOpen = true;
    void begin(() => isOpen);
    return () => {
      isOpen = false;
      checks.current += 1;
      clearTimeout(pending.current);
    };
  }, []);

  /** Cancels the next check, and ignores replies to earlier ones. */
  function dropChecks(): number {
    clearTimeout(pending.current);
    checks.current += 1;
    return checks.current;
  }

  function type(typed: string) {
    const cleaned = typed.replace(/^@+/, '').replace(/\s/g, '');
    setValue(cleaned);
    setError('');
    clearTimeout(pending.current);
    pending.current = setTimeout(() => check(cleaned), PAUSE_MS);
  }

  async function check(username: string, retryMs = AGAIN_MS) {
    const thisCheck = dropChecks();
    if (username.length < SHORTEST) {
      setStatus('idle');
      return;
    }
    setStatus('checking');
    const result = await api.usernameCheck(username).then(
      (reply): Status =>
        reply?.available === true
          ? 'free'
          : { error: inWords(text(reply?.error), TAKEN), suggestion: text(reply?.suggestion) },
      (): Status => 'idle',
    );
    if (checks.current !== thisCheck) return;
    setStatus(result);
    if (result === 'idle') {
      const next = Math.min(2 * retryMs, LONGEST_MS);
      pending.current = setTimeout(() => check(username, next), retryMs);
    }
  }

  function accept(suggestion: string) {
    dropChecks();
    setValue(suggestion);
    setStatus('free');
    setError('');
  }

  async function save() {
    if (sending.current) return;
    sending.current = true;
    setSaving(true);
    setError('');
    try {
      const username = value.trim();
      const reply = requireSuccess(await api.usernameSet(username), TAKEN);
      await enter(text(reply.username) || username);
    } catch (error) {
      const refusal = error instanceof Refused ? error : undefined;
      setError(refusal?.message ?? UNREACHABLE);
      const suggestion = text(refusal?.reply.suggestion);
      if (suggestion) {
        dropChecks();
        setStatus({ error: '', suggestion });
      }
    }
    sending.current = false;
    setSaving(false);
  }

  const isReady = status === 'free' && value.trim().length >= SHORTEST && !saving;
  return { value, status, error, loading, saving, maySkip, ready: isReady, type, accept, save };
}
