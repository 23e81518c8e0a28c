/*
 * Gives the staff page its actions for a listing: changing its state after a confirmation, and
 * making a copy. CHANGES holds the wording of each action and the state it leads to, which serves
 * the question, the description and the check afterwards. Both calls run through useAction with a
 * way to find out from the server whether the work was done. Results go back to the page through
 * onChange and onCopy.
 */
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import {
  type AdminListingRecord,
  adminApi,
  type ListingAction,
  type ListingRow,
} from '@/screens/staff/calls';
import { bvAlert } from '@/services/alert';

interface Change {
  verb: string;
  text: string;
  /** What was done, as part of a sentence, and the listing's state after it. */
  doneText: string;
  status: ListingRow['status'];
}

/**
 * Typed as a Record over ListingAction, so a new action does not compile until it has its words
 * and its resulting state. Publish and resume both lead to active.
 */
const CHANGES: Record<ListingAction, Change> = {
  publish: {
    verb: 'Publish',
    text: 'Members will see it straight away.',
    doneText: 'published',
    status: 'active',
  },
  pause: {
    verb: 'Pause',
    text: 'Members stop seeing it until you resume it.',
    doneText: 'paused',
    status: 'paused',
  },
  resume: {
    verb: 'Resume',
    text: 'It returns to members straight away.',
    doneText: 'resumed',
    status: 'active',
  },
  archive: {
    verb: 'Archive',
    text: 'It leaves every list. You can restore it later.',
    doneText: 'archived',
    status: 'archived',
  },
  restore: {
    verb: 'Restore',
    text: 'It comes back as a draft for you to check and publish.',
    doneText: 'restored as a draft',
    status: 'draft',
  },
};

/**
 * The part of a listing that copying needs: the id to copy, and the merchant and name to find the
 * copy by.
 */
type Original = Pick<AdminListingRecord, 'id' | 'merchantId' | 'name'>;

interface Callbacks {
  onChange: (row: ListingRow) => void;
  onCopy: (copy: ListingRow) => void;
}

/** What staff can do with a listing. They confirm each change of its state first. */
export function useListingActions(
  listing: AdminListingRecord | undefined,
  { onChange, onCopy }: Callbacks,
) {
  const changing = useAction(adminApi.setListingState, {
    alert: 'Not changed',
    once: {
      name: `state of listing ${listing?.id}`,
      describe: (_, action) => [`“${listing?.name}”`, CHANGES[action].doneText],
      async check(id, action) {
        // Reads the listing again and compares states: a publish counts as done if the listing is
        // now active. The server's notice is not known on this path, so it is left empty and
        // onDone shows no alert.
        const row = await adminApi.listing(id);
        return row.status === CHANGES[action].status ? { listing: row, notice: '' } : NOTHING_DONE;
      },
      extraText: ({ notice }) => notice,
    },
    // The page gets the new row before any notice appears, so it is already up to date behind the
    // alert.
    onDone: ({ listing: row, notice }) => {
      onChange(row);
      if (notice) bvAlert('Done', notice);
    },
  });
  const copying = useAction(({ id }: Original) => adminApi.duplicateListing(id), {
    alert: 'Not duplicated',
    once: {
      name: 'listing copy for staff',
      describe: ({ name }) => [`a copy of “${name}”`, 'made'],
      // Looks for the copy among the merchant's listings with this name. The status has to be
      // 'all' because the copy is a draft, and the newest come first so that match can take the
      // first new entry.
      list: async ({ merchantId, name }: Original) =>
        (await adminApi.listings({ merchantId, q: name, status: 'all', sort: 'newest' })).listings,
      match: (newEntries) => newEntries[0],
      awayButton: 'Open the copy',
    },
    onDone: (copy) => {
      bvAlert('Duplicated', `${copy.name} is saved as a draft.`);
      onCopy(copy);
    },
  });

  // Only asks; the change runs when staff press the second button. The question and the call use
  // the same listing, so the id that is changed belongs to the name shown. Without a loaded
  // listing, nothing happens.
  function askToChange(action: ListingAction): void {
    if (!listing) return;
    const { verb, text } = CHANGES[action];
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
    askToChange,
    // Runs without a question, since copying leaves the original as it is. Only the three fields
    // of Original are passed on, not the whole record.
    duplicate() {
      if (!listing) return;
      const { id, merchantId, name } = listing;
      void copying.run({ id, merchantId, name });
    },
  };
}
