import { useRef } from 'react';
import { useAction } from '../../../member-frame/kit/useAction';
import { useOnce } from '../../../member-frame/kit/useOnce';
import { bvAlert } from '../../../services/alert';
import { type AdminListingRecord, adminApi, type ListingAction, type ListingRow } from '../calls';
import { orRead } from '../kit/orRead';

const STEPS: Record<ListingAction, { verb: string; text: string }> = {
  publish: { verb: 'Publish', text: 'Members will see it straight away.' },
  pause: { verb: 'Pause', text: 'Members stop seeing it until you resume it.' },
  resume: { verb: 'Resume', text: 'It returns to members straight away.' },
  archive: { verb: 'Archive', text: 'It leaves every list. You can restore it later.' },
  restore: { verb: 'Restore', text: 'It comes back as a draft for you to check and publish.' },
};

interface Outcomes {
  onChange: (row: ListingRow) => void;
  /** The answer was lost, and the change may be made all the same. */
  onUnsure: () => void;
  onCopy: (copy: ListingRow) => void;
}

/** What staff do about a listing; each change of its state is confirmed first. */
export function useListingActions(
  listing: AdminListingRecord | undefined,
  { onChange, onUnsure, onCopy }: Outcomes,
) {
  const changing = useAction(
    (id: number, action: ListingAction) => orRead(adminApi.setListingState(id, action), onUnsure),
    {
      alert: 'Not changed',
      done: ({ listing: row, notice }) => {
        onChange(row);
        if (notice) bvAlert('Done', notice);
      },
    },
  );
  const copying = useAction(useCopying(), {
    alert: 'Not duplicated',
    done: (copy) => {
      bvAlert('Duplicated', `${copy.name} is saved as a draft.`);
      onCopy(copy);
    },
  });

  function act(action: ListingAction): void {
    if (!listing) return;
    const { verb, text } = STEPS[action];
    bvAlert(`${verb} ${listing.name}?`, text, [
      { text: 'Cancel', style: 'cancel' },
      {
        text: verb,
        style: action === 'archive' ? 'destructive' : 'default',
        onPress: () => void changing.run(listing.id, action),
      },
    ]);
  }

  return {
    busy: changing.busy || copying.busy,
    act,
    duplicate: () => void (listing && copying.run(listing)),
  };
}

const UNSURE =
  'We lost the connection and can’t tell yet whether there is a copy. Try again in a moment: there won’t be two.';

/** Makes one copy, also when the answer is lost: the newest listing of that name tells. */
function useCopying() {
  const first = useRef<{ listing: ListingRow; newest: number }>(undefined);
  const copyOnce = useOnce(
    (id: number) => adminApi.duplicateListing(id),
    async () => {
      const before = first.current;
      const now = before && (await newestLike(before.listing));
      return now?.id === before?.newest ? undefined : now;
    },
    UNSURE,
  );
  return async (listing: ListingRow): Promise<ListingRow> => {
    first.current ??= { listing, newest: (await newestLike(listing))?.id ?? 0 };
    const copy = await copyOnce(listing.id);
    first.current = undefined;
    return copy;
  };
}

async function newestLike({ merchantId, name }: ListingRow): Promise<ListingRow | undefined> {
  const { listings } = await adminApi.listings({ merchantId, q: name, sort: 'newest' });
  return listings[0];
}
