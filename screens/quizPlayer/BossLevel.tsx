/*
 * Plays a single question against the clock and then forwards to the result page. Everything hangs
 * on chosenIndex: a tap or the end of the countdown sets it, which locks the options, reveals the
 * right one and starts the effect that sends the answer. After the request settles, a short pause
 * leaves the solution visible before the result opens. Without an attempt id the same course runs
 * as practice and nothing is sent.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { Card, Heading } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { InSight } from '@/member-frame/kit/InSight';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Notice } from '@/member-frame/kit/Notice';
import { useCountdown } from '@/member-frame/kit/useCountdown';
import { Eased } from '@/platform/Eased';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { serverNow } from '@/utils/time';

/**
 * Time to answer, counted from the first render of the screen.
 */
const SECONDS = 15;
/**
 * From this many seconds down, the countdown turns red and beats.
 */
const LATE_SECONDS = 5;
/**
 * How long the solution stays visible, counted from the end of the request and not from the tap.
 */
const REVEAL_MS = 1_800;
/**
 * Used both for the fact on the page and for the coins of the result, so the two agree. A stake of
 * 80 gives 240 after a win.
 */
const WIN_FACTOR = 3;

export interface BossQuestion {
  text: string;
  /**
   * The texts also serve as React keys, so no two options of a question may be equal.
   */
  options: readonly string[];
  /** The index of the right option. */
  rightIndex: number;
}

/**
 * Used if the caller passes no question, as in a practice round opened on its own.
 */
const SAMPLE: BossQuestion = {
  text: 'Which year did the East African Community first collapse before its revival in 2000?',
  options: ['1977', '1982', '1991', '1967'],
  rightIndex: 0,
};

interface BossLevelProps extends Pick<ScreenProps, 'onForward' | 'onBack'> {
  coinsAtStake?: number;
  /** The attempt that the answer is sent for. Without it, this is practice. */
  attemptId?: number;
  question?: BossQuestion;
}

/** One last question with a time limit. */
export default function BossLevelScreen(props: BossLevelProps) {
  const { onBack, onForward, coinsAtStake = 80, attemptId, question = SAMPLE } = props;
  const { text, options, rightIndex } = question;
  // The initializer function runs once, so later renders don't push the deadline back. It is based
  // on the server's time, the clock that the rest of the countdown has to share.
  const [endsAt] = useState(() => serverNow() + SECONDS * 1000);
  /** -1 if the time ran out. */
  const [chosenIndex, setChosenIndex] = useState<number>();
  // True for -1 as well, so running out of time also locks the options and shows the right one.
  const isRevealed = chosenIndex !== undefined;
  // The end time is withdrawn once there is an answer. If the time runs out just as the member
  // taps, the ?? keeps the tapped index, including 0, and sets -1 only where nothing was chosen.
  const left = useCountdown(isRevealed ? undefined : endsAt, () =>
    setChosenIndex((previous) => previous ?? -1),
  );

  // An effect event sees the latest props when the timer fires, yet is no dependency of the
  // effect. A new onForward from the parent therefore doesn't restart the effect and send the
  // answer twice.
  const showResult = useEffectEvent(() => {
    // After a timeout the index is -1, which matches no option, so it counts as a loss with 0
    // coins and a score of 0 out of 1.
    const hasWon = chosenIndex === rightIndex;
    onForward('quiz-result', {
      bossWon: hasWon,
      coinsEarned: hasWon ? coinsAtStake * WIN_FACTOR : 0,
      score: hasWon ? 1 : 0,
      total: 1,
      categoryName: 'Boss Level',
      practice: !attemptId,
    });
  });
  // Runs in a fixed order: send the answer, wait for the request to settle, hold the reveal for
  // 1.8 seconds, then show the result.
  useEffect(() => {
    if (chosenIndex === undefined) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    let isMounted = true;
    // Index 0 is a real answer, hence the comparison with 0 instead of a test for truth. Practice
    // and timeouts leave this undefined.
    const reply =
      attemptId && chosenIndex >= 0 ? api.submitBossLevel(attemptId, chosenIndex) : undefined;
    // Wrapping the value lets a round without a request take the same path. The catch makes a
    // failed request continue to the result too, so the member isn't left on a locked page.
    Promise.resolve(reply)
      .catch(() => undefined)
      .then(() => {
        // The reply can come after the page is gone, when the cleanup had no timer to clear yet.
        // This check stops a late timer from navigating.
        if (isMounted) timer = setTimeout(() => showResult(), REVEAL_MS);
      });
    // Covers both phases: the flag stops a timer that hasn't been set, and clearTimeout one that
    // is already running.
    return () => {
      isMounted = false;
      clearTimeout(timer);
    };
  }, [chosenIndex, attemptId]);

  const color = left <= LATE_SECONDS ? colors.red : colors.goldVal;
  return (
    <MintPage bodyStyle={styles.body}>
      <Text style={styles.badge}>BOSS LEVEL</Text>
      <Headline symbol="🐉" title="Final Challenge" text="One question · double-or-nothing" />
      {!attemptId && <Notice tone="grey" text="This is practice. You can’t win or lose coins." />}
      <InSight>
        <View style={styles.facts}>
          <Fact value={`×${WIN_FACTOR}`} label="if you win" color={colors.goldVal} />
          <Fact value={`${coinsAtStake}`} label="coins at stake" color={colors.red} />
          <Fact
            value={`${left}s`}
            label="remaining"
            color={color}
            isBeating={left <= LATE_SECONDS}
          />
        </View>
        <Card>
          <Heading style={styles.question}>{text}</Heading>
        </Card>
        <View role="radiogroup" aria-label={text} style={styles.options}>
          {options.map((option, index) => (
            <Pressable
              key={option}
              role="radio"
              aria-checked={index === chosenIndex}
              aria-label={
                isRevealed && index === rightIndex ? `${option}, the right answer` : option
              }
              disabled={isRevealed}
              onPress={() => setChosenIndex(index)}
              style={({ pressed }) => [
                styles.option,
                pressed && styles.pressed,
                isRevealed && index === chosenIndex && styles.wrong,
                isRevealed && index === rightIndex && styles.right,
              ]}
            >
              <Text style={styles.answer}>{option}</Text>
            </Pressable>
          ))}
        </View>
      </InSight>
      <TextLink muted title="Skip boss level" onPress={onBack} />
    </MintPage>
  );
}

interface FactProps {
  value: string;
  label: string;
  color: string;
  /** Grows for a moment with each change. */
  isBeating?: boolean;
}

/**
 * While beating, the value is also the key of Beat. A change from 5s to 4s thus mounts a new Beat,
 * which starts its animation from the beginning.
 */
function Fact({ value, label, color, isBeating }: FactProps) {
  return (
    <Card style={[styles.fact, isBeating && { borderColor: color }]}>
      {isBeating ? (
        <Beat key={value}>{value}</Beat>
      ) : (
        <Text style={[styles.value, { color }]}>{value}</Text>
      )}
      <Text style={styles.label}>{label}</Text>
    </Card>
  );
}

/**
 * Grows to 1.3 times its size in 200 ms, then drops that target when the movement rests. It
 * doesn't grow again by itself; the next beat comes from a remount by Fact.
 */
function Beat({ children }: { children: string }) {
  const [isLarge, setLarge] = useState(true);
  return (
    <Eased
      from={{ scale: 1 }}
      to={isLarge ? { scale: 1.3 } : {}}
      ms={200}
      onRest={() => setLarge(false)}
    >
      <Text style={[styles.value, styles.late]}>{children}</Text>
    </Eased>
  );
}

/**
 * In the list of an option's styles, right comes after wrong. A correctly chosen option gets both
 * and ends up green, as the later style wins.
 */
const styles = StyleSheet.create({
  body: { paddingBottom: space.md },
  badge: {
    alignSelf: 'center',
    marginBottom: space.sm,
    paddingHorizontal: 12,
    paddingVertical: 5,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '800',
    letterSpacing: 1,
    color: colors.btnInk,
    backgroundColor: colors.red,
  },
  facts: { flexDirection: 'row', gap: 10, marginBottom: space.md },
  fact: { flex: 1, alignItems: 'center', marginBottom: 0, paddingHorizontal: 4 },
  value: { fontSize: 22, fontWeight: '800' },
  late: { color: colors.red },
  label: { marginTop: 2, fontSize: 12, textAlign: 'center', color: colors.text2 },
  question: { fontSize: 18, fontWeight: '700', lineHeight: 26, color: colors.text1 },
  options: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginBottom: space.md },
  option: {
    flexGrow: 1,
    flexBasis: '45%',
    minHeight: 60,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 10,
    borderWidth: 1.5,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.bg1,
  },
  pressed: { opacity: 0.8 },
  right: { borderColor: colors.green, backgroundColor: colors.greenBg },
  wrong: { borderColor: colors.red, backgroundColor: colors.redBg },
  answer: { fontSize: 17, fontWeight: '700', textAlign: 'center', color: colors.text1 },
});
