import { useEffect, useEffectEvent, useState } from 'react';
import { useAppResume } from '@/member-frame/kit/useAppResume';
import { cameraAccess } from '@/platform/cameraAccess';
import type { DeviceAccess } from '@/platform/types';

/**
 * Returns whether the app may use the camera, or `undefined` until that is known. Only `ask` shows
 * Android's question, and only its result says whether Android will ask again.
 */
export function useCamera() {
  const [access, setAccess] = useState<DeviceAccess>();
  const checkCamera = useEffectEvent(async () => {
    if (access?.granted) return;
    const { granted } = await cameraAccess.get();
    setAccess((previous) => ({ canAskAgain: true, ...previous, granted }));
  });
  useEffect(() => void checkCamera().catch(() => undefined), []);
  // The member may have changed it in the phone's settings.
  useAppResume(() => void checkCamera().catch(() => undefined));
  return { access, ask: () => cameraAccess.request().then(setAccess, () => undefined) };
}
