/*
 * Lists the quizzes a member has played, page by page, under figures for the games played, games
 * won and win rate. The figures and the rows come from the same paged load, and the list asks it
 * for more pages. Each quiz becomes a PlayedRow, which builds its visible text and its screen
 * reader label from the same pieces. A row can be pressed when its quiz has a configId, and then
 * opens the quiz's detail page.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type PlayedQuiz, readPlayedQuizzes } from '@/member-frame/data/playedQuizzes';
import { Button, Card } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { usePages } from '@/member-frame/kit/usePages';
import { colors, mintType } from '@/theme/colors';
import { DAY_MS, shortDate } from '@/utils/dates';
import type { ScreenProps } from '@/utils/routes';
import { serverNow, serverTime } from '@/utils/time';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** The member's history of played quizzes. */
export default function MyQuizzesScreen({ onNavigate: go, onBack }: Props) {
  // Each page is read from an offset, so the list grows without reading the earlier rows again in
  // one large request.
  const load = usePages('played quizzes', ({ offset }) => readPlayedQuizzes(offset), []);
  // The zeros are placeholders that are not displayed, as the header waits for load.data. The rows
  // stay undefined until then, which differs from an empty history.
  const { total = 0, wins = 0, winRate = 0, rows } = load.data ?? {};
  // Builds the config from the row's own data, under the key names that the detail page is given,
  // such as category_code for categoryCode. The id is the quiz's configId and not the id of the
  // row.
  const openQuiz = ({ configId: id, name, category, categoryCode, entryFee }: PlayedQuiz) => {
    const config = { id, name, category, category_code: categoryCode, entry_fee: entryFee };
    go('quiz-detail', { config });
  };
  return (
    <MintPage title="My Quizzes" onBack={onBack} scroll={false}>
      <List
        load={load}
        rows={rows}
        morePages={load.morePages}
        keyOf={({ id }) => id}
        loadingText="Loading your quizzes..."
        failure={{ title: 'Could not load quizzes', retryTitle: 'Try Again' }}
        header={
          load.data && (
            <Figures
              figures={[
                { label: 'Played', value: total },
                { label: 'Won', value: wins, color: colors.greenVal },
                { label: 'Win Rate', value: `${winRate}%`, color: colors.goldVal },
              ]}
            />
          )
        }
        empty={{
          emoji: '🎮',
          title: 'No quizzes played yet',
          hint: 'Play your first quiz and it will appear here.',
          action: <Button title="Browse Quizzes" onPress={() => go('explore')} />,
        }}
      >
        {/* Pools, diamond quizzes and badge tests have no page to play them again. */}
        {(quiz) => (
          <PlayedRow quiz={quiz} onPress={quiz.configId ? () => openQuiz(quiz) : undefined} />
        )}
      </List>
    </MintPage>
  );
}

/** Returns "Today", "Yesterday", "3d ago" or a date. */
export function formatDay(date: string, now = serverNow()): string {
  // A date that can't be read gives an empty string, which PlayedRow then drops from its line of
  // facts.
  const ms = serverTime(date);
  if (Number.isNaN(ms)) return '';
  // Counts full spans of 24 hours, not calendar days. A quiz from 30 hours ago gives 1 and reads
  // "Yesterday"; one from 20 hours ago gives 0 and reads "Today", even if midnight has passed
  // since.
  const days = Math.floor((now - ms) / DAY_MS);
  // From seven full days on, the date is shorter to grasp than a count, so "6d ago" is the highest
  // count shown.
  if (days >= 7) return shortDate(ms);
  // The phone's clock may be slightly behind the server's.
  if (days <= 0) return 'Today';
  // Just the values 1 to 6 reach this line, as the two checks above have dealt with the rest.
  return days === 1 ? 'Yesterday' : `${days}d ago`;
}

/**
 * Without onPress, the card is plain information. The screen leaves it out for quizzes that have
 * no configId.
 */
function PlayedRow({ quiz, onPress }: { quiz: PlayedQuiz; onPress?: () => void }) {
  const { name, category, score, total, passed, payout, entryFee = 0 } = quiz;
  // Empty parts are dropped before joining, so a missing category or date leaves no stray dot:
  // "7/10 · Today".
  const facts = [category, `${score}/${total}`, formatDay(quiz.date)].filter(Boolean).join(' · ');
  // Becomes false, not an empty text, when nothing was won. That one value leaves the amount out
  // of both the label and the row.
  const gain = payout > 0 && `+$ ${payout}`;
  // A missing fee counts as 0 and shows nothing; a fee of 2.5 shows as "$2.50 entry".
  const cost = entryFee > 0 && `$${entryFee.toFixed(2)} entry`;
  // The label says "won" or "lost" in words because the row itself tells it with a sign and a
  // colour.
  const label = [name, passed ? 'won' : 'lost', facts, gain, cost].filter(Boolean).join(', ');
  return (
    <Card onPress={onPress} accessibilityLabel={label} style={styles.row}>
      <Text allowFontScaling={false} style={[styles.badge, passed ? styles.won : styles.lost]}>
        {passed ? '✓' : '✗'}
      </Text>
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Text style={styles.facts}>{facts}</Text>
      </View>
      <View style={styles.money}>
        {gain && <Text style={styles.payout}>{gain}</Text>}
        {cost && <Text style={styles.fee}>{cost}</Text>}
      </View>
    </Card>
  );
}

/**
 * The badge is a Text, so its line height equals its height of 36 to centre the sign, and hidden
 * overflow cuts the background to the circle. The row turns font scaling off, as larger text would
 * no longer fit.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  badge: {
    width: 36,
    height: 36,
    borderRadius: 18,
    overflow: 'hidden',
    fontSize: 18,
    fontWeight: '800',
    lineHeight: 36,
    textAlign: 'center',
  },
  won: { color: colors.greenVal, backgroundColor: colors.greenBg },
  lost: { color: colors.red, backgroundColor: colors.redBg },
  words: { flex: 1, minWidth: 0 },
  name: mintType.label,
  facts: { ...mintType.small, marginTop: 2 },
  money: { alignItems: 'flex-end' },
  payout: { fontSize: 15, fontWeight: '800', color: colors.greenVal },
  fee: { fontSize: 12, color: colors.text3 },
});
