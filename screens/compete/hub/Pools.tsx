/*
 * Explains how a pool's prize is split, then offers the ways into one: creating a squad, entering
 * a code, or choosing from the list. The split is shown on an example amount run through the
 * shared prize helper. The other parts get their data and callbacks from the hub, and the timing
 * rules are fixed text.
 */
import { StyleSheet, Text } from 'react-native';
import { Card, Heading, Section } from '@/member-frame/kit';
import { StatsGrid, TwoColumns } from '@/member-frame/kit/mint/hub';
import { Notice } from '@/member-frame/kit/Notice';
import { formatMoney } from '@/screens/compete/crash/look';
import { OwnSquads } from '@/screens/compete/squad/OwnSquads';
import { mintType } from '@/theme/colors';
import { splitPot } from '@/utils/prizes';
import { CreateSquad } from './pools/CreateSquad';
import { JoinByCode } from './pools/JoinByCode';
import { PoolList } from './pools/PoolList';
import type { ViewProps } from './views';

/**
 * Split 50/30/20, this gives $6.00, $3.60 and $2.40. Each percentage is computed back from its
 * share, for instance 3.6 / 12 = 30%, and rounded to hide floating-point remainders.
 */
const EXAMPLE_POOL = 12;

/**
 * Matched to the shares by position, highest first. A fourth share would get an empty label.
 */
const RANK_NAMES = ['First', 'Second', 'Third'];

export default function PoolsView({ hub, onPay, onNavigate }: ViewProps) {
  // Joining by code triggers the hub's own refresh, so lists fed from the hub can pick up the
  // change. The squads are passed as bare data, which may still be undefined.
  return (
    <>
      <Section cards title="How the split works">
        <Text style={styles.text}>
          Each pool carries a single prize. The top three scores take 50, 30 and 20 percent of it.
          Ties are broken by total answer time, so speed only matters when accuracy is equal.
        </Text>
        <StatsGrid
          stats={splitPot(EXAMPLE_POOL).map((share, index) => ({
            label: RANK_NAMES[index] ?? '',
            value: `${Math.round((share / EXAMPLE_POOL) * 100)}%`,
            note: `${formatMoney(share)} of a ${formatMoney(EXAMPLE_POOL)} pool`,
          }))}
        />
      </Section>
      <TwoColumns>
        <CreateSquad categories={hub.categories} onPay={onPay} onNavigate={onNavigate} />
        {/* biome-ignore lint/complexity/noUselessFragments: both belong in the second column */}
        <>
          <JoinByCode onJoined={hub.pull.onRefresh} onNavigate={onNavigate} />
          <Rules />
        </>
      </TwoColumns>
      <OwnSquads squads={hub.squads.data} onNavigate={onNavigate} />
      <PoolList hub={hub} onPay={onPay} onNavigate={onNavigate} />
    </>
  );
}

/**
 * These numbers are written by hand: 20% off $1.00 is $0.80. Nothing here computes them, so a
 * change to the discount, the two-hour limit or the ten questions must be repeated in this text.
 */
function Rules() {
  return (
    <Card>
      <Heading style={styles.heading}>Timing rules</Heading>
      <Notice
        title="Early-bird discount"
        text="Join at least 2 hours before a pool starts and you pay 20% less to enter. It comes off the entry, not off your score — a $1.00 pool costs you $0.80."
      />
      <Notice
        tone="orange"
        title="No-show forfeit"
        text="If the round starts and you do not answer a single question, your entry stays in the pool and is split between the taskers who did. Missing one question is fine — missing all ten is a forfeit."
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  text: { ...mintType.body, marginBottom: 12 },
  heading: { ...mintType.name, marginBottom: 10 },
});
