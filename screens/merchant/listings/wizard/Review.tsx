/*
 * Shows the saved listing in full and publishes it on request. Nothing is edited here: each row of
 * facts leads back to the step where its value is entered. Publishing goes through one action that
 * needs the confirmation tick, keeps the problems from a refusal, and can look up the listing when
 * no reply came. The outcome decides which notice is shown, or opens the published page.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { texts } from '@/api/fields';
import { Button, Card } from '@/member-frame/kit';
import { Notice } from '@/member-frame/kit/Notice';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { Check, MerchantHead } from '@/member-frame/kit/portal';
import { useAction } from '@/member-frame/kit/useAction';
import { type Listing, WorkspaceError, workspaceApi } from '@/screens/merchant/calls';
import {
  EditRow,
  ListingPreview,
  PartHeading,
  PausedNotice,
  StepBar,
  Tip,
} from '@/screens/merchant/kit';
import { fulfilLine, prepLabel, shillings, stockLine } from '@/screens/merchant/texts';
import { type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { Navigate } from '@/utils/routes';
import { DraftLink } from './DraftLink';

interface ReviewProps {
  listing: Listing;
  onNavigate: Navigate;
}

interface Failure {
  message: string;
  /**
   * The order matters, because `PublishNotice` leaves out the first one when it lists them.
   */
  problems: readonly string[];
  /** A request to publish it got no reply. */
  isUnconfirmed: boolean;
}

/** The last step: shows the listing as customers will see it, and publishes it. */
export function Review({ listing, onNavigate }: ReviewProps) {
  const { id, name, status } = listing;
  const isLive = status === 'active';
  // Starts ticked for a listing that is no longer a draft, so a paused one can be published again
  // without a new tick.
  const [isConfirmed, setConfirmed] = useState(status !== 'draft');
  // Kept apart from the action, which hands back only one message for a failure.
  const [problems, setProblems] = useState<readonly string[]>([]);
  const publishing = useAction(
    async (itemId: number) => {
      try {
        // Sends no values and no photos, just the flag to publish, so what the earlier steps saved
        // stays as it is.
        return await workspaceApi.saveListing(itemId, {}, [], true);
      } catch (error) {
        // Set on each failure, also to an empty list. Otherwise the problems from an earlier
        // refusal would stay beside the message of, say, a lost connection.
        setProblems(error instanceof WorkspaceError ? texts('problems')(error.reply) : []);
        // Must be thrown on, or the action would take the failure for a success and `onDone` would
        // open the published page.
        throw error;
      }
    },
    {
      once: {
        name: `listing ${id}`,
        describe: () => [`the listing “${name}”`, 'published'],
        // Settles whether a request without a reply worked, by reading the listing's present
        // status. An active listing is returned in the shape of a save's result; any other status
        // means that nothing was done.
        check: async () => {
          const latest = await workspaceApi.listing(id);
          return latest.status === 'active' ? { listing: latest, created: false } : NOTHING_DONE;
        },
      },
      onDone: () => onNavigate('merchant-listing-published', { itemId: id }),
    },
  );
  const { problem } = publishing;
  // Without a problem this keeps the empty value of `problem` itself, which is why `PublishNotice`
  // accepts an empty string as well as a `Failure`.
  const failure = problem && {
    message: problem,
    problems,
    isUnconfirmed: publishing.lostArgs !== undefined,
  };
  const title = failure ? 'Try again' : 'Publish listing';
  // A failure takes precedence over the notice of a paused shop, so its message isn't hidden. A
  // live listing has nothing left to publish and gets only “Done”. For others, the draft link
  // merely leaves the page: the earlier steps have saved everything, so `isSaved` is fixed.
  return (
    <>
      <StepBar step={3} label="Review" />
      <View style={styles.head}>
        <MerchantHead
          title="Review your listing"
          sub="Check how your item will appear before publishing."
        />
      </View>
      <PartHeading text="Customer preview" />
      <ListingPreview listing={listing} photoUri={listing.photoUrl} />
      <Facts listing={listing} onNavigate={onNavigate} />
      {listing.shopPaused && !failure ? (
        <PausedNotice onNavigate={onNavigate} />
      ) : (
        <PublishNotice status={status} failure={failure} />
      )}
      <Tip
        icon="shield-checkmark-outline"
        text="Prices, photos and descriptions must accurately represent what customers receive."
      />
      {isLive ? (
        <Button title="Done" onPress={() => onNavigate('merchant-listing', { itemId: id })} />
      ) : (
        <>
          <Check
            isOn={isConfirmed}
            label="I confirm this listing is accurate and complies with Brivano merchant rules."
            onPress={() => setConfirmed(!isConfirmed)}
          />
          <Button
            title={publishing.busy ? 'Publishing…' : title}
            disabled={!isConfirmed || publishing.busy}
            onPress={() => void publishing.run(id)}
            style={styles.publish}
          />
          <DraftLink
            status={status}
            busy={publishing.busy}
            isSaved
            onPress={() => onNavigate('merchant-listings')}
          />
        </>
      )}
    </>
  );
}

/** What was entered. Each part has a button back to its step. */
function Facts({ listing, onNavigate }: ReviewProps) {
  const { id: itemId, name, category, price, photoCount } = listing;
  const isProduct = listing.type === 'product';
  const editDetails = () => onNavigate('merchant-listing-new', { itemId });
  // Also serves the stock, SKU and fulfilment rows, since the pricing step holds all of those
  // fields.
  const editPrice = () => onNavigate('merchant-listing-pricing', { itemId });
  const vatText = listing.vatInclusive ? 'VAT included' : '+ VAT at 16%';
  // A tracked listing with 12 left and a threshold of 5 reads “12 available · Alert at 5”. Without
  // tracking there is no count to show, so `stockLine` supplies the words.
  const stockText = listing.trackStock
    ? `${Math.round(listing.stockQty)} available · Alert at ${listing.lowStockThreshold}`
    : stockLine(listing);
  // Exactly one row of the price card is marked `last`: the SKU if there is one, otherwise the
  // stock of a product, otherwise the price. A new row has to be fitted into these conditions.
  return (
    <>
      <PartHeading text="Listing details" />
      <Card>
        <EditRow
          icon={isProduct ? 'cube-outline' : 'construct-outline'}
          title={isProduct ? 'Product details' : 'Service details'}
          value={`${name} · ${category || 'No category'}`}
          onEdit={editDetails}
        />
        <EditRow
          icon="image-outline"
          title="Photos"
          value={photoCount ? `${pluralize(photoCount, 'photo')} · Cover selected` : 'No photo yet'}
          onEdit={editDetails}
        />
        <EditRow
          icon="document-text-outline"
          title="Description"
          value={listing.description || 'No description'}
          onEdit={editDetails}
          last
        />
      </Card>
      <PartHeading text="Price and stock" />
      <Card>
        <EditRow
          icon="pricetag-outline"
          title="Selling price"
          value={price === undefined ? 'Not set' : `${shillings(price)} · ${vatText}`}
          onEdit={editPrice}
          last={!isProduct && !listing.sku}
        />
        {isProduct && (
          <EditRow
            icon="layers-outline"
            title="Stock"
            value={stockText}
            onEdit={editPrice}
            last={!listing.sku}
          />
        )}
        {listing.sku && (
          <EditRow icon="barcode-outline" title="SKU" value={listing.sku} onEdit={editPrice} last />
        )}
      </Card>
      <PartHeading text="Fulfilment" />
      <Card>
        <EditRow
          icon="bag-handle-outline"
          title={fulfilLine(listing.fulfilPickup, listing.fulfilDelivery)}
          value={prepLabel(listing.prepMinutes)}
          onEdit={editPrice}
          last
        />
      </Card>
    </>
  );
}

function PublishNotice({ status, failure }: { status: string; failure?: Failure | '' }) {
  if (failure) {
    const { message, problems, isUnconfirmed } = failure;
    // With three problems, the bullets show the second and third. The line saying that the listing
    // is saved appears only when the failure is certain, not while a reply is still missing.
    return (
      <Notice
        tone="red"
        icon="warning-outline"
        title={isUnconfirmed ? 'Not confirmed yet' : 'Not published yet'}
        text={message}
      >
        {problems.slice(1).map((problem) => (
          <Text key={problem} style={type.body}>{`• ${problem}`}</Text>
        ))}
        {!isUnconfirmed && (
          <Text style={type.small}>
            {status === 'draft' ? 'Your listing is saved as a draft.' : 'Your changes are saved.'}
          </Text>
        )}
      </Notice>
    );
  }
  if (status === 'active') {
    return (
      <Notice
        icon="checkmark-circle"
        title="Live now"
        text="Customers can see this listing. Changes show straight away."
      />
    );
  }
  // Reached by drafts and by other listings that aren't active, provided the shop isn't paused and
  // no attempt has just failed.
  return (
    <Notice
      icon="checkmark-circle"
      title="Ready to publish"
      text="It goes live for customers as soon as you publish. Brivano may pause listings that break the merchant rules."
    />
  );
}

const styles = StyleSheet.create({
  head: { marginTop: 14 },
  publish: { marginTop: 10 },
});
