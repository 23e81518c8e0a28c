/*
 * Confirms to a merchant that a listing is published and offers next steps. It loads the listing
 * by the id in the route and checks the status itself, so reaching this page does not prove that
 * the listing is live. An active listing gets the full page, whose banner and wording also depend
 * on whether the whole shop is paused. Other statuses get a card that leads to the listing. The
 * actions navigate or share; nothing here changes the listing.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading, Row, Screen } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Notice } from '@/member-frame/kit/Notice';
import { dayAndTime } from '@/member-frame/kit/portal';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { Icon, type IconName } from '@/platform/Icon';
import { type Listing, workspaceApi } from '@/screens/merchant/calls';
import { orNotMerchant, WorkspaceAsync } from '@/screens/merchant/gate';
import {
  GreenBanner,
  ListingPreview,
  PartHeading,
  PausedNotice,
  QuickAction,
  Tip,
} from '@/screens/merchant/kit';
import { shareStore } from '@/screens/merchant/shareStore';
import { c, type } from '@/theme/tokens';
import { number } from '@/utils/json';
import type { Navigate, ScreenProps } from '@/utils/routes';

/**
 * Takes no onBack: the screen is left through the buttons and links in its content.
 */
type Props = Pick<ScreenProps, 'params' | 'onNavigate'>;

/** Says that a new listing is live, what customers can do with it, and how to sell more. */
export default function MerchantListingPublished({ params, onNavigate }: Props) {
  const itemId = number(params.itemId);
  // The same load serves the first view and pull to refresh. If the listing has stopped being
  // active by the time of a refresh, the page changes from the confirmation to the "not live"
  // card.
  const load = useAsync(() => orNotMerchant(workspaceApi.listing(itemId)), [itemId]);
  return (
    <Screen refresh={pullToRefresh(load)}>
      <WorkspaceAsync load={load} onNavigate={onNavigate}>
        {(listing) => {
          // Looks at the listing's own status only. A listing in a paused shop can still be
          // 'active', and Published deals with that case.
          if (listing.status === 'active')
            return <Published listing={listing} onNavigate={onNavigate} />;
          return (
            <Card style={styles.gap}>
              <Heading level={1} style={type.h2}>
                This listing is not live
              </Heading>
              <Text style={type.body}>Open it to finish or publish it.</Text>
              <Button
                title="Open listing"
                onPress={() => onNavigate('merchant-listing', { itemId })}
              />
            </Card>
          );
        }}
      </WorkspaceAsync>
    </Screen>
  );
}

/**
 * Words the ways to receive an order so that they fit after "Order for". With both flags on it
 * gives "pickup or delivery", with delivery alone "delivery", and with delivery off "pickup",
 * whatever fulfilPickup says.
 */
function fulfilmentOf({ fulfilPickup, fulfilDelivery }: Listing): string {
  if (!fulfilDelivery) return 'pickup';
  return fulfilPickup ? 'pickup or delivery' : 'delivery';
}

/**
 * shopPaused changes two places that must agree: the green banner gives way to the paused notice,
 * and the heading above the abilities says "once it is open again" instead of "now". Without the
 * second, the page would promise orders that a paused shop does not take. The stock shortcut
 * appears only for a product with tracked stock, since a service or an untracked product has no
 * count to update. Its count is rounded, so 4.6 reads "5 available".
 */
function Published({ listing, onNavigate }: { listing: Listing; onNavigate: Navigate }) {
  // The id is renamed to itemId because the routes below expect that parameter name. The
  // customer's view of the item needs merchantId as well.
  const { id: itemId, merchantId, name } = listing;
  const share = () => shareStore(merchantId, name, `${name} on Brivano`);
  return (
    <>
      {listing.shopPaused ? (
        <PausedNotice onNavigate={onNavigate} />
      ) : (
        <GreenBanner
          icon={<Icon name="checkmark-circle" size={40} color={c.white} />}
          title="Your listing is live!"
          text={`${name} is now visible to customers.`}
        >
          <View style={styles.pill}>
            <StatusPill tone="good" label="Published" />
          </View>
        </GreenBanner>
      )}
      <ListingPreview listing={listing} photoUri={listing.photoUrl} status={listing.status} />
      <Row style={styles.facts}>
        <Fact label="Listing ID" value={listing.code} />
        <Fact label="Published" value={dayAndTime(listing.publishedAt)} />
      </Row>
      <PartHeading
        text={listing.shopPaused ? 'Customers can, once it is open again' : 'Customers can now'}
      />
      <Card>
        <Ability icon="storefront-outline" text="Discover the item in your public store" />
        <Ability icon="bag-handle-outline" text={`Order for ${fulfilmentOf(listing)}`} />
        <Ability icon="heart-outline" text="Save and share the listing" />
      </Card>
      <Tip
        icon="information-circle-outline"
        text="Keep the price and stock accurate so customers always see the right information."
      />
      <PartHeading text="Grow this listing" />
      <QuickAction
        icon="diamond-outline"
        title="Create offer"
        sub="Add a Diamond unlock deal"
        onPress={() => onNavigate('merchant-offer-new', { itemId })}
      />
      <QuickAction
        icon="share-social-outline"
        title="Share listing"
        sub="Invite customers"
        onPress={share}
      />
      {listing.type === 'product' && listing.trackStock && (
        <QuickAction
          icon="cube-outline"
          title="Update stock"
          sub={`${Math.round(listing.stockQty)} available`}
          onPress={() => onNavigate('merchant-listing-pricing', { itemId })}
        />
      )}
      <Notice
        icon="information-circle-outline"
        text="Diamonds unlock eligible offers; customers still pay the item price in KSh."
      />
      <View style={styles.gap}>
        <Button
          title="View live listing"
          onPress={() => onNavigate('community-item', { merchantId, itemId })}
        />
        <Button
          title="Manage listing"
          variant="secondary"
          onPress={() => onNavigate('merchant-listing', { itemId })}
        />
        <TextLink title="Back to Listings" onPress={() => onNavigate('merchant-listings')} />
      </View>
    </>
  );
}

/**
 * One labelled value. It takes a ready text, so callers format dates and codes first. The flex in
 * its style gives the two cards in the row equal widths.
 */
function Fact({ label, value }: { label: string; value: string }) {
  return (
    <Card style={styles.fact}>
      <Text style={type.small}>{label}</Text>
      <Text style={type.h3}>{value}</Text>
    </Card>
  );
}

/**
 * One thing that customers can do, as a green icon and a text that wraps in the space beside it.
 */
function Ability({ icon, text }: { icon: IconName; text: string }) {
  return (
    <Row style={styles.ability}>
      <Icon name={icon} size={20} color={c.green} />
      <Text style={styles.abilityText}>{text}</Text>
    </Row>
  );
}

const styles = StyleSheet.create({
  gap: { gap: 10 },
  pill: { alignItems: 'center' },
  facts: { alignItems: 'stretch', gap: 12 },
  fact: { flex: 1, gap: 2 },
  ability: { gap: 10, paddingVertical: 7 },
  abilityText: { ...type.body, flex: 1 },
});
