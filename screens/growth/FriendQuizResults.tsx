/*
 * Loads the results of one quiz by its token and shows the average, the leaderboard and the ways
 * to go on. The parts that need data sit inside Async; the notice for a new quiz and the button
 * for creating another sit outside it, so they also appear while loading or after a failure.
 * Pulling the page down works on the same load that fills it.
 */
import { StyleSheet, Text } from 'react-native';
import {
  averageText,
  readFriendQuizResults,
  shareFriendQuiz,
} from '@/member-frame/data/friendQuizzes';
import { Async, Button, Card, Row, Section } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { BoardRow } from '@/member-frame/kit/mint/BoardRow';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Notice } from '@/member-frame/kit/Notice';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { QuizTitle } from './friendQuiz/QuizTitle';

/**
 * The create screen passes justCreated as true, which adds the notice about publishing. The links
 * from the quiz list and from playing pass just the token.
 */
type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'> & { token: string; justCreated: boolean };

/** Shows the results of a friend quiz to its creator and everyone who has the link. */
export default function FriendQuizResultsScreen(props: Props) {
  const { token, justCreated, onNavigate: go, onBack } = props;
  // The token is a dependency because the loader reads it; a different quiz needs its own read.
  const load = useCached('friend quiz results', () => readFriendQuizResults(token), [token]);
  // Turns the load error into text for the member, with a general sentence as the fallback. Async
  // shows it in place of the results.
  const failure = toMemberText(load.error, 'Could not load the results.');
  // Share stays available for a closed quiz, while Play needs an open one. Players with equal
  // scores can have the same rank, so two rows may both say "#1"; the rows therefore use their
  // position as key. An empty board gets a card with an invitation to share.
  return (
    <MintPage onBack={onBack} backLabel="‹ Back" refresh={pullToRefresh(load)}>
      {justCreated && <Notice text="Quiz published! Share the link with friends." />}
      <Async load={load} failure={{ text: failure }}>
        {({ title, creator, isOpen, playCount, averageScore, questionCount, board }) => (
          <>
            <QuizTitle
              title={title}
              creator={creator}
              suffix={playCount > 0 ? ` · ${playCount} played` : ''}
            />
            <Card style={styles.score}>
              <Text style={styles.average}>{`${averageText(averageScore)}/${questionCount}`}</Text>
              <Text style={styles.label}>Average Score</Text>
            </Card>
            <Row style={styles.buttons}>
              <Button
                title="Share"
                onPress={() => void shareFriendQuiz(token)}
                style={styles.button}
              />
              {isOpen && (
                <Button
                  title="Play"
                  variant="secondary"
                  onPress={() => go('friend-quiz-play', { token })}
                  style={styles.button}
                />
              )}
            </Row>
            <Section cards title="Leaderboard">
              {board.length === 0 && (
                <Card>
                  <Text style={styles.label}>Nobody has played yet. Share the link!</Text>
                </Card>
              )}
              {board.map(({ rank, name, score, total }, index) => (
                <BoardRow
                  // biome-ignore lint/suspicious/noArrayIndexKey: players can share a rank
                  key={index}
                  rank={`#${rank}`}
                  name={name}
                  color={colors.greenVal}
                  value={`${score}/${total}`}
                />
              ))}
            </Section>
          </>
        )}
      </Async>
      <Button
        title="Create Your Own Quiz"
        variant="secondary"
        onPress={() => go('friend-quiz-create')}
      />
    </MintPage>
  );
}

/**
 * Both buttons take an equal part of the row, and Share fills it alone when Play is absent. The
 * label style serves the caption of the average and the text of the empty leaderboard.
 */
const styles = StyleSheet.create({
  score: { alignItems: 'center', padding: space.lg },
  average: { fontSize: 40, fontWeight: '800', color: colors.greenVal },
  label: mintType.body,
  buttons: { gap: space.sm, marginBottom: space.lg },
  button: { flex: 1 },
});
