import type { PickedFile } from '../../../../member-frame/kit/media';
import { type Listing, workspaceApi } from '../../calls';
import { useDraftOnce } from '../../useDraftOnce';

interface Draft {
  details: { type: string; name: string; category?: string; description: string };
  /** What a new listing starts with. */
  first: object;
  photos: readonly PickedFile[];
}

/** Saves the details of a listing. */
export const useDraft = (listing: Listing | undefined) =>
  useDraftOnce(listing?.id, {
    async save(id, { details, first, photos }: Draft) {
      const values = id === undefined ? { ...details, ...first } : details;
      return (await workspaceApi.save(id, values, photos)).listing;
    },
    find: draftOf,
  });

async function draftOf({ details: { type, name, category = '', description } }: Draft) {
  const { listings } = await workspaceApi.listings(name, 'draft');
  return listings.find(
    (draft) =>
      draft.type === type &&
      draft.name === name &&
      draft.category === category &&
      draft.description === description,
  )?.id;
}
