/*
 * Shows the member their own figures as a creator, from two separate reads: the creator stats and
 * the community's member stats. The page doesn't wait for either. Until the creator stats arrive,
 * their figures show a placeholder and the tier and the bar are left out; if that read fails, a
 * failure block appears in the page. The member stats are an extra: `ProfileAndBadges` is drawn
 * when they are there and left out without a word when they aren't. Pulling down refreshes both.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { listOf, numberFrom, recordOf, textFrom } from '@/api/fields';
import { readCreatorStats } from '@/member-frame/data/creator';
import { Badge, Button, Card, Progress, Row, Section } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Loaded, placeholderFor } from '@/member-frame/kit/Loaded';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { LetterDisc } from '@/member-frame/kit/mint/LetterDisc';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { useOwnCode } from '@/screens/studio/ownCode';
import { useAuth } from '@/services/auth';
import { colors, mintType } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';

/** How many clips fill the bar. */
const FULL_BAR = 10;

/**
 * Turns the reply's fields into the names used on this page. Of a badge just the name is kept,
 * which serves as both label and React key.
 */
const toMemberStats = recordOf({
  /** In percent. */
  strength: numberFrom('profile_strength'),
  jobCount: numberFrom('total_jobs'),
  rating: numberFrom('avg_rating'),
  badges: listOf('badges_held', recordOf({ name: textFrom('name') })),
});

/**
 * Derived from the reader above, so a field added there is known here at once.
 */
type MemberStats = ReturnType<typeof toMemberStats>;

/**
 * `requireReply` comes before the conversion, so `toMemberStats` sees only a reply that has passed
 * it.
 */
const readMemberStats = async () =>
  toMemberStats(requireReply(await api.read('/api/community/member-stats')));

/**
 * The member's figures as a creator, with links to their wallet, the ranking and their public page.
 */
export default function CreatorProfileScreen({
  onNavigate: go,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const { fmtWalletUSD } = useMoney();
  const { user } = useAuth();
  // The code may be missing, in which case the card says just "You".
  const { code } = useOwnCode();
  // This read decides the placeholder and the failure block. The one below has no say in either.
  const load = useAsync(readCreatorStats, []);
  const memberStats = useCached('member stats', readMemberStats, []);
  const { data: stats } = load;
  // Stands in for a figure that isn't there. The figures use `??`, so a real 0 is shown as 0 and
  // not replaced by it.
  const placeholder = placeholderFor(load);
  // The bar shows clips against `FULL_BAR`: 4 clips give 40 percent. The value isn't capped here,
  // so 12 clips hand 120 to `Progress`. `Loaded` is used for its failure view alone, which is why
  // its child draws nothing and why it is mounted only on an error; the placeholders already cover
  // the loading.
  return (
    <MintPage title="Creator profile" onBack={onBack} refresh={pullToRefresh(load, memberStats)}>
      <Card>
        <Row style={styles.head}>
          <LetterDisc name={user?.name || 'U'} color={colors.greenVal} size={56} />
          <View style={styles.words}>
            <Text style={styles.name}>{code ? `You · ${code}` : 'You'}</Text>
            {stats && <StatusPill dot={false} tone="good" label={stats.tier} />}
          </View>
        </Row>
        {stats && (
          <>
            <Progress pct={(stats.clips / FULL_BAR) * 100} accessibilityLabel="Creator level" />
            <Text style={styles.text}>
              {`${stats.tier} · ${stats.clips} clips, ${stats.taskers} taskers`}
            </Text>
          </>
        )}
      </Card>
      {load.error && (
        <Loaded load={load} failure="Could not load your figures.">
          {() => null}
        </Loaded>
      )}
      <Section cards title="Create & earn">
        <Card>
          <ListRow
            emoji="💵"
            title="Earnings summary"
            text={`${stats ? fmtWalletUSD(stats.earnings) : placeholder} · complete tasks to earn your first rewards`}
            last
            onPress={() => go('creator-wallet')}
          />
        </Card>
        <Card tone="good">
          <Text style={styles.strong}>Monetization</Text>
          <Text style={styles.good}>It's on — happy making art and cash!</Text>
        </Card>
      </Section>
      {memberStats.data && <ProfileAndBadges {...memberStats.data} />}
      <Section cards title="Data & resources">
        <Figures
          figures={[
            { label: 'Views', value: stats?.views ?? placeholder },
            { label: 'Clips', value: stats?.clips ?? placeholder },
            { label: 'Taskers', value: stats?.taskers ?? placeholder, color: colors.greenVal },
          ]}
        />
      </Section>
      <Section cards title="Creator boost">
        <Card>
          <ListRow emoji="📊" title="Leaderboard" last onPress={() => go('studio-ranking')} />
        </Card>
      </Section>
      <Button
        title="View public profile →"
        variant="secondary"
        onPress={() => go('studio-public-profile')}
      />
    </MintPage>
  );
}

/**
 * Gets the fields of the member stats spread out as props, so it is mounted only after they have
 * arrived.
 */
function ProfileAndBadges({ strength, jobCount, rating, badges }: MemberStats) {
  // One badge or a strength above zero is enough to show the section. Jobs and a rating alone
  // aren't.
  if (badges.length === 0 && strength <= 0) return null;
  return (
    <Section cards title="Profile & badges">
      <Figures
        figures={[
          { label: 'Profile Strength', value: strength },
          { label: 'Jobs done', value: jobCount },
          { label: 'Avg rating', value: rating ? rating.toFixed(1) : '—' },
        ]}
      />
      <Row style={styles.badges}>
        {badges.map(({ name }) => (
          <Badge key={name} label={name} />
        ))}
      </Row>
    </Section>
  );
}

/**
 * `words` takes the width that the letter disc leaves over, and `badges` lets the badges run on to
 * further lines.
 */
const styles = StyleSheet.create({
  head: { gap: 12, marginBottom: 14 },
  words: { flex: 1, gap: 6 },
  name: mintType.h2,
  text: { ...mintType.body, marginTop: 8 },
  strong: { fontSize: 15, fontWeight: '600', color: colors.text1 },
  good: { marginTop: 2, fontSize: 14, lineHeight: 20, color: colors.greenVal },
  badges: { flexWrap: 'wrap', gap: 8, marginBottom: 12 },
});
