/*
 * Loads the league week through a cache and splits the reply into leaders and figures, which are
 * remembered separately. Everything inside Async is drawn from these remembered parts, not from
 * the value that Async hands over. Each figure has its own fallback, so an incomplete reply still
 * gives a complete page. The buttons and the rows lead on to the quiz, the full leaderboard and
 * the players' profiles.
 */
import { StyleSheet, Text } from 'react-native';
import { readLeagueWeek } from '@/member-frame/data/boards';
import { Async, Button, Card, Heading, Row, Section } from '@/member-frame/kit';
import { BoardRow, MEDAL_COLORS } from '@/member-frame/kit/mint/BoardRow';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { formatWhole } from '@/utils/currency';
import { logAndThrow } from '@/utils/failure';
import { firstFilled, firstPresent, number, text } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';

/** The member's week, and the ten best players. */
export default function WeeklyChallengeScreen({
  onNavigate: go,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  // The handler logs the failure and throws it again. If it swallowed the error, the load would
  // count as successful, and Async would offer no retry.
  const week = useCached(
    'week',
    () => readLeagueWeek().catch(logAndThrow('Weekly load error:')),
    [],
  );
  // If a reply leaves out a part, the page keeps what it showed before.
  const leaders = useLastDefined(week.data?.leaders) ?? [];
  // The empty object stands in until figures have arrived once, so the lookups below need no check
  // of their own.
  const figures = useLastDefined(week.data?.figures) ?? {};
  // The season's name comes first, then the general name, then the fixed title.
  const season = text(firstFilled(figures.season_name, figures.name, 'Weekly Challenge'));
  // A member without a rank sees "#-".
  const rank = firstFilled(figures.your_rank, '-');
  // The days left go through firstPresent because 0 is a real value: the last day reads "0d left",
  // and "?" appears only without a value. If the number of participants is 0 or missing, the
  // length of the list takes its place. Rank 1 takes the medal colour at index 0; a rank beyond
  // the medals falls back to green for its colour. A row without a user id can't be pressed.
  return (
    <MintPage title="⚡ Weekly Challenge" onBack={onBack} refresh={pullToRefresh(week)}>
      <Async load={week}>
        {() => (
          <>
            <Card tone="good">
              <Row style={styles.head}>
                <Text style={styles.league}>{text(figures.league_name) || 'Weekly'}</Text>
                <Text
                  style={styles.league}
                >{`${text(firstPresent(figures.days_left, '?'))}d left`}</Text>
              </Row>
              <Heading style={styles.season}>{season}</Heading>
              <Text style={styles.text}>
                Compete this week! Play quizzes, earn points, climb the leaderboard.
              </Text>
            </Card>
            <Figures
              figures={[
                {
                  label: 'PLAYERS',
                  value: formatWhole(number(figures.participants) || leaders.length),
                },
                { label: 'YOUR RANK', value: `#${text(rank)}`, color: colors.goldVal },
                {
                  label: 'YOUR SCORE',
                  value: formatWhole(number(figures.your_score)),
                  color: colors.greenVal,
                },
              ]}
            />
            <Button title="Play Now" onPress={() => go('quiz')} style={styles.play} />
            {leaders.length > 0 && (
              <Section title="Leaderboard">
                {leaders.map(({ userId, name, rank: leaderRank, score }, index) => (
                  <BoardRow
                    // biome-ignore lint/suspicious/noArrayIndexKey: a board may leave out ids
                    key={index}
                    rank={`#${leaderRank}`}
                    rankColor={MEDAL_COLORS[leaderRank - 1]}
                    name={name}
                    color={MEDAL_COLORS[leaderRank - 1] ?? colors.greenVal}
                    value={formatWhole(score)}
                    onPress={userId ? () => go('user-profile', { userId }) : undefined}
                  />
                ))}
                <Button
                  title="View Full Leaderboard"
                  variant="secondary"
                  onPress={() => go('leaderboard')}
                />
              </Section>
            )}
          </>
        )}
      </Async>
    </MintPage>
  );
}

/**
 * The season's heading and the body text keep their distance through margins of their own, while
 * the row above them only sets the gap between its two labels.
 */
const styles = StyleSheet.create({
  play: { marginBottom: space.md },
  head: { justifyContent: 'space-between', gap: space.sm },
  league: { fontSize: 13, fontWeight: '800', color: colors.greenVal },
  season: { marginTop: space.sm, fontSize: 21, fontWeight: '800', color: colors.text1 },
  text: { ...mintType.body, marginVertical: space.sm },
});
