/*
 * Lists the skill badges in three columns under a summary of the member's progress. One cached
 * request supplies both the tiles and the two counts in the summary, so they come from the same
 * reply. Each tile leads to its badge's page, and the summary has links to the passport and the
 * assessments. A tile draws everything from its badge: the state decides whether it looks earned,
 * the level gives the colour and the category gives the emoji.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { Button, Card, EmptyState, Progress, Row } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useCached } from '@/member-frame/kit/useCached';
import { FitText } from '@/platform/FitText';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { number, records } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { type SkillBadge, toBadge } from './badge';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** All skill badges, with those that the member has earned. */
export default function BadgesScreen({ onNavigate: go, onBack }: Props) {
  const load = useCached('badges', readBadges, []);
  // Until there is data, the list is empty and both counts are 0. The header depends on the number
  // of badges, so no summary with zeros appears while loading.
  const { badges = [], ownCount = 0, total = 0 } = load.data ?? {};
  return (
    <MintPage scroll={false} backLabel="Skill Badges" onBack={onBack}>
      <List
        rows={badges}
        keyOf={(badge) => badge.id}
        columns={3}
        load={load}
        loadingText="Loading badges..."
        failure={{ text: load.error, retryTitle: 'Try Again' }}
        header={badges.length > 0 && <Summary ownCount={ownCount} total={total} go={go} />}
        empty={
          <EmptyState
            emoji="🏅"
            title="No badges yet"
            hint="Badge certifications will appear here once available."
            action={<Button title="Go Back" onPress={onBack} />}
          />
        }
      >
        {(badge) => (
          <BadgeTile badge={badge} onPress={() => go('badge-detail', { badgeId: badge.id })} />
        )}
      </List>
    </MintPage>
  );
}

/**
 * Throws unless the server reports success, and a null reply counts as a failure too. Without
 * this, a failed request would look like an empty list and show "No badges yet" instead of "Try
 * Again".
 */
async function readBadges() {
  const reply = await api.getBadges();
  if (reply?.success !== true) throw new Error('Failed to load badges');
  return {
    badges: records(reply.badges).map(toBadge),
    ownCount: number(reply.earned),
    total: number(reply.total),
  };
}

/**
 * Takes the server's counts as they are and doesn't count the tiles. With 3 earned of 8, it shows
 * "3 earned · 5 to go".
 */
function Summary({ ownCount, total, go }: { ownCount: number; total: number; go: Navigate }) {
  // A total of 0 gives 0% and avoids a division by zero, which would show "NaN%". 3 of 8 is 37.5
  // and is shown as 38%.
  const pct = total > 0 ? Math.round((ownCount / total) * 100) : 0;
  return (
    <>
      <Text style={styles.line}>Pass a test to get a verified badge.</Text>
      <Card>
        <View style={styles.sum}>
          <Text style={styles.strong}>{`${ownCount} earned · ${total - ownCount} to go`}</Text>
          <Text style={styles.pct}>{`${pct}%`}</Text>
        </View>
        <Progress pct={pct} accessibilityLabel="Badges earned" />
      </Card>
      <Row style={styles.links}>
        <Card style={styles.link} onPress={() => go('skill-passport')}>
          <Text style={styles.strong}>Skill Passport</Text>
          <Text style={styles.small}>Your verified profile</Text>
        </Card>
        <Card style={styles.link} onPress={() => go('assessment-banks')}>
          <Text style={styles.strong}>Assessments</Text>
          <Text style={styles.small}>Take a skill test</Text>
        </Card>
      </Row>
    </>
  );
}

/**
 * The keys must match the server's category exactly, including capitals and "&". A category that
 * isn't here gets the medal in `BadgeTile`, so a new one works without a change.
 */
const EMOJIS = new Map([
  ['General Knowledge', '💡'],
  ['Food & Drinks', '🍔'],
  ['Music', '🎵'],
  ['Cars', '🚗'],
  ['Sports', '⚽'],
  ['Tech', '💻'],
  ['Science', '🔬'],
  ['History', '📜'],
  ['Geography', '🌍'],
  ['Movies', '🎬'],
]);

/**
 * The keys are the server's levels in lower case. The explicit type lets `get` take any string,
 * since a level comes from the server as plain text. An earned badge with another level becomes
 * purple.
 */
const LEVEL_COLORS = new Map<string, string>([
  ['beginner', colors.greenVal],
  ['standard', colors.gold],
  ['pro', colors.red],
]);

/**
 * The look depends on a single question: earned or not. An earned badge shows its level with a
 * tick, such as "✓ pro". Any other one is faded and shows the name of its assessment, or
 * "Assessment required" if that is empty. The number of holders appears only above 0.
 */
function BadgeTile({ badge, onPress }: { badge: SkillBadge; onPress: () => void }) {
  const { name, category, level, holders } = badge;
  // This is the server's own word, "passed". The detail pages compare with "earned" instead,
  // because `toBadgeDetail` translates the state first; the list doesn't. "paid", "failed" or no
  // state at all make the tile look open.
  const isEarned = badge.state === 'passed';
  // The level's colour is used only for an earned badge. An open "pro" badge gets the border
  // colour, not red.
  const ground = isEarned ? (LEVEL_COLORS.get(level) ?? colors.purple) : colors.border;
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
    >
      <View
        aria-hidden
        style={[styles.sign, { backgroundColor: ground }, !isEarned && styles.open]}
      >
        <Text allowFontScaling={false} style={styles.emoji}>
          {EMOJIS.get(category) ?? '🏅'}
        </Text>
      </View>
      <FitText size={13} maxLines={2} style={styles.name}>
        {name}
      </FitText>
      <Text numberOfLines={3} style={[styles.status, isEarned && styles.earned]}>
        {isEarned ? `✓ ${level}` : badge.assessmentName || 'Assessment required'}
      </Text>
      {holders > 0 && <Text style={styles.status}>{pluralize(holders, 'holder')}</Text>}
    </Pressable>
  );
}

/**
 * `flex: 1` makes the tiles in a row share its width, and does the same for the two link cards.
 */
const styles = StyleSheet.create({
  line: { marginBottom: space.md, fontSize: 14, color: colors.text2 },
  sum: { flexDirection: 'row', justifyContent: 'space-between', marginBottom: space.sm },
  strong: { ...mintType.label, flexShrink: 1 },
  pct: { fontSize: 15, fontWeight: '800', color: colors.greenVal },
  links: { alignItems: 'stretch', gap: space.sm },
  link: { flex: 1 },
  small: { marginTop: 2, fontSize: 13, color: colors.text2 },
  tile: {
    flex: 1,
    alignItems: 'center',
    marginBottom: space.md,
    paddingVertical: 12,
    paddingHorizontal: 6,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.bg1,
  },
  open: { opacity: 0.65 },
  pressed: { opacity: 0.5 },
  sign: {
    width: 52,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 14,
  },
  emoji: { fontSize: 26 },
  name: { marginTop: 8, fontWeight: '700', textAlign: 'center', color: colors.text1 },
  status: { marginTop: 2, fontSize: 11, textAlign: 'center', color: colors.text2 },
  earned: { fontWeight: '700', color: colors.greenVal },
});
