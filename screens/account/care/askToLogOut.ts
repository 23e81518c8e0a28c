/*
 * Asks before signing out: `auth.logout` runs only if the member presses "Logout".
 */
import { bvAlert } from '../../../services/alert';
import { auth } from '../../../services/auth';

export const askToLogOut = () =>
  bvAlert('Logout', 'Are you sure?', [
    { text: 'Cancel', style: 'cancel' },
    { text: 'Logout', style: 'destructive', onPress: () => void auth.logout() },
  ]);
