/*
 * Draws one of ten categories at random and leads into a round in it, by way of a short show. The
 * phase drives everything: the button sets it to 'spinning', a timer then draws the category and
 * sets 'starting', and a countdown in that phase ends in the request for the round. A round that
 * arrives is handed to the ready room, while a failure leads back to 'idle'. The roulette is only
 * for show, since the category is drawn when the spin ends, independently of the name on display.
 */
import { useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { startRound } from '@/member-frame/data/rounds';
import { Button } from '@/member-frame/kit';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAction } from '@/member-frame/kit/useAction';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { Eased } from '@/platform/Eased';
import { LiveRegion } from '@/platform/LiveRegion';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { records, type Wire } from '@/utils/json';
import { Refused } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { Tags } from './round/Tags';

const NAMES = [
  'General',
  'Science',
  'Music',
  'Fashion',
  'Sports',
  'Kenya',
  'Geography',
  'Food',
  'Movies',
  'Religion',
] as const;
/**
 * Shown as a sample while idle. The draw doesn't use this list, but takes from all of NAMES.
 */
const TAGS = ['General', 'Music', 'Sports', 'Science'];

const SPIN_MS = 2000;
/**
 * A spin of 2000 ms has room for about twelve names at this pace.
 */
const NAME_MS = 160;
const COUNT_MS = 900;
const COUNT_FROM = 3;
const TRY_AGAIN = 'Please try again.';

type Phase = 'idle' | 'spinning' | 'starting';

/** Picks a random category and starts a free round in it. */
export default function QuickPlayScreen({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const [phase, setPhase] = useState<Phase>('idle');
  const [index, setIndex] = useState(0);
  const [count, setCount] = useState(COUNT_FROM);
  // The index stays within 0 to 9, so the fallback is there for the type checker, which may treat
  // an indexed read as possibly undefined.
  const name = NAMES[index] ?? NAMES[0];

  // Math.random() stays below 1, so the index can't run past the end: 0.37 gives 3.7, then 3,
  // which is 'Fashion'. The count is reset together with the phase, because a count of 0 in
  // 'starting' would request the round at once.
  const drawCategory = () => {
    setIndex(Math.floor(Math.random() * NAMES.length));
    setCount(COUNT_FROM);
    setPhase('starting');
  };
  useEffectWhen(phase === 'spinning', drawCategory, SPIN_MS);

  const { run: startQuiz } = useAction(startCategoryRound, {
    alert: 'Could not start quiz',
    failure: TRY_AGAIN,
    onFailure() {
      setPhase('idle');
      setCount(COUNT_FROM);
      return false;
    },
    // Takes the category's name from the result, not from the draw, because the round may have
    // come from the general category instead.
    onDone: ({ quizData, categoryName }) =>
      onNavigate('ready-room', { quizData, categoryName, configId: quizData.config_id }),
  });
  const isStarting = phase === 'starting';
  // The condition is the count itself: 3, 2 and 1 are truthy and each lead to one more step, and 0
  // ends the countdown. The request therefore goes out about 2.7 seconds after the draw.
  useEffectWhen(isStarting && count, () => setCount(count - 1), COUNT_MS);
  useEffectWhen(isStarting && count === 0, () => void startQuiz(name));

  const lines: Record<Phase, string> = {
    idle: "We'll pick a random challenge and jump straight in. One tap, no fuss.",
    spinning: 'Picking your category...',
    starting: count > 0 ? `Starting ${name} in...` : 'Loading your quiz!',
  };
  return (
    <MintPage
      onBack={onBack}
      backLabel="‹ Back"
      footer={
        phase === 'idle' && (
          <Button title="⚡ Surprise me — Play" onPress={() => setPhase('spinning')} />
        )
      }
    >
      <Text style={styles.lucky}>FEELING LUCKY?</Text>
      <View style={styles.tile}>
        {phase === 'idle' && <Text style={styles.sign}>⚡</Text>}
        {phase === 'spinning' && <Roulette startIndex={index} />}
        {phase === 'starting' && (
          <Text role="timer" style={styles.sign}>
            {count || 'GO!'}
          </Text>
        )}
      </View>
      <Headline title="Quick Play" text={lines[phase]} />
      {phase === 'idle' ? (
        <Tags tags={TAGS} style={styles.tags} />
      ) : (
        <LiveRegion role="status" style={styles.waiting}>
          <ActivityIndicator color={colors.greenVal} />
          <Text style={styles.waitingText}>
            {phase === 'spinning' ? 'Rolling the dice...' : `Locking in: ${name}`}
          </Text>
        </LiveRegion>
      )}
    </MintPage>
  );
}

/** Starts a round in a category, or in the general one if that has no questions. */
async function startCategoryRound(name: string): Promise<{ quizData: Wire; categoryName: string }> {
  // A refusal becomes an empty round and so leads on to the general category. Another error, such
  // as a lost connection, is thrown at once without a second request.
  const quizData = await startRound(name.toLowerCase()).catch(ignoreRefusal);
  if (hasQuestions(quizData)) return { quizData, categoryName: name };
  const generalRound = await startRound('general').catch(ignoreRefusal);
  if (!hasQuestions(generalRound)) throw new Refused('', TRY_AGAIN);
  return { quizData: generalRound, categoryName: 'General Knowledge' };
}

function ignoreRefusal(error: unknown): Wire {
  if (error instanceof Refused) return {};
  throw error;
}

const hasQuestions = (round: Wire): boolean => records(round.questions).length > 0;

/** Runs through the names. Renders on its own, so that the page doesn't have to. */
function Roulette({ startIndex }: { startIndex: number }) {
  const [index, setIndex] = useState(startIndex);
  useEffect(() => {
    // The updater form is needed because the effect runs once and would otherwise keep seeing the
    // first index. The remainder leads from the last name back to the first.
    const timer = setInterval(() => setIndex((previous) => (previous + 1) % NAMES.length), NAME_MS);
    return () => clearInterval(timer);
  }, []);
  // A new key mounts a new Pulse for each name, so that its animation starts over.
  return <Pulse key={index} name={NAMES[index] ?? ''} />;
}

/**
 * Grows the name to 1.15 in the first 80 ms, then lets it shrink back to 1 in the other 80, which
 * fills the 160 ms until the next name.
 */
function Pulse({ name }: { name: string }) {
  const [isGrown, setGrown] = useState(false);
  return (
    <Eased
      from={{}}
      to={{ scale: isGrown ? 1 : 1.15 }}
      ms={NAME_MS / 2}
      onRest={() => setGrown(true)}
    >
      <Text style={styles.name}>{name}</Text>
    </Eased>
  );
}

const styles = StyleSheet.create({
  lucky: {
    marginTop: space.md,
    fontSize: 13,
    fontWeight: '800',
    letterSpacing: 2,
    textAlign: 'center',
    color: colors.text3,
  },
  tile: {
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    width: 200,
    height: 160,
    marginVertical: space.lg,
    borderWidth: 2,
    borderColor: colors.green,
    borderRadius: radius.lg,
    backgroundColor: colors.bg1,
  },
  sign: { fontSize: 54, fontWeight: '800', color: colors.greenVal },
  name: { fontSize: 26, fontWeight: '800', color: colors.text1 },
  tags: { marginBottom: space.lg },
  waiting: { alignItems: 'center', gap: 10 },
  waitingText: { fontSize: 15, color: colors.text2 },
});
