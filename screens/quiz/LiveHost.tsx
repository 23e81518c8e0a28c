import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { api } from '../../api/backend';
import { type LiveMoment, readLiveMoment, showIdFrom } from '../../member-frame/data/liveShows';
import { Button, Card, EmptyState, Heading, LoadingState, Row } from '../../member-frame/kit';
import { Figures } from '../../member-frame/kit/mint/Figures';
import { Headline } from '../../member-frame/kit/mint/Headline';
import { MintPage } from '../../member-frame/kit/mint/MintPage';
import { NOTHING_DONE } from '../../member-frame/kit/once';
import { useAction } from '../../member-frame/kit/useAction';
import { usePolling } from '../../member-frame/kit/usePolling';
import { bvAlert } from '../../services/alert';
import { colors } from '../../theme/colors';
import { space } from '../../theme/tokens';
import { messageOf } from '../../utils/failure';
import { lookUp } from '../../utils/lookUp';
import { type Reply, requireSuccess } from '../../utils/reply';
import type { ScreenProps } from '../../utils/routes';
import { sameContent } from '../../utils/same';
import { LeaderRow } from './live/LeaderRow';
import { StateBadge } from './live/StateBadge';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack' | 'params'>;

const PAUSE_MS = 3000;
const MOST_SHOWN = 5;

/** The controls for the host of a live quiz. The server checks who can use them. */
export default function LiveHostScreen({ params, onNavigate: go, onBack }: Props) {
  const showId = showIdFrom(params);
  const [moment, setMoment] = useState<LiveMoment>();
  const [problem, setProblem] = useState<string>();
  const read = () =>
    readLiveMoment(showId).catch((error: unknown) => {
      setProblem(messageOf(error) || 'Failed to load');
      throw error;
    });
  const refresh = usePolling(read, {
    on: showId > 0,
    subject: showId,
    first: 0,
    pause: PAUSE_MS,
    onReply(latest) {
      setMoment((previous) => (sameContent(previous, latest) ? previous : latest));
      setProblem(undefined);
    },
  });
  const lookNow = () => refresh().catch(() => undefined);

  if (!showId) {
    const browse = <Button title="Browse Live Quizzes" onPress={() => go('live-quiz')} />;
    return (
      <MintPage centred onBack={onBack}>
        <EmptyState emoji="🎬" title="No quiz selected" action={browse} />
      </MintPage>
    );
  }
  if (!moment) {
    const retry = () => {
      setProblem(undefined);
      void lookNow();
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
  const controls = {
    scheduled: <Start showId={showId} look={lookNow} />,
    live: <LiveControls showId={showId} place={moment.place} look={lookNow} />,
    ended: <Button title="Done" onPress={() => go('live-quiz')} />,
  };
  return (
    <MintPage
      title="Host Controls"
      onBack={onBack}
      right={<StateBadge state={lookUp(controls, state) ? state : 'scheduled'} />}
      footer={lookUp(controls, state)}
    >
      <Console moment={moment} state={state} />
    </MintPage>
  );
}

function Console({ moment, state }: { moment: LiveMoment; state: string }) {
  const { name, players, place, total, question, leaders } = moment;
  const figures = [{ label: 'Players', value: players }];
  const at = { label: 'Question', value: `Q${place + 1}/${total}`, color: colors.goldVal };
  return (
    <>
      <Heading style={styles.name}>{name || 'Live Quiz'}</Heading>
      <Figures figures={state === 'live' ? [...figures, at] : figures} />
      {state === 'live' && question && (
        <Card>
          <Text style={styles.title}>Current Question</Text>
          <Text style={styles.question}>{question.text || `Question ${place + 1}`}</Text>
        </Card>
      )}
      {leaders.length > 0 && (
        <Card>
          <Text style={styles.title}>
            {state === 'ended' ? 'Final Results' : 'Live Leaderboard'}
          </Text>
          {leaders.slice(0, MOST_SHOWN).map(({ rank, name: player, score }, index) => (
            <LeaderRow
              key={rank}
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

interface ControlProps {
  showId: number;
  look: () => Promise<unknown>;
}

/**
 * Sends one of the host's actions. After a lost reply, the state of the quiz shows whether it was
 * done.
 */
function useControl(
  { showId, look }: ControlProps,
  send: (showId: number) => Promise<Reply | null>,
  failure: string,
  description: readonly [what: string, done: string],
  isDone: (latest: LiveMoment, place: number) => boolean,
) {
  const sendAndLook = async (_place: number) => {
    requireSuccess(await send(showId));
    await look();
    return true;
  };
  return useAction(sendAndLook, {
    alert: 'Error',
    failure,
    once: {
      name: `${description.join(' ')} in live quiz ${showId}`,
      describe: () => description,
      check: async (place) => isDone(await readLiveMoment(showId), place) || NOTHING_DONE,
      isQuiet: true,
    },
  });
}

function Start(props: ControlProps) {
  const starting = useControl(
    props,
    api.startLiveQuiz,
    'Could not start',
    ['the quiz', 'started'],
    ({ state }) => state === 'live',
  );
  return <Button title="▶ Go Live" busy={starting.busy} onPress={() => starting.run(0)} />;
}

function LiveControls({ place, ...props }: ControlProps & { place: number }) {
  const advancing = useControl(
    props,
    api.nextLiveQuestion,
    'Could not advance',
    ['the next question', 'asked'],
    (latest, before) => latest.place > before,
  );
  const ending = useControl(
    props,
    api.endLiveQuiz,
    'Could not end',
    ['the quiz', 'ended'],
    ({ state }) => state === 'ended',
  );
  const busy = advancing.busy || ending.busy;
  const askToEnd = () =>
    bvAlert('End Quiz?', 'This will finalize results and award prizes.', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'End Quiz', style: 'destructive', onPress: () => ending.run(place) },
    ]);
  return (
    <Row style={styles.controls}>
      <Button
        title="Next Question →"
        busy={busy}
        onPress={() => advancing.run(place)}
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
