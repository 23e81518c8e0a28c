/*
 * Fetches up to 20 ranked members from the backend and shows them as a list of cards. Each raw
 * record passes through toTopTasker once, so the row component works with named fields and not
 * with the reply's own keys. The load goes through useCached under a fixed key, and List receives
 * it together with its rows. A row takes its medal styling from the rank in the reply, not from
 * its place in the list.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { flag, numberFrom, recordOf, textFrom } from '@/api/fields';
import { Card } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useCached } from '@/member-frame/kit/useCached';
import { FitText } from '@/platform/FitText';
import { colors } from '@/theme/colors';
import { readableInk, tintOf } from '@/theme/palettes';
import { useMoney } from '@/utils/currency';
import { record, records } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';

type Props = Pick<ScreenProps, 'onBack'>;

/**
 * The quoted names are the reply's keys, and the left-hand names are what the rest of the code
 * uses. A key renamed by the backend needs changing only here.
 */
const toTopTasker = recordOf({
  rank: numberFrom('rank'),
  userId: numberFrom('user_id'),
  name: textFrom('name'),
  initials: textFrom('initials'),
  taskCount: numberFrom('tasks'),
  earnedUsd: numberFrom('earned_usd'),
  isMe: flag('is_me'),
});

/**
 * Derived from the converter, so adding a field there adds it to the row's type as well.
 */
type TopTasker = ReturnType<typeof toTopTasker>;

/**
 * Order matters, because TaskerRow finds a medal by rank minus one.
 */
const MEDALS = [
  { emoji: '🥇', color: colors.goldVal },
  { emoji: '🥈', color: colors.text3 },
  { emoji: '🥉', color: '#8A5A24' },
] as const;

/** Lists the members who have completed the most paid work. */
export default function TopTaskersScreen({ onBack }: Props) {
  // The reply is checked first, then narrowed to a record whose taskers field supplies the rows.
  // The empty dependency list fits a loader that uses no props or state.
  const load = useCached('top-taskers', async () => {
    const reply = requireReply(await api.read('/api/tasks/top-taskers', { limit: 20 }));
    return records(record(reply).taskers).map(toTopTasker);
  }, []);
  return (
    <MintPage
      title="Top Taskers"
      subtitle="Ranked by completed task activities."
      backLabel="‹ Back"
      onBack={onBack}
      scroll={false}
    >
      <List
        load={load}
        rows={load.data}
        keyOf={({ userId }) => userId}
        empty={{ icon: 'trophy-outline', title: 'Nobody has completed a task yet.' }}
      >
        {(tasker) => <TaskerRow tasker={tasker} />}
      </List>
    </MintPage>
  );
}

function TaskerRow({ tasker }: { tasker: TopTasker }) {
  const { fmtWalletUSD } = useMoney();
  const { rank, name, initials, taskCount, earnedUsd, isMe } = tasker;
  // Rank 1 reads index 0 and rank 3 reads index 2. Rank 4 reads index 3, which is undefined, so
  // the row shows "#4" and skips the medal styles. Members who share rank 1 would each get the
  // first medal.
  const medal = MEDALS[rank - 1];
  // Later styles win. The member's own row in a medal place therefore keeps the medal background
  // but takes the green border, because the me style comes last.
  return (
    <Card style={[styles.row, medal && styles.first, isMe && styles.me]}>
      <Text style={[styles.rank, medal && styles.medal]}>{medal?.emoji ?? `#${rank}`}</Text>
      <View aria-hidden style={[styles.face, medal && { backgroundColor: tintOf(medal.color) }]}>
        <Text
          maxFontSizeMultiplier={1.2}
          style={[styles.initials, medal && { color: readableInk(medal.color) }]}
        >
          {initials}
        </Text>
      </View>
      <View style={styles.words}>
        <FitText size={15} maxLines={2} style={styles.name}>
          {isMe ? `${name}\n— you` : name}
        </FitText>
        <Text style={styles.small}>{`${pluralize(taskCount, 'task')} completed`}</Text>
      </View>
      <Text style={[styles.earned, medal && { color: colors.goldVal }]}>
        {fmtWalletUSD(earnedUsd)}
      </Text>
    </Card>
  );
}

/**
 * The face is a circle because its radius, 20, is half its 40-point side. That size is fixed, so
 * the initials cap their font scaling at 1.2, which takes 14 to at most 16.8.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, marginBottom: 10, borderWidth: 1 },
  first: { borderColor: colors.goldBorder, backgroundColor: colors.bg3 },
  me: { borderColor: colors.green },
  rank: { minWidth: 30, fontSize: 15, fontWeight: '700', textAlign: 'center', color: colors.text3 },
  medal: { fontSize: 22 },
  face: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 20,
    backgroundColor: colors.greenBg,
  },
  initials: { fontSize: 14, fontWeight: '700', color: colors.text2 },
  words: { flex: 1, minWidth: 0 },
  name: { lineHeight: 20, fontWeight: '700', color: colors.text1 },
  small: { marginTop: 2, fontSize: 13, color: colors.text2 },
  earned: { fontSize: 14, fontWeight: '800', color: colors.text2 },
});
