import { useState } from 'react';
import { useAction } from '../../../member-frame/kit/useAction';
import { bvAlert } from '../../../services/alert';
import { pluralize } from '../../../utils/pluralize';
import { toggled } from '../../../utils/toggled';
import { type Listing, workspaceApi } from '../calls';

const DONE = { pause: 'paused', resume: 'resumed' } as const;

type Turn = keyof typeof DONE;

/** Lets the merchant pause or resume several listings at once. */
export function useSelection(listings: readonly Listing[], refresh: () => void) {
  /** In the order in which they were selected. Undefined outside select mode. */
  const [ids, setIds] = useState<readonly number[]>();
  const bulk = useAction(
    async (action: Turn) => ({
      turn: action,
      ...(await workspaceApi.bulkState(ids ?? [], action)),
    }),
    {
      alert: 'Nothing changed',
      failure: 'Try again.',
      onDone({ turn, done, failed }) {
        const [first] = failed;
        bvAlert(
          `${pluralize(done.length, 'listing')} ${DONE[turn]}`,
          first && `${failed.length} could not be ${DONE[turn]}: ${first.message}`,
        );
        setIds(undefined);
        refresh();
      },
    },
  );
  const chosen = listings.filter(({ id }) => ids?.includes(id));
  const count = ids?.length ?? 0;

  return {
    ids,
    count,
    busy: bulk.busy,
    /** Whether all selected listings can be paused or resumed. */
    can: (action: Turn) =>
      chosen.every(({ status }) => status === (action === 'pause' ? 'active' : 'paused')),
    /** Turns select mode on or off. */
    toggleMode: () => setIds(ids ? undefined : []),
    clear: () => setIds(ids && []),
    toggle: (id: number) => setIds(toggled(ids ?? [], id)),
    pause: () =>
      bvAlert(
        `Pause ${pluralize(count, 'listing')}?`,
        'Customers will not see them until you resume. Existing orders continue.',
        [
          { text: 'Cancel', style: 'cancel' },
          { text: 'Pause', onPress: () => bulk.run('pause') },
        ],
      ),
    resume: () => bulk.run('resume'),
  };
}
