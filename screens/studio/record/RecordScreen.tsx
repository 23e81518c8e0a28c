import { useEffect, useEffectEvent } from 'react';
import { LoadingState } from '../../../member-frame/kit';
import { HandOver } from './HandOver';
import { PickVideo } from './PickVideo';
import type { RecordProps } from './props';

/** The studio's door to the recorder, which draws its controls above every other screen. */
export default function RecordScreen(props: RecordProps) {
  const { returnToPreview, mode } = props.params;
  if (returnToPreview === true) return <HandOver {...props} />;
  return mode === 'upload' ? <PickVideo {...props} /> : <Ready {...props} />;
}

/** Offers Start on the page from which the member came. */
function Ready({ params, isGlobalRecording, onRecReady, onBack }: RecordProps) {
  const getReady = useEffectEvent(() => {
    if (!isGlobalRecording) onRecReady(params.topic ?? params.challenge);
    onBack();
  });
  useEffect(() => getReady(), []);
  return <LoadingState />;
}
