/*
 * Explains what a referral code earns and shows the member's results so far. The totals and the
 * funnel wait for the stats, while the price list and the tiers are fixed text and appear at once.
 * The wallet is a further load, used just inside the cash card, so its failure leaves the other
 * figures in place. Gold and cash are told apart by colour throughout, taken from the way an
 * amount is written.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { CreatorStats } from '@/member-frame/data/creator';
import { Button, Card, Progress, Section } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { Loaded, placeholderFor } from '@/member-frame/kit/Loaded';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { TwoColumns } from '@/member-frame/kit/mint/hub';
import { Icon } from '@/platform/Icon';
import { POST_LINK_HINT } from '@/screens/studio/ownCode';
import { colors, mintType } from '@/theme/colors';
import { formatWhole, useMoney } from '@/utils/currency';
import { type ViewProps, WIDE } from './views';

/** In dollars. Cash is paid out once it reaches this amount. */
const MIN_PAYOUT = 100;

/**
 * Texts for the price list. The labels are React keys, and `pay` must start with "$" for cash,
 * because inkOf picks the colour from it. The same amounts stand as numbers in `RUNGS`, so a
 * change of price has to be made in both places.
 */
const ACTION_REWARDS = [
  { label: 'Site visit', text: 'Someone lands on Brivano from your code', pay: '1 gold' },
  { label: 'Signup', text: 'They create an account', pay: '10 gold' },
  { label: 'Solo test', text: 'They test a paid quiz round', pay: '2 gold' },
  { label: 'Pool joined', text: 'They enter a paid pool', pay: '$0.02' },
  { label: 'Task application', text: 'They apply for real work', pay: '$0.10' },
];

/**
 * The tiers from lowest to highest. `ink` also decides the look of the card: colors.text2 gives a
 * plain card, and another colour gives the 'good' tone. The list is fixed and does not mark the
 * member's own tier.
 */
const LEVELS = [
  { name: 'Rookie', line: 'Coins on every rung, cash on the last two', ink: colors.greenVal },
  {
    name: 'Boss',
    line: 'Adds a share of the revenue from pools your referrals join',
    ink: colors.purpleSub,
  },
  { name: 'Ambassador', line: 'Higher share plus a monthly retainer', ink: colors.text2 },
];

/** What the member's code has earned, and what each action of a friend pays. */
export default function RewardsView({ hub, onShow }: ViewProps) {
  // Puts the tier cards side by side. When it is false, `isWide && style` yields false, which
  // React Native ignores, so the cards stack in the default column.
  const isWide = usePageWidth() >= WIDE;
  return (
    <>
      <Card
        accessibilityLabel="Creator contest"
        onPress={() => onShow('Contest')}
        style={styles.row}
      >
        <Icon name="trophy" size={30} color={colors.goldVal} />
        <View style={styles.words}>
          <Text style={styles.label}>THIS MONTH</Text>
          <Text style={styles.title}>Creator contest</Text>
          <Text style={styles.text}>Top five by conversions split the daily pool.</Text>
        </View>
        <Icon name="chevron-forward" size={20} color={colors.text3} />
      </Card>
      <Loaded load={hub.stats} failure="Could not load your figures.">
        {(stats) => (
          <>
            <TwoColumns minWidth={WIDE}>
              <CreatorCash stats={stats} wallet={hub.wallet} />
              <Coins {...stats} />
            </TwoColumns>
            <Section
              cards
              title="Your funnel this month"
              action={<Aside text="From your referral code" />}
            >
              <Funnel stats={stats} />
            </Section>
          </>
        )}
      </Loaded>
      <Section cards title="How each action pays" action={<Aside text="Per referred user" />}>
        <Card>
          {ACTION_REWARDS.map(({ label, text, pay }, index) => (
            <View key={label} style={[styles.row, styles.payRow, index > 0 && styles.ruled]}>
              <View style={styles.words}>
                <Text style={styles.strong}>{label}</Text>
                <Text style={styles.text}>{text}</Text>
              </View>
              <Text style={[styles.strong, inkOf(pay)]}>{pay}</Text>
            </View>
          ))}
        </Card>
      </Section>
      <Section cards title="Your tier" action={<Aside text="Unlocks more ways to earn" />}>
        <View style={isWide && styles.levels}>
          {LEVELS.map(({ name, line, ink }) => (
            <Card
              key={name}
              tone={ink === colors.text2 ? undefined : 'good'}
              style={isWide && styles.level}
            >
              <Text style={[styles.title, { color: ink }]}>{name}</Text>
              <Text style={styles.text}>{line}</Text>
            </Card>
          ))}
        </View>
      </Section>
      <Card tone="good">
        <Text style={styles.title}>Every post drops new people into your funnel</Text>
        <Text style={[styles.text, styles.last]}>{POST_LINK_HINT}</Text>
        <Button title="Create a post" onPress={() => onShow('Record')} />
      </Card>
    </>
  );
}

/**
 * The first character decides: "$0.02" is cash and gets the green, "10 gold" gets the gold colour.
 * The result is a style object, so it can go straight into a style array, and the funnel also
 * takes its colour for the dot.
 */
const inkOf = (pay: string) => ({
  color: pay.startsWith('$') ? colors.greenVal : colors.goldVal,
});

/**
 * The small remark on the right of a section title, passed as the section's action though it
 * cannot be pressed.
 */
const Aside = ({ text }: { text: string }) => <Text style={styles.aside}>{text}</Text>;

interface CreatorCashProps {
  stats: CreatorStats;
  /**
   * The load itself, not its data, so that the card can show the wallet's own loading and error
   * states below the total.
   */
  wallet: ViewProps['hub']['wallet'];
}

/** Only the wallet knows how much of the cash is cleared. */
function CreatorCash({ stats: { earnings }, wallet }: CreatorCashProps) {
  // The total and the progress bar use the earnings from the stats, the two figures use the
  // wallet. CLEARED takes the payout's available amount, even if it is 0, and falls back to the
  // balance when there is none. PENDING has no such substitute and shows a placeholder. Earnings
  // of 25 fill the bar to (25 / 100) * 100 = 25 percent. The texts spell out $100.00 by hand, so
  // they must change together with MIN_PAYOUT.
  const { fmtWalletUSD } = useMoney();
  return (
    <Card>
      <Text style={styles.label}>CREATOR CASH</Text>
      <Text style={styles.large}>{fmtWalletUSD(earnings)}</Text>
      <Loaded load={wallet} failure="Could not load your cleared cash.">
        {({ balance, payout }) => (
          <Figures
            figures={[
              {
                label: 'CLEARED',
                value: fmtWalletUSD(payout?.available_usd ?? balance),
                color: colors.greenVal,
              },
              {
                label: 'PENDING',
                value:
                  payout?.pending_usd === undefined
                    ? placeholderFor(wallet)
                    : fmtWalletUSD(payout.pending_usd),
                color: colors.goldVal,
              },
            ]}
          />
        )}
      </Loaded>
      <View style={[styles.row, styles.toward]}>
        <Text style={[styles.text, styles.words]}>Toward this month's payout</Text>
        <Text style={styles.strong}>{`${fmtWalletUSD(earnings)} / $100.00`}</Text>
      </View>
      <Progress
        pct={(earnings / MIN_PAYOUT) * 100}
        accessibilityLabel="Toward this month's payout"
      />
      <Text style={[styles.text, styles.note]}>
        Balances roll over until they cross $100.00, then pay out between the 25th and the 30th.
        Payouts are instant once released.
      </Text>
    </Card>
  );
}

/**
 * Gets the stats spread into props and uses just the two gold figures. The large "G" is
 * decoration: it is hidden from screen readers and does not scale, since its circle has a fixed
 * size.
 */
function Coins({ gold, gold_today }: CreatorStats) {
  return (
    <>
      <Card style={styles.row}>
        <Text aria-hidden allowFontScaling={false} style={styles.coin}>
          G
        </Text>
        <View style={styles.words}>
          <Text style={styles.label}>COINS EARNED THIS MONTH</Text>
          <Text style={styles.large}>{formatWhole(gold)}</Text>
        </View>
        <View>
          <Text style={styles.aside}>today</Text>
          <Text style={[styles.strong, styles.gold]}>{`+${gold_today}`}</Text>
        </View>
      </Card>
      <Card>
        <Text style={styles.title}>Two ledgers, one funnel</Text>
        <Text style={styles.text}>
          Attention pays in coins. Money changing hands pays in cash. A visit is worth a coin; a
          task application is worth ten cents, because it is the first point where the person you
          brought is actually working.
        </Text>
      </Card>
    </>
  );
}

/** The same rewards as in `ACTION_REWARDS`, as numbers: Gold, or dollars if `isCash`. */
const RUNGS = [
  { label: 'Site visits', step: 'site_visits', each: 1 },
  { label: 'Signups', step: 'signups', each: 10 },
  { label: 'Solo tests', step: 'solo_tests', each: 2 },
  { label: 'Pools joined', step: 'pools_joined', each: 0.02, isCash: true },
  { label: 'Task applications', step: 'task_applications', each: 0.1, isCash: true },
] as const;

/**
 * Shift per row in points on wide pages. The fifth row has index 4 and so starts at 4 * 24 = 96.
 */
const INDENT = 24;
/**
 * The shift on narrower pages, where the fifth row starts at 4 * 9 = 36 and keeps enough room for
 * its text.
 */
const NARROW_INDENT = 9;

/** Each row starts further to the right than the one above it. */
function Funnel({ stats }: { stats: CreatorStats }) {
  // Uses the same width limit as the columns and tier cards above, so the whole tab changes its
  // layout at one point.
  const indent = usePageWidth() >= WIDE ? INDENT : NARROW_INDENT;
  return (
    <>
      {RUNGS.map(({ label, step, each, ...rung }, index) => {
        // Tests whether the key exists, not its value, because the gold rungs do not have it at
        // all. A rung written with `isCash: false` would therefore still count as cash; leave the
        // key out for gold.
        const isCash = 'isCash' in rung;
        // Builds the field name from the step: 'signups' reads stats.funnel_signups. `as const` on
        // RUNGS keeps the steps as literal types, so the compiler checks that these fields exist.
        const count = stats[`funnel_${step}`];
        // An amount reported in funnel_paid wins, including 0. Without one, the total is estimated
        // from the current price: 12 signups at 10 make 120 gold.
        const total = stats.funnel_paid?.[step] ?? count * each;
        // Two fixed decimals also hide floating-point remainders: 3 applications at 0.1 make
        // 0.30000000000000004, shown as "$0.30". Gold is printed without rounding.
        const pay = isCash ? `$${total.toFixed(2)}` : `${total} gold`;
        // Derived from the finished text, so `pay` must be built first. The dot and the amount
        // then share one colour.
        const ink = inkOf(pay);
        return (
          <Card key={label} style={[styles.row, styles.rung, { marginLeft: index * indent }]}>
            <View style={[styles.dot, { backgroundColor: ink.color }]} />
            <Text style={[styles.text, styles.words]}>{label}</Text>
            <Text style={styles.strong}>{formatWhole(count)}</Text>
            <Text style={[styles.pill, ink, isCash ? styles.cashPill : styles.goldPill]}>
              {pay}
            </Text>
          </Card>
        );
      })}
      <Text style={[styles.text, styles.last]}>
        The first three rungs pay coins. The last two pay cash, and only after the referred person
        spends their own money or applies for work.
      </Text>
    </>
  );
}

/**
 * A line height equal to the height centres the "G" vertically in its circle, and the radius of 20
 * is half the size; change these together. The coin and the pills are Text elements, where
 * `overflow: 'hidden'` is needed on iOS for the background to follow the rounded corners.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  words: { flex: 1, minWidth: 0 },
  label: { fontSize: 12, fontWeight: '700', color: colors.text2 },
  title: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  text: mintType.body,
  strong: { fontSize: 15, fontWeight: '800', color: colors.text1 },
  gold: { color: colors.goldVal },
  large: { marginVertical: 4, fontSize: 28, fontWeight: '800', color: colors.text1 },
  aside: { flexShrink: 1, fontSize: 12, textAlign: 'right', color: colors.text3 },
  toward: { marginBottom: 8 },
  note: { marginTop: 10 },
  last: { marginTop: 4, marginBottom: 14 },
  coin: {
    width: 40,
    height: 40,
    overflow: 'hidden',
    borderRadius: 20,
    fontSize: 20,
    lineHeight: 40,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.text1,
    backgroundColor: colors.gold,
  },
  payRow: { minHeight: 58, paddingVertical: 8 },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  levels: { flexDirection: 'row', gap: 12 },
  level: { flex: 1 },
  rung: { marginBottom: 8, paddingVertical: 10 },
  dot: { width: 9, height: 9, borderRadius: 5 },
  pill: {
    overflow: 'hidden',
    paddingHorizontal: 9,
    paddingVertical: 4,
    borderRadius: 12,
    fontSize: 13,
    fontWeight: '700',
  },
  goldPill: { backgroundColor: colors.goldBg },
  cashPill: { backgroundColor: colors.greenBg },
});
