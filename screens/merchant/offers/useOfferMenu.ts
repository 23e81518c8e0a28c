/*
 * Shows an alert with the actions that suit the state of an offer, and sends the chosen one to the
 * server. The buttons that change an offer share one action runner, and the outcome it gets
 * decides whether the change counts as made. Deleting a draft takes a second alert first, and a
 * refusal for lack of balance leads to the top-up screen.
 */
import { useAction } from '@/member-frame/kit/useAction';
import { type MerchantOffer, WorkspaceError, workspaceApi } from '@/screens/merchant/calls';
import { shillings } from '@/screens/merchant/texts';
import { type AlertButton, bvAlert } from '@/services/alert';
import { lookUp } from '@/utils/lookUp';
import type { Navigate } from '@/utils/routes';

type Action = Parameters<typeof workspaceApi.setOfferState>[1];

export const titleOf = ({ discountKes, item }: MerchantOffer): string =>
  `${shillings(discountKes)} off ${item.name}`;

/** Returns a function that shows everything that can be done with an offer. */
export function useOfferMenu(offer: MerchantOffer, onNavigate: Navigate, refresh: () => void) {
  const { id, status } = offer;
  const acting = useAction(
    async (action: Action) => {
      try {
        await workspaceApi.setOfferState(id, action);
        return 'changed';
      } catch (error) {
        // Only a balance refusal is handled here. Any other error is thrown on to the action
        // runner, which has the texts for a failed change.
        if (!(error instanceof WorkspaceError) || error.code !== 'balance') throw error;
        bvAlert('Top up to resume', error.message, [
          { text: 'Not now', style: 'cancel' },
          { text: 'Top up', onPress: () => onNavigate('merchant-offer-topup') },
        ]);
        return 'refused';
      }
    },
    {
      alert: 'Not changed',
      failure: 'Try again.',
      // A refusal resolves instead of throwing, so the outcome has to tell the two apart:
      // 'refused' gives false here.
      hasChanged: (outcome) => outcome === 'changed',
      onDone: refresh,
    },
  );

  return (): void => {
    const toButton = (text: string, action: Action, style?: AlertButton['style']): AlertButton => ({
      text,
      style,
      onPress: () => acting.run(action),
    });
    const endButton = toButton('End now', 'end', 'destructive');
    const askToDelete = () =>
      bvAlert('Delete this draft?', 'It cannot be recovered.', [
        { text: 'Keep', style: 'cancel' },
        toButton('Delete draft', 'delete', 'destructive'),
      ]);
    const buttons: Record<string, AlertButton[]> = {
      draft: [
        { text: 'Continue', onPress: () => onNavigate('merchant-offer-new', { offerId: id }) },
        { text: 'Delete draft', style: 'destructive', onPress: askToDelete },
      ],
      active: [toButton('Pause', 'pause'), endButton],
      scheduled: [toButton('Pause', 'pause'), endButton],
      paused: [toButton('Resume', 'resume'), endButton],
    };
    // When the lookup finds no buttons for the status, the spread adds nothing and the alert has
    // only Cancel.
    bvAlert(titleOf(offer), '', [
      ...(lookUp(buttons, status) ?? []),
      { text: 'Cancel', style: 'cancel' },
    ]);
  };
}
