import { useEffect, useEffectEvent, useState } from 'react';
import { useReturn } from '../../../member-frame/kit/useReturn';
import { cameraAccess } from '../../../platform/cameraAccess';
import type { CameraAccess } from '../../../platform/types';

/**
 * Whether the camera may be used; nothing until the phone has said. Asks only when told to: whether
 * asking is in vain shows in the answer alone.
 */
export function useCamera() {
  const [access, setAccess] = useState<CameraAccess>();
  const look = useEffectEvent(async () => {
    if (access?.granted) return;
    const { granted } = await cameraAccess.get();
    setAccess((before) => ({ canAskAgain: true, ...before, granted }));
  });
  useEffect(() => void look().catch(() => undefined), []);
  // The member may have been to the phone's settings.
  useReturn(() => void look().catch(() => undefined));
  return { access, ask: () => cameraAccess.request().then(setAccess, () => undefined) };
}
