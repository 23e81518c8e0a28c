/*
 * Lists the shop's offers under a header with filter chips, the figures of the last 30 days and
 * the diamond balance. The chosen filter drives the load; its answer feeds the rows directly, but
 * the header through useLastDefined, so the header doesn't vanish at each change of filter.
 * Whether the answer carries a balance decides who may create and change offers. Cards get the
 * load's refresh, so a change made from a card fetches the list again under the same filter.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Row, Screen } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { Gem } from '@/member-frame/kit/Gem';
import { List } from '@/member-frame/kit/List';
import { MerchantHead } from '@/member-frame/kit/portal';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { Icon, type IconName } from '@/platform/Icon';
import { type OfferFilter, workspaceApi } from '@/screens/merchant/calls';
import { withCounts } from '@/screens/merchant/filters';
import { NOT_MERCHANT, NotMerchant, orNotMerchant } from '@/screens/merchant/gate';
import { PartHeading, PausedNotice } from '@/screens/merchant/kit';
import { shillings } from '@/screens/merchant/texts';
import { c, type } from '@/theme/tokens';
import { formatWhole } from '@/utils/currency';
import type { ScreenProps } from '@/utils/routes';
import { OfferCard } from './OfferCard';

/**
 * The order here is the order of the chips. Each key is used both as the filter sent to the server
 * and to look up its number in `counts`.
 */
const FILTERS: readonly { key: OfferFilter; label: string }[] = [
  { key: 'all', label: 'All' },
  { key: 'active', label: 'Active' },
  { key: 'scheduled', label: 'Scheduled' },
  { key: 'draft', label: 'Drafts' },
  { key: 'paused', label: 'Paused' },
  { key: 'ended', label: 'Ended' },
];

/** The discounts that members unlock with diamonds, and what they did for the shop. */
export default function MerchantOffers({ onNavigate }: Pick<ScreenProps, 'onNavigate'>) {
  const [filter, setFilter] = useState<OfferFilter>('all');
  // The filter is a dependency, so picking another chip starts a new request.
  const load = useAsync(() => orNotMerchant(workspaceApi.offers(filter)), [filter]);
  // Also true while nothing has loaded yet, so the "not a merchant" notice waits for an actual
  // answer.
  const isMerchant = load.data !== NOT_MERCHANT;
  // Strips the NOT_MERCHANT marker, so that the code below deals with either a real answer or
  // undefined.
  const data = load.data === NOT_MERCHANT ? undefined : load.data;
  // Keeps the last figures while the list of another filter loads.
  const figures = useLastDefined(data);
  // The balance is absent for staff who aren't the owner. Comparing with undefined matters, since
  // an owner with 0 diamonds must still be able to act.
  const isOwner = data?.balanceDiamonds !== undefined;
  // "Create offer" is shown before the answer arrives and goes away if it turns out to hold no
  // balance. The figures also require isMerchant and no error, because `figures` may still hold an
  // earlier answer.
  return (
    <Screen scroll={false}>
      <List
        load={load}
        rows={data?.offers}
        keyOf={({ id }) => id}
        header={
          <>
            <MerchantHead
              title="Offers"
              sub="Create savings that bring customers back."
              action={
                (!data || isOwner) && (
                  <Button
                    title="Create offer"
                    icon="add"
                    onPress={() => onNavigate('merchant-offer-new')}
                  />
                )
              }
            />
            {figures && isMerchant && !load.error && (
              <>
                {figures.shopPaused && <PausedNotice onNavigate={onNavigate} />}
                <Chips
                  value={filter}
                  options={withCounts(FILTERS, 'paused', (key) => figures.counts[key])}
                  onChange={setFilter}
                />
                <Card tone="good">
                  <Text style={type.h3}>Last 30 days</Text>
                  <Row style={styles.figures}>
                    <Figure icon="pricetag-outline" label="Active" value={figures.last30.active} />
                    <Figure icon="people-outline" label="Claims" value={figures.last30.claims} />
                    <Figure
                      icon="cash-outline"
                      label="Saved"
                      value={shillings(figures.last30.savedKes)}
                    />
                  </Row>
                </Card>
                {figures.balanceDiamonds !== undefined && (
                  <Balance
                    diamonds={figures.balanceDiamonds}
                    onPress={() => onNavigate('merchant-offer-topup')}
                  />
                )}
                <PartHeading text="Your offers" />
              </>
            )}
          </>
        }
        empty={
          isMerchant ? (
            <Card style={styles.none}>
              <Text style={type.body}>
                {filter === 'all' ? 'No offers yet.' : 'No offers here.'}
              </Text>
              {filter === 'all' && (
                <Text style={type.small}>
                  Pick a listing, set the saving, and members unlock it with diamonds.
                </Text>
              )}
            </Card>
          ) : (
            <NotMerchant onNavigate={onNavigate} />
          )
        }
      >
        {(offer) => (
          <OfferCard
            offer={offer}
            onNavigate={onNavigate}
            mayChange={isOwner}
            onChanged={load.refresh}
          />
        )}
      </List>
    </Screen>
  );
}

/**
 * Takes text as well as numbers because the savings arrive already formatted. The label reads
 * value first, as in "12 Claims", and is spoken as one element.
 */
function Figure({ icon, label, value }: { icon: IconName; label: string; value: string | number }) {
  return (
    <View accessible aria-label={`${value} ${label}`} style={styles.figure}>
      <Icon name={icon} size={20} color={c.green} />
      <Text style={styles.value}>{value}</Text>
      <Text style={type.small}>{label}</Text>
    </View>
  );
}

/**
 * The whole card is the button, so "Top up ›" is plain text, and the accessibility label names
 * both the balance and the action.
 */
function Balance({ diamonds, onPress }: { diamonds: number; onPress: () => void }) {
  const diamondText = formatWhole(diamonds);
  return (
    <Card
      tone="warn"
      onPress={onPress}
      accessibilityLabel={`Offer balance ${diamondText} diamonds. Top up`}
      style={styles.balance}
    >
      <Gem size={22} color={c.goldDark} />
      <View style={styles.words}>
        <Text style={styles.left}>{`Offer balance: ${diamondText} diamonds`}</Text>
        <Text style={type.small}>
          Pays for your offers' discounts. Customers still pay you in KSh.
        </Text>
      </View>
      <Text style={styles.link}>Top up ›</Text>
    </Card>
  );
}

/**
 * `flex: 1` gives the three figures equal widths, and aligning them at the top keeps the icons
 * level when a long amount wraps.
 */
const styles = StyleSheet.create({
  figures: { alignItems: 'flex-start', gap: 8, marginTop: 10 },
  figure: { flex: 1, alignItems: 'center', gap: 2 },
  value: { ...type.h3, textAlign: 'center' },
  balance: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1, gap: 2 },
  left: { ...type.body, fontWeight: '700' },
  link: { fontSize: 14, fontWeight: '700', color: c.goldDark },
  none: { gap: 4 },
});
