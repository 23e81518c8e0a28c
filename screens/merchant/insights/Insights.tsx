/*
 * Loads the shop's figures for 7, 30 or 90 days and shows them as tiles, a chart, a ranking and
 * cards with advice. The chosen period lives in MerchantInsights, and changing it changes the
 * request. As on the dashboard, orNotMerchant and WorkspaceAsync deal with a member who may not
 * see the page. Figures gets finished numbers and mostly turns them into text. Where a percentage
 * is undefined, the page shows a dash or a sentence, so that it can't be mistaken for 0%.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading, Row, Screen } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { useHasRoom } from '@/member-frame/kit/metrics';
import { PeriodButton } from '@/member-frame/kit/portal';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { FitText } from '@/platform/FitText';
import { Icon, type IconName } from '@/platform/Icon';
import { type StoreInsights, workspaceApi } from '@/screens/merchant/calls';
import { orNotMerchant, WorkspaceAsync } from '@/screens/merchant/gate';
import { IconDisc } from '@/screens/merchant/kit';
import { shillings } from '@/screens/merchant/texts';
import { c, radius, space, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { TopProducts } from './TopProducts';
import { Trend } from './Trend';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;
/**
 * Also the keys of NEXT, so a period added here does not compile until it has a successor there.
 */
type Days = 7 | 30 | 90;

/**
 * The period that a tap on the button leads to. The page starts at 30, so the taps give 90, 7, 30
 * and so on.
 */
const NEXT: Readonly<Record<Days, Days>> = { 7: 30, 30: 90, 90: 7 };

/** The shop's figures for a period, compared with the previous one. */
export default function MerchantInsights({ onNavigate, onBack }: Props) {
  const [days, setDays] = useState<Days>(30);
  // The request uses `days`, so `days` must be in the dependencies. Otherwise the button would
  // change its label while the figures stayed those of the earlier period.
  const load = useCached('merchant-insights', () => orNotMerchant(workspaceApi.insights(days)), [
    days,
  ]);
  // Serves as both the visible and the spoken label, so the two can't drift apart.
  const period = `Last ${days} days`;
  return (
    <Screen
      onBack={onBack}
      refresh={pullToRefresh(load)}
      right={
        <PeriodButton label={period} spokenLabel={period} onPress={() => setDays(NEXT[days])} />
      }
    >
      <View style={styles.head}>
        <Heading level={1} style={type.h1}>
          Insights
        </Heading>
        <Text style={type.small}>Understand what is growing your business.</Text>
      </View>
      <WorkspaceAsync load={load} onNavigate={onNavigate}>
        {(insights) => (
          <Figures insights={insights} unit={days > 7 ? 'week' : 'day'} onNavigate={onNavigate} />
        )}
      </WorkspaceAsync>
    </Screen>
  );
}

/** Writes a change in percent. */
function changeText(change?: number): string {
  // Undefined means that there is no change to show, which is not the same as a change of 0: the
  // first gives "—", the second "0%".
  if (change === undefined) return '—';
  // Just the plus has to be added, since a negative number brings its own minus: 12 gives "+12%"
  // and -5 gives "-5%".
  return `${change > 0 ? '+' : ''}${change}%`;
}

/**
 * Writes a change as a number of orders, not in percent. Unlike changeText, it needs a number and
 * puts a plus before zero: 0 gives "+0 orders".
 */
function orderChangeText(change: number): string {
  // The absolute value makes -1 singular too, as in "-1 order".
  const orders = Math.abs(change) === 1 ? 'order' : 'orders';
  return `${change >= 0 ? '+' : ''}${change} ${orders}`;
}

interface FiguresProps extends Pick<Props, 'onNavigate'> {
  insights: StoreInsights;
  /**
   * What one bar of the chart stands for: a day for the 7-day period, a week for 30 and 90. It
   * does not group anything. The buckets arrive ready, so it has to match them.
   */
  unit: 'day' | 'week';
}

/**
 * The two rows of tiles, the chart, the ranking and the offer card are there for every period,
 * even with no orders. The opportunity card appears just when the data holds one.
 */
function Figures({ insights, unit, onNavigate }: FiguresProps) {
  // returningPct is a share and can be undefined, which shows as "—", while the number of
  // returning customers below it is still written out.
  const { views, offerImpact, opportunity, returningPct } = insights;
  // Decides both the title of the button and its target, so they agree. A stock opportunity opens
  // the listing in its itemId, and any other kind opens the form for a new offer. It is false if
  // there is no opportunity, but then the card is not drawn.
  const isAboutStock = opportunity?.kind === 'stock';
  return (
    <>
      <Row style={styles.pair}>
        <Kpi
          icon="bar-chart-outline"
          label="Paid sales"
          value={shillings(insights.paidSales)}
          sub={`${changeText(insights.paidSalesChangePct)} vs previous`}
        />
        <Kpi
          icon="document-text-outline"
          label="Completed orders"
          value={String(insights.completedOrders)}
          sub={orderChangeText(insights.completedOrdersChange)}
        />
      </Row>
      <Row style={styles.pair}>
        <Kpi
          icon="cart-outline"
          label="Average order"
          value={shillings(insights.averageOrder)}
          sub={changeText(insights.averageOrderChangePct)}
        />
        <Kpi
          icon="people-outline"
          label="Returning customers"
          value={returningPct === undefined ? '—' : `${returningPct}%`}
          sub={pluralize(insights.returningCustomers, 'customer')}
        />
      </Row>
      <Text style={[type.tiny, styles.basis]}>
        {`Based on completed, paid orders · ${views.store} store views, ${views.items} listing views`}
      </Text>
      <Trend buckets={insights.buckets} unit={unit} />
      <TopProducts products={insights.topProducts} />
      <Card tone="warn">
        <Row style={styles.title}>
          <Icon name="pricetag-outline" size={20} color={c.goldDark} />
          <Heading>Offer impact</Heading>
        </Row>
        <Row style={styles.smalls}>
          <SmallFigure label="claims" value={String(offerImpact.claims)} />
          <SmallFigure label="orders with an offer" value={String(offerImpact.ordersWithOffer)} />
          <SmallFigure label="customer savings" value={shillings(offerImpact.savedKes)} />
        </Row>
        <Row style={styles.impact}>
          <Text style={[type.small, styles.words]}>
            {offerImpact.influencedPct === undefined
              ? 'No completed orders yet.'
              : `Offers were on ${offerImpact.influencedPct}% of completed orders.`}
          </Text>
          <TextLink title="View offers ›" onPress={() => onNavigate('merchant-offers')} />
        </Row>
      </Card>
      {opportunity && (
        <Card tone="good">
          <Row style={styles.title}>
            <Icon name="bulb-outline" size={20} color={c.green} />
            <Heading>Opportunity</Heading>
          </Row>
          <Text style={[type.body, styles.advice]}>{opportunity.text}</Text>
          <Button
            title={isAboutStock ? 'Update stock' : 'Create offer'}
            onPress={() =>
              isAboutStock
                ? onNavigate('merchant-listing', { itemId: opportunity.itemId })
                : onNavigate('merchant-offer-new')
            }
          />
        </Card>
      )}
    </>
  );
}

/**
 * All texts come in formatted, so Kpi needs to know nothing about money, percentages or missing
 * figures.
 */
interface KpiProps {
  icon: IconName;
  label: string;
  value: string;
  sub: string;
}

/**
 * Read out as one sentence, for example "Completed orders: 8, +1 order". The label may take two
 * lines and `sub` just one, so a longer `sub` is cut off on screen but still spoken in full.
 */
function Kpi({ icon, label, value, sub }: KpiProps) {
  // The icon is the part that gives way where space is short.
  const hasRoom = useHasRoom(330);
  return (
    <View accessible aria-label={`${label}: ${value}, ${sub}`} style={styles.kpi}>
      <Row style={styles.kpiHead}>
        {hasRoom && <IconDisc icon={icon} />}
        <Text numberOfLines={2} style={[type.small, styles.words]}>
          {label}
        </Text>
      </Row>
      <FitText size={22} style={styles.value}>
        {value}
      </FitText>
      <Text numberOfLines={1} style={styles.sub}>
        {sub}
      </Text>
    </View>
  );
}

/**
 * Says the value before the label, unlike Kpi, because these labels read on from the number, as in
 * "3 claims".
 */
const SmallFigure = ({ label, value }: Pick<KpiProps, 'label' | 'value'>) => (
  <View accessible aria-label={`${value} ${label}`} style={styles.words}>
    <FitText size={17} style={styles.value}>
      {value}
    </FitText>
    <Text style={type.tiny}>{label}</Text>
  </View>
);

/**
 * `kpi` has flex 1, so the two tiles of a pair are equally wide, and `stretch` in `pair` makes
 * them equally high. `impact` may wrap, which lets the link move below the sentence.
 */
const styles = StyleSheet.create({
  head: { gap: 2, marginBottom: space.md },
  pair: { alignItems: 'stretch', gap: 10, marginBottom: 10 },
  kpi: {
    flex: 1,
    gap: 4,
    padding: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
  },
  kpiHead: { gap: 8 },
  words: { flex: 1 },
  value: { fontWeight: '800', color: c.text },
  sub: { fontSize: 13, color: c.greenDark },
  basis: { marginBottom: space.md, textAlign: 'center' },
  title: { gap: 8, marginBottom: 10 },
  smalls: { alignItems: 'flex-start', gap: 10 },
  impact: { flexWrap: 'wrap', gap: 8, marginTop: 8 },
  advice: { marginBottom: 12 },
});
