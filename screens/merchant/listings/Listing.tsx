/*
 * Loads one listing by the id in the route and shows its summary, stock, visibility, offer and
 * activity, with the actions its status allows. `WorkspaceAsync` stands between the request and
 * the body, which therefore only deals with a loaded listing. Resuming and archiving send a
 * request and then reload, so the page shows the server's status instead of guessing it. Pausing
 * is different: it opens a page of its own.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading, Row, Screen, Toggle } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { dayAndTime } from '@/member-frame/kit/portal';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { type ListingDetail, workspaceApi } from '@/screens/merchant/calls';
import { NOT_MERCHANT, orNotMerchant, WorkspaceAsync } from '@/screens/merchant/gate';
import { OfferPill, PausedNotice } from '@/screens/merchant/kit';
import { pauseLabel, shillings } from '@/screens/merchant/texts';
import { bvAlert } from '@/services/alert';
import { c, type } from '@/theme/tokens';
import { number } from '@/utils/json';
import { lookUp } from '@/utils/lookUp';
import { pluralize } from '@/utils/pluralize';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { StockCard } from './StockCard';
import { Summary } from './Summary';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** One listing, for the shop that sells it. */
export default function MerchantListing({ params, onNavigate, onBack }: Props) {
  const itemId = number(params.itemId);
  // The id is a dependency so that a change of the route's parameter loads the other listing.
  const load = useAsync(() => orNotMerchant(workspaceApi.listingDetail(itemId)), [itemId]);
  // `NOT_MERCHANT` is a marker, not a listing. It has to be sorted out before the lines below read
  // a status. The result is also undefined while there is no data, which hides the Edit button.
  const listing = load.data === NOT_MERCHANT ? undefined : load.data;
  // A draft goes on in the form for new listings; one that has left that state opens in the edit
  // form.
  const formRoute = listing?.status === 'draft' ? 'merchant-listing-new' : 'merchant-listing-edit';
  return (
    <Screen
      onBack={onBack}
      refresh={pullToRefresh(load)}
      right={
        listing &&
        listing.status !== 'archived' && (
          <Button
            title="Edit"
            icon="pencil"
            variant="secondary"
            onPress={() => onNavigate(formRoute, { itemId })}
          />
        )
      }
    >
      <WorkspaceAsync load={load} onNavigate={onNavigate}>
        {(current) => <Body listing={current} onNavigate={onNavigate} refresh={load.refresh} />}
      </WorkspaceAsync>
    </Screen>
  );
}

interface BodyProps {
  listing: ListingDetail;
  onNavigate: Navigate;
  refresh: () => void;
}

/**
 * Offers the actions by status: a draft can be published, an active listing previewed or paused, a
 * paused one resumed, and both of the last two archived. An archived listing gets no action at
 * all.
 */
function Body({ listing, onNavigate, refresh }: BodyProps) {
  const { id, merchantId, status, activity } = listing;
  // Ownership is read from whether sales figures came with the listing. The comparison with
  // undefined matters: an owner with sales of 0 must still see the offer card.
  const isOwner = listing.sales !== undefined;
  // No status is set locally on success; `refresh` fetches the listing again, and the switch and
  // buttons follow from it. On failure the alert appears and the old status stays.
  const resuming = useAction(() => workspaceApi.setListingState(id, 'resume'), {
    alert: 'Not resumed',
    failure: 'Try again.',
    onDone: refresh,
  });
  const archiving = useAction(() => workspaceApi.setListingState(id, 'archive'), {
    alert: 'Not archived',
    failure: 'Try again.',
    onDone: refresh,
  });
  // Shared by both requests, so that while one runs, the stock card, the visibility switch and the
  // Resume button are disabled and can't send a change that conflicts with it.
  const busy = resuming.busy || archiving.busy;
  // Used by both the switch and the Pause button, so either way leads through the same page and
  // nothing is paused by the press alone.
  const openPausePage = () => onNavigate('merchant-listing-pause', { itemId: id });
  // The request is sent only from the Archive button of the dialog; Cancel leaves the listing as
  // it is.
  const askToArchive = () =>
    bvAlert(
      'Archive this listing?',
      'It is removed from your store. Past orders and insights keep their record.',
      [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Archive', style: 'destructive', onPress: () => archiving.run() },
      ],
    );
  return (
    <>
      {listing.shopPaused && <PausedNotice onNavigate={onNavigate} />}
      <Summary listing={listing} />
      {listing.type === 'product' && (
        <StockCard listing={listing} disabled={busy} onSaved={refresh} />
      )}
      <Visibility
        listing={listing}
        disabled={busy}
        onChange={(isVisible) => (isVisible ? resuming.run() : openPausePage())}
      />
      {isOwner && <OfferCard listing={listing} onNavigate={onNavigate} />}
      {activity.length > 0 && (
        <Card>
          <Heading>Listing activity</Heading>
          {activity.map(({ action, at }, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two changes can be the same
            <Row key={index} style={styles.change}>
              <View style={styles.dot} />
              <Text style={styles.changeText}>{`${action} · ${dayAndTime(at)}`}</Text>
            </Row>
          ))}
        </Card>
      )}
      <View style={styles.actions}>
        {status === 'draft' && (
          <Button
            title="Review and publish"
            onPress={() => onNavigate('merchant-listing-review', { itemId: id })}
          />
        )}
        {status === 'active' && (
          <>
            <Button
              title="Preview as customer"
              icon="eye-outline"
              variant="secondary"
              onPress={() => onNavigate('community-item', { merchantId, itemId: id })}
            />
            <Button title="Pause listing" variant="danger" onPress={openPausePage} />
          </>
        )}
        {status === 'paused' && (
          <Button title="Resume listing" disabled={busy} onPress={() => resuming.run()} />
        )}
        {status !== 'archived' && status !== 'draft' && (
          <TextLink title="Archive listing" danger onPress={askToArchive} />
        )}
      </View>
    </>
  );
}

interface VisibilityProps {
  listing: ListingDetail;
  disabled: boolean;
  /**
   * Gets the wanted state, not the present one. True resumes at once, false opens the pause page.
   */
  onChange: (isVisible: boolean) => void;
}

/**
 * The switch is tied to `status`, so turning it off doesn't move it for good: it stays on if the
 * merchant leaves the pause page without pausing. Drafts and archived listings have no switch.
 */
function Visibility({ listing, disabled, onChange }: VisibilityProps) {
  const { status, pauseReason, resumeAt } = listing;
  const returnText = resumeAt && ` · back ${dayAndTime(resumeAt)}`;
  // A paused shop overrides the text of an active listing but not its switch, which shows the
  // listing's own status. "archived" has no entry and gets its word from the fallback where the
  // table is read.
  const statusTexts: Record<string, string> = {
    active: listing.shopPaused ? 'Hidden while your shop is paused' : 'Visible to customers',
    paused: `${pauseLabel(pauseReason)}${returnText}`,
    draft: 'Draft: not visible yet',
  };
  // A term that doesn't apply becomes false and is filtered out. With pickup on, delivery off and
  // VAT not included, the pills are "Pickup" and "+ VAT 16%".
  const terms = [
    listing.fulfilPickup && 'Pickup',
    listing.fulfilDelivery && 'Delivery',
    !listing.vatInclusive && '+ VAT 16%',
  ].filter((term) => term !== false);
  return (
    <Card>
      <Heading>Visibility & availability</Heading>
      <Row style={styles.state}>
        <Text style={styles.stateText}>{lookUp(statusTexts, status) ?? 'Archived'}</Text>
        {(status === 'active' || status === 'paused') && (
          <Toggle
            accessibilityLabel="Visible to customers"
            value={status === 'active'}
            disabled={disabled}
            onChange={onChange}
          />
        )}
      </Row>
      <Row style={styles.ways}>
        {terms.map((term) => (
          <StatusPill key={term} label={term} dot={false} />
        ))}
      </Row>
    </Card>
  );
}

/**
 * An existing offer links to the list of offers, whatever the listing's status. Without one, the
 * link to create it appears only for an active listing; for others the text stands alone.
 */
function OfferCard({ listing, onNavigate }: Omit<BodyProps, 'refresh'>) {
  const { id, offer, status } = listing;
  return (
    <Card style={styles.offer}>
      <Row style={styles.offerHead}>
        <Heading>Offer</Heading>
        {offer && <OfferPill status={offer.status} />}
      </Row>
      <Text style={type.body}>
        {offer
          ? `${shillings(offer.discountKes)} off for ${offer.diamonds} diamonds · ${pluralize(offer.claims, 'claim')}`
          : 'No active offer. Create a diamond offer to help customers save.'}
      </Text>
      <View style={styles.link}>
        {offer ? (
          <TextLink title="View ›" onPress={() => onNavigate('merchant-offers')} />
        ) : (
          status === 'active' && (
            <TextLink
              title="Create offer ›"
              onPress={() => onNavigate('merchant-offer-new', { itemId: id })}
            />
          )
        )}
      </View>
    </Card>
  );
}

/**
 * `stateText` takes the free width, so a long explanation wraps instead of pushing the switch off
 * the row. The row's minimum height keeps the card steady when there is no switch.
 */
const styles = StyleSheet.create({
  change: { gap: 8, marginTop: 8 },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: c.green },
  changeText: { ...type.small, flex: 1 },
  actions: { gap: 10 },
  state: { gap: 8, justifyContent: 'space-between', minHeight: 40 },
  stateText: { ...type.body, flex: 1 },
  ways: { flexWrap: 'wrap', gap: 6 },
  offer: { alignItems: 'flex-start', gap: 6, paddingBottom: 4, backgroundColor: c.orangeSoft },
  offerHead: { gap: 8 },
  link: { marginLeft: -8 },
});
