import type { Forward, ScreenProps } from '../../../utils/routes';
import type { StudioParams } from '../../../utils/routes/studio';

export interface RecordProps extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  params: StudioParams['studio-record'];
  /** Opened by the way back. */
  restored: boolean;
  isGlobalRecording?: boolean;
  onRecReady: (topic?: unknown) => void;
  onReplace: Forward;
}
