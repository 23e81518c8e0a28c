import { forThisAccount } from '@/api/account';
import { addEventPhoto, type EventPhoto, getEventPhotos } from '@/member-frame/data/eventPhotos';
import { getMe } from '@/member-frame/data/ownProfile';
import { toMemberText } from '@/member-frame/kit/errorText';
import { limitPicked, SMALL_PHOTO } from '@/member-frame/kit/media';
import { useAction } from '@/member-frame/kit/useAction';
import { pickSmallPhotos } from '@/platform/pickers';
import { bvAlert } from '@/services/alert';
import { mayBeDone, messageOf } from '@/utils/failure';
import { pluralize } from '@/utils/pluralize';

const MAX_PHOTOS = 6;

const FAILED = { alert: 'Could not add photos' };

/**
 * Adds photos from the phone to the gallery, one after another, and says how many failed. Asks
 * first, because on some phones one tap on a photo already chooses it.
 */
export function useAddPhotos(eventId: number, gallery: readonly EventPhoto[], reload: () => void) {
  const adding = useAction(
    async (photos: (() => Promise<string>)[]) => {
      const failures = await uploadPhotos(eventId, photos, new Set(gallery.map(({ id }) => id)));
      if (failures.length === 0) return failures;
      const addedCount = photos.length - failures.length;
      bvAlert(
        addedCount > 0 ? 'Some photos were not added' : 'Could not add photos',
        `${addedCount} added, ${failures.length} failed.\n\n${failures[0]}`,
      );
      return failures;
    },
    { ...FAILED, hasChanged: (failures) => failures.length === 0, onDone: reload },
  );
  const picking = useAction(async () => {
    const photos = await pickSmallPhotos(MAX_PHOTOS, SMALL_PHOTO);
    if (photos.length === 0) return;
    const add = () => void adding.run(limitPicked(MAX_PHOTOS, photos, 'Adding'));
    bvAlert(
      `Add ${pluralize(photos.length, 'photo')}?`,
      'Others see what you add, and you can’t remove it.',
      [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Add', onPress: add },
      ],
    );
  }, FAILED);
  return { uploading: adding.busy, add: () => void picking.run() };
}

/** Returns the messages of the photos that failed. */
async function uploadPhotos(
  eventId: number,
  photos: (() => Promise<string>)[],
  knownIds: ReadonlySet<number>,
): Promise<string[]> {
  const failures: string[] = [];
  let addedCount = 0;
  const add = async (readPhoto: () => Promise<string>) => {
    try {
      await addEventPhoto(eventId, await readPhoto());
      addedCount += 1;
    } catch (error) {
      const hasArrived = mayBeDone(error) && (await countNew(eventId, knownIds)) > addedCount;
      if (hasArrived) addedCount += 1;
      else failures.push(toMemberText(messageOf(error)));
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
    const [{ name = '' }, { photos }] = await Promise.all([getMe(), getEventPhotos(eventId)]);
    // The gallery may show only part of a member's name, or none.
    const [first = ''] = name.trim().split(/\s/);
    return photos.filter(({ id, by }) => !knownIds.has(id) && (!by || by.includes(first))).length;
  } catch {
    return 0;
  }
}
