/*
 * Shows the member's resume: who they are, their quiz figures, their skills by category and their
 * first badges. One request brings everything, and the loader splits the reply into user, stats
 * and badges before it is cached. Skills are not sent as such but worked out from the badges at
 * each render. Pulling down loads the resume again.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { listOf, numberFrom, recordOf, textFrom } from '@/api/fields';
import { initialsOf } from '@/member-frame/cards/Initials';
import { Async, Card, Row } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Figure } from '@/member-frame/kit/mint/Figure';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { offerToShare } from '@/member-frame/kit/share';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { PUBLIC_WEB_ORIGIN } from '@/platform/settings';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { isRecord } from '@/utils/json';
import { requireSuccessOr } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';

/**
 * Limits only the achievements. With 14 badges, ten are listed, but the skill pills still count
 * all 14.
 */
const MAX_BADGES = 10;
/**
 * Uses the server's field names, not those of the parsed user, because it goes through toUser like
 * a real reply.
 */
const NEWCOMER = { name: 'Member', email: '', level_code: 'L0', level_name: 'Newcomer' };

const toUser = recordOf({
  name: textFrom('name'),
  email: textFrom('email'),
  levelCode: textFrom('level_code'),
  levelName: textFrom('level_name'),
});

/**
 * These figures come from the server and are not recounted here, so badgeCount doesn't depend on
 * the length of the badge list.
 */
const toStats = recordOf({
  quizCount: numberFrom('challenges'),
  wins: numberFrom('wins'),
  winRate: numberFrom('win_rate'),
  badgeCount: numberFrom('badge_count'),
});

/**
 * Badges without a category share "General" and so end up in a single skill. A badge without a
 * level still counts, but adds no level to its skill.
 */
const badgesOf = listOf(
  'badges',
  recordOf({
    name: textFrom('name'),
    category: textFrom('category', 'General'),
    level: textFrom('level'),
  }),
);

type Badge = ReturnType<typeof badgesOf>[number];

/** What employers see of a member, based on quizzes and badges. */
export default function ResumeScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const load = useCached('resume', loadResume, []);
  // The Share link waits for data, so it can't be used on a page that is still loading for the
  // first time. A skill's pill shows its count only above one: levels L1 and L2 from three badges
  // in Science read "Science L1, L2  x3", while a single badge reads "Science L1".
  return (
    <MintPage
      backLabel="My Resume"
      onBack={onBack}
      right={load.data && <TextLink title="Share" onPress={shareResume} />}
      refresh={pullToRefresh(load)}
    >
      <Async
        load={load}
        loadingText="Loading resume..."
        failure={{ title: 'Could not load resume', text: load.error, retryTitle: 'Try Again' }}
      >
        {({ user, stats, badges }) => (
          <Card>
            <Row style={styles.who}>
              <Text aria-hidden allowFontScaling={false} style={styles.face}>
                {initialsOf(user.name).slice(0, 1)}
              </Text>
              <View style={styles.grow}>
                <Text style={styles.name}>{user.name}</Text>
                <Text style={styles.small}>{`${user.levelName} · ${user.levelCode}`}</Text>
                {user.email !== '' && <Text style={styles.small}>{user.email}</Text>}
              </View>
            </Row>
            <Text style={styles.heading}>STATS</Text>
            <Row style={styles.wrap}>
              <Figure label="Quizzes" value={stats.quizCount} />
              <Figure label="Wins" value={stats.wins} />
              <Figure label="Win Rate" value={`${stats.winRate}%`} />
              <Figure label="Badges" value={stats.badgeCount} />
            </Row>
            <Text style={styles.heading}>VERIFIED SKILLS</Text>
            <Row style={styles.wrap}>
              {skillsIn(badges).map(({ category, levels, badgeCount }) => (
                <StatusPill
                  key={category}
                  tone="good"
                  dot={false}
                  label={`${category} ${levels.join(', ')}${badgeCount > 1 ? `  x${badgeCount}` : ''}`}
                />
              ))}
              {badges.length === 0 && (
                <Text style={styles.small}>
                  No badges yet. Complete quizzes to build your skills.
                </Text>
              )}
            </Row>
            {badges.length > 0 && <Text style={styles.heading}>ACHIEVEMENTS</Text>}
            {badges.slice(0, MAX_BADGES).map(({ name, level }, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: names may repeat, and the order stays
              <Row key={index} style={styles.badge}>
                <Text style={[styles.text, styles.grow]}>{`• ${name}`}</Text>
                <Text style={styles.small}>{level}</Text>
              </Row>
            ))}
          </Card>
        )}
      </Async>
    </MintPage>
  );
}

async function loadResume() {
  // A reply that isn't a success ends the load here with this text as the fallback, and the page
  // offers "Try Again".
  const reply = requireSuccessOr(await api.getResume(), 'Failed to load resume');
  // A missing or null user is replaced by the newcomer, so the header still has a name and a
  // level. The email is then empty and its line is left out. The badges need the whole reply
  // because their parser looks up the list by its key, while the other two take the nested record.
  return {
    user: toUser(isRecord(reply.user) ? reply.user : NEWCOMER),
    stats: toStats(reply.stats),
    badges: badgesOf(reply),
  };
}

/** Returns the levels reached in each category, in the order of the badges. */
function skillsIn(badges: Badge[]) {
  // A Map keeps the order of insertion, so the first badge of a category fixes its place. Science
  // L1, Math L1, Science L2, Science L1 gives Science with levels L1 and L2 and a count of 3, then
  // Math with L1 and a count of 1.
  const byCategory = new Map<string, { category: string; levels: string[]; badgeCount: number }>();
  for (const { category, level } of badges) {
    const skill = byCategory.get(category) ?? { category, levels: [], badgeCount: 0 };
    skill.badgeCount += 1;
    // Repeated levels are listed once, although each badge has already been counted above. The
    // levels keep the order in which they first appear and are not sorted.
    if (level && !skill.levels.includes(level)) skill.levels.push(level);
    // Needed for a category seen for the first time. For a known one it stores the same object
    // again, which doesn't move it in the Map.
    byCategory.set(category, skill);
  }
  return [...byCategory.values()];
}

function shareResume(): void {
  offerToShare({
    title: 'My Brivano Resume',
    message: `Check out my Brivano resume! ${PUBLIC_WEB_ORIGIN}/resume`,
  });
}

/**
 * The face is a circle because its radius is half its size, and its line height matches the height
 * to centre the letter. All of these must change together.
 */
const styles = StyleSheet.create({
  who: { gap: space.md },
  grow: { flex: 1 },
  face: {
    width: 60,
    height: 60,
    borderRadius: 30,
    overflow: 'hidden',
    fontSize: 26,
    fontWeight: '800',
    lineHeight: 60,
    textAlign: 'center',
    color: colors.btnInk,
    backgroundColor: colors.btnBg,
  },
  name: { fontSize: 20, fontWeight: '800', color: colors.text1 },
  small: { fontSize: 13, lineHeight: 19, color: colors.text2 },
  heading: {
    marginTop: space.lg,
    marginBottom: space.sm,
    fontSize: 12,
    fontWeight: '800',
    letterSpacing: 0.8,
    color: colors.text3,
  },
  wrap: { flexWrap: 'wrap', alignItems: 'stretch', gap: space.sm },
  badge: { gap: space.sm, paddingVertical: 5 },
  text: { fontSize: 15, color: colors.text1 },
});
