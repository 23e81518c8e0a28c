/*
 * Loads the merchant's shop and lays it out as a page. The load goes through orNotMerchant, so a
 * refusal by the server arrives as a value and WorkspaceAsync shows NotMerchant in place of the
 * shop. Otherwise the one loaded object goes to Shop, which hands it, or parts of it, to
 * StoreState, Week and RecentOrders, and these fetch nothing themselves. The state of the shop,
 * its role and its number of live listings decide which prompts and actions appear.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Row, Screen, Section } from '@/member-frame/kit';
import { useHasRoom } from '@/member-frame/kit/metrics';
import { MerchantHead } from '@/member-frame/kit/portal';
import { useAppResume } from '@/member-frame/kit/useAppResume';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { FitText } from '@/platform/FitText';
import type { IconName } from '@/platform/Icon';
import { type WorkspaceMerchant, workspaceApi } from '@/screens/merchant/calls';
import { orNotMerchant, WorkspaceAsync } from '@/screens/merchant/gate';
import { IconDisc, QuickAction, Tip } from '@/screens/merchant/kit';
import { shareStore } from '@/screens/merchant/shareStore';
import { shillings } from '@/screens/merchant/texts';
import { c, radius, space, type } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { serverNow } from '@/utils/time';
import { RecentOrders } from './RecentOrders';
import { StartSelling } from './StartSelling';
import { StoreState } from './StoreState';
import { Week } from './Week';

type Props = Pick<ScreenProps, 'onNavigate'>;

/** The merchant's home page: how the shop is doing, and the most common actions. */
export default function MerchantDashboard({ onNavigate }: Props) {
  // Without orNotMerchant, a refusal would reject like a failed request instead of leading to the
  // NotMerchant page. Other errors still reject. The list of dependencies is empty because the
  // loader reads nothing from this component.
  const load = useCached('merchant-dashboard', () => orNotMerchant(workspaceApi.dashboard()), []);
  // Loads again when the member returns to the app, so that a page left open shows orders that
  // came in meanwhile.
  useAppResume(load.reloadQuietly);
  return (
    <Screen refresh={pullToRefresh(load)}>
      <WorkspaceAsync load={load} onNavigate={onNavigate}>
        {(shop) => <Shop shop={shop} onNavigate={onNavigate} />}
      </WorkspaceAsync>
    </Screen>
  );
}

interface ShopProps extends Props {
  shop: WorkspaceMerchant;
}

/**
 * Gets a shop that has passed the gate, so it needs no loading or refusal case. The support button
 * depends on the suspended state, while "Add listing" and "Share store" stay in every state.
 */
function Shop({ shop, onNavigate }: ShopProps) {
  const { id: merchantId, name, state, today } = shop;
  // A missing count means no live listings. An approved shop with 0 sees both StartSelling and the
  // tip, with 1 or 2 just the tip, and with 3 or more neither.
  const liveCount = shop.listings.active ?? 0;
  // Keeps the prompts to publish more away from a shop in another state, such as a suspended one.
  const isApproved = state === 'approved';
  // Built once because it has two possible places. Without salesKes it sits beside Orders. With
  // salesKes, even 0, Sales takes that place and the visits move to a second row, where an
  // invisible tile keeps them at half width.
  const visits = <Metric icon="eye-outline" label="Store visits" value={String(today.visits)} />;
  const share = () => shareStore(merchantId, name, `Shop at ${name} on Brivano`);
  return (
    <>
      <MerchantHead
        title={greeting(new Date(serverNow()).getHours())}
        sub={`Here's how ${name} is doing.`}
        action={
          <Button
            title="View store"
            variant="secondary"
            onPress={() => onNavigate('community-merchant', { merchantId })}
          />
        }
      />
      <StoreState shop={shop} />
      {state === 'suspended' && (
        <Button
          title="Contact Brivano support"
          variant="secondary"
          onPress={() => onNavigate('support')}
          style={styles.support}
        />
      )}
      {liveCount === 0 && isApproved && (
        <StartSelling onPress={() => onNavigate('merchant-listing-new')} />
      )}
      <Section cards title="Today">
        <Row style={styles.tiles}>
          <Metric icon="receipt-outline" label="Orders" value={String(today.orders)} />
          {today.salesKes === undefined ? (
            visits
          ) : (
            <Metric icon="wallet-outline" label="Sales" value={shillings(today.salesKes)} />
          )}
        </Row>
        {today.salesKes !== undefined && (
          <Row style={styles.tiles}>
            {visits}
            <View style={[styles.tile, styles.gap]} />
          </Row>
        )}
      </Section>
      <Section cards title="Quick actions">
        <QuickAction
          icon="add-circle-outline"
          title="Add listing"
          sub="Publish a product or service"
          onPress={() => onNavigate('merchant-listing-new')}
        />
        {shop.role === 'owner' && (
          <QuickAction
            icon="pricetag-outline"
            title="Create offer"
            sub="Diamond unlock deals"
            onPress={() => onNavigate('merchant-offer-new')}
          />
        )}
        <QuickAction
          icon="share-social-outline"
          title="Share store"
          sub="Invite customers to visit your store"
          onPress={share}
        />
        {liveCount < 3 && isApproved && (
          <Tip text="Stores with 3 or more listings are easier for customers to explore." />
        )}
      </Section>
      <Section cards title="Last 7 days">
        <Week shop={shop} liveCount={liveCount} onNavigate={onNavigate} />
      </Section>
      <RecentOrders orders={shop.recentOrders} onNavigate={onNavigate} />
    </>
  );
}

/**
 * The hour comes from getHours, so it is in the time zone of the device, although the moment
 * itself comes from serverNow.
 */
function greeting(hour: number): string {
  // Hours 0 to 11 are morning, 12 to 16 afternoon and 17 to 23 evening, so 3 at night still gives
  // "Good morning".
  if (hour < 12) return 'Good morning';
  return hour < 17 ? 'Good afternoon' : 'Good evening';
}

/**
 * The tile is one element for a screen reader, which says for example "Orders today: 4" instead of
 * three separate texts. The value comes in as finished text, so the caller does the formatting.
 */
function Metric({ icon, label, value }: { icon: IconName; label: string; value: string }) {
  // Where there is no room, the icon goes first and the words get the whole tile.
  const hasRoom = useHasRoom(300);
  return (
    <View accessible aria-label={`${label} today: ${value}`} style={styles.tile}>
      {hasRoom && <IconDisc icon={icon} />}
      <View style={styles.words}>
        <Text style={type.small}>{label}</Text>
        <FitText size={20} style={styles.figure}>
          {value}
        </FitText>
        <Text style={type.tiny}>Today</Text>
      </View>
    </View>
  );
}

/**
 * `tile` has flex 1, so two tiles share a row equally. `gap` hides its tile by opacity because the
 * tile must still take up its half. Removing it would stretch the visits over the full row.
 */
const styles = StyleSheet.create({
  support: { marginBottom: space.lg },
  tiles: { alignItems: 'stretch', gap: 10, marginBottom: 10 },
  tile: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
  },
  gap: { opacity: 0 },
  words: { flex: 1, gap: 2 },
  figure: { fontWeight: '800', color: c.text },
});
