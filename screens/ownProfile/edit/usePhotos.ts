/*
 * Sends photo changes to the server, puts the result into the shared profile through setMe, and
 * then reads the profile again. Adding and removing share one busy flag, so that while one runs,
 * further calls are ignored.
 */
import { addMyPhoto, type CommunityMe, removeMyPhoto } from '@/member-frame/data/ownProfile';
import { showFailure } from '@/member-frame/kit/showFailure';
import { useAction } from '@/member-frame/kit/useAction';
import { pickSmallPhoto } from '@/platform/pickers';

type UpdateMe = (next: (me: CommunityMe | undefined) => CommunityMe | undefined) => void;

/** Adds and removes photos. Each change is saved immediately. */
export function usePhotos(setMe: UpdateMe, readAgain: () => Promise<void>) {
  // If no image was picked, nothing was sent, so this returns without reading the profile again.
  const adding = useAction(async () => {
    try {
      const image = await pickSmallPhoto({ maxSide: 1600, quality: 0.8 });
      if (!image) return;
      const { id, gallery } = await addMyPhoto(image);
      if (id) setMe((me) => me && withPhoto(me, id, gallery));
    } catch (error) {
      showFailure('Could not add the photo', error);
    }
    // Also after a failure, because the photo may have been saved although the reply was lost.
    await readAgain();
  });
  const removing = useAction(async (id: number) => {
    try {
      await removeMyPhoto(id);
      setMe((me) => me && withoutPhoto(me, id));
    } catch (error) {
      showFailure('Could not remove the photo', error);
    }
    await readAgain();
  });
  const busy = adding.busy || removing.busy;
  return {
    busy,
    add: () => void (busy || adding.run()),
    remove: (id: number) => void (busy || removing.run(id)),
  };
}

/**
 * The gallery replaces the whole list, while the id goes to the end. The two match by position
 * only if the new photo is last in the gallery.
 */
function withPhoto(me: CommunityMe, id: number, photos: string[]): CommunityMe {
  return { ...me, photos, photoIds: [...(me.photoIds ?? []), id] };
}

/**
 * Drops the same position from both lists: removing 8 from the ids 7, 8, 9 drops entry 1. An
 * unknown id gives -1, which drops nothing.
 */
function withoutPhoto(me: CommunityMe, id: number): CommunityMe {
  const { photos = [], photoIds = [] } = me;
  const index = photoIds.indexOf(id);
  const isOther = (_: unknown, photoIndex: number) => photoIndex !== index;
  return { ...me, photos: photos.filter(isOther), photoIds: photoIds.filter(isOther) };
}
