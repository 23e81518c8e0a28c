/*
 * Asks before signing out; `title` also labels the button that confirms, and "Cancel" changes
 * nothing.
 */
import { bvAlert } from './alert';
import { auth } from './auth';

export function askToLogOut(
  message: string,
  title: string,
  logOut = () => void auth.logout(),
): void {
  bvAlert(title, message, [
    { text: 'Cancel', style: 'cancel' },
    { text: title, style: 'destructive', onPress: logOut },
  ]);
}
