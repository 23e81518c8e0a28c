import { useAction } from '@/member-frame/kit/useAction';
import { type Listing, workspaceApi } from '@/screens/merchant/calls';
import { type AlertButton, bvAlert } from '@/services/alert';
import { lookUp } from '@/utils/lookUp';
import type { Navigate } from '@/utils/routes';

type Original = Pick<Listing, 'id' | 'name'>;

/** Everything that can be done with one listing of the list. */
export function useRowMenu(onNavigate: Navigate, refresh: () => void) {
  const copying = useAction(({ id }: Original) => workspaceApi.duplicateListing(id), {
    alert: 'Not duplicated',
    once: {
      name: 'listing copy',
      describe: ({ name }) => [`a copy of “${name}”`, 'made'],
      list: async ({ name }: Original) => (await workspaceApi.listings(name, 'draft')).listings,
      match: (newEntries) => newEntries[0],
      awayButton: 'Open the copy',
    },
    onDone: ({ id }) => onNavigate('merchant-listing-new', { itemId: id }),
  });
  const resuming = useAction((id: number) => workspaceApi.setListingState(id, 'resume'), {
    alert: 'Not resumed',
    onDone: refresh,
  });
  const deleting = useAction(workspaceApi.deleteDraft, { alert: 'Not deleted', onDone: refresh });

  const askToDelete = (id: number) =>
    bvAlert('Delete this draft?', 'It cannot be recovered.', [
      { text: 'Keep', style: 'cancel' },
      { text: 'Delete', style: 'destructive', onPress: () => deleting.run(id) },
    ]);

  return ({ id, name, status }: Listing): void => {
    const buttons: Record<string, AlertButton[]> = {
      active: [
        { text: 'Pause', onPress: () => onNavigate('merchant-listing-pause', { itemId: id }) },
      ],
      paused: [{ text: 'Resume', onPress: () => resuming.run(id) }],
      draft: [{ text: 'Delete draft', style: 'destructive', onPress: () => askToDelete(id) }],
    };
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
