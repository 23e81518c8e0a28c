/*
 * Shows one live quiz to a player: its state, the current question, the player's own score and the
 * ranking. `useLiveRoom` supplies the latest moment and the functions that send an answer or
 * refresh. From the moment, the screen picks a page for a missing quiz, a loading or error page,
 * or a list with the ranking as its rows and the rest as its header. Joining is a separate path in
 * the header: it reads the fee, asks if there is one, books the place and then updates the room.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { Answers } from '@/member-frame/cards/Answers';
import {
  type LiveMoment,
  readLiveFee,
  readLiveMoment,
  readLiveShows,
  showIdFrom,
} from '@/member-frame/data/liveShows';
import {
  Button,
  Card,
  EmptyState,
  ErrorState,
  Heading,
  LoadingState,
  Row,
} from '@/member-frame/kit';
import { InSight } from '@/member-frame/kit/InSight';
import { List } from '@/member-frame/kit/List';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Notice } from '@/member-frame/kit/Notice';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { usePolling } from '@/member-frame/kit/usePolling';
import { LiveRegionText } from '@/platform/LiveRegion';
import { useMove } from '@/platform/tapRule';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import { pluralize } from '@/utils/pluralize';
import { requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { LeaderRow } from './live/LeaderRow';
import { StateBadge } from './live/StateBadge';
import { useLiveRoom } from './live/useLiveRoom';

type Props = Pick<ScreenProps, 'onBack' | 'params'>;

/** A live quiz for its players. */
export default function LiveRoomScreen({ params, onBack }: Props) {
  const showId = showIdFrom(params);
  // React needs the same hooks on every render, so this runs before the returns below, even when
  // there is no quiz id.
  const room = useLiveRoom(showId);
  const { moment, hasFailed, refresh } = room;
  if (!showId) return <NoQuiz title="No quiz selected" onBack={onBack} />;
  // `hasFailed` counts only while there is no moment to show. With a moment at hand, a failed
  // request doesn't replace the quiz with an error page.
  if (!moment) {
    return (
      <MintPage centred onBack={onBack}>
        {hasFailed ? (
          <ErrorState
            title="We can’t reach this quiz"
            text="We will keep trying automatically."
            onRetry={() => void refresh().catch(noop)}
          />
        ) : (
          <LoadingState />
        )}
      </MintPage>
    );
  }
  if (moment.state === 'not_found') {
    return <NoQuiz title="This quiz is no longer available" onBack={onBack} />;
  }
  // A new question id gives the list a new key, which mounts it again together with its header.
  // State kept inside the header, such as that of the join button, therefore doesn't outlast a
  // question. Rows are keyed by position, so a row stands for a place in the ranking and not for a
  // certain player.
  return (
    <MintPage title={moment.name || 'Live Quiz'} onBack={onBack} scroll={false}>
      <List
        // Starts each question at the top of the page, wherever a member had scrolled to.
        key={moment.question?.id}
        rows={moment.leaders}
        keyOf={(_, index) => index}
        header={<LiveHeader showId={showId} moment={moment} room={room} />}
        empty={<Text style={styles.none}>No participants yet</Text>}
      >
        {(leader) => <LeaderRow {...leader} />}
      </List>
    </MintPage>
  );
}

/**
 * Handles the rejection of refreshes that nobody waits for. Without it, a failed one would be an
 * unhandled promise rejection.
 */
const noop = () => undefined;

function NoQuiz({ title, onBack }: { title: string; onBack: () => void }) {
  return (
    <MintPage centred onBack={onBack}>
      <EmptyState emoji="🎬" title={title} action={<Button title="Go back" onPress={onBack} />} />
    </MintPage>
  );
}

interface LiveHeaderProps {
  showId: number;
  moment: LiveMoment;
  room: ReturnType<typeof useLiveRoom>;
}

/** Everything above the ranking. */
function LiveHeader({ showId, moment, room }: LiveHeaderProps) {
  const { state, playerCount, question, hasJoined, score } = moment;
  // A member who hasn't joined sees the join button instead, so the button and the notice don't
  // appear together.
  const isLate = hasJoined && room.isLate;
  // The button to join and the notice are above the answers.
  useMove(`${hasJoined} ${isLate}`);
  return (
    <>
      <Row style={styles.bar}>
        <StateBadge state={state} label={state === 'scheduled' ? 'UPCOMING' : undefined} />
        <Text style={styles.players}>{pluralize(playerCount, 'player')}</Text>
      </Row>
      {state === 'live' && question && (
        <InSight>
          <Card>
            {isLate && <Notice tone="orange" text="Your last answer came too late" />}
            {!hasJoined && (
              <JoinButton
                showId={showId}
                onJoined={() => {
                  // Marks the member as joined first, so that the header needn't wait for the
                  // refresh. If the refresh fails, the mark has still been made.
                  room.showJoined();
                  void room.refresh().catch(noop);
                }}
              />
            )}
            <Question question={question} ownChoice={room.ownChoice} onAnswer={room.sendAnswer} />
          </Card>
        </InSight>
      )}
      {state === 'scheduled' && <Scheduled showId={showId} />}
      {state === 'ended' && (
        <Card style={styles.told}>
          <Headline symbol="🏆" title="Quiz Ended" />
        </Card>
      )}
      {hasJoined && (
        <Card tone="good" style={styles.own}>
          <Text style={styles.label}>YOUR SCORE</Text>
          <Text style={styles.score}>{score}</Text>
        </Card>
      )}
      <Heading style={styles.title}>Leaderboard</Heading>
    </>
  );
}

/**
 * If the host doesn't come, the quiz is postponed. Only the list of quizzes contains the new time.
 */
function Scheduled({ showId }: { showId: number }) {
  // Stays empty until the first reply. The list is read at once and then every 300,000 ms, which
  // is five minutes.
  const [time, setTime] = useState('');
  usePolling(readLiveShows, {
    subject: showId,
    firstPause: 0,
    pause: 300_000,
    // A quiz that is no longer among the upcoming ones sets the time back to empty, so that an
    // outdated time doesn't stay on the card.
    onReply: ({ upcoming }) => setTime(upcoming.find(({ id }) => id === showId)?.time ?? ''),
  });
  return (
    <Card style={styles.told}>
      <Headline symbol="⏰" title="Starting Soon" text={time} />
    </Card>
  );
}

/**
 * `ownChoice` is undefined until the player has answered. It can exist without a verdict while the
 * reply is still awaited.
 */
interface QuestionProps {
  question: NonNullable<LiveMoment['question']>;
  ownChoice: ReturnType<typeof useLiveRoom>['ownChoice'];
  onAnswer: (answerId: string) => void;
}

/**
 * Marks no option as the right one. The server only tells players whether their own answer was
 * right.
 */
const NO_OPTION = '';

/**
 * Goes through three stages. Without a choice the options are open; with a choice they are locked;
 * with a verdict the result is also coloured and announced. The lock depends on the choice and not
 * on the verdict, so a second answer can't be picked while the first is on its way.
 */
function Question({ question, ownChoice, onAnswer }: QuestionProps) {
  // `questionIndex` counts from zero, so index 0 of 10 with 20 seconds reads "QUESTION 1 of 10 ·
  // 20s".
  const { questionIndex, total, seconds, text } = question;
  // Also decides `rightId` below. If the player chose "b", it is undefined before the verdict, "b"
  // if that was right, and `NO_OPTION` if it was wrong.
  const verdict = ownChoice?.verdict;
  return (
    <>
      <Text style={styles.label}>{`QUESTION ${questionIndex + 1} of ${total} · ${seconds}s`}</Text>
      <Heading style={styles.question}>{text}</Heading>
      <Answers
        question={question}
        chosenId={ownChoice?.answerId}
        rightId={verdict && (verdict.isRight ? ownChoice.answerId : NO_OPTION)}
        isLocked={ownChoice !== undefined}
        onAnswer={onAnswer}
      />
      {verdict && (
        <LiveRegionText
          role="status"
          style={[styles.verdict, verdict.isRight ? styles.right : styles.wrong]}
        >
          {verdict.isRight ? `Correct! +${verdict.points} pts` : 'Wrong!'}
        </LiveRegionText>
      )}
    </>
  );
}

/**
 * Two actions run in a chain: a press starts `checkingFee`, and its `onDone` either starts
 * `joining` or leaves that to the Play button. Nothing is booked before the fee is known, and if
 * it can't be read the chain ends with the alert.
 */
function JoinButton({ showId, onJoined }: { showId: number; onJoined: () => void }) {
  const { fmtWalletUSD } = useMoney();
  const joining = useAction(() => api.joinLiveQuiz(showId).then(requireSuccess), {
    alert: 'Error',
    failure: 'Could not join',
    once: {
      name: `place in live quiz ${showId}`,
      describe: () => ['your place in the live quiz', 'booked'],
      // Finds out whether an earlier attempt worked by reading the quiz again. If the member is
      // already in it, this counts as a successful join; otherwise `NOTHING_DONE` reports that no
      // place was booked.
      check: async () =>
        (await readLiveMoment(showId)).hasJoined ? { success: true } : NOTHING_DONE,
      isHarmless: true,
    },
    onDone: onJoined,
  });
  const checkingFee = useAction(() => readLiveFee(showId), {
    alert: 'Error',
    failure: 'Could not join',
    onDone(fee) {
      // With nothing to pay there is nothing to confirm. A fee of 5 asks "Play for $5.00?"
      // instead, and Cancel has no handler, so the chain stops there.
      if (fee === 0) return joining.run();
      bvAlert(`Play for ${fmtWalletUSD(fee)}?`, 'You pay as soon as you join.', [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Play', onPress: () => joining.run() },
      ]);
    },
  });
  // The button is busy during both requests, the one for the fee and the one for the place.
  return (
    <Button
      title="Join Quiz to Answer"
      busy={checkingFee.busy || joining.busy}
      onPress={() => checkingFee.run()}
      style={styles.join}
    />
  );
}

/**
 * In `title` the shared heading style is spread first, so that the margin after it wins.
 */
const styles = StyleSheet.create({
  bar: { justifyContent: 'space-between', marginBottom: space.md },
  players: { fontSize: 14, fontWeight: '600', color: colors.text2 },
  label: { fontSize: 12, fontWeight: '700', letterSpacing: 0.8, color: colors.text2 },
  question: {
    marginTop: 6,
    marginBottom: space.md,
    fontSize: 19,
    fontWeight: '700',
    lineHeight: 26,
    color: colors.text1,
  },
  verdict: { marginTop: 12, fontSize: 17, fontWeight: '800', textAlign: 'center' },
  right: { color: colors.greenVal },
  wrong: { color: colors.red },
  join: { marginBottom: space.md },
  told: { paddingTop: space.lg, paddingBottom: 0 },
  own: { alignItems: 'center' },
  score: { fontSize: 32, fontWeight: '800', color: colors.greenVal },
  title: { ...mintType.h3, marginBottom: space.sm },
  none: { fontSize: 14, color: colors.text2 },
});
