import { Pressable, StyleSheet, Text, View } from 'react-native';
import { agentRepository } from '../../../member-frame/data/agents';
import { courseRepository } from '../../../member-frame/data/courses';
import { diamondRepository } from '../../../member-frame/data/diamonds';
import { quizRepository } from '../../../member-frame/data/quizzes';
import { Badge, Card } from '../../../member-frame/kit';
import { useKept } from '../../../member-frame/kit/useKept';
import { Icon, type IconName } from '../../../platform/Icon';
import { c, radius, space, type } from '../../../theme/tokens';
import { counted } from '../../../utils/currency';
import type { Navigate } from '../../../utils/routes';

/** What the member has earned, and where to go on from there. Each figure comes by itself. */
export function Earning({ go }: { go: Navigate }) {
  const quizzes = useKept('quizzes', quizRepository.stats, []);
  const courses = useKept('courses', courseRepository.stats, []);
  const redemptions = useKept('redeemed', diamondRepository.redemptionTotals, []);
  return (
    <View style={styles.earning}>
      <View style={styles.row}>
        <EarnStat n={quizzes.data?.diamondsEarned} l="Diamonds earned" />
        <EarnStat n={redemptions.data?.confirmedCount} l="Redemptions" />
        <EarnStat n={courses.data?.lessonsDone} l="Lessons done" />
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

/** A figure that nobody has read is no 0. */
function EarnStat({ n, l }: { n: number | undefined; l: string }) {
  const figure = n === undefined ? '—' : counted(n);
  return (
    <View accessible aria-label={`${figure} ${l}`} style={[styles.tile, styles.stat]}>
      <Text style={styles.figure}>{figure}</Text>
      <Text numberOfLines={2} style={styles.note}>
        {l}
      </Text>
    </View>
  );
}

function Certification({ go }: { go: Navigate }) {
  const { data } = useKept('certification', agentRepository.certification, []);
  if (!data) return null;
  const certified = data.state === 'certified';
  const progress = `${data.courseProgressPct}% through the course`;
  const line = certified ? 'You are a certified Bazelo Agent' : progress;
  return (
    <Card
      accessibilityLabel={certified ? line : `Agent certification, ${progress}`}
      onPress={() => go(certified ? 'community-agent' : 'community-certification')}
      style={styles.certification}
    >
      <Icon name="ribbon-outline" size={26} color={c.green} />
      <View style={styles.words}>
        <Text style={type.h3}>Agent certification</Text>
        <Text style={type.small}>{line}</Text>
      </View>
      <Badge
        label={certified ? 'Certified' : 'In progress'}
        tone={certified ? 'green' : 'orange'}
      />
    </Card>
  );
}

interface QuickTileProps {
  icon: IconName;
  label: string;
  note: string;
  onPress: () => void;
}

function QuickTile({ icon, label, note, onPress }: QuickTileProps) {
  return (
    <Pressable
      role="button"
      aria-label={`${label}. ${note}.`}
      onPress={onPress}
      style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
    >
      <Icon name={icon} size={23} color={c.green} />
      <Text numberOfLines={1} style={styles.label}>
        {label}
      </Text>
      <Text numberOfLines={1} style={styles.note}>
        {note}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  earning: { gap: 12 },
  row: { flexDirection: 'row', gap: space.sm },
  tile: {
    flex: 1,
    alignItems: 'center',
    gap: 3,
    paddingHorizontal: 4,
    paddingVertical: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  stat: { borderColor: c.greenSoft, backgroundColor: c.greenSoft },
  pressed: { opacity: 0.7 },
  figure: { fontSize: 20, fontWeight: '800', color: c.greenDark },
  label: { marginTop: 2, fontSize: 13.5, fontWeight: '700', color: c.text },
  note: { fontSize: 11.5, textAlign: 'center', color: c.muted },
  certification: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: 0 },
  words: { flex: 1 },
});
