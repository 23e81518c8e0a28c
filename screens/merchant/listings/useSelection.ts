/*
 * Keeps track of the selected listings and sends one pause or resume for them together. `ids` is
 * also the mode switch: undefined is outside select mode, and an empty list is select mode with
 * nothing chosen. Pausing asks first and resuming runs at once, but both go through `changing`,
 * which reports the result, ends select mode and refreshes.
 */
import { useState } from 'react';
import { useAction } from '@/member-frame/kit/useAction';
import { type Listing, workspaceApi } from '@/screens/merchant/calls';
import { bvAlert } from '@/services/alert';
import { pluralize } from '@/utils/pluralize';
import { toggleItem } from '@/utils/toggleItem';

const PAST_TENSE = { pause: 'paused', resume: 'resumed' } as const;

type BulkAction = keyof typeof PAST_TENSE;

/** Lets the merchant pause or resume several listings at once. */
export function useSelection(listings: readonly Listing[], refresh: () => void) {
  /** In the order in which they were selected. Undefined outside select mode. */
  const [ids, setIds] = useState<readonly number[]>();
  const changing = useAction(
    async (action: BulkAction) => ({
      action,
      ...(await workspaceApi.setListingStates(ids ?? [], action)),
    }),
    {
      alert: 'Nothing changed',
      failure: 'Try again.',
      hasChanged: ({ changedIds }) => changedIds.length > 0,
      onDone({ action, changedIds, refusals }) {
        // Only the first refusal is quoted, next to the number of all: with 3 changed and 2
        // refused, the second line starts with “2 could not be paused”. Without refusals there is
        // no second line.
        const [refusal] = refusals;
        bvAlert(
          `${pluralize(changedIds.length, 'listing')} ${PAST_TENSE[action]}`,
          refusal && `${refusals.length} could not be ${PAST_TENSE[action]}: ${refusal.message}`,
        );
        setIds(undefined);
        refresh();
      },
    },
  );
  // An empty selection makes `can` true, because `every` holds for an empty list; `count` tells
  // the two cases apart.
  const selectedListings = listings.filter(({ id }) => ids?.includes(id));
  const count = ids?.length ?? 0;

  return {
    ids,
    count,
    busy: changing.busy,
    /** Whether all selected listings can be paused or resumed. */
    can: (action: BulkAction) =>
      selectedListings.every(({ status }) => status === (action === 'pause' ? 'active' : 'paused')),
    /** Turns select mode on or off. */
    toggleMode: () => setIds(ids ? undefined : []),
    // An empty list is truthy, so this empties the selection without leaving select mode, and
    // outside it `ids` stays undefined.
    clear: () => setIds(ids && []),
    toggle: (id: number) => setIds(toggleItem(ids ?? [], id)),
    pause: () =>
      bvAlert(
        `Pause ${pluralize(count, 'listing')}?`,
        'Customers will not see them until you resume. Existing orders continue.',
        [
          { text: 'Cancel', style: 'cancel' },
          { text: 'Pause', onPress: () => changing.run('pause') },
        ],
      ),
    resume: () => changing.run('resume'),
  };
}
