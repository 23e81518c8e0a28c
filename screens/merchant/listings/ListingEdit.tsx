/*
 * Loads the signed-in merchant and one listing, then spreads both into the edit form as props. The
 * gate wrapper stands between the load and the form, so the form is built from loaded data. Back
 * on the screen goes through leavePage, while the form gets the plain onBack and moves forward to
 * the listing's page when it is done.
 */
import { Screen } from '@/member-frame/kit';
import { leavePage } from '@/member-frame/kit/forms/useLeave';
import { useAsync } from '@/member-frame/kit/useAsync';
import { workspaceApi } from '@/screens/merchant/calls';
import { NOT_MERCHANT, orNotMerchant, WorkspaceAsync } from '@/screens/merchant/gate';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { EditForm } from './edit/EditForm';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onForward' | 'onBack'>;

/** Changes a listing that customers can see. It lists the changes before it saves them. */
export default function MerchantListingEdit({ params, onNavigate, onForward, onBack }: Props) {
  const itemId = number(params.itemId);
  const load = useAsync(() => loadListing(itemId), [itemId], { neverAgain: true });
  return (
    <Screen onBack={() => leavePage(onBack, true)}>
      <WorkspaceAsync load={load} onNavigate={onNavigate}>
        {(data) => (
          <EditForm
            {...data}
            onBack={onBack}
            onDone={() => onForward('merchant-listing', { itemId })}
          />
        )}
      </WorkspaceAsync>
    </Screen>
  );
}

/**
 * Asks for the merchant first and for the listing after that, so a NOT_MERCHANT answer ends the
 * load without a listing request.
 */
async function loadListing(itemId: number) {
  const merchant = await orNotMerchant(workspaceApi.dashboard());
  return merchant === NOT_MERCHANT
    ? merchant
    : { merchant, listing: await workspaceApi.listing(itemId) };
}
