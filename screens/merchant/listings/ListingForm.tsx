/*
 * Chooses which part of the listing wizard to show from the step number, over one shared load of
 * the merchant and, where there is one, the listing. The first step can start from nothing, while
 * the later ones need a listing that already has an id. The steps pass no data to each other here:
 * each gets the listing as the load returned it.
 */
import { StyleSheet, Text } from 'react-native';
import { Button, Card, Screen } from '@/member-frame/kit';
import { leavePage } from '@/member-frame/kit/forms/useLeave';
import { useAsync } from '@/member-frame/kit/useAsync';
import { workspaceApi } from '@/screens/merchant/calls';
import { NOT_MERCHANT, orNotMerchant, WorkspaceAsync } from '@/screens/merchant/gate';
import { type } from '@/theme/tokens';
import { number, text } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { Details } from './wizard/Details';
import { Pricing } from './wizard/Pricing';
import { Review } from './wizard/Review';

interface Props extends Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'> {
  step: number;
}

/**
 * Creates a listing in three steps: its details, its price, and a review before it is published.
 */
export default function MerchantListingForm({ step, params, onNavigate, onBack }: Props) {
  const itemId = number(params.itemId);
  const load = useAsync(() => loadListing(itemId), [itemId], { neverAgain: true });
  return (
    <Screen onBack={() => leavePage(onBack, true)}>
      <WorkspaceAsync load={load} onNavigate={onNavigate}>
        {({ merchant, listing }) => {
          if (step === 1) {
            // Any value other than 'service', including a missing one, starts the form as a
            // product.
            const typeParam = text(params.type);
            return (
              <Details
                merchant={merchant}
                listing={listing}
                initialType={typeParam === 'service' ? typeParam : 'product'}
                onNavigate={onNavigate}
                onBack={onBack}
              />
            );
          }
          // Pricing and review both need a listing. Opened without an itemId, they would have
          // none, so the merchant is sent to the new-listing page instead.
          if (!listing) {
            return (
              <Card style={styles.start}>
                <Text style={type.body}>Start with the listing's details.</Text>
                <Button title="Add listing" onPress={() => onNavigate('merchant-listing-new')} />
              </Card>
            );
          }
          // A step that is neither 1 nor 3 falls through to pricing, so 2 has no test of its own.
          if (step === 3) return <Review listing={listing} onNavigate={onNavigate} />;
          return <Pricing merchant={merchant} listing={listing} onNavigate={onNavigate} />;
        }}
      </WorkspaceAsync>
    </Screen>
  );
}

/**
 * A falsy itemId means the listing does not exist yet: the load still succeeds, with listing
 * undefined.
 */
async function loadListing(itemId: number) {
  const merchant = await orNotMerchant(workspaceApi.dashboard());
  if (merchant === NOT_MERCHANT) return merchant;
  return { merchant, listing: itemId ? await workspaceApi.listing(itemId) : undefined };
}

const styles = StyleSheet.create({ start: { gap: 10 } });
