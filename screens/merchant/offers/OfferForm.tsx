/*
 * Loads what both steps of the offer form need and picks the step's content. loadForm fetches the
 * balance, the active listings and, when there is an id, the offer; WorkspaceAsync hands the
 * result to the function inside it. Step 2 needs a saved offer, while step 1 works with or without
 * one but needs a listing.
 */
import { StyleSheet, Text } from 'react-native';
import { Button, Card, Screen } from '@/member-frame/kit';
import { useAsync } from '@/member-frame/kit/useAsync';
import { workspaceApi } from '@/screens/merchant/calls';
import { NOT_MERCHANT, orNotMerchant, WorkspaceAsync } from '@/screens/merchant/gate';
import { type } from '@/theme/tokens';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { Review } from './Review';
import { StepHead } from './StepHead';
import { Terms } from './Terms';

interface Props extends Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'> {
  step: number;
}

/** Creates an offer in two steps: its details, and a review before it is published. */
export default function MerchantOfferForm({ step, params, onNavigate, onBack }: Props) {
  // Part of the load's dependencies, so another offer id loads the form again.
  const offerId = number(params.offerId);
  const load = useAsync(() => loadForm(offerId), [offerId]);
  return (
    <Screen onBack={onBack}>
      <StepHead step={step === 2 ? 2 : 1} />
      <WorkspaceAsync load={load} onNavigate={onNavigate}>
        {({ listings, offer, balanceDiamonds }) => {
          if (step === 2) {
            // The listing is looked up among the active ones, so Review gets undefined when the
            // offer's listing is no longer on sale.
            return offer ? (
              <Review
                offer={offer}
                listing={listings.find(({ id }) => id === offer.item.id)}
                balanceDiamonds={balanceDiamonds}
                onNavigate={onNavigate}
              />
            ) : (
              <Card>
                <Text style={type.body}>Offer not found.</Text>
              </Card>
            );
          }
          // Checked before the offer is looked at, so this card also replaces the details of an
          // existing draft when no listing is active.
          return listings.length === 0 ? (
            <Card style={styles.none}>
              <Text style={type.body}>
                Publish a listing first. Offers are made on a listing that is on sale.
              </Text>
              <Button title="Go to listings" onPress={() => onNavigate('merchant-listings')} />
            </Card>
          ) : (
            <Terms
              listings={listings}
              offer={offer}
              initialItemId={number(params.itemId)}
              balanceDiamonds={balanceDiamonds}
              onNavigate={onNavigate}
            />
          );
        }}
      </WorkspaceAsync>
    </Screen>
  );
}

async function loadForm(offerId: number) {
  // The shop's staff can load the listings, but not the offer balance.
  const balance = await orNotMerchant(workspaceApi.offerBalance());
  // Ends the load here, so that the listings and the offer are not requested for someone who
  // cannot continue.
  if (balance === NOT_MERCHANT) return balance;
  const { listings } = await workspaceApi.listings('', 'active');
  // An id of 0 or NaN is falsy and means a new offer, so nothing is requested.
  const offer = offerId ? (await workspaceApi.offer(offerId)).offer : undefined;
  return { listings, offer, balanceDiamonds: balance.diamonds };
}

const styles = StyleSheet.create({ none: { gap: 10 } });
