import { Linking } from 'react-native';
import { bvAlert } from '../../services/alert';

interface PermissionState {
  granted: boolean;
  /** False when only the phone's settings can still change it. */
  canAskAgain?: boolean;
}

interface PermissionRequest {
  get: () => Promise<PermissionState>;
  request: () => Promise<PermissionState>;
  title: string;
  /** What the app needs it for. */
  why: string;
}

interface PermissionAnswer {
  granted: boolean;
  /** The system's prompt was answered just now. */
  prompted: boolean;
}

const REFUSED: PermissionAnswer = { granted: false, prompted: false };

/** Asks for a permission; one that is refused for good shows the way to the settings. */
export async function ensurePermission(asked: PermissionRequest): Promise<PermissionAnswer> {
  try {
    if ((await asked.get()).granted) return { granted: true, prompted: false };
    // Until it is asked, Android takes what was granted "only this time" for refused for good.
    const { granted, canAskAgain } = await asked.request();
    if (granted || canAskAgain !== false) return { granted, prompted: true };
  } catch {
    return REFUSED;
  }
  const { title, why } = asked;
  bvAlert(title, `${why}\n\nYou have turned this off for Brivano. Open Settings to allow it.`, [
    { text: 'Not now', style: 'cancel' },
    { text: 'Open settings', onPress: openSettings },
  ]);
  return REFUSED;
}

async function openSettings(): Promise<void> {
  try {
    await Linking.openSettings();
  } catch {
    // The member can still find them by hand.
  }
}
