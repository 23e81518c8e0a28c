import { ActivityIndicator, ScrollView, StyleSheet, Text, View } from 'react-native';
import { Button } from '../../member-frame/kit';
import { TextLink } from '../../member-frame/kit/forms/TextLink';
import { colors } from '../../theme/colors';
import { text } from '../../utils/json';
import type { ScreenProps } from '../../utils/routes';
import { Question } from './guest/Question';
import { useGuestQuiz } from './guest/useGuestQuiz';

interface GuestPlayProps extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  referralCode?: unknown;
}

/** A short quiz for those who want a taste; its coins live on this phone alone. */
export default function GuestPlayScreen({ referralCode, onNavigate, onBack }: GuestPlayProps) {
  const quiz = useGuestQuiz(text(referralCode), (score) =>
    onNavigate('guest-result', { ...score }),
  );
  const { load, questions, now } = quiz;
  if (load.loading) return <Waiting label="Loading quiz..." />;
  if (quiz.submitting) return <Waiting label="Calculating your score..." />;
  const question = now && questions[now.at];
  if (question) {
    return <Question key={now.at} quiz={quiz} question={question} place={now.at} />;
  }
  if (load.error || questions.length === 0) {
    return (
      <ScrollView contentContainerStyle={styles.page}>
        <Text style={styles.face}>😔</Text>
        <Text style={styles.title} role="heading">
          {load.error ? 'Something went wrong' : 'No quizzes available'}
        </Text>
        <Text style={styles.line}>
          {load.error
            ? 'Check your connection and try again.'
            : 'Guest challenges are not available right now. Try signing up to play!'}
        </Text>
        <Button title="Try Again" onPress={load.reload} style={styles.main} />
        <TextLink title="Back" muted onPress={onBack} />
      </ScrollView>
    );
  }
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <Text style={styles.badge}>GUEST MODE</Text>
      <Text style={styles.title} role="heading">
        Free Quiz Challenge
      </Text>
      <Text style={styles.line}>{questions.length} questions | Earn Gold | No account needed</Text>
      <Button title="Start Challenge" onPress={quiz.start} style={styles.main} />
      <Text style={styles.hint}>Sign up after to keep your coins & earn rewards</Text>
      <TextLink title="Back" muted onPress={onBack} />
    </ScrollView>
  );
}

function Waiting({ label }: { label: string }) {
  return (
    <View style={styles.page}>
      <ActivityIndicator size="large" color={colors.greenVal} />
      <Text style={styles.line}>{label}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: {
    flexGrow: 1,
    width: '100%',
    maxWidth: 460,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    padding: 24,
    backgroundColor: colors.bg1,
  },
  face: { fontSize: 56 },
  badge: {
    paddingHorizontal: 14,
    paddingVertical: 6,
    borderRadius: 14,
    overflow: 'hidden',
    fontSize: 12,
    fontWeight: '800',
    letterSpacing: 1,
    color: colors.goldVal,
    backgroundColor: colors.goldBg,
  },
  title: {
    marginTop: 16,
    fontSize: 25,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.text1,
  },
  line: {
    marginTop: 10,
    fontSize: 15,
    lineHeight: 22,
    textAlign: 'center',
    color: colors.text2,
  },
  main: { alignSelf: 'stretch', minHeight: 52, marginTop: 28, marginBottom: 8 },
  hint: { marginTop: 6, fontSize: 13, textAlign: 'center', color: colors.text3 },
});
