import { useContext, useEffect, useEffectEvent } from 'react';
import { readFileState } from '@/platform/callBody';
import { dropCopy } from '@/platform/fileCopy';
import { HistoryStep, isBehind } from './historyStep';
import type { PickedFile } from './media';

/** Whether the phone has deleted the app's copy of a file. */
export const isFileGone = ({ data }: PickedFile): Promise<boolean> =>
  readFileState(data.uri).then(
    ({ exists }) => !exists,
    () => false,
  );

/**
 * Deletes the app's copy of a picked file when another file replaces it, or when the member leaves
 * the page and can't go back to it. If they can go back, the form still has the file. Calls
 * `onGone` if the phone has deleted the copy.
 */
export function useFileCleanup(file: PickedFile | undefined, onGone?: () => void): void {
  const step = useContext(HistoryStep);
  const handleGone = useEffectEvent(() => onGone?.());
  // The step also changes if the page is opened again, but the form still has its file then.
  const canReturn = useEffectEvent(() => isBehind(step));
  const isWatched = onGone !== undefined;
  useEffect(() => {
    if (!file) return;
    let isCurrent = true;
    if (isWatched) void isFileGone(file).then((gone) => gone && isCurrent && handleGone());
    return () => {
      isCurrent = false;
      if (!canReturn()) void dropCopy(file.data.uri);
    };
  }, [file, isWatched]);
}
