import { useEffect, useEffectEvent } from 'react';
import { LoadingState } from '../../../member-frame/kit';
import { useIsOpen } from '../../../member-frame/kit/historyStep';
import { Page } from '../../../member-frame/kit/older/Page';
import { fileState } from '../../../platform/callBody';
import { discardVideo, useKeptVideos } from '../../../services/keptVideos';
import { number, text } from '../../../utils/json';
import { toEditFile, topicOf } from '../editClip';
import { UnsavedRecording } from '../UnsavedRecording';
import type { RecordProps } from './props';

/** Leads a finished recording on to the editor. Who comes back from there decides about it. */
export function HandOver({ params, restored, onNavigate, onBack }: RecordProps) {
  const { topic } = params;
  const from = text(params.videoUri);
  const seconds = number(params.recordedSeconds);
  const kept = useKeptVideos().find((video) => video.from === from);
  const isOpen = useIsOpen();

  async function edit(): Promise<void> {
    const editor = await toEditFile(from, seconds, topic);
    if (isOpen()) onNavigate('studio-edit-clip', editor);
  }

  const begin = useEffectEvent(async () => {
    if (!restored) return edit();
    const isDone = kept ? kept.clipId : from && !(await fileState(from)).exists;
    if (isDone && isOpen()) onBack();
  });
  useEffect(() => void begin(), []);

  const discard = async () => {
    if (kept) await discardVideo(kept);
    onBack();
  };
  if (!restored) return <LoadingState />;
  return (
    <Page title="Recording" onBack={onBack} centred>
      <UnsavedRecording
        seconds={seconds}
        topic={topicOf(topic)}
        onContinue={edit}
        onDiscard={discard}
      />
    </Page>
  );
}
