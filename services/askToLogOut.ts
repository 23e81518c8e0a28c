import { bvAlert } from './alert';
import { auth } from './auth';
import { FILE, unanswered } from './unanswered';

const LOSS = 'A photo, file or voice note is still being sent. It may be lost if you log out now.';

/** Asks in these words, or without any only if the member has something to lose. */
export function askToLogOut(
  words?: string,
  title = 'Log out',
  leave = () => void auth.logout(),
): void {
  const question = unanswered.isSending(FILE) ? LOSS : words;
  if (!question) {
    leave();
    return;
  }
  bvAlert(title, question, [
    { text: 'Cancel', style: 'cancel' },
    { text: title, style: 'destructive', onPress: leave },
  ]);
}
