/*
 * Shows the member's earnings as three figures, a card on agent certification and three shortcut
 * tiles. Four cached loads feed it, each with a key of its own, so a slow or failed one leaves the
 * others on screen. The figures fall back to a dash, while the certification card stays away until
 * it has data. Every press goes out through the go callback, which takes a route name.
 */
import { StyleSheet, Text, View } from 'react-native';
import { agentRepository } from '@/member-frame/data/agents';
import { courseRepository } from '@/member-frame/data/courses';
import { diamondRepository } from '@/member-frame/data/diamonds';
import { quizRepository } from '@/member-frame/data/quizzes';
import { Badge, Card } from '@/member-frame/kit';
import { useHasRoom } from '@/member-frame/kit/metrics';
import { QuickTile } from '@/member-frame/kit/QuickTile';
import { useCached } from '@/member-frame/kit/useCached';
import { FitText } from '@/platform/FitText';
import { Icon } from '@/platform/Icon';
import { c, radius, space, type } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';
import type { Navigate } from '@/utils/routes';

/** What the member has earned, with links to earn more. Each figure loads separately. */
export function Earning({ go }: { go: Navigate }) {
  // The three loads don't wait for each other. Their data is read with ?. below, so a load without
  // data hands undefined to its figure.
  const quizStats = useCached('quizzes', quizRepository.stats, []);
  const courseStats = useCached('courses', courseRepository.stats, []);
  // Only the confirmedCount of these totals is shown, so the Redemptions figure is the count of
  // confirmed ones.
  const redemptionTotals = useCached('redeemed', diamondRepository.redemptionTotals, []);
  return (
    <View style={styles.earning}>
      <View style={styles.row}>
        <EarnStat count={quizStats.data?.diamondsEarned} label="Diamonds earned" />
        <EarnStat count={redemptionTotals.data?.confirmedCount} label="Redemptions" />
        <EarnStat count={courseStats.data?.lessonsDone} label="Lessons done" />
      </View>
      <Certification go={go} />
      <View style={styles.row}>
        <QuickTile
          icon="receipt-outline"
          label="History"
          note="Redemptions"
          onPress={() => go('community-history')}
        />
        <QuickTile
          icon="school-outline"
          label="Courses"
          note="Learn and earn"
          onPress={() => go('community-courses')}
        />
        <QuickTile
          icon="storefront-outline"
          label="Merchants"
          note="Use diamonds"
          onPress={() => go('community-merchants')}
        />
      </View>
    </View>
  );
}

/** Shows a dash, not 0, for a figure that hasn't loaded. */
function EarnStat({ count, label }: { count: number | undefined; label: string }) {
  // Tests for undefined and not for a falsy value, because 0 is a real result: a count of 0 goes
  // through formatCount, while undefined becomes the dash.
  const figure = count === undefined ? '—' : formatCount(count);
  // The box is one accessible element whose label joins figure and caption, so a screen reader
  // says "12 Lessons done" at once and not as two separate texts.
  return (
    <View accessible aria-label={`${figure} ${label}`} style={styles.stat}>
      <Text style={styles.figure}>{figure}</Text>
      <FitText size={11.5} maxLines={2} maxFontSizeMultiplier={1.1} style={styles.note}>
        {label}
      </FitText>
    </View>
  );
}

/**
 * Draws the card for both stages of certification. The state picks the text, the badge and the
 * route: a certified member goes to the agent page, anyone else to the certification page.
 */
function Certification({ go }: { go: Navigate }) {
  // Decides about the ribbon icon alone; the words and the badge are drawn with or without room
  // for it.
  const hasRoom = useHasRoom(270);
  const { data } = useCached('certification', agentRepository.certification, []);
  // Without data there is no card at all, also after a failed load. The hooks stand above this
  // return because React needs them to run in the same order on each render.
  if (!data) return null;
  const isCertified = data.state === 'certified';
  // A courseProgressPct of 40 gives "40% through the course". For a member who isn't certified
  // this is both the visible status and the end of the accessibility label.
  const progress = `${data.courseProgressPct}% through the course`;
  const status = isCertified ? 'You are a certified Bazelo Agent' : progress;
  return (
    <Card
      accessibilityLabel={isCertified ? status : `Agent certification, ${progress}`}
      onPress={() => go(isCertified ? 'community-agent' : 'community-certification')}
      style={styles.certification}
    >
      {hasRoom && <Icon name="ribbon-outline" size={26} color={c.green} />}
      <View style={styles.words}>
        <Text style={type.h3}>Agent certification</Text>
        <Text style={type.small}>{status}</Text>
      </View>
      <Badge
        label={isCertified ? 'Certified' : 'In progress'}
        tone={isCertified ? 'green' : 'orange'}
      />
    </Card>
  );
}

/**
 * The boxes in a row share its width equally through flex: 1. In the certification card the words
 * take what the icon and the badge leave over.
 */
const styles = StyleSheet.create({
  earning: { gap: 12 },
  row: { flexDirection: 'row', gap: space.sm },
  stat: {
    flex: 1,
    alignItems: 'center',
    gap: 3,
    paddingHorizontal: 4,
    paddingVertical: 12,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  figure: { fontSize: 20, fontWeight: '800', color: c.greenDark },
  note: { textAlign: 'center', color: c.muted },
  certification: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: 0 },
  words: { flex: 1 },
});
