/*
 * Shows what a creator has earned, all from one read of the wallet. `Async` hands the loaded
 * wallet to `Balance`, `Programme` and `Sources`, which keep no state of their own, so a refresh
 * redraws them together. The wallet's `payout` part may be missing; `Balance` then falls back on
 * the plain balance and leaves out the three sums. Dollar amounts go through `fmtWalletUSD`, while
 * the amount in shillings comes with the wallet and isn't worked out here.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type CreatorWallet, readCreatorWallet } from '@/member-frame/data/creator';
import { Async, Card, Heading, Progress, Row, Section } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { ListRow } from '@/member-frame/kit/ListRow';
import { useHasRoom } from '@/member-frame/kit/metrics';
import { Figure } from '@/member-frame/kit/mint/Figure';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { FitText } from '@/platform/FitText';
import { colors, mintType } from '@/theme/colors';
import { readableInk } from '@/theme/palettes';
import { space } from '@/theme/tokens';
import { ksh, useMoney } from '@/utils/currency';
import type { ScreenProps } from '@/utils/routes';
import { serverNow } from '@/utils/time';

/**
 * The number of days to show when the payout gives none, or 0. It is used for the note under
 * "Pending" and in no calculation.
 */
const VESTING_DAYS = 14;
/**
 * The number of clips that fills the bar in `Programme`. The sentence above that bar has the 2
 * written out, so the two have to be changed together.
 */
const GATE_CLIPS = 2;
/** The font size of the three sums. Larger ones wouldn't fit side by side. */
const SUM_SIZE = 14;

/** Day, month and year in two digits each. */
const DATE: Intl.DateTimeFormatOptions = { day: '2-digit', month: '2-digit', year: '2-digit' };

/** What creators have earned: what is available, what is pending, and where it came from. */
export default function CreatorWalletScreen({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const load = useAsync(readCreatorWallet, [], { staysShown: true });
  // The subtitle waits for the data. `en-GB` puts the day first whatever the language of the
  // phone, so 5 March 2026 reads 05/03/26.
  return (
    <MintPage
      title="Reward Center"
      subtitle={
        load.data && `Updated on ${new Date(serverNow()).toLocaleDateString('en-GB', DATE)}`
      }
      onBack={onBack}
      refresh={pullToRefresh(load)}
    >
      <Async load={load} failure={{ title: 'Could not load wallet' }}>
        {(wallet) => (
          <>
            <Balance {...wallet} />
            <Card>
              <Text style={styles.text}>
                Add your M-Pesa payout method for automatic payouts. Cash-out unlocks at the{' '}
                <Text style={styles.floor}>$100 Creator Wallet floor</Text>.
              </Text>
              <TextLink title="Add payout method" onPress={() => onNavigate('wallet')} />
            </Card>
            <Programme clips={wallet.clips} />
            <Sources {...wallet} />
          </>
        )}
      </Async>
    </MintPage>
  );
}

/**
 * The available sum, then the three sums of the payout if there is one, then a line about the
 * payout window. The available sum appears in both places and comes from the same variable, so
 * they agree.
 */
function Balance({ balance, payout }: CreatorWallet) {
  const { fmtWalletUSD } = useMoney();
  // Without a payout all three are read from an empty object: the available sum becomes `balance`,
  // there is no amount in shillings, and the window counts as closed. The default also steps in
  // when a payout lacks `available_usd`, but not when that is 0, as defaults replace undefined
  // alone.
  const { available_usd = balance, available_kes, in_payout_window } = payout ?? {};
  // When there isn't enough room, the row of three sums may wrap instead of squeezing them.
  const hasRoom = useHasRoom(270);
  // The shillings are chosen with a ternary and not with `&&`, because an amount of 0 would then
  // be drawn as a bare number outside a `Text`, which React Native doesn't allow. A pending sum
  // that is missing shows a dash, while a pending 0 is shown as an amount. The last line names the
  // bounty rate only while the window is closed, with a fixed text when the payout gives none.
  return (
    <>
      <Card tone="good">
        <Text style={styles.label}>Creator Wallet</Text>
        <FitText size={34} style={styles.total}>
          {fmtWalletUSD(available_usd)}
        </FitText>
        <Text style={styles.text}>available</Text>
        {available_kes ? <Text style={styles.kes}>{ksh(available_kes)}</Text> : null}
      </Card>
      {payout && (
        <Row style={[styles.figures, !hasRoom && styles.wrapped]}>
          <Figure
            label="Pending"
            value={payout.pending_usd === undefined ? '—' : fmtWalletUSD(payout.pending_usd)}
            note={`${payout.vesting_days || VESTING_DAYS}d vesting`}
            size={SUM_SIZE}
            color={colors.goldVal}
            tone="warn"
          />
          <Figure
            label="Available"
            value={fmtWalletUSD(available_usd)}
            note={`${payout.floor_progress}% to $100`}
            size={SUM_SIZE}
            color={colors.greenVal}
            tone="good"
          />
          <Figure
            label="Total paid"
            value={fmtWalletUSD(payout.total_paid_usd)}
            note="lifetime"
            size={SUM_SIZE}
          />
        </Row>
      )}
      <Text style={[styles.payout, in_payout_window && styles.open]}>
        {in_payout_window
          ? 'Payout window OPEN (25th-30th)'
          : `Next payout: 25th-30th · ${payout?.bounty_rate || '$1 per 10 taskers'}`}
      </Text>
    </>
  );
}

/**
 * Progress towards the clips that the programme asks for. One clip gives 50 percent and "1/2".
 * With 5 clips the text stops at "2/2", since it is capped, while `Progress` is handed 250.
 */
function Programme({ clips }: Pick<CreatorWallet, 'clips'>) {
  return (
    <Card>
      <Heading style={styles.title}>💰 Creator Reward Program</Heading>
      <Text style={styles.text}>Become a Brivano Creator to unlock cash rewards.</Text>
      <Text style={styles.gate}>Post 2 clips to become a Brivano Creator</Text>
      <Progress pct={(clips / GATE_CLIPS) * 100} accessibilityLabel="Clips posted" />
      <View style={styles.ends}>
        <Text style={styles.text}>Last 30 days</Text>
        <Text style={styles.text}>{`${Math.min(clips, GATE_CLIPS)}/${GATE_CLIPS}`}</Text>
      </View>
    </Card>
  );
}

/**
 * Lists where the earnings came from. The first two sources are sums of money with a plus sign;
 * gold is a plain count with a coin, because it isn't cash and must not go through the money
 * format.
 */
function Sources({ tasker_bounties, clip_conversions, gold_rewards, rake_share }: CreatorWallet) {
  const { fmtWalletUSD } = useMoney();
  // The rows in the order shown. The titles serve as React keys and must differ. A rake share of 0
  // or none reads "Locked" in a pale colour, and both its text and its colour hang on that same
  // test.
  const sources = [
    {
      title: 'Tasker bounties · $1 / 10',
      value: `+${fmtWalletUSD(tasker_bounties)}`,
      color: colors.greenVal,
    },
    {
      title: 'Clip conversions',
      value: `+${fmtWalletUSD(clip_conversions)}`,
      color: colors.greenVal,
    },
    {
      title: 'Gold rewards',
      text: '(non-cash)',
      value: `+${gold_rewards} 🪙`,
      color: colors.goldVal,
    },
    {
      title: 'Rake share',
      text: '(Boss+ tier)',
      value: rake_share ? fmtWalletUSD(rake_share) : 'Locked',
      color: rake_share ? colors.greenVal : colors.text3,
    },
  ];
  // The last row is found from the length of the list, so a source can be added above without
  // touching this part.
  return (
    <Section cards title="Rewards from">
      <Card>
        {sources.map(({ title, text, value, color }, index) => (
          <ListRow
            key={title}
            title={title}
            text={text}
            right={<Text style={[styles.value, { color }]}>{value}</Text>}
            last={index === sources.length - 1}
          />
        ))}
      </Card>
    </Section>
  );
}

/**
 * `open` follows `payout` in the style array and changes its two colours alone. `payout` is set on
 * a `Text`, where iOS needs the hidden overflow to clip the background to the rounded corners.
 * `figures` stretches the three sums to the same height, even if one has more lines.
 */
const styles = StyleSheet.create({
  label: { fontSize: 14, fontWeight: '700', color: colors.text2 },
  total: { marginTop: 2, fontWeight: '800', color: colors.text1 },
  text: mintType.body,
  kes: { ...mintType.label, marginTop: 2 },
  figures: { alignItems: 'stretch', gap: 10, marginBottom: space.md },
  wrapped: { flexWrap: 'wrap' },
  payout: {
    overflow: 'hidden',
    marginBottom: space.md,
    padding: 12,
    borderRadius: 12,
    fontSize: 14,
    fontWeight: '600',
    textAlign: 'center',
    color: colors.text2,
    backgroundColor: colors.bg3,
  },
  open: { color: colors.greenVal, backgroundColor: colors.greenBg },
  floor: { fontWeight: '800', color: readableInk(colors.mpesa) },
  title: { ...mintType.h3, marginBottom: 4 },
  gate: { ...mintType.label, marginVertical: 10 },
  ends: { flexDirection: 'row', justifyContent: 'space-between', marginTop: 6 },
  value: { fontSize: 15, fontWeight: '800' },
});
