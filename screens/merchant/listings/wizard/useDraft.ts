/*
 * Saves the details step, as a new draft or onto an existing listing. An existing one is fetched
 * again just before the save, so the entered details are applied to its newest state.
 */
import { useOnto } from '../../../../member-frame/kit/forms/useOnto';
import type { PickedFile } from '../../../../member-frame/kit/media';
import { type Listing, workspaceApi } from '../../calls';
import { useDraftOnce } from '../../useDraftOnce';

interface Draft {
  details: { type: string; name: string; category?: string; description: string };
  /** What a new listing starts with. */
  first: object;
  photos: readonly PickedFile[];
}

/** Saves the details of a listing; another one who runs the shop may have changed some meanwhile. */
export function useDraft(listing: Listing | undefined) {
  const onto = useOnto(listing, detailsOf);
  return useDraftOnce(listing?.id, {
    async save(id, { details, first, photos }: Draft) {
      const known = listing && onto(await workspaceApi.listing(listing.id), details);
      // The starting values go along only when there is no id yet, so they can't overwrite a draft
      // that already exists.
      const values = known ?? (id === undefined ? { ...details, ...first } : details);
      return (await workspaceApi.save(id, values, photos)).listing;
    },
    find: draftOf,
  });
}

const detailsOf = ({ type, name, category, description }: Listing): Draft['details'] => ({
  type,
  name,
  category: category || undefined,
  description,
});

/**
 * Looks for a draft equal in all four details. A missing category counts as empty text to match
 * the stored form.
 */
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
