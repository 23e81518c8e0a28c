/*
 * Shows the tier ladder as one card per rung, with the creator's own rung highlighted. `LADDER`
 * holds the thresholds and texts, `currentRungIndex` turns the loaded counts into a position in
 * it, and each card's state follows from comparing its index with that position. The order of the
 * rungs therefore carries meaning, and nothing is drawn from the ladder until the stats have
 * loaded.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { CreatorStats } from '@/member-frame/data/creator';
import { Card, Heading } from '@/member-frame/kit';
import { Loaded } from '@/member-frame/kit/Loaded';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { colors, mintType } from '@/theme/colors';
import type { CreatorTier } from '@/utils/creatorTiers';
import type { ViewProps } from './views';

interface Rung {
  name: CreatorTier['name'];
  /**
   * Shown to the member as it is. It isn't computed from `needs`, so a changed threshold has to be
   * changed in both.
   */
  gate: string;
  /**
   * The order must match that of `counts` in `currentRungIndex`, which pairs the two by index.
   */
  needs: readonly [clips: number, views: number, referrals: number];
  note: string;
  perks: readonly string[];
}

/**
 * Runs from the lowest rung to the highest, and no threshold falls from one rung to the next. Both
 * the search from the end and the CLEARED and LOCKED states depend on this.
 */
const LADDER: readonly Rung[] = [
  {
    name: 'Rookie',
    gate: '0 clips',
    needs: [0, 0, 0],
    note: 'Where everyone starts. Clips earn the challenge rate and nothing more.',
    perks: ['Challenge pay', 'Referral code', 'Drafts'],
  },
  {
    name: 'Hustler',
    gate: '3 clips, 50 views',
    needs: [3, 50, 0],
    note: 'Your clips are getting traction. Contest entry opens.',
    perks: ['Contest entry', 'Feed placement'],
  },
  {
    name: 'Pro',
    gate: '10 clips, 500 views, 3 referrals',
    needs: [10, 500, 3],
    note: 'Higher-value challenges unlock, including the ones with limited slots.',
    perks: ['Limited-slot challenges', 'Priority review'],
  },
  {
    name: 'Boss',
    gate: '25 clips, 2k views, 10 referrals',
    needs: [25, 2_000, 10],
    note: 'A share of the revenue from pools your referrals join. The studio pays for itself here.',
    perks: ['2% rake share', '+50% challenge pay'],
  },
  {
    name: 'Legend',
    gate: '50 clips, 10k views, 25 referrals',
    needs: [50, 10_000, 25],
    note: 'Invited contests, a share of the campus programme, and direct briefs from us.',
    perks: ['3% rake share', 'Invited contests', 'Direct briefs'],
  },
];

/** Returns which rung of the ladder a creator has reached. */
export function currentRungIndex({ clips, views, referrals }: TierCounts): number {
  // In the same order as `needs`.
  const counts = [clips, views, referrals];
  // Searches from the top and stops at the first rung whose three needs are all met. With 12
  // clips, 600 views and 2 referrals, Pro fails because 2 < 3, and Hustler passes with 12 >= 3,
  // 600 >= 50 and 2 >= 0, so the result is 1. Counts of zero give 0, as Rookie needs nothing. A
  // negative count would match no rung and give -1.
  return LADDER.findLastIndex(({ needs }) =>
    needs.every((need, index) => (counts[index] ?? 0) >= need),
  );
}

type TierCounts = Pick<CreatorStats, 'clips' | 'views' | 'referrals'>;

/**
 * The keys are also the words on the status pill, so renaming one changes what members read.
 */
const LOOKS = {
  CURRENT: { tone: 'full', nameColor: colors.purpleSub, cardTone: 'good' },
  CLEARED: { tone: 'good', nameColor: colors.text1, cardTone: undefined },
  LOCKED: { tone: 'off', nameColor: colors.text3, cardTone: undefined },
} as const;

export default function TiersView({ hub }: ViewProps) {
  return (
    <Loaded load={hub.stats} failure="Could not load your figures.">
      {(stats) => {
        // Found once for the whole ladder. If it is 2, rungs 0 and 1 are CLEARED, 2 is CURRENT,
        // and 3 and 4 are LOCKED.
        const currentIndex = currentRungIndex(stats);
        return LADDER.map((rung, index) => (
          <RungCard
            key={rung.name}
            rung={rung}
            state={index === currentIndex ? 'CURRENT' : index < currentIndex ? 'CLEARED' : 'LOCKED'}
          />
        ));
      }}
    </Loaded>
  );
}

function RungCard({ rung, state }: { rung: Rung; state: keyof typeof LOOKS }) {
  const { tone, nameColor, cardTone } = LOOKS[state];
  return (
    <Card tone={cardTone}>
      <View style={styles.head}>
        <Heading style={[styles.name, { color: nameColor }]}>{rung.name}</Heading>
        <StatusPill dot={false} tone={tone} label={state} />
        <Text style={styles.gate}>{rung.gate}</Text>
      </View>
      <Text style={styles.note}>{rung.note}</Text>
      <View style={styles.perks}>
        {rung.perks.map((perk) => (
          <StatusPill key={perk} dot={false} label={perk} />
        ))}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  name: { fontSize: 18, fontWeight: '800' },
  gate: { flexGrow: 1, fontSize: 13, textAlign: 'right', color: colors.text2 },
  note: { ...mintType.body, marginVertical: 8 },
  perks: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
});
