/*
 * Shows fixed interview tips and practice questions, of which one at a time can be opened to
 * reveal a hint. The state holds the text of the open question, or undefined when all are closed.
 * Nothing is loaded or saved, so the choice is gone once the screen unmounts.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import { Button, Card, Heading, Row } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';

/**
 * Each tip is also its React key, so the texts must differ.
 */
const TIPS = [
  'Research the company and role before the interview.',
  'Use the STAR method: Situation, Task, Action, Result.',
  'Prepare 3–5 examples of past achievements.',
  'Ask thoughtful questions at the end.',
  'Practice aloud — not just in your head.',
];

/**
 * The keys are both the labels on the pills and the set of categories a question may use.
 */
const CATEGORY_COLORS = {
  Behavioural: colors.purple,
  Technical: colors.greenVal,
  Motivation: colors.goldVal,
  Situational: colors.red,
} as const;

/**
 * The type ties each category to a colour above, so a misspelt or new category without a colour
 * doesn't compile. The question's text identifies its card, both as the key and as the open one,
 * so two identical questions would open together.
 */
const QUESTIONS: [category: keyof typeof CATEGORY_COLORS, question: string][] = [
  ['Behavioural', 'Tell me about a time when you had to meet a difficult deadline.'],
  ['Behavioural', 'Describe how you worked with a colleague who was hard to work with.'],
  ['Technical', 'How do you approach a complex problem that you have never met before?'],
  ['Motivation', 'Why do you want this role, and why now?'],
  ['Technical', 'What is your strongest technical skill, and where did you last use it?'],
  ['Situational', 'What would you do if you disagreed with your manager’s decision?'],
];

/**
 * One hint serves all the questions, whatever their category.
 */
const HINT =
  'Think of a specific example from your experience. Use STAR: Situation → Task → Action → Result.';

export default function InterviewPrepScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  // Keeping a single question, rather than a flag for each card, is what closes the previous card
  // when another opens.
  const [shownQuestion, setShownQuestion] = useState<string>();
  return (
    <MintPage
      backLabel="‹ Back"
      onBack={onBack}
      footer={<Button title="Mock Interview (v2)" disabled />}
    >
      <Heading level={1} style={styles.head}>
        Interview Prep
      </Heading>
      <Text style={styles.text}>
        Practice questions and expert tips to ace your next interview.
      </Text>
      <Card style={styles.tips}>
        <Text style={styles.title}>Quick Tips</Text>
        {TIPS.map((tip) => (
          <Text key={tip} style={styles.text}>{`• ${tip}`}</Text>
        ))}
      </Card>
      <Heading style={styles.title}>Practice Questions</Heading>
      {QUESTIONS.map(([category, question]) => {
        // Tapping the open question clears the state, and tapping a different one replaces it.
        // Screen readers learn the state from aria-expanded, so the arrow is hidden from them.
        const isOpen = question === shownQuestion;
        return (
          <Card key={question}>
            <Pressable
              role="button"
              aria-expanded={isOpen}
              onPress={() => setShownQuestion(isOpen ? undefined : question)}
            >
              <Row style={styles.top}>
                <StatusPill tone={CATEGORY_COLORS[category]} label={category} dot={false} />
                <Text aria-hidden style={styles.text}>
                  {isOpen ? '∧' : '∨'}
                </Text>
              </Row>
              <Text style={styles.question}>{question}</Text>
              {isOpen && <Text style={styles.hint}>{HINT}</Text>}
            </Pressable>
          </Card>
        );
      })}
    </MintPage>
  );
}

const styles = StyleSheet.create({
  head: { fontSize: 24, fontWeight: '800', color: colors.text1 },
  text: { fontSize: 14, lineHeight: 22, color: colors.text2 },
  tips: { marginTop: space.md },
  title: { marginBottom: space.sm, fontSize: 17, fontWeight: '700', color: colors.text1 },
  top: { justifyContent: 'space-between', marginBottom: space.sm },
  question: { fontSize: 15, fontWeight: '600', lineHeight: 21, color: colors.text1 },
  hint: { marginTop: space.sm, fontSize: 14, lineHeight: 21, color: colors.greenVal },
});
