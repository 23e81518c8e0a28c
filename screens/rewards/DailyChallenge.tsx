/*
 * Shows today's free round with its Gold reward, the streak and the time left until the next
 * Kenyan midnight. The daily reward is read when the page opens and again when the member presses
 * the button, because only the second answer decides whether a round may start. A started round
 * goes on to the quiz page with its questions and attempt id. The clock keeps its own state, so
 * its ticks don't render the rest of the page.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { currentIdempotencyKey, withIdempotencyKey } from '@/api/request';
import { readDailyReward } from '@/member-frame/data/dailyReward';
import { startPractice } from '@/member-frame/data/rounds';
import { Button, Card, Heading, LoadingState } from '@/member-frame/kit';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Notice } from '@/member-frame/kit/Notice';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useCountdown } from '@/member-frame/kit/useCountdown';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { countOrDash } from '@/utils/currency';
import type { ScreenProps } from '@/utils/routes';
import { serverNow } from '@/utils/time';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * Stands in when the data has loaded but nextReward is 0 or missing. With no data at all, the page
 * shows a dash instead.
 */
const USUAL_REWARD = 30;
const ALREADY_PLAYED = "You already played today's challenge. Come back tomorrow!";

/** One free round a day, with questions from all categories. */
export default function DailyChallengeScreen({ onNavigate: go, onBack }: Props) {
  const { data, loading, refresh } = useAsync(readDailyReward, []);
  // Checks first and starts second. If the check itself fails, the error leaves this function
  // before startPractice is reached, so no round begins on an unknown state.
  const startFreeRound = async () => {
    // Has to be read before the first await. The key is then handed to startPractice explicitly,
    // so the request doesn't depend on which key is current once the check has finished.
    const key = currentIdempotencyKey();
    // Later rounds cost Silver, and the page may be out of date, so check again.
    const { playedToday } = await readDailyReward();
    if (!playedToday) return withIdempotencyKey(key, startPractice);
    // Brings the page up to date, so that the button gives way to the notice. The error below
    // still has to be thrown, or onDone would run without a round.
    refresh();
    throw new Error(ALREADY_PLAYED);
  };
  const starting = useAction(startFreeRound, {
    alert: 'Error',
    failure: 'Could not start daily challenge',
    once: {
      name: 'daily challenge',
      describe: () => ['your daily challenge', 'started'],
      retryHint: 'If you still see “Play Free”, you can play it.',
      awayButton: 'Play it',
    },
    // Passes on what startPractice returned. The entry fee is 0 because this path starts only the
    // free round.
    onDone: ({ attemptId, questions }) =>
      go('quiz-play', {
        configId: 0,
        categoryName: 'Daily Challenge',
        quizData: { questions },
        entryFee: 0,
        attemptId,
      }),
  });
  // Only a definite true hides the button. If the reward could not be loaded, the member can still
  // press it, and startFreeRound asks again.
  const isPlayed = data?.playedToday === true;
  // Missing data doesn't count as claimed: undefined is not false, so the tick appears only when
  // the server's answer rules a claim out.
  const isClaimed = data?.canClaim === false;
  const playButton = (
    <Button title="Play Free" busy={starting.busy} onPress={() => starting.run()} />
  );
  return (
    <MintPage
      backLabel="‹ Daily Challenge"
      onBack={onBack}
      footer={!loading && !isPlayed ? playButton : undefined}
    >
      {loading ? (
        <LoadingState />
      ) : (
        <>
          <Card tone="good" style={styles.hero}>
            <Text style={styles.free}>TODAY - FREE</Text>
            <Heading style={styles.title}>Mixed</Heading>
            <Text style={styles.text}>10 questions - all levels</Text>
            <ResetsIn />
          </Card>
          <Figures
            figures={[
              {
                value: isClaimed ? '✓' : data ? `+${data.nextReward || USUAL_REWARD}` : '—',
                label: isClaimed ? 'Gold claimed' : 'Gold',
                color: colors.goldVal,
              },
              { value: countOrDash(data?.streak), label: 'day streak', color: colors.orange },
            ]}
          />
          {isPlayed ? (
            <Notice text={ALREADY_PLAYED} />
          ) : (
            <Notice
              tone="orange"
              text="Play every day to keep your streak alive. Miss a day and it resets! Day 7 unlocks a bonus gift box."
            />
          )}
        </>
      )}
    </MintPage>
  );
}

/**
 * In milliseconds. Kenya is three hours ahead of UTC with no summer time, so at 20:00 UTC the
 * remainder below is 23 hours. One hour is then added, which gives 21:00 UTC, midnight in Nairobi.
 */
const HOUR = 3_600_000;

/** Returns the next midnight in Kenya, wherever the phone is. The day of the streak ends then. */
const nextMidnight = () => serverNow() + 24 * HOUR - ((serverNow() + 3 * HOUR) % (24 * HOUR));

/** Renders every second, so that the page doesn't have to. */
function ResetsIn() {
  // The function itself is passed, not its result, so React calls it for the first render only.
  const [endsAt, setEndsAt] = useState(nextMidnight);
  // When the count runs out, the end moves to the following midnight, so a page left open
  // overnight goes on counting.
  const left = useCountdown(endsAt, () => setEndsAt(nextMidnight()));
  // The time left is in seconds: 3725 gives 1 hour, 2 minutes and, from the remainder below, 5
  // seconds.
  const [hours, minutes] = [Math.floor(left / 3600), Math.floor((left % 3600) / 60)];
  return <Text style={styles.clock}>{`Resets in ${hours}h ${minutes}m ${left % 60}s`}</Text>;
}

const styles = StyleSheet.create({
  hero: { alignItems: 'center', gap: 6, padding: space.xl },
  free: { fontSize: 13, fontWeight: '800', letterSpacing: 1, color: colors.greenVal },
  title: { fontSize: 30, fontWeight: '800', color: colors.text1 },
  text: { fontSize: 15, color: colors.text2 },
  clock: {
    marginTop: space.sm,
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontSize: 15,
    fontWeight: '700',
    fontVariant: ['tabular-nums'],
    color: colors.text1,
    backgroundColor: colors.bg1,
  },
});
