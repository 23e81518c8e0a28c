/*
 * Shows how a finished quiz went: score, time, reward, new balance, and what the diamonds are
 * worth as a discount. The figures come from `result`, except for the split between earned and
 * bonus diamonds, which comes from the shared balance in `useV1Diamonds`. That balance can refresh
 * while the screen is open, so the amount for discounts is worked out again on each render. The
 * ways onward are route changes through `go`.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { DiamondQuizResult } from '@/member-frame/data/quizzes';
import { useV1Diamonds } from '@/member-frame/data/useV1Diamonds';
import { Button, Card, Diamonds, Heading, Screen } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Notice } from '@/member-frame/kit/Notice';
import { Icon } from '@/platform/Icon';
import { c, radius, space, type } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import { shortDateWithYear } from '@/utils/dates';
import type { Navigate } from '@/utils/routes';
import { serverNow } from '@/utils/time';

/** Shows the result. The server doesn't say which answers were right. */
export function Result({ result, go }: { result: DiamondQuizResult; go: Navigate }) {
  const { fmtDiamondWorth } = useMoney();
  // `cappedAt` is undefined unless the daily cap was reached, and then it is the number in the
  // message. `secondsTaken` is split into minutes and seconds: 125 shows as "2m 5s", and 9 as "0m
  // 9s".
  const { score, total, diamondsAwarded, newBalance, cappedAt, secondsTaken } = result;
  // Bonus diamonds can't pay for offers, and quizzes don't earn them. `newBalance` may or may not
  // include them.
  const { total: oldBalance, earned } = useV1Diamonds();
  // `oldBalance - earned` is the bonus. With 300 earned, 60 bonus and 4 won, a new balance of 364
  // gives 364 - 60 = 304. If the server left the bonus out and sent 304, the subtraction gives
  // 244, which is too low, so `earned` is the lower bound: 300 at first, and 304 once the shared
  // balance has refreshed. In the first case a refresh changes nothing, since both sides are then
  // 304.
  const spendable = Math.max(earned, newBalance - (oldBalance - earned));
  // 4 of 6 gives "67%". With a total of 0, 0 / 0 is NaN, and `|| 0` turns it into "0%".
  const percent = `${Math.round((score / total) * 100) || 0}%`;
  // Whatever isn't counted as correct is wrong here: 6 - 4 gives 2. The cell turns orange above 0
  // and stays muted at 0.
  const wrongCount = total - score;
  // Shared by the list row and both quiz buttons, which thus open the same screen.
  const openQuizzes = () => go('community-quizzes');
  // The new balance shows its worth only if it equals `spendable`. At 364 with 304 spendable, a
  // worth would also price the 60 bonus diamonds, so it is left out, and the notice below gives
  // the worth of the 304.
  return (
    <Screen title="Quiz results">
      <View style={styles.hero}>
        <Disc size={56} background={c.green}>
          <Icon name="checkmark" size={32} color={c.white} />
        </Disc>
        <Heading style={type.h1}>Well done</Heading>
        <Text style={type.body}>{`You answered ${score} of ${total} correctly.`}</Text>
        <View style={styles.figures}>
          <View style={styles.figure}>
            <Diamonds amount={diamondsAwarded} size="lg" />
            <Text style={type.small}>Diamonds earned</Text>
          </View>
          <View style={styles.figure}>
            <Text style={styles.percent}>{percent}</Text>
            <Text style={type.small}>{`${score} / ${total} correct`}</Text>
          </View>
        </View>
      </View>
      <Card style={styles.quiz}>
        <Icon name="help-circle-outline" size={26} color={c.green} />
        <View style={styles.words}>
          <Text style={type.h3}>{result.quizName ?? 'Quiz'}</Text>
          <Text style={type.small}>{shortDateWithYear(serverNow())}</Text>
        </View>
        <View style={styles.time}>
          <Text style={styles.strong}>
            {`${Math.floor(secondsTaken / 60)}m ${secondsTaken % 60}s`}
          </Text>
          <Text style={type.tiny}>Time taken</Text>
        </View>
      </Card>
      <Card>
        <Text style={styles.label}>PERFORMANCE SUMMARY</Text>
        <View style={styles.cells}>
          <Cell value={`${score}/${total}`} label="Correct" color={c.green} />
          <Cell value={wrongCount} label="Wrong" color={wrongCount > 0 ? c.orange : c.muted} />
          <Cell value={percent} label="Score" color={c.green} />
        </View>
      </Card>
      <Notice title="Your reward">
        <View style={styles.line}>
          <Text style={[type.body, styles.words]}>Added to your balance</Text>
          <Diamonds amount={diamondsAwarded} />
        </View>
        <View style={styles.line}>
          <Text style={[type.body, styles.words]}>New balance</Text>
          <Diamonds amount={newBalance} size="sm" showWorth={spendable === newBalance} />
        </View>
        {cappedAt !== undefined && (
          <View style={styles.cap}>
            <Icon name="information-circle-outline" size={18} color={c.greenDark} />
            <Text style={[type.small, styles.words]}>
              {`You have reached today’s earning cap of ${cappedAt} diamonds. Play stays open — earning resets tomorrow.`}
            </Text>
          </View>
        )}
      </Notice>
      <Notice
        title="Spend them on a discount"
        text={`${spendable} diamonds is about ${fmtDiamondWorth(spendable)} off at a participating Bazelo merchant.`}
      >
        <Button
          title="Find merchants"
          icon="storefront-outline"
          onPress={() => go('community-merchants')}
          style={styles.find}
        />
      </Notice>
      <Heading style={type.h2}>What's next?</Heading>
      <ListRow
        icon="help-circle-outline"
        title="Play another quiz"
        text="Try a new set of questions"
        onPress={openQuizzes}
      />
      <Button
        title="Play another quiz"
        icon="help-circle-outline"
        onPress={openQuizzes}
        style={styles.again}
      />
      <Button title="Browse all quizzes" variant="secondary" onPress={openQuizzes} />
      <View style={styles.saved}>
        <Icon name="shield-checkmark-outline" size={15} color={c.muted} />
        <Text style={type.small}>Rewards and scores are saved to your account.</Text>
      </View>
    </Screen>
  );
}

/**
 * Read by a screen reader as one item, label first, as in "Correct: 4/6". The colour marks the
 * value alone.
 */
function Cell({ value, label, color }: { value: string | number; label: string; color: string }) {
  return (
    <View accessible aria-label={`${label}: ${value}`} style={styles.cell}>
      <Text style={[styles.value, { color }]}>{value}</Text>
      <Text style={type.small}>{label}</Text>
    </View>
  );
}

/**
 * `words` has `flex: 1`, so in each row that uses it the text takes the spare width, wraps there,
 * and leaves the figure at the right edge.
 */
const styles = StyleSheet.create({
  hero: {
    alignItems: 'center',
    gap: 6,
    marginBottom: space.md,
    padding: 18,
    borderRadius: radius.lg,
    backgroundColor: c.greenSoft,
  },
  figures: { flexDirection: 'row', alignSelf: 'stretch', gap: 10, marginTop: 10 },
  figure: {
    flex: 1,
    alignItems: 'center',
    gap: 2,
    padding: 12,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  percent: { fontSize: 30, fontWeight: '800', color: c.green },
  quiz: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1 },
  time: { alignItems: 'flex-end' },
  strong: { fontSize: 15, fontWeight: '700', color: c.text },
  label: { fontSize: 12, fontWeight: '700', letterSpacing: 0.8, color: c.muted },
  cells: { flexDirection: 'row', marginTop: 10 },
  cell: { flex: 1, alignItems: 'center', gap: 2 },
  value: { fontSize: 20, fontWeight: '800' },
  line: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 30 },
  cap: { flexDirection: 'row', gap: 6, marginTop: 6 },
  find: { marginTop: 8 },
  again: { marginTop: 16, marginBottom: 10 },
  saved: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    marginTop: 16,
  },
});
