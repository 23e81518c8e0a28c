/*
 * Takes a visitor through a guest quiz and on to the result page. The useGuestQuiz hook owns the
 * loading, the turns and the score, and this screen only chooses what to show for its current
 * state. It goes from loading to the start page, through one Question per turn, to the calculation
 * of the score, after which the hook's callback navigates away.
 */
import { StyleSheet, Text } from 'react-native';
import { Button, LoadingState } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { colors } from '@/theme/colors';
import { CHECK_CONNECTION } from '@/utils/failure';
import { text } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { Question } from './guest/Question';
import { useGuestQuiz } from './guest/useGuestQuiz';

interface GuestPlayProps extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  /**
   * Unknown because it comes from the route. It goes through text before the quiz uses it.
   */
  referralCode?: unknown;
}

/** A short quiz for visitors without an account. Its coins are only on this phone. */
export default function GuestPlayScreen({ referralCode, onNavigate, onBack }: GuestPlayProps) {
  const quiz = useGuestQuiz(text(referralCode), (score) =>
    onNavigate('guest-result', { ...score }),
  );
  const { load, questions, turn } = quiz;
  if (load.loading) return <LoadingPage label="Loading quiz..." />;
  if (quiz.isSubmitting) return <LoadingPage label="Calculating your score..." />;
  // There is no turn before the start, so the question is undefined and the code goes on to the
  // pages below.
  const question = turn && questions[turn.index];
  if (question) {
    // The key changes with each turn, so React builds a new Question and no state of the last one
    // is carried over.
    return <Question key={turn.index} quiz={quiz} question={question} questionIndex={turn.index} />;
  }
  const backLink = <TextLink title="Back" muted onPress={onBack} />;
  // A failed load and an empty list share one page and one reload, and differ only in their words.
  if (load.error || questions.length === 0) {
    return (
      <MintPage centred>
        <Headline
          symbol="😔"
          title={load.error ? 'Something went wrong' : 'No quizzes available'}
          text={
            load.error
              ? CHECK_CONNECTION
              : 'Guest challenges are not available right now. Try signing up to play!'
          }
        />
        <Button title="Try Again" onPress={load.reload} style={styles.main} />
        {backLink}
      </MintPage>
    );
  }
  return (
    <MintPage centred>
      <Headline
        symbol={<StatusPill tone="warn" label="GUEST MODE" dot={false} />}
        title="Free Quiz Challenge"
        text={`${questions.length} questions | Earn Gold | No account needed`}
      />
      <Button title="Start Challenge" onPress={quiz.start} style={styles.main} />
      <Text style={styles.hint}>Sign up after to keep your coins & earn rewards</Text>
      {backLink}
    </MintPage>
  );
}

function LoadingPage({ label }: { label: string }) {
  return (
    <MintPage centred>
      <LoadingState label={label} />
    </MintPage>
  );
}

const styles = StyleSheet.create({
  main: { minHeight: 52, marginBottom: 8 },
  hint: { marginTop: 6, fontSize: 13, textAlign: 'center', color: colors.text3 },
});
