import { api } from '../../../api/backend';
import { counting } from '../../../utils/counting';
import { mayBeDone, Unanswered } from '../../../utils/failure';
import { number } from '../../../utils/json';
import { succeeded } from '../../../utils/reply';
import { SHORTEST } from './score';

export interface Passwords {
  current: string;
  wanted: string;
  again: string;
}

const UNSURE =
  'The connection was lost, so we can’t tell whether your password has changed. Try again: if your current password is refused, the new one holds already.';

/** Answers what was done, in words; fails with the reason when the old password still holds. */
export async function changePassword(
  { current, wanted, again }: Passwords,
  signOutOthers: boolean,
): Promise<string> {
  if (!current || !wanted || !again) throw new Error('Please fill in all fields.');
  if (wanted.length < SHORTEST) {
    throw new Error(`Password must be at least ${SHORTEST} characters.`);
  }
  if (wanted !== again) throw new Error('Passwords do not match.');
  const changing = api.changePassword(current, wanted, again).then(succeeded);
  await changing.catch((error: unknown) => {
    throw mayBeDone(error) ? new Unanswered(UNSURE) : error;
  });
  return signOutOthers ? `Password changed${await signOut()}` : 'Password changed.';
}

async function signOut(): Promise<string> {
  const reply = await api.revokeAllOtherSessions().catch(() => null);
  if (reply?.success !== true) {
    return ', but other devices could not be signed out. Review them in active sessions.';
  }
  const count = number(reply.revoked);
  if (count <= 0) return '. No other devices were signed in.';
  return `. Signed out of ${counting(count, 'other device')}.`;
}
