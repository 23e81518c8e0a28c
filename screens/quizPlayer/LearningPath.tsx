/*
 * Shows the result of a finished quiz and offers ways to go on. The screen loads two things side
 * by side: the learning path for its params, which the page waits for, and the quiz categories,
 * which it does not wait for. The category name from the first is looked up in the second to get
 * the code that the category page and a new round need. Playing again starts a free round and
 * passes its data on to the ready room.
 */
import { StyleSheet, Text, View } from 'react-native';
import { readLearningPath } from '@/member-frame/data/learningPath';
import { type QuizCategory, readQuizCategories } from '@/member-frame/data/quizEconomy';
import { startRound } from '@/member-frame/data/rounds';
import { Async, Button, Card, Progress, Row, Section } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { colors, mintType } from '@/theme/colors';
import type { ScreenProps } from '@/utils/routes';
import { accuracyColor } from './accuracy';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** Suggestions for what to do after a quiz. */
export default function LearningPathScreen({ params, onNavigate: go, onBack }: Props) {
  // Depends on params, so opening the screen with the result of another quiz reads a new learning
  // path.
  const learningPath = useAsync(() => readLearningPath(params), [params]);
  const categories = useAsync(readQuizCategories, []);
  // The name is empty until the learning path is loaded. It is read out here, outside the Async
  // block, because the functions below need it too.
  const { category = '' } = learningPath.data ?? {};
  // Finds the code by an exact match of the name. The result is undefined when there is no list
  // yet or no category of that name, and callers must allow for both.
  const codeIn = (list?: readonly QuizCategory[]) =>
    list?.find(({ name }) => name === category)?.code;
  const openCategory = () => go('category-detail', { categoryCode: codeIn(categories.data) });

  // Starts the round and returns what the ready room needs. If reading the categories fails, the
  // function ends before startRound, so no round has been started by then.
  const startAgain = async () => {
    // On a slow line, members press the button before the categories have loaded.
    const code = codeIn(categories.data ?? (await readQuizCategories()));
    // An unknown category falls back to the general one instead of stopping the member. The second
    // argument, 0, has to agree with the entryFee of 0 handed to the ready room below.
    const quizData = await startRound(code ?? 'general', 0);
    // The name follows the code, not the learning path: if the lookup found nothing, the round is
    // a general one, and showing the old category's name would mislabel it.
    return { quizData, categoryName: code ? category : 'General Knowledge' };
  };
  // The Play Again button takes both its busy state and its press handler from this action, and
  // moving to the ready room happens in onDone, after the round exists.
  const playAgain = useAction(startAgain, {
    alert: 'Could not start quiz',
    onDone: ({ quizData, categoryName }) =>
      go('ready-room', { configId: quizData.config_id, categoryName, entryFee: 0, quizData }),
  });

  return (
    <MintPage backLabel="Back" onBack={onBack}>
      <Async
        load={learningPath}
        loadingText="Loading recommendations..."
        failure={{
          title: 'Could not load',
          text: toMemberText(learningPath.error, 'Failed to load'),
        }}
      >
        {({ score, total, diamonds, xp, xpNeeded, level }) => {
          // A total of 0 gives 0 instead of a division by zero, and the result is capped at 100.
          // For example, 7 of 9 is 77.8 and becomes 78.
          const accuracy = total > 0 ? Math.min(100, Math.round((score / total) * 100)) : 0;
          // The score and the accuracy share this colour, so the two figures can't give different
          // verdicts.
          const color = accuracyColor(accuracy);
          // The level card is left out unless xpNeeded is above 0, which also protects the
          // division for the progress bar: 150 of 400 XP gives 37.5, rounded to 38.
          return (
            <>
              <Headline
                title="What's Next?"
                text={`Based on your ${category} result — here's how to level up.`}
              />
              <Figures
                figures={[
                  { label: 'score', value: `${score}/${total}`, color },
                  { label: '💎 diamonds', value: `+${diamonds}`, color: colors.goldVal },
                  { label: 'accuracy', value: `${accuracy}%`, color },
                ]}
              />
              {xpNeeded > 0 && (
                <Card>
                  <Row style={styles.line}>
                    <Text style={styles.category}>{category}</Text>
                    <Text style={styles.level}>{`Level ${level}`}</Text>
                  </Row>
                  <Progress
                    pct={Math.round((xp / xpNeeded) * 100)}
                    accessibilityLabel={`Level ${level}`}
                  />
                  <Text style={styles.caption}>
                    {`${xp} / ${xpNeeded} XP to Level ${level + 1}`}
                  </Text>
                </Card>
              )}
              <Section title="Recommended next">
                <ListRow
                  emoji="📈"
                  title="Practice weak topics"
                  text="Improve your score"
                  onPress={() => go('quick-play')}
                />
                <ListRow
                  emoji="🏅"
                  title="Try for a badge"
                  text="Score 80%+ to unlock"
                  onPress={openCategory}
                />
                <ListRow
                  emoji="🏆"
                  title="Join a Pool"
                  text="Compete for prizes"
                  onPress={() => go('pools')}
                />
                <ListRow
                  emoji="⚡"
                  title="Boss Level"
                  text="Double-or-nothing challenge"
                  onPress={() => go('boss-level')}
                />
              </Section>
              <View style={styles.buttons}>
                <Button
                  title="Play Again"
                  variant="secondary"
                  busy={playAgain.busy}
                  onPress={playAgain.run}
                  style={styles.button}
                />
                <Button title="Try Harder" onPress={openCategory} style={styles.button} />
              </View>
            </>
          );
        }}
      </Async>
    </MintPage>
  );
}

/**
 * The category may shrink, so a long name gives way to the level beside it instead of pushing it
 * out of the row.
 */
const styles = StyleSheet.create({
  line: { justifyContent: 'space-between', gap: 10, marginBottom: 10 },
  category: { ...mintType.label, flexShrink: 1 },
  level: { fontSize: 15, fontWeight: '800', color: colors.greenVal },
  caption: { marginTop: 8, fontSize: 13, color: colors.text2 },
  buttons: { flexDirection: 'row', gap: 10 },
  button: { flex: 1 },
});
