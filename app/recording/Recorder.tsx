import { useEffect } from 'react';
import { loadable } from '@/member-frame/kit/loadable';
import { bvAlert } from '@/services/alert';
import { abandonRecording, changeRecording, recording } from '@/services/videos/recording';
import type { Navigate, RouteKey } from '@/utils/routes';
import { useStore } from '@/utils/store';

const RecorderOverlay = loadable(
  () => import('./RecorderOverlay'),
  undefined,
  () => {
    changeRecording({ recArmed: false });
    bvAlert('The recorder could not be opened', 'Check your internet and try again.');
  },
);

interface RecorderProps {
  routeKey: RouteKey;
  go: Navigate;
}

/**
 * Shows the floating recorder above every screen while it is open. The recording ends when the
 * frame is unmounted.
 */
export function Recorder(props: RecorderProps) {
  const isVisible = useStore(recording, (state) => state.recArmed || state.isGlobalRecording);
  useEffect(() => abandonRecording, []);
  return isVisible ? <RecorderOverlay {...props} /> : null;
}
