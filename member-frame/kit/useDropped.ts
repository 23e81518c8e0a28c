import { useContext, useEffect, useEffectEvent } from 'react';
import { fileState } from '../../platform/callBody';
import { dropCopy } from '../../platform/fileCopy';
import { HistoryStep, isBehind } from './historyStep';
import type { PickedFile } from './media';

/** Whether the phone has cleared away the app's copy of a file. */
export const isGone = ({ data }: PickedFile): Promise<boolean> =>
  fileState(data.uri).then(
    ({ exists }) => !exists,
    () => false,
  );

/**
 * The app's copy of a picked file goes when another takes its place or the page is left for good. A
 * form that is kept has it again on the way back, and hears by `onGone` when the phone has not.
 */
export function useDropped(file: PickedFile | undefined, onGone?: () => void): void {
  const step = useContext(HistoryStep);
  const lose = useEffectEvent(() => onGone?.());
  const isWatched = onGone !== undefined;
  useEffect(() => {
    if (!file) return;
    let isHeld = true;
    if (isWatched) void isGone(file).then((gone) => gone && isHeld && lose());
    return () => {
      isHeld = false;
      if (!isBehind(step)) void dropCopy(file.data.uri).catch(() => undefined);
    };
  }, [file, step, isWatched]);
}
