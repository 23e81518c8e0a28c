/*
 * Lists the member's quizzes and lets an open one be shared or closed. The rows come from a local
 * copy of the loaded list, so closing a quiz can change its row at once without reading the list
 * again. A card runs the closing action itself and reports the quiz id upwards, where the screen
 * marks that row as closed.
 */
import { StyleSheet, Text, View } from 'react-native';
import {
  averageText,
  closeFriendQuiz,
  type FriendQuiz,
  readFriendQuizzes,
  shareFriendQuiz,
} from '@/member-frame/data/friendQuizzes';
import { Button, Card, EmptyState, Heading } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAction } from '@/member-frame/kit/useAction';
import { useCached } from '@/member-frame/kit/useCached';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { bvAlert } from '@/services/alert';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';

/** Lists the quizzes that the member created for friends, with their results. */
export default function FriendQuizMineScreen({
  onNavigate: go,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const load = useCached('friend quizzes', readFriendQuizzes, []);
  // The list below draws this copy, while load still supplies the loading state. Changes made to
  // load.data's rows have to go through changeQuizzes to be seen.
  const [quizzes, changeQuizzes] = useLocalCopy(load.data);
  // Builds a new object for the matching quiz and keeps the others as they are. The copy may still
  // be undefined before the list has loaded, hence the optional call.
  const showAsClosed = (id: FriendQuiz['id']) =>
    changeQuizzes((previous) =>
      previous?.map((one) => (one.id === id ? { ...one, isOpen: false } : one)),
    );
  const openCreate = () => go('friend-quiz-create');
  return (
    <MintPage
      title="My Friend Quizzes"
      subtitle="Manage and share your quizzes"
      onBack={onBack}
      backLabel="‹ Back"
      scroll={false}
    >
      <List
        load={load}
        rows={quizzes}
        keyOf={({ id }) => id}
        empty={
          <EmptyState
            emoji="💭"
            title="You haven't created any quizzes yet."
            action={<Button title="Create Your First Quiz" onPress={openCreate} />}
          />
        }
        footer={<Button title="Create New Quiz" variant="secondary" onPress={openCreate} />}
      >
        {(quiz) => (
          <QuizCard
            quiz={quiz}
            onResults={() => go('friend-quiz-results', { token: quiz.token })}
            onClosed={showAsClosed}
          />
        )}
      </List>
    </MintPage>
  );
}

interface QuizCardProps {
  quiz: FriendQuiz;
  onResults: () => void;
  /**
   * Gets the id and not the token, since the screen finds the row by id.
   */
  onClosed: (id: FriendQuiz['id']) => void;
}

function QuizCard({ quiz, onResults, onClosed }: QuizCardProps) {
  const { id, title, token, isOpen, playCount, averageScore, questionCount } = quiz;
  // The name under once includes the id, so that closing one quiz is kept apart from closing
  // another. Success returns the id, because onDone needs to know which row to change.
  const closing = useAction(
    async () => {
      // Must finish before the id is returned. If it throws, onDone gets no id and the row stays
      // live.
      await closeFriendQuiz(token);
      return id;
    },
    {
      alert: 'Error',
      once: {
        name: `closed friend quiz ${id}`,
        describe: () => [`the quiz “${title}”`, 'closed'],
        // Finds out from a fresh list whether the quiz was closed after all. Still open means
        // NOTHING_DONE; otherwise it returns the id, just as a normal success does. A quiz that is
        // no longer in the list also counts as closed.
        check: async () => {
          const isStillOpen = (await readFriendQuizzes()).some(
            (one) => one.id === id && one.isOpen,
          );
          return isStillOpen ? NOTHING_DONE : id;
        },
      },
      onDone: onClosed,
    },
  );
  // Closing runs from the second button alone; Cancel has no handler and changes nothing.
  const askToClose = () =>
    bvAlert('Close Quiz', 'No one will be able to play this quiz anymore. Continue?', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Close', style: 'destructive', onPress: () => void closing.run() },
    ]);
  // The average is left out when it is 0, so a quiz that nobody has played shows just its play
  // count. An average above 0 is followed by the number of questions as its maximum.
  const summary = `${pluralize(playCount, 'play')}${averageScore > 0 ? ` · avg ${averageText(averageScore)}/${questionCount}` : ''}`;
  // A closed quiz keeps its Results button but loses Share and Close. An empty title falls back to
  // a general one so that the card still has a heading.
  return (
    <Card>
      <View style={styles.head}>
        <View style={styles.words}>
          <Heading style={styles.title}>{title || 'Friend Quiz'}</Heading>
          <Text style={styles.line}>{summary}</Text>
        </View>
        <StatusPill tone={isOpen ? 'good' : 'bad'} label={isOpen ? 'Live' : 'Closed'} />
      </View>
      <View style={styles.actions}>
        <Button title="Results" variant="secondary" onPress={onResults} style={styles.action} />
        {isOpen && (
          <>
            <Button
              title="Share"
              onPress={() => void shareFriendQuiz(token)}
              style={styles.action}
            />
            <Button title="Close" variant="danger" onPress={askToClose} style={styles.action} />
          </>
        )}
      </View>
    </Card>
  );
}

/**
 * The zero minWidth lets a long title wrap instead of pushing the status pill out of the row. The
 * buttons start at 84 wide, grow to fill their line and wrap when they don't fit.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: space.sm },
  words: { flex: 1, minWidth: 0 },
  title: { fontSize: 16, fontWeight: '700', lineHeight: 22, color: colors.text1 },
  line: { marginTop: 2, fontSize: 14, color: colors.text2 },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm, marginTop: space.md },
  action: { flexGrow: 1, flexBasis: 84 },
});
