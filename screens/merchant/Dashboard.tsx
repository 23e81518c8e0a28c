/*
 * Shows a merchant how the shop is doing: its state, today's figures, shortcuts, the last seven
 * days and the recent orders. One load supplies all of it. WorkspaceAsync passes the loaded shop
 * to Shop, which hands parts of it down to the smaller components below. Those components hold no
 * data of their own and change nothing on the server; apart from sharing the store, their buttons
 * only navigate. The number of active listings decides which hints a new shop gets.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Button, Card, Row, Screen, Section } from '../../member-frame/kit';
import { useRoom } from '../../member-frame/kit/metrics';
import { MerchantHead, when } from '../../member-frame/kit/portal';
import { pulling } from '../../member-frame/kit/useAsync';
import { useKept } from '../../member-frame/kit/useKept';
import { FitText } from '../../platform/FitText';
import { Icon, type IconName } from '../../platform/Icon';
import { c, radius, space, type } from '../../theme/tokens';
import { counting } from '../../utils/counting';
import type { Navigate, ScreenProps } from '../../utils/routes';
import { orNotMerchant, WorkspaceAsync } from './gate';
import { Disc, QuickAction, Tip } from './kit';
import type { WorkspaceMerchant } from './records';
import { shareStore } from './shareStore';
import { balanceText, kes, ORDER_STATE_LABEL } from './texts';
import { workspaceApi } from './workspace';

type Props = Pick<ScreenProps, 'onNavigate'>;

/** How the shop is doing, and what its people do most. */
export default function MerchantDashboard({ onNavigate }: Props) {
  // The same load drives both the pull-to-refresh of the screen and the body, so a refresh updates
  // every section together. orNotMerchant wraps the request, and WorkspaceAsync receives its
  // outcome before any shop is drawn.
  const load = useKept('merchant-dashboard', () => orNotMerchant(workspaceApi.dashboard()), []);
  return (
    <Screen refresh={pulling(load)}>
      <WorkspaceAsync state={load} onNavigate={onNavigate}>
        {(shop) => <Shop shop={shop} onNavigate={onNavigate} />}
      </WorkspaceAsync>
    </Screen>
  );
}

interface ShopProps extends Props {
  shop: WorkspaceMerchant;
}

/**
 * Lays out the page for a loaded shop. Hints depend on approval and on the active listings: an
 * approved shop with 0 gets both the green panel and the tip, one with 1 or 2 gets only the tip,
 * and one with 3 or more gets neither. A shop that is not approved sees no hints, whatever its
 * count. The shortcut for creating an offer appears only when the role is owner.
 */
function Shop({ shop, onNavigate }: ShopProps) {
  const { id: merchantId, name, state, today } = shop;
  // The count may be absent from listings. Reading that as 0 lets the comparisons below work and
  // gives the weekly card a number to show.
  const live = shop.listings.active ?? 0;
  const isApproved = state === 'approved';
  const share = () => shareStore(merchantId, name, `Shop at ${name} on Brivano`);
  return (
    <>
      <MerchantHead
        title={greeting(new Date().getHours())}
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
      {live === 0 && isApproved && (
        <View style={styles.first}>
          <Icon name="cube-outline" size={30} color={c.white} />
          <Text style={styles.firstTitle}>Publish your first listing</Text>
          <Text style={styles.firstText}>
            Add a product or service so customers can start ordering.
          </Text>
          <Pressable
            role="button"
            aria-label="Create listing"
            onPress={() => onNavigate('merchant-listing-new')}
            style={({ pressed }) => [styles.create, pressed && styles.pressed]}
          >
            <Text style={styles.createWord}>Create listing</Text>
          </Pressable>
        </View>
      )}
      <Section title="Today">
        <Row style={styles.tiles}>
          <Metric icon="receipt-outline" label="Orders" value={String(today.orders)} />
          <Metric icon="wallet-outline" label="Sales" value={kes(today.salesKes)} />
        </Row>
        <Row style={styles.tiles}>
          <Metric icon="eye-outline" label="Store visits" value={String(today.visits)} />
          <View style={[styles.half, styles.tile, styles.gap]} />
        </Row>
      </Section>
      <Section title="Quick actions">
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
        {live < 3 && isApproved && (
          <Tip text="Stores with 3 or more listings are easier for customers to explore." />
        )}
      </Section>
      <Section title="Last 7 days">
        <Week shop={shop} live={live} onNavigate={onNavigate} />
      </Section>
      <RecentOrders orders={shop.recentOrders} onNavigate={onNavigate} />
    </>
  );
}

/**
 * Picks the greeting from the hour on the device's own clock, 0 to 23. The upper bounds are
 * exclusive: 11 is still morning, 12 to 16 is afternoon and 17 onwards is evening. The hours after
 * midnight count as morning, so 2 gives "Good morning".
 */
function greeting(hour: number): string {
  if (hour < 12) return 'Good morning';
  return hour < 17 ? 'Good afternoon' : 'Good evening';
}

/**
 * Sums up the shop's state in one banner. Suspension comes first: when it applies, the title,
 * text, icon and colours all switch to the paused version, even if isListed is true. Otherwise
 * isListed picks the wording, and a shop that is not listed shows listedReason as its explanation.
 */
function StoreState({ shop: { state, isListed, listedReason } }: Pick<ShopProps, 'shop'>) {
  const isPaused = state === 'suspended';
  const title = isListed ? 'Store active' : 'Store approved';
  const text = isListed ? 'Approved and visible to customers' : listedReason;
  return (
    <View style={[styles.state, isPaused && styles.paused]}>
      <Disc
        icon={isPaused ? 'pause' : 'storefront-outline'}
        ink={c.white}
        ground={isPaused ? c.orange : c.green}
      />
      <View style={styles.words}>
        <Text style={[styles.stateTitle, isPaused && styles.pausedTitle]}>
          {isPaused ? 'Store paused' : title}
        </Text>
        <Text style={styles.stateText}>
          {isPaused ? 'Paused by Brivano. Contact support to reopen.' : text}
        </Text>
      </View>
    </View>
  );
}

/**
 * One tile of today's figures. The outer view is a single accessible element, so a screen reader
 * says something like "Orders today: 4" in one go instead of stopping at the label, the figure and
 * the word below it. The value arrives as finished text, so the caller does the formatting.
 */
function Metric({ icon, label, value }: { icon: IconName; label: string; value: string }) {
  // The icon is the part that gives way when useRoom reports too little space. The label and the
  // figure then get the whole width of the tile.
  const room = useRoom(300);
  return (
    <View accessible aria-label={`${label} today: ${value}`} style={[styles.half, styles.tile]}>
      {room && <Disc icon={icon} />}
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
 * Lists the weekly figures, then the links to earnings and insights. The live listings are the
 * exception among the rows: they are passed in from Shop and show the present count, not a total
 * for the week.
 */
function Week({ shop, live, onNavigate }: ShopProps & { live: number }) {
  // walletKes may be undefined, and then the earnings row is left out. The check further down
  // compares with undefined on purpose, because a balance of 0 is a real value and must still be
  // shown.
  const { week, walletKes } = shop;
  // "as const" keeps each row a pair of label and value, so the label stays a string when it is
  // unpacked. The labels also serve as React keys and therefore have to differ from each other.
  const rows = [
    ['Store views', week.views],
    ['Listing views', week.itemViews],
    ['Orders', week.orders],
    ['Sales', kes(week.salesKes)],
    ['Live listings', live],
  ] as const;
  return (
    <Card style={styles.list}>
      {rows.map(([label, value]) => (
        <View key={label} accessible aria-label={`${label}: ${value}`} style={styles.line}>
          <Text style={styles.label}>{label}</Text>
          <Text style={styles.bold}>{value}</Text>
        </View>
      ))}
      {walletKes !== undefined && (
        <Pressable
          role="button"
          aria-label={`Earnings balance ${balanceText(walletKes)}. Withdraw`}
          onPress={() => onNavigate('merchant-earnings')}
          style={({ pressed }) => [styles.line, styles.last, pressed && styles.pressed]}
        >
          <Text style={styles.label}>Earnings balance</Text>
          <Text style={[styles.bold, styles.green]}>{`${balanceText(walletKes)} ›`}</Text>
        </Pressable>
      )}
      <Pressable
        role="button"
        aria-label="View insights"
        onPress={() => onNavigate('merchant-insights')}
        style={({ pressed }) => [styles.line, styles.last, pressed && styles.pressed]}
      >
        <Text style={[styles.bold, styles.green, styles.underlined]}>View insights</Text>
        <Text style={[styles.bold, styles.green]}>›</Text>
      </Pressable>
    </Card>
  );
}

/**
 * The type of the orders is taken from WorkspaceMerchant, so a change to the record there is
 * checked here too.
 */
interface RecentOrdersProps {
  orders: WorkspaceMerchant['recentOrders'];
  onNavigate: Navigate;
}

/**
 * Shows the orders in the sequence they arrive in, without sorting or cutting the list. Each row
 * opens the same orders page as "See all", not a page for that one order. An empty list swaps the
 * rows for a short explanation and hides "See all", which would have nothing to show.
 */
function RecentOrders({ orders, onNavigate }: RecentOrdersProps) {
  const all = () => onNavigate('merchant-orders');
  return (
    <Section
      title="Recent orders"
      action={
        orders.length > 0 && (
          <Pressable role="button" aria-label="See all orders" hitSlop={14} onPress={all}>
            <Text style={[styles.bold, styles.green]}>See all</Text>
          </Pressable>
        )
      }
    >
      <Card style={styles.list}>
        {orders.length === 0 && (
          <Row style={styles.none}>
            <Icon name="receipt-outline" size={26} color={c.muted} />
            <View style={styles.words}>
              <Text style={styles.bold}>No orders yet</Text>
              <Text style={type.small}>
                New orders will appear here after you publish listings.
              </Text>
            </View>
          </Row>
        )}
        {orders.map(({ id, number, state, total, items, at }, place) => {
          // A state without an entry in ORDER_STATE_LABEL is shown under its raw name, so the row
          // and its spoken label are not left blank.
          const label = ORDER_STATE_LABEL[state] ?? state;
          return (
            <Pressable
              key={id}
              role="button"
              aria-label={`Order ${number}, ${label}, ${kes(total)}`}
              onPress={all}
              style={({ pressed }) => [
                styles.line,
                place === orders.length - 1 && styles.last,
                pressed && styles.pressed,
              ]}
            >
              <View style={styles.words}>
                <Text style={styles.bold}>{number}</Text>
                <Text style={type.small}>{`${counting(items, 'item')} · ${when(at)}`}</Text>
              </View>
              <View style={styles.right}>
                <Text style={styles.bold}>{kes(total)}</Text>
                <Text style={type.small}>{label}</Text>
              </View>
            </Pressable>
          );
        })}
      </Card>
    </Section>
  );
}

/**
 * Several entries are meant to be combined, and in a style array the later one wins. That is why
 * "paused" follows "state" and "last" follows "line": each overrides one property of the entry
 * before it. "gap" makes a tile invisible while it still takes up its half of the row, which keeps
 * the lone store visits tile as wide as the tiles above it.
 */
const styles = StyleSheet.create({
  state: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginBottom: space.lg,
    padding: 14,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  paused: { backgroundColor: c.orangeSoft },
  stateTitle: { fontSize: 16, fontWeight: '800', color: c.greenDark },
  pausedTitle: { color: c.goldDark },
  stateText: { fontSize: 13, color: c.textSoft },
  first: {
    gap: 8,
    marginBottom: space.lg,
    padding: space.lg,
    borderRadius: radius.md,
    backgroundColor: c.green,
  },
  firstTitle: { fontSize: 18, fontWeight: '800', color: c.white },
  firstText: { fontSize: 14, color: c.white },
  create: {
    alignSelf: 'flex-start',
    justifyContent: 'center',
    minHeight: 46,
    marginTop: 6,
    paddingHorizontal: 18,
    borderRadius: radius.sm,
    backgroundColor: c.white,
  },
  createWord: { fontSize: 15, fontWeight: '700', color: c.green },
  pressed: { opacity: 0.75 },
  tiles: { alignItems: 'stretch', gap: 10, marginBottom: 10 },
  half: { flex: 1 },
  tile: {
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
  list: { paddingVertical: 2 },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    minHeight: 48,
    paddingVertical: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: c.border,
  },
  last: { borderBottomWidth: 0 },
  label: { flexShrink: 1, fontSize: 14, color: c.textSoft },
  bold: { fontSize: 15, fontWeight: '700', color: c.text },
  green: { color: c.green },
  underlined: { textDecorationLine: 'underline' },
  right: { alignItems: 'flex-end', gap: 2 },
  none: { gap: 12, paddingVertical: 14 },
});
