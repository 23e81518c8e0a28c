import { useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { cameraAccess } from '../../../platform/cameraAccess';
import type { CameraAccess } from '../../../platform/types';

/**
 * Whether the camera may be used; nothing until the phone has said. Asks only when told to: whether
 * asking is in vain shows in the answer alone.
 */
export function useCamera() {
  const [access, setAccess] = useState<CameraAccess>();
  const granted = access?.granted;

  useEffect(() => {
    if (granted) return;
    let open = true;
    const look = () => {
      cameraAccess
        .get()
        .then(
          ({ granted }) =>
            open && setAccess((before) => ({ canAskAgain: true, ...before, granted })),
        )
        .catch(() => undefined);
    };
    look();
    // The member may have been to the phone's settings.
    const back = AppState.addEventListener('change', (state) => state === 'active' && look());
    return () => {
      open = false;
      back.remove();
    };
  }, [granted]);

  return { access, ask: () => cameraAccess.request().then(setAccess, () => undefined) };
}
