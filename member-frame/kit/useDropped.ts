import { useEffect } from 'react';
import { dropCopy } from '../../platform/fileCopy';
import type { PickedFile } from './media';

/** The app's copy of a picked file goes when another takes its place or the page is left. */
export function useDropped(file: PickedFile | undefined): void {
  useEffect(() => {
    if (!file) return;
    return () => void dropCopy(file.data.uri).catch(() => undefined);
  }, [file]);
}
