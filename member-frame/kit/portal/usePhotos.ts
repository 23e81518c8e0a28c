import { useContext, useEffect, useEffectEvent, useRef } from 'react';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { HistoryStep, isBehind } from '@/member-frame/kit/historyStep';
import { type PickedFile, pickImage, SHOP_PHOTO_SIZE, takePhoto } from '@/member-frame/kit/media';
import { useAction } from '@/member-frame/kit/useAction';
import { isFileGone } from '@/member-frame/kit/useFileCleanup';
import { dropCopy } from '@/platform/fileCopy';

/** The most photos that a listing can have. */
export const MAX_PHOTOS = 5;

type Photos = readonly PickedFile[];

/**
 * Keeps the picked photos until the next save, also while the member is on another page. The first
 * photo is the cover.
 */
export function usePhotos(alert = 'Photo not added', max = MAX_PHOTOS) {
  const step = useContext(HistoryStep);
  const [{ photos }, setDraft] = useFormDraft('photos', (): { photos: Photos } => ({ photos: [] }));
  const setPhotos = (change: (current: Photos) => Photos) =>
    setDraft((previous) => ({ photos: change(previous.photos) }));
  const latestPhotos = useRef<Photos>([]);
  const isPicking = useRef(false);
  const adding = useAction(
    async (pick: () => Promise<PickedFile | undefined>) => {
      isPicking.current = true;
      const photo = await pick().finally(() => {
        isPicking.current = false;
      });
      if (photo) setPhotos((previous) => [...previous, photo].slice(0, max));
    },
    { alert, failure: 'That image could not be read.' },
  );

  // Deletes the app's copies of photos that were removed.
  useEffect(() => {
    dropCopies(latestPhotos.current.filter((photo) => !photos.includes(photo)));
    latestPhotos.current = photos;
  }, [photos]);
  const removeLost = useEffectEvent((photo: PickedFile) =>
    setPhotos((previous) => previous.filter((other) => other !== photo)),
  );
  // The step also changes if the page is opened again, but the form still has its photos then.
  const canReturn = useEffectEvent(() => isBehind(step));
  useEffect(() => {
    // The phone may have deleted photos of an earlier visit.
    for (const photo of latestPhotos.current)
      void isFileGone(photo).then((gone) => gone && removeLost(photo));
    return () => {
      if (!canReturn()) dropCopies(latestPhotos.current);
    };
  }, []);

  return {
    photos,
    busy: adding.busy,
    choose: () => adding.run(() => pickImage(SHOP_PHOTO_SIZE)),
    take: () => adding.run(() => takePhoto(SHOP_PHOTO_SIZE)),
    remove: (photo: PickedFile) =>
      setPhotos((previous) => previous.filter((other) => other !== photo)),
    /**
     * Removes the photos that were sent. Returns false if the member has changed the photos since:
     * then they all stay and have to be sent again.
     */
    clearSent(sentPhotos: Photos): boolean {
      setPhotos((previous) => (previous === sentPhotos ? [] : previous));
      return latestPhotos.current === sentPhotos && !isPicking.current;
    },
  };
}

export type PickedPhotos = ReturnType<typeof usePhotos>;

function dropCopies(photos: Photos): void {
  for (const { data } of photos) void dropCopy(data.uri);
}
