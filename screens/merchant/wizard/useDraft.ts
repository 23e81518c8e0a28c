import { useRef } from 'react';
import type { PickedFile } from '../../../member-frame/kit/media';
import { Unanswered } from '../../../utils/failure';
import type { Listing } from '../records';
import { workspaceApi } from '../workspace';

interface Details {
  type: string;
  name: string;
  category?: string;
  description: string;
}

/**
 * Saves the details of a listing. The first save makes a draft on the server: when its answer was
 * lost, the next one looks for that draft and goes on with it.
 */
export function useDraft(listing: Listing | undefined) {
  const id = useRef(listing?.id);
  const lost = useRef<Details>(undefined);

  return async (details: Details, first: object, photos: readonly PickedFile[]) => {
    id.current ??= lost.current && (await draftOf(lost.current));
    const isNew = id.current === undefined;
    try {
      const values = isNew ? { ...details, ...first } : details;
      const { listing: saved } = await workspaceApi.save(id.current, values, photos);
      id.current = saved.id;
      return saved;
    } catch (error) {
      if (isNew && error instanceof Unanswered) lost.current = details;
      throw error;
    }
  };
}

async function draftOf({ type, name, category = '', description }: Details) {
  const { listings } = await workspaceApi.listings(name, 'draft');
  return listings.find(
    (draft) =>
      draft.type === type &&
      draft.name === name &&
      draft.category === category &&
      draft.description === description,
  )?.id;
}
