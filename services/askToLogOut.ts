import { bvAlert } from './alert';
import { auth } from './auth';

export function askToLogOut(words: string, title: string, leave = () => void auth.logout()): void {
  bvAlert(title, words, [
    { text: 'Cancel', style: 'cancel' },
    { text: title, style: 'destructive', onPress: leave },
  ]);
}
