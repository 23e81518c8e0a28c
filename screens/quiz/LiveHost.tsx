/*
 * Lets the host of a live quiz start it, move it to the next question and end it, and shows the
 * players, the question and the leaders meanwhile. Polling reads the quiz into `moment`, whose
 * state decides which controls and which parts of the page appear. Each control sends its request
 * through `useControl` and then asks for a fresh read, so the page follows what the server reports
 * and not what was pressed. The same reading settles whether an action was done if its reply is
 * lost.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { type LiveMoment, readLiveMoment, showIdFrom } from '@/member-frame/data/liveShows';
import { Button, Card, EmptyState, Heading, LoadingState, Row } from '@/member-frame/kit';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { usePolling } from '@/member-frame/kit/usePolling';
import { useMove } from '@/platform/tapRule';
import { bvAlert } from '@/services/alert';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { messageOf } from '@/utils/failure';
import { lookUp } from '@/utils/lookUp';
import { type Reply, requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { sameContent } from '@/utils/same';
import { LeaderRow } from './live/LeaderRow';
import { StateBadge } from './live/StateBadge';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack' | 'params'>;

const PAUSE_MS = 3000;
const MAX_LEADERS = 5;

/** The controls for the host of a live quiz. The server checks who can use them. */
export default function LiveHostScreen({ params, onNavigate: go, onBack }: Props) {
  // Without a usable id this is 0: polling stays off and the page offers the way to the list of
  // quizzes.
  const showId = showIdFrom(params);
  const [moment, setMoment] = useState<LiveMoment>();
  const [problem, setProblem] = useState<string>();
  // Records the failure for the page and throws it again, so that `usePolling` learns of it too.
  // The page shows the text only while nothing has been read; later a failed read leaves the last
  // `moment` on the screen.
  const readMoment = () =>
    readLiveMoment(showId).catch((error: unknown) => {
      setProblem(messageOf(error) || 'Failed to load');
      throw error;
    });
  const refresh = usePolling(readMoment, {
    isOn: showId > 0,
    subject: showId,
    firstPause: 0,
    pause: PAUSE_MS,
    onReply(latest) {
      // Keeps the old object if the content is the same, so a poll that brings nothing new doesn't
      // make React render the page again.
      setMoment((previous) => (sameContent(previous, latest) ? previous : latest));
      setProblem(undefined);
    },
  });
  // Swallows a failed read, which `readMoment` has already recorded. The controls wait for this
  // refresh after their request was accepted, so a rejection here would make a finished action
  // look failed.
  const refreshNow = () => refresh().catch(() => undefined);
  useMove(moment?.state);

  if (!showId) {
    const browseButton = <Button title="Browse Live Quizzes" onPress={() => go('live-quiz')} />;
    return (
      <MintPage centred onBack={onBack}>
        <EmptyState emoji="🎬" title="No quiz selected" action={browseButton} />
      </MintPage>
    );
  }
  // Nothing has been read yet, so the page shows either the problem or the loading state. `retry`
  // clears the problem first, which brings back the loading state during the new read.
  if (!moment) {
    const retry = () => {
      setProblem(undefined);
      void refreshNow();
    };
    return (
      <MintPage centred onBack={onBack}>
        {problem ? (
          <EmptyState
            emoji="😔"
            title={problem}
            action={<Button title="Retry" onPress={retry} />}
          />
        ) : (
          <LoadingState label="Loading quiz..." />
        )}
      </MintPage>
    );
  }
  const state = moment.state || 'scheduled';
  // The keys are the states this page has controls for. With any other state, the footer stays
  // empty and the badge shows `scheduled`.
  const controls = {
    scheduled: <StartButton showId={showId} refresh={refreshNow} />,
    live: (
      <LiveControls showId={showId} questionIndex={moment.questionIndex} refresh={refreshNow} />
    ),
    ended: <Button title="Done" onPress={() => go('live-quiz')} />,
  };
  return (
    <MintPage
      title="Host Controls"
      onBack={onBack}
      right={<StateBadge isHost state={lookUp(controls, state) ? state : 'scheduled'} />}
      footer={lookUp(controls, state)}
    >
      <LiveStatus moment={moment} state={state} />
    </MintPage>
  );
}

/**
 * The index of a question starts at 0, so index 1 of 10 questions reads `Q2/10`. Leaders keep the
 * order in which they arrive and are numbered by their place in it, so players who share a rank
 * still get different numbers.
 */
function LiveStatus({ moment, state }: { moment: LiveMoment; state: string }) {
  const { name, playerCount, questionIndex, questionCount, question, leaders } = moment;
  const figures = [{ label: 'Players', value: playerCount }];
  const questionFigure = {
    label: 'Question',
    value: `Q${questionIndex + 1}/${questionCount}`,
    color: colors.goldVal,
  };
  return (
    <>
      <Heading style={styles.name}>{name || 'Live Quiz'}</Heading>
      <Figures figures={state === 'live' ? [...figures, questionFigure] : figures} />
      {state === 'live' && question && (
        <Card>
          <Text style={styles.title}>Current Question</Text>
          <Text style={styles.question}>{question.text || `Question ${questionIndex + 1}`}</Text>
        </Card>
      )}
      {leaders.length > 0 && (
        <Card>
          <Text style={styles.title}>
            {state === 'ended' ? 'Final Results' : 'Live Leaderboard'}
          </Text>
          {leaders.slice(0, MAX_LEADERS).map(({ name: player, score }, index) => (
            <LeaderRow
              // biome-ignore lint/suspicious/noArrayIndexKey: players can share a rank
              key={index}
              rank={`#${index + 1}`}
              name={player || 'Member'}
              score={`${score} pts`}
            />
          ))}
        </Card>
      )}
      {state === 'ended' && (
        <Card style={styles.over}>
          <Headline
            symbol="🏆"
            title="Quiz Ended"
            text="Results are final. Winners have been awarded."
          />
        </Card>
      )}
    </>
  );
}

/**
 * `refresh` must not reject: it is awaited as part of the action, after the server has already
 * accepted the request.
 */
interface ControlProps {
  showId: number;
  refresh: () => Promise<unknown>;
}

/**
 * Sends one of the host's actions. After a lost reply, the state of the quiz shows whether it was
 * done.
 */
function useControl(
  { showId, refresh }: ControlProps,
  send: (showId: number) => Promise<Reply | null>,
  failure: string,
  description: readonly [what: string, done: string],
  isDone: (latest: LiveMoment, questionIndex: number) => boolean,
) {
  // The index isn't sent to the server. It is an argument only so that `check` gets the question
  // that was current at the press. The refresh is awaited so that the action ends with the new
  // state read, not before.
  const sendAndRefresh = async (_questionIndex: number) => {
    requireSuccess(await send(showId));
    await refresh();
    return true;
  };
  return useAction(sendAndRefresh, {
    alert: 'Error',
    failure,
    once: {
      name: `${description.join(' ')} in live quiz ${showId}`,
      describe: () => description,
      // Gives `true`, as a successful send does, if the quiz shows that the action took effect,
      // and otherwise reports that nothing was done.
      check: async (questionIndex) =>
        isDone(await readLiveMoment(showId), questionIndex) || NOTHING_DONE,
      isQuiet: true,
    },
  });
}

/**
 * Starting has nothing to do with a question. The 0 only fills the place of the index, and the
 * test for `live` ignores it.
 */
function StartButton(props: ControlProps) {
  const starting = useControl(
    props,
    api.startLiveQuiz,
    'Could not start',
    ['the quiz', 'started'],
    ({ state }) => state === 'live',
  );
  return <Button title="▶ Go Live" busy={starting.busy} onPress={() => starting.run(0)} />;
}

function LiveControls({ questionIndex, ...props }: ControlProps & { questionIndex: number }) {
  // The index shows whether the quiz moved on: after a press at index 0, a reading of 1 means the
  // request was carried out and a reading of 0 that it wasn't. Testing the state instead would
  // tell nothing, because it is `live` in both cases.
  const advancing = useControl(
    props,
    api.nextLiveQuestion,
    'Could not advance',
    ['the next question', 'asked'],
    (latest, previousIndex) => latest.questionIndex > previousIndex,
  );
  const ending = useControl(
    props,
    api.endLiveQuiz,
    'Could not end',
    ['the quiz', 'ended'],
    ({ state }) => state === 'ended',
  );
  // One flag for both actions, so that while one request is under way the button of the other is
  // held back too.
  const busy = advancing.busy || ending.busy;
  // Only the confirming button sends the request. The index goes along because `useControl`
  // expects one; the test for `ended` doesn't look at it.
  const askToEnd = () =>
    bvAlert('End Quiz?', 'This will finalize results and award prizes.', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'End Quiz', style: 'destructive', onPress: () => ending.run(questionIndex) },
    ]);
  return (
    <Row style={styles.controls}>
      <Button
        title="Next Question →"
        busy={busy}
        onPress={() => advancing.run(questionIndex)}
        style={styles.next}
      />
      <Button title="End Quiz" variant="danger" disabled={busy} onPress={askToEnd} />
    </Row>
  );
}

const styles = StyleSheet.create({
  name: { marginBottom: space.md, fontSize: 20, fontWeight: '800', color: colors.text1 },
  title: { marginBottom: 6, fontSize: 14, fontWeight: '800', color: colors.text2 },
  question: { fontSize: 17, fontWeight: '700', lineHeight: 24, color: colors.text1 },
  over: { paddingTop: space.lg, paddingBottom: 0 },
  controls: { gap: 10 },
  next: { flex: 1 },
});
