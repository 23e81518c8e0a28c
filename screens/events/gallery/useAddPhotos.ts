import { useState } from 'react';
import { forThisAccount } from '../../../api/account';
import {
  addEventPhoto,
  type EventPhoto,
  eventPhotos,
} from '../../../member-frame/data/eventPhotos';
import { getMe } from '../../../member-frame/data/ownProfile';
import { inWords } from '../../../member-frame/kit/errorText';
import { limitPicked, SMALL } from '../../../member-frame/kit/media';
import { useAction } from '../../../member-frame/kit/useAction';
import { pickSmallPhotos } from '../../../platform/pickers';
import { bvAlert } from '../../../services/alert';
import { mayBeDone, messageOf } from '../../../utils/failure';

const MOST = 6;

/** Adds photos from the phone to the gallery, one after another, and says how many failed. */
export function useAddPhotos(eventId: number, wall: readonly EventPhoto[], reload: () => void) {
  const [uploading, setUploading] = useState(false);
  const work = async () => {
    const photos = limitPicked(MOST, await pickSmallPhotos(MOST, SMALL), 'Adding');
    if (photos.length === 0) return;
    setUploading(true);
    const failures = await send(eventId, photos, new Set(wall.map(({ id }) => id)));
    setUploading(false);
    reload();
    if (failures.length === 0) return;
    const added = photos.length - failures.length;
    bvAlert(
      added > 0 ? 'Some photos were not added' : 'Could not add photos',
      `${added} added, ${failures.length} failed.\n\n${failures[0]}`,
    );
  };
  const adding = useAction(work, { alert: 'Could not add photos' });
  return { uploading, add: () => void adding.run() };
}

/** Returns the messages of the photos that failed. */
async function send(
  eventId: number,
  photos: (() => Promise<string>)[],
  knownIds: ReadonlySet<number>,
): Promise<string[]> {
  const failures: string[] = [];
  let added = 0;
  const add = async (readPhoto: () => Promise<string>) => {
    try {
      await addEventPhoto(eventId, await readPhoto());
      added += 1;
    } catch (error) {
      const hasArrived = mayBeDone(error) && (await countNew(eventId, knownIds)) > added;
      if (hasArrived) added += 1;
      else failures.push(inWords(messageOf(error)));
    }
  };
  // If another member signs in, the rest must not be added as theirs.
  for (const readPhoto of photos) await forThisAccount(add(readPhoto));
  return failures;
}

/**
 * Returns how many new photos of the member are in the gallery, including those whose reply was
 * lost.
 */
async function countNew(eventId: number, knownIds: ReadonlySet<number>): Promise<number> {
  try {
    const [{ name = '' }, { photos }] = await Promise.all([getMe(), eventPhotos(eventId)]);
    // The gallery may show only part of a member's name, or none.
    const [first = ''] = name.trim().split(/\s/);
    return photos.filter(({ id, by }) => !knownIds.has(id) && (!by || by.includes(first))).length;
  } catch {
    return 0;
  }
}
