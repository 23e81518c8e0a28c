/*
 * Bridges the time between starting a round and its first question with a short countdown. The
 * values from navigation arrive untyped and are read with fallbacks before use. One state, the
 * count, drives everything: each step down schedules the next, and 0 opens the quiz with the data
 * received here. Rounds marked as awaited start from a higher count and show an additional notice.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Card, Heading } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { InSight } from '@/member-frame/kit/InSight';
import { useIsLow } from '@/member-frame/kit/metrics';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { Eased } from '@/platform/Eased';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { minutesAndSeconds } from '@/utils/dates';
import { number, record, records, text } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import { JACKPOT_LIMIT_SECONDS } from '@/utils/quizPay';
import type { ScreenProps } from '@/utils/routes';
import { NotPracticeNotice } from './entry/NotPracticeNotice';
import { Stakes } from './round/Stakes';
import { Tags } from './round/Tags';

const COUNT_FROM = 3;
/** In seconds. This leaves time to read what the round counts for, and to go back. */
const COUNT_FROM_AWAITED = 6;
/**
 * Only for the tag, when the data holds no questions that can be counted.
 */
const USUAL_QUESTIONS = 10;
const JACKPOT_LIMIT = `${minutesAndSeconds(JACKPOT_LIMIT_SECONDS)} for the jackpot`;

/**
 * Values of type unknown have to go through the readers from json before they are shown or
 * compared. The configId is only passed on, so it stays as it is.
 */
interface ReadyRoomProps extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  configId: unknown;
  categoryName: unknown;
  entryFee: unknown;
  quizData: unknown;
}

/** Shows what can be won, counts down, and opens the round, which has already been started. */
export default function ReadyRoomScreen(props: ReadyRoomProps) {
  const { configId, onNavigate: go, onBack } = props;
  const quizData = record(props.quizData);
  // The operator is || so that an empty name gets the fallback too.
  const categoryName = text(props.categoryName) || 'General Knowledge';
  const entryFee = number(props.entryFee);
  const questionCount = records(quizData.questions).length || USUAL_QUESTIONS;
  const tags = [pluralize(questionCount, 'question'), '10s per Q'];
  const isLow = useIsLow();
  // Only a real true counts. A text such as “true” gives the short countdown and no notice.
  const isAwaited = quizData.is_awaited === true;
  // Read on the first render only, so a later change of isAwaited doesn't restart the count.
  const [count, setCount] = useState(isAwaited ? COUNT_FROM_AWAITED : COUNT_FROM);

  // Runs while the count isn't 0, one second per step: 3, 2, 1, 0. At 0 the condition is false and
  // the chain ends, so the count never becomes negative.
  useEffectWhen(count, () => setCount(count - 1), 1000);
  // The attempt already exists, and its id comes from quizData. It is passed on with the
  // questions, so the next page continues this attempt and doesn't need another one.
  useEffectWhen(count === 0, () => {
    const attemptId = number(quizData.attempt_id);
    go('quiz-play', { configId, quizData, categoryName, entryFee, attemptId });
  });

  // The key on Eased changes with the count, so each figure is a new element and its animation
  // plays from the start. At 0 the figure gives way to “GO!”. The jackpot tag appears only for
  // rounds with a fee.
  return (
    <MintPage onBack={onBack} backLabel="‹ Back">
      <Tags tags={entryFee > 0 ? [...tags, JACKPOT_LIMIT] : tags} />
      <Text style={styles.ready}>GET READY</Text>
      <Heading level={1} style={styles.category}>
        {categoryName}
      </Heading>
      <Card>
        <Text style={styles.entry}>
          {entryFee > 0 ? `$${entryFee.toFixed(2)} entry` : 'Free (Silver)'}
        </Text>
        <Stakes fee={entryFee} isDetailed />
      </Card>
      <InSight>
        {isAwaited && <NotPracticeNotice />}
        <Disc size={isLow ? 72 : 132} background={colors.bg1} style={styles.ring}>
          <Eased key={count} from={{ opacity: 0, scale: 0.4 }} to={{}} ms={180} spring>
            <Text allowFontScaling={false} style={[styles.count, isLow && styles.smallCount]}>
              {count || 'GO!'}
            </Text>
          </Eased>
        </Disc>
        <Text style={styles.status}>{count ? 'Quiz starts in' : 'Starting now!'}</Text>
        <Text style={styles.hint}>Answer fast for bonus coins</Text>
      </InSight>
    </MintPage>
  );
}

/**
 * The count ignores the system's font scaling because the disc has a fixed size. On low screens
 * both get smaller: 72 instead of 132, and 30 instead of 50.
 */
const styles = StyleSheet.create({
  ready: {
    marginTop: space.lg,
    fontSize: 13,
    fontWeight: '800',
    letterSpacing: 2,
    textAlign: 'center',
    color: colors.text3,
  },
  category: {
    marginTop: 4,
    marginBottom: space.md,
    fontSize: 25,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.text1,
  },
  entry: { ...mintType.h2, marginBottom: 6 },
  ring: { alignSelf: 'center', marginTop: space.sm, borderWidth: 6, borderColor: colors.green },
  count: { fontSize: 50, fontWeight: '800', color: colors.greenVal },
  smallCount: { fontSize: 30 },
  status: { ...mintType.name, marginTop: space.md, textAlign: 'center' },
  hint: { marginTop: 4, fontSize: 14, textAlign: 'center', color: colors.text2 },
});
