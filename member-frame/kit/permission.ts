import { Linking } from 'react-native';
import { bvAlert } from '@/services/alert';

interface PermissionState {
  granted: boolean;
  /** False if only the phone's settings can change it now. */
  canAskAgain?: boolean;
}

interface PermissionRequest {
  get: () => Promise<PermissionState>;
  request: () => Promise<PermissionState>;
  title: string;
  /** Tells the member why the app needs the permission. */
  reason: string;
}

interface PermissionAnswer {
  granted: boolean;
  /** The member has just answered Android's dialog. */
  wasAsked: boolean;
}

const REFUSED: PermissionAnswer = { granted: false, wasAsked: false };

/** Asks for a permission. If only the phone's settings can still allow it, offers to open them. */
export async function ensurePermission(permission: PermissionRequest): Promise<PermissionAnswer> {
  try {
    if ((await permission.get()).granted) return { granted: true, wasAsked: false };
    // Always request it. Before that, Android reports a permission that was granted "only this
    // time" as if the app couldn't ask again.
    const { granted, canAskAgain } = await permission.request();
    if (granted || canAskAgain !== false) return { granted, wasAsked: true };
  } catch {
    return REFUSED;
  }
  const { title, reason } = permission;
  bvAlert(title, `${reason}\n\nYou have turned this off for Brivano. Open Settings to allow it.`, [
    { text: 'Not now', style: 'cancel' },
    { text: 'Open settings', onPress: openSettings },
  ]);
  return REFUSED;
}

async function openSettings(): Promise<void> {
  try {
    await Linking.openSettings();
  } catch {
    // The member can still open the settings themselves.
  }
}
