import { useState } from 'react';
import { useAction } from '../../../../member-frame/kit/useAction';
import type { Listing } from '../../calls';

/**
 * The saves of one step of the form, and the listing as the last one left it. What comes after a
 * save is left out once the step is left.
 */
export function useSaver() {
  const [saved, setSaved] = useState<Listing>();
  const { busy, run } = useAction(
    async (save: () => Promise<Listing>, next: (listing: Listing) => void) => ({
      listing: await save(),
      next,
    }),
    {
      alert: 'Not saved',
      done({ listing, next }) {
        setSaved(listing);
        next(listing);
      },
    },
  );
  return { busy, saved, run };
}
