import { LoadingState } from '@/member-frame/kit';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { recording } from '@/services/videos/recording';
import { HandOver } from './HandOver';
import { PickVideo } from './PickVideo';
import type { RecordProps } from './props';

/** Opens the recorder, whose controls are above every other screen. */
export default function RecordScreen(props: RecordProps) {
  const { returnToPreview, mode } = props.params;
  if (returnToPreview === true) return <HandOver {...props} />;
  return mode === 'upload' ? <PickVideo {...props} /> : <OpenRecorder {...props} />;
}

/** Goes back to the previous page, and shows the recorder's Start button there. */
function OpenRecorder({ params, onRecReady, onBack }: RecordProps) {
  useEffectWhen(true, () => {
    if (!recording.get().isGlobalRecording) onRecReady(params.topic ?? params.challenge);
    onBack();
  });
  return <LoadingState />;
}
