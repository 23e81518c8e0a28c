/*
 * Shows the menu of one listing as an alert. View, Edit and Duplicate are offered for any status,
 * and the status decides what else is added. Resuming and deleting go to the server and then call
 * `refresh`, whereas pausing only opens a page. A finished copy is opened by its own id, so the
 * merchant goes on with the copy and not with the original.
 */
import { useAction } from '@/member-frame/kit/useAction';
import { type Listing, workspaceApi } from '@/screens/merchant/calls';
import { type AlertButton, bvAlert } from '@/services/alert';
import { lookUp } from '@/utils/lookUp';
import type { Navigate } from '@/utils/routes';

type Original = Pick<Listing, 'id' | 'name'>;

/** Returns a function that shows everything that can be done with a listing. */
export function useRowMenu(listing: Listing, onNavigate: Navigate, refresh: () => void) {
  const { id, name, status } = listing;
  const copying = useAction((original: Original) => workspaceApi.duplicateListing(original.id), {
    alert: 'Not duplicated',
    once: {
      // Without an id, so that only one copy is made at a time: it opens afterwards.
      name: 'listing copy',
      describe: (original) => [`a copy of “${original.name}”`, 'made'],
      list: async (original: Original) =>
        (await workspaceApi.listings(original.name, 'draft')).listings,
      match: (newEntries) => newEntries[0],
      awayButton: 'Open the copy',
    },
    onDone: (copy) => onNavigate('merchant-listing-new', { itemId: copy.id }),
  });
  const resuming = useAction(() => workspaceApi.setListingState(id, 'resume'), {
    alert: 'Not resumed',
    onDone: refresh,
  });
  const deleting = useAction(() => workspaceApi.deleteDraft(id), {
    alert: 'Not deleted',
    onDone: refresh,
  });

  // The menu's delete button only opens this question; the draft is deleted from the second button
  // alone.
  const askToDelete = () =>
    bvAlert('Delete this draft?', 'It cannot be recovered.', [
      { text: 'Keep', style: 'cancel' },
      { text: 'Delete', style: 'destructive', onPress: () => deleting.run() },
    ]);

  return (): void => {
    // If `lookUp` finds nothing for a status, the empty list below stands in and no button is
    // added.
    const buttons: Record<string, AlertButton[]> = {
      active: [
        { text: 'Pause', onPress: () => onNavigate('merchant-listing-pause', { itemId: id }) },
      ],
      paused: [{ text: 'Resume', onPress: () => resuming.run() }],
      draft: [{ text: 'Delete draft', style: 'destructive', onPress: askToDelete }],
    };
    // A draft is edited on the same route that opens a new copy; every other status goes to the
    // edit route.
    const formRoute = status === 'draft' ? 'merchant-listing-new' : 'merchant-listing-edit';
    bvAlert(name, '', [
      { text: 'View', onPress: () => onNavigate('merchant-listing', { itemId: id }) },
      { text: 'Edit', onPress: () => onNavigate(formRoute, { itemId: id }) },
      { text: 'Duplicate', onPress: () => copying.run({ id, name }) },
      ...(lookUp(buttons, status) ?? []),
      { text: 'Cancel', style: 'cancel' },
    ]);
  };
}
