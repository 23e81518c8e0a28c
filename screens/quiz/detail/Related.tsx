/*
 * Lists the related quizzes of a quiz as cards in a titled strip, each with its name, fee and play
 * count, and hands the pressed one to `onOpen`.
 */
import { StyleSheet, Text } from 'react-native';
import type { QuizDetail } from '@/member-frame/data/quizConfigs';
import { Card } from '@/member-frame/kit';
import { TitledStrip } from '@/screens/quiz/catalogue/TitledStrip';
import { colors, mintType } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { pluralize } from '@/utils/pluralize';

/**
 * Derived from QuizDetail, so it follows that type when the related entries change.
 */
type RelatedQuiz = QuizDetail['related'][number];

interface RelatedProps {
  quizzes: readonly RelatedQuiz[];
  onOpen: (quiz: RelatedQuiz) => void;
}

export function Related({ quizzes, onOpen }: RelatedProps) {
  // Stays above the early return, because React needs the same hooks to run on each render.
  const { fmtWalletUSD } = useMoney();
  // Without this, the heading would stand over an empty strip.
  if (quizzes.length === 0) return null;
  return (
    <TitledStrip title="Related Quizzes">
      {quizzes.map((quiz) => (
        <Card key={quiz.id} onPress={() => onOpen(quiz)} style={styles.card}>
          <Text numberOfLines={2} style={styles.name}>
            {quiz.name}
          </Text>
          <Text style={styles.line}>
            {`${quiz.entry_fee ? fmtWalletUSD(quiz.entry_fee) : 'Free'} · ${pluralize(quiz.playCount, 'play')}`}
          </Text>
        </Card>
      ))}
    </TitledStrip>
  );
}

const styles = StyleSheet.create({
  card: { width: 168, justifyContent: 'space-between', marginBottom: 0 },
  name: mintType.label,
  line: { marginTop: 6, fontSize: 13, color: colors.text2 },
});
