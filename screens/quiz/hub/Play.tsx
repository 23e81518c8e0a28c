/*
 * Plays a quiz round, one question at a time, from the server's start reply to the count handed to
 * onEnd. useRound drives it: it supplies the current question, the verdicts and the deadline, and
 * takes the answers, the end of the clock and the skips. Play itself holds the parsed questions
 * and the used power-ups. It works out the points with scoreAt, on each render for the display and
 * again at the end for the final count. A used power-up is reported back by Powerups and stored in
 * uses, which can change the score and disables its button.
 */
import { useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { Answers } from '@/member-frame/cards/Answers';
import type { PowerupStock } from '@/member-frame/data/powerups';
import {
  countUnjudged,
  type PlayedRound,
  type RoundQuestion,
  toQuestions,
  type Verdicts,
} from '@/member-frame/data/rounds';
import { Button, Card, Heading, Progress } from '@/member-frame/kit';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { InSight } from '@/member-frame/kit/InSight';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { LiveRegionText } from '@/platform/LiveRegion';
import { Picture } from '@/platform/Picture';
import { Clock } from '@/screens/quiz/round/Clock';
import { RisingReward } from '@/screens/quiz/round/Reward';
import { type GivenAnswer, useRound } from '@/screens/quiz/round/useRound';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { number, type Wire } from '@/utils/json';
import { diamondsForFee } from '@/utils/quizPay';
import { Powerups } from './Powerups';
import { tallyOf } from './tally';

/**
 * Handed whole to useRound, which applies it; nothing else in this file reads these values.
 */
export const RULES = { seconds: 12, afterAnswer: 1200, afterTimeout: 800 };

/** The result of a round, as the phone counted it. */
export interface EndedRound {
  /**
   * The part that is submitted. The other fields let the result page show something before the
   * server replies.
   */
  round: PlayedRound;
  /** Includes an extra life. */
  score: number;
  /** The right answers without an extra life. */
  rightCount: number;
  /** The number of answers without a verdict. */
  openCount: number;
  total: number;
  /**
   * Based on rightCount and not on score: 8 right answers at 2 diamonds each give 16, also with an
   * extra life that lifts the score to 9. The streak bonus isn't included.
   */
  diamonds: number;
  bonus: number;
}

interface PlayProps {
  /** The reply that started the round. */
  startReply: Wire;
  categoryName: string;
  /** The entry fee in US dollars. */
  fee: number;
  /**
   * Quantities aren't lowered here after a use; the parent hears of it through onUsed.
   */
  powerups: readonly PowerupStock[];
  onUsed: (code: string) => void;
  onEnd: (ended: EndedRound) => void;
}

export function Play({ startReply, categoryName, fee, powerups, onUsed, onEnd }: PlayProps) {
  // Parsed once, when the component mounts, so the questions stay the same array through all
  // renders. A new startReply alone doesn't replace them; another round needs a new mount.
  const [questions] = useState(() => toQuestions(startReply.questions));
  const attemptId = number(startReply.attempt_id);
  const configId = number(startReply.config_id);
  /** The used power-ups, by code, with the index of the question. */
  const [uses, setUses] = useFormDraft<Record<string, number>>(`round ${attemptId}`, () => ({}));
  // A multiplier of 0 counts as 1, so that a right answer still earns something.
  const diamondsPerAnswer = number(startReply.coin_multiplier) || 1;
  const total = questions.length;

  // Tallies the verdicts for a question index and adds the extra life. The tally's own score is
  // renamed to rightCount, because the diamonds are based on it, while the score returned here
  // includes the life: of 10 questions, 8 right with a life make 9, and 10 right stay 10 through
  // Math.min. The other counts, such as the streak and the bonus, pass through unchanged.
  function scoreAt(questionIndex: number, verdicts: Verdicts) {
    const { score: rightCount, ...counts } = tallyOf(verdicts, questionIndex, uses.skip);
    // An extra life adds a point, if one is missing, but earns nothing.
    return {
      ...counts,
      rightCount,
      score: Math.min(total, rightCount + ('life' in uses ? 1 : 0)),
    };
  }

  // The returned skip has two users: the skip power-up and the button below a settled answer.
  const { index, question, verdicts, givenAnswer, endsAt, giveAnswer, onTimeUp, skip } = useRound({
    attemptId,
    questions,
    configId,
    categoryName,
    entryFee: fee,
    rules: RULES,
    // Works with the final verdicts it is given and not with those of the last render, which may
    // lag behind.
    onEnd(answers, seconds, finalVerdicts) {
      // Counts the whole round: total is 10 for ten questions, where the index of the last one is
      // 9.
      const { score, rightCount, bonus } = scoreAt(total, finalVerdicts);
      const round = { attemptId, answers, seconds, entryFee: fee };
      onEnd({
        round,
        score,
        rightCount,
        openCount: countUnjudged(answers, finalVerdicts),
        total,
        diamonds: rightCount * diamondsPerAnswer,
        bonus,
      });
    },
  });
  // The running count for the current index, behind the earned diamonds in the bar and the streak
  // in the praise.
  const { rightCount, streak } = scoreAt(index, verdicts);
  // Has to come after the hooks above, since React needs them to run in the same order on every
  // render. The code below can then take the question as defined.
  if (!question) return null;

  return (
    <View style={styles.page}>
      <MintPage
        top={
          <>
            <View style={styles.bar}>
              <Text style={styles.place}>{`Q${index + 1}/${total}`}</Text>
              <Clock prefix="⏱ " endsAt={endsAt} onEnd={onTimeUp} />
              <Text style={styles.earned}>
                {fee > 0 ? `◇ ${rightCount * diamondsPerAnswer} earned` : 'Silver (practice)'}
              </Text>
            </View>
            <Progress
              pct={(index / total) * 100}
              accessibilityLabel={`${index} of ${total} questions done`}
            />
          </>
        }
      >
        <Powerups
          stock={powerups}
          uses={uses}
          configId={configId}
          questionIndex={index}
          onUsed={(code, questionIndex) => {
            // The parent gets only the code. The question's index goes into uses, from where
            // scoreAt hands a skipped one to the tally; the key alone marks the power-up as used.
            onUsed(code);
            setUses({ [code]: questionIndex });
          }}
          onSkip={skip}
        />
        <InSight key={index}>
          <Question question={question} categoryName={categoryName} />
          <Answers
            question={question}
            chosenId={givenAnswer?.answerId}
            rightId={givenAnswer?.rightId}
            isWrong={givenAnswer?.isCorrect === false}
            isLocked={givenAnswer !== undefined}
            isDimmed
            onAnswer={giveAnswer}
          />
        </InSight>
        <Verdict
          givenAnswer={givenAnswer}
          streak={streak}
          isLast={index + 1 === total}
          onNext={skip}
        />
      </MintPage>
      {fee > 0 && givenAnswer?.isCorrect && <RisingReward text={`+${diamondsForFee(fee)} ◇`} />}
    </View>
  );
}

/** In lower windows, a picture below the question would push the answers out of sight. */
const HIGH_WINDOW = 820;

function Question({ question, categoryName }: { question: RoundQuestion; categoryName: string }) {
  // A window height of 819 is low and 820 isn't. The hook renders again when the window changes,
  // so turning the phone can switch the layout.
  const isLow = useWindowDimensions().height < HIGH_WINDOW;
  const hasPicture = question.picture !== '';
  // Without a picture the text keeps the full width, however low the window is. React Native
  // ignores the false entries this puts into the styles.
  const isSideBySide = hasPicture && isLow;
  return (
    <Card style={isSideBySide && styles.sideBySide}>
      <View style={isSideBySide && styles.narrow}>
        <Text style={styles.category}>{categoryName.toUpperCase()}</Text>
        <Heading level={1} style={[styles.question, isSideBySide && styles.small]}>
          {question.text}
        </Heading>
      </View>
      {hasPicture && (
        <Picture
          source={mediaSource(question.picture)}
          fit="contain"
          style={[styles.picture, isSideBySide ? styles.beside : styles.below]}
        />
      )}
    </Card>
  );
}

interface VerdictProps {
  givenAnswer: GivenAnswer | undefined;
  streak: number;
  /**
   * Changes only the button's title; a press calls the same onNext.
   */
  isLast: boolean;
  onNext: () => void;
}

/**
 * The shortest streak that is named: 2 gives "Correct!" and 3 gives "Correct! 3 streak!".
 */
const PRAISED_STREAK = 3;

/** Says whether an answer was right. Shows nothing if the time ran out. */
function Verdict({ givenAnswer, streak, isLast, onNext }: VerdictProps) {
  // The button is part of this panel, so the member can't move on with it before the answer is
  // settled.
  if (!givenAnswer?.isSettled || givenAnswer.answerId === undefined) return null;
  // Has three cases: true, false, and undefined for an answer that has no verdict yet.
  const { isCorrect } = givenAnswer;
  const praise = streak >= PRAISED_STREAK ? `Correct! ${streak} streak!` : 'Correct!';
  const verdictText = isCorrect ? praise : 'Wrong';
  const verdictColor = isCorrect ? colors.green : colors.red;
  // Has to be checked before verdictText and verdictColor are used, because an undefined isCorrect
  // falls into their "Wrong" and red branches.
  const isKnown = isCorrect !== undefined;
  return (
    <View style={[styles.verdict, { borderColor: isKnown ? verdictColor : colors.gold }]}>
      <LiveRegionText role="status" style={styles.words}>
        {isKnown ? verdictText : 'Answer saved. You’ll see at the end if it is right.'}
      </LiveRegionText>
      <Button title={isLast ? 'See results' : 'Next'} onPress={onNext} />
    </View>
  );
}

/**
 * Side by side, the text fills the width that the picture of 96 and the gap leave over. Below the
 * text, the picture gets a fixed height instead.
 */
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
  category: { fontSize: 12, fontWeight: '800', letterSpacing: 1, color: colors.text3 },
  question: {
    marginTop: 6,
    fontSize: 20,
    fontWeight: '700',
    lineHeight: 28,
    color: colors.text1,
  },
  sideBySide: { flexDirection: 'row', gap: space.md },
  narrow: { flex: 1 },
  small: { marginTop: 2, fontSize: 16, lineHeight: 20 },
  picture: { borderRadius: radius.sm },
  below: { height: 180, marginTop: space.md },
  beside: { width: 96, minHeight: 96 },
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
  words: { ...mintType.name, flex: 1 },
});
