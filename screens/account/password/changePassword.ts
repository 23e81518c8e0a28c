/*
 * Checks the entered passwords, asks the server for the change and, if chosen, signs out the other
 * devices. The messages are built from pieces: signOutOthers returns a fragment that starts with
 * its own punctuation and is appended without a space. The caller owns isReplyLost and has to pass
 * the same object on each try, because a lost reply changes what the next refusal means.
 */
import { api } from '@/api/backend';
import { mayBeDone, messageOf, Unconfirmed } from '@/utils/failure';
import { number } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import { requireSuccess } from '@/utils/reply';
import { MIN_LENGTH } from './score';

export interface Passwords {
  current: string;
  next: string;
  repeated: string;
}

/**
 * Changes the password, and returns a message about what was done. Throws if it wasn't changed, or
 * if the reply was lost. Other devices are also signed out after a lost reply, because the new
 * password may be active.
 */
export async function changePassword(
  { current, next, repeated }: Passwords,
  signsOutOthers: boolean,
  isReplyLost: { current: boolean },
): Promise<string> {
  if (!current || !next || !repeated) throw new Error('Please fill in all fields.');
  if (next.length < MIN_LENGTH) {
    throw new Error(`Password must be at least ${MIN_LENGTH} characters.`);
  }
  if (next !== repeated) throw new Error('Passwords do not match.');
  // A function, so that the sign-out runs only once the password has changed or may have changed.
  // A plain refusal must not sign out anyone.
  const signOutIfChosen = async () => (signsOutOthers ? signOutOthers() : '.');
  try {
    requireSuccess(await api.changePassword(current, next, repeated));
  } catch (error) {
    const isLost = mayBeDone(error);
    // A refusal passes through unchanged only if no earlier reply was lost. After a lost one, it
    // may just mean that the first try worked and the current password is out of date.
    if (!isLost && !isReplyLost.current) throw error;
    isReplyLost.current = true;
    if (!isLost) {
      throw new Error(
        `${messageOf(error)} Your new password may already be active${await signOutIfChosen()}`,
      );
    }
    throw new Unconfirmed(
      `The connection was lost. Your password may have changed${await signOutIfChosen()} Try again. If your current password is refused, the new one is already active.`,
    );
  }
  // A confirmed change ends the doubt, so a later refusal is reported as it is.
  isReplyLost.current = false;
  return `Password changed${await signOutIfChosen()}`;
}

async function signOutOthers(): Promise<string> {
  // A failed request becomes null and ends in the same warning as a refusal. Throwing here would
  // replace the message about the password itself.
  const reply = await api.revokeAllOtherSessions().catch(() => null);
  if (reply?.success !== true) {
    return ', but other devices could not be signed out. Review them in active sessions.';
  }
  const count = number(reply.revoked);
  if (count <= 0) return '. No other devices were signed in.';
  return `. Signed out of ${pluralize(count, 'other device')}.`;
}
