import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '../../../api/media';
import { Answers } from '../../../member-frame/cards/Answers';
import type { PowerupStock } from '../../../member-frame/data/powerups';
import {
  type PlayedRound,
  type RoundQuestion,
  toQuestions,
  unjudged,
  type Verdicts,
} from '../../../member-frame/data/rounds';
import { Button, Card, Heading, Progress } from '../../../member-frame/kit';
import { useFormDraft } from '../../../member-frame/kit/forms/useFormDraft';
import { MintPage } from '../../../member-frame/kit/mint/MintPage';
import { LiveRegionText } from '../../../platform/LiveRegion';
import { Picture } from '../../../platform/Picture';
import { colors } from '../../../theme/colors';
import { radius, space } from '../../../theme/tokens';
import { number, type Wire } from '../../../utils/json';
import { diamondsAtStep } from '../../../utils/quizPay';
import { Clock } from '../round/Clock';
import { RisingReward } from '../round/Reward';
import { type GivenAnswer, useRound } from '../round/useRound';
import { Powerups } from './Powerups';
import { tallyOf } from './tally';

export const RULES = { seconds: 12, afterAnswer: 1200, afterTimeout: 800 };

/** The result of a round, as the phone counted it. */
export interface Ended {
  round: PlayedRound;
  /** Includes an extra life. */
  score: number;
  /** The right answers without an extra life. */
  right: number;
  /** The number of answers without a verdict. */
  open: number;
  total: number;
  diamonds: number;
  bonus: number;
}

interface PlayProps {
  /** The reply that started the round. */
  sent: Wire;
  categoryName: string;
  /** The entry fee in US dollars. */
  fee: number;
  powerups: readonly PowerupStock[];
  onUsed: (code: string) => void;
  onEnd: (ended: Ended) => void;
}

export function Play({ sent, categoryName, fee, powerups, onUsed, onEnd }: PlayProps) {
  const [questions] = useState(() => toQuestions(sent.questions));
  const attemptId = number(sent.attempt_id);
  const configId = number(sent.config_id);
  /** The used power-ups, by code, with the index of the question. */
  const [used, setUsed] = useFormDraft<Record<string, number>>(`round ${attemptId}`, () => ({}));
  const perAnswer = number(sent.coin_multiplier) || 1;
  const total = questions.length;

  function scoreAt(at: number, verdicts: Verdicts) {
    const { score: right, ...row } = tallyOf(verdicts, at, used.skip);
    // An extra life counts as a right answer, if one is missing.
    return { ...row, right, score: Math.min(total, right + ('life' in used ? 1 : 0)) };
  }

  const { place, question, verdicts, givenAnswer, endsAt, answer, timeUp, skip } = useRound({
    attemptId,
    questions,
    configId,
    categoryName,
    entryFee: fee,
    rules: RULES,
    onEnd(answers, seconds, judged) {
      const { score, right, bonus } = scoreAt(total, judged);
      const round = { attemptId, answers, seconds, entryFee: fee };
      onEnd({
        round,
        score,
        right,
        open: unjudged(answers, judged),
        total,
        diamonds: score * perAnswer,
        bonus,
      });
    },
  });
  const { score, streak } = scoreAt(place, verdicts);
  if (!question) return null;

  return (
    <View style={styles.page}>
      <MintPage>
        <View style={styles.bar}>
          <Text style={styles.place}>{`Q${place + 1}/${total}`}</Text>
          <Clock sign="⏱ " endsAt={endsAt} onEnd={timeUp} />
          <Text style={styles.earned}>
            {fee > 0 ? `◇ ${score * perAnswer} earned` : 'Silver (practice)'}
          </Text>
        </View>
        <Progress
          pct={(place / total) * 100}
          accessibilityLabel={`${place} of ${total} questions done`}
        />
        <Powerups
          stock={powerups}
          used={used}
          configId={configId}
          place={place}
          onUsed={(code, at) => {
            onUsed(code);
            setUsed({ [code]: at });
          }}
          onSkip={skip}
        />
        <Question question={question} categoryName={categoryName} />
        <Answers
          question={question}
          chosen={givenAnswer?.answerId}
          right={givenAnswer?.right}
          locked={givenAnswer !== undefined}
          dimmed
          onAnswer={answer}
        />
        <Verdict
          givenAnswer={givenAnswer}
          streak={streak}
          isLast={place + 1 === total}
          onNext={skip}
        />
      </MintPage>
      {fee > 0 && givenAnswer?.correct && <RisingReward text={`+${diamondsAtStep(fee)} ◇`} />}
    </View>
  );
}

function Question({ question, categoryName }: { question: RoundQuestion; categoryName: string }) {
  return (
    <Card style={styles.card}>
      <Text style={styles.category}>{categoryName.toUpperCase()}</Text>
      <Heading level={1} style={styles.question}>
        {question.text}
      </Heading>
      {question.picture !== '' && (
        <Picture source={mediaSource(question.picture)} fit="contain" style={styles.picture} />
      )}
    </Card>
  );
}

interface VerdictProps {
  givenAnswer: GivenAnswer | undefined;
  streak: number;
  isLast: boolean;
  onNext: () => void;
}

const FROM_STREAK = 3;

/** Says whether an answer was right. Shows nothing if the time ran out. */
function Verdict({ givenAnswer, streak, isLast, onNext }: VerdictProps) {
  if (!givenAnswer?.settled || givenAnswer.answerId === undefined) return null;
  const { correct } = givenAnswer;
  const praise = streak >= FROM_STREAK ? `Correct! ${streak} streak!` : 'Correct!';
  const words = correct ? praise : 'Wrong';
  const edge = correct ? colors.green : colors.red;
  const isKnown = correct !== undefined;
  return (
    <View style={[styles.verdict, { borderColor: isKnown ? edge : colors.gold }]}>
      <LiveRegionText role="status" style={styles.words}>
        {isKnown ? words : 'Answer saved. You’ll see at the end if it is right.'}
      </LiveRegionText>
      <Button title={isLast ? 'See results' : 'Next'} onPress={onNext} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 10,
    marginBottom: space.sm,
  },
  place: { fontSize: 15, fontWeight: '800', color: colors.text1 },
  earned: {
    flexGrow: 1,
    fontSize: 14,
    fontWeight: '700',
    textAlign: 'right',
    color: colors.greenVal,
  },
  card: { marginTop: space.md },
  category: { fontSize: 12, fontWeight: '800', letterSpacing: 1, color: colors.text3 },
  question: {
    marginTop: 6,
    fontSize: 20,
    fontWeight: '700',
    lineHeight: 28,
    color: colors.text1,
  },
  picture: { height: 180, marginTop: space.md, borderRadius: radius.sm },
  verdict: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    marginTop: space.md,
    padding: 10,
    paddingLeft: space.md,
    borderWidth: 1.5,
    borderRadius: radius.md,
    backgroundColor: colors.bg1,
  },
  words: { flex: 1, fontSize: 16, fontWeight: '700', color: colors.text1 },
});
