/*
 * Builds the hub's start page from short extracts of the other tabs, with links that switch to
 * them through onShow. Stats, contests, topics and clips are separate loads, so a slow or failed
 * one leaves the other parts usable. The stats are read in several places, and their error is
 * therefore shown once, above the figures, while the figures themselves fall back to placeholders.
 */
import { StyleSheet, Text, View } from 'react-native';
import {
  type CreatorContest,
  daysToEnd,
  isContestRunning,
} from '@/member-frame/data/creatorContests';
import { Button, Card, Heading, Section } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Loaded, placeholderFor } from '@/member-frame/kit/Loaded';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { StatsGrid } from '@/member-frame/kit/mint/hub';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Icon } from '@/platform/Icon';
import { colors, mintType } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import { tierProgress } from '@/utils/creatorTiers';
import { useMoney } from '@/utils/currency';
import { ClipGrid } from './Clips';
import { CodeCard, EmptyCard, Topics } from './pieces';
import { clipsIn, type ViewProps, WIDE } from './views';

/**
 * Upper limit for both short lists here, the challenges and the recent clips.
 */
const MAX_SHOWN = 3;

/**
 * Arranges the page. The Loaded around the stats is mounted only when they have an error, to show
 * that message; its child returns null because OwnFigures draws the numbers in any state.
 */
export default function OverviewView(props: ViewProps) {
  const { hub, onShow, onChoose, onNavigate } = props;
  // From this width on, the page leaves out its own code card.
  const isWide = usePageWidth() >= WIDE;
  // Switching the tab alone would leave the clip filter as the member last set it. Choosing
  // 'published' as well makes the full list continue the short one shown here.
  const showClips = () => {
    onChoose({ clips: 'published' });
    onShow('Clips');
  };
  return (
    <>
      <Hero {...props} />
      {hub.stats.error && (
        <Loaded load={hub.stats} failure="Could not load your figures.">
          {() => null}
        </Loaded>
      )}
      <OwnFigures hub={hub} />
      <LiveContest {...props} />
      <Section
        cards
        title="Today's challenges"
        action={<TextLink title="All challenges" onPress={() => onShow('Challenges')} />}
      >
        <Loaded load={hub.topics} failure="Could not load the challenges.">
          {(topics) =>
            topics.length === 0 ? (
              <EmptyCard text="No daily challenges yet -- check back tomorrow." />
            ) : (
              <Topics topics={topics.slice(0, MAX_SHOWN)} onNavigate={onNavigate} />
            )
          }
        </Loaded>
      </Section>
      {!isWide && <CodeCard code={hub.code} />}
      <Section
        cards
        title="Your recent clips"
        action={<TextLink title="All clips" onPress={showClips} />}
      >
        <Loaded load={hub.clips} failure="Could not load your clips.">
          {(clips) => {
            // Filters before cutting. With four drafts ahead of two published clips, this yields
            // both published ones; cutting to three first would yield none.
            const publishedClips = clipsIn(clips, 'published').slice(0, MAX_SHOWN);
            // Tests the published clips, not the whole list, so a member who has nothing but
            // drafts gets the empty card as well.
            return publishedClips.length === 0 ? (
              <EmptyCard text="No clips yet -- record your first one!" />
            ) : (
              <ClipGrid clips={publishedClips} code={hub.code} onNavigate={onNavigate} />
            );
          }}
        </Loaded>
      </Section>
    </>
  );
}

/**
 * The coloured banner at the top. Its buttons change the hub tab and do not leave the hub:
 * 'Record' for making a clip, 'Rewards' for the explanation.
 */
function Hero({ hub, onShow }: ViewProps) {
  // Undefined until the stats have loaded; the tier line is left out until then, as the tier is
  // worked out from the number of taskers.
  const { data: stats } = hub.stats;
  return (
    <View style={styles.hero}>
      <Icon name="videocam" size={56} color="rgba(255,255,255,0.12)" style={styles.camera} />
      <Heading style={styles.heroTitle}>Turn clips into earnings</Heading>
      <Text style={styles.heroText}>Show real tasks, real learning and real results.</Text>
      {stats && (
        <Text style={styles.tier}>{`Creator tier · ${tierProgress(stats.taskers).name}`}</Text>
      )}
      <View style={styles.heroActions}>
        <Button title="Record a clip" variant="secondary" onPress={() => onShow('Record')} />
        <Text
          role="button"
          aria-label="How creator earnings work"
          onPress={() => onShow('Rewards')}
          style={styles.heroLink}
        >
          How it works →
        </Text>
      </View>
    </View>
  );
}

/**
 * Draws the four figures right away, with placeholders for what is not there yet, so the grid
 * keeps its place while data arrives. The review count comes from the clips load and the rest from
 * the stats, which is why two different placeholders are used.
 */
function OwnFigures({ hub }: Pick<ViewProps, 'hub'>) {
  const { fmtWalletUSD } = useMoney();
  const { data: stats } = hub.stats;
  const placeholder = placeholderFor(hub.stats);
  // Undefined while the clips are missing, otherwise a count. The note uses `??`, so a real 0
  // reads "0 in review" and is not replaced by the placeholder.
  const reviewCount = hub.clips.data && clipsIn(hub.clips.data, 'review').length;
  return (
    <StatsGrid
      stats={[
        {
          label: 'Clips published',
          value: stats?.clips ?? placeholder,
          note: `${reviewCount ?? placeholderFor(hub.clips)} in review`,
          color: colors.greenVal,
        },
        {
          label: 'Taskers brought',
          value: stats?.taskers ?? placeholder,
          note: 'Approved first tasks',
          color: colors.greenVal,
        },
        {
          label: 'Gold earned',
          value: stats?.gold ?? placeholder,
          note: 'Power-ups',
          color: colors.goldVal,
        },
        {
          label: 'Cash earned',
          value: stats ? fmtWalletUSD(stats.earnings) : placeholder,
          note: 'Unlocks at $100',
          color: colors.greenVal,
        },
      ]}
    />
  );
}

/** Shown only during a contest. */
function LiveContest({ hub, onShow }: ViewProps) {
  // Without data the fallback array gives an undefined contest, so a loading or failed contest
  // shows nothing here. The Contest tab is where those states appear.
  const [contest] = hub.contests.data ?? [];
  // The contest load can also hold a contest that is not running. The Contest tab still shows it,
  // but this card has a LIVE pill and must not.
  if (!contest || !isContestRunning(contest)) return null;
  // A rank or prize of 0 counts as not there yet and shows "--", while 0 taskers is a valid figure
  // and is shown as it is.
  const { name, description, your_rank, your_taskers, your_prize } = contest;
  // NaN means that no number of days could be worked out, and the text is then left out. Negative
  // values are raised to 0, so -1 reads "0d left".
  const days = daysToEnd(contest);
  return (
    <Card tone="good">
      <View style={styles.contestHead}>
        <StatusPill tone="full" label="LIVE" />
        <Heading style={styles.contestName}>{name || 'Creator Week'}</Heading>
        {!Number.isNaN(days) && <Text style={styles.left}>{`${Math.max(0, days)}d left`}</Text>}
      </View>
      <Text style={styles.text}>{description || termsOf(contest)}</Text>
      <Figures
        figures={[
          { label: 'Your rank', value: your_rank ? `#${your_rank}` : '--' },
          { label: 'Taskers this week', value: your_taskers },
          { label: 'Prize at this rank', value: your_prize ? `$${your_prize}` : '--' },
        ]}
      />
      <Button title="See the leaderboard" onPress={() => onShow('Contest')} />
    </Card>
  );
}

/**
 * Stands in for an empty description. A pool of 500 and a top_n of 5 give "$500 prize pool split
 * across 5 winners." and the ranking rule after it.
 */
const termsOf = ({ prize_pool, top_n }: CreatorContest): string =>
  `$${prize_pool} prize pool split across ${top_n} winners. Ranked by taskers brought in.`;

/**
 * The hero clips its overflow to keep its content inside the rounded corners. The camera is
 * positioned absolutely and so takes no room from the text.
 */
const styles = StyleSheet.create({
  hero: {
    overflow: 'hidden',
    marginBottom: 14,
    padding: 18,
    borderRadius: radius.md,
    backgroundColor: colors.btnBg,
  },
  // Next to the tier, where the icon covers no text.
  camera: { position: 'absolute', right: 12, bottom: 56 },
  heroTitle: { fontSize: 22, fontWeight: '800', color: colors.btnInk },
  heroText: { marginTop: 4, fontSize: 15, lineHeight: 21, color: colors.btnInk },
  tier: {
    alignSelf: 'flex-start',
    overflow: 'hidden',
    marginTop: 12,
    paddingHorizontal: 12,
    paddingVertical: 5,
    borderRadius: radius.pill,
    fontSize: 13,
    fontWeight: '700',
    color: colors.btnInk,
    backgroundColor: 'rgba(255,255,255,0.12)',
  },
  heroActions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 10,
    marginTop: 16,
  },
  heroLink: {
    paddingHorizontal: 8,
    paddingVertical: 12,
    fontSize: 15,
    fontWeight: '700',
    color: colors.btnInk,
  },
  contestHead: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  contestName: { ...mintType.h3, flex: 1, minWidth: 0 },
  left: { fontSize: 13, fontWeight: '700', color: colors.text2 },
  text: { ...mintType.body, marginVertical: 10 },
});
