/*
 * Draws an imitation of a quiz page, with a moving timer bar, answers that slide in and a camera
 * disc, to keep the phone busy while its frame rate is measured. It measures nothing itself: the
 * rate, the time left and the progress come in as props. The one piece of state is the lap number
 * of the timer bar, so that animation goes on whatever the props do.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Card, Heading, Progress } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { Disc } from '@/member-frame/kit/Disc';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Eased } from '@/platform/Eased';
import { colors } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import { GOOD_FPS, LOW_FPS } from './samples';

/**
 * Each answer is also its React key, so no two may be equal. The letters come from the four
 * characters of 'ABCD', so a fifth answer would have none.
 */
const ANSWERS = ['London', 'Paris', 'Berlin', 'Madrid'];
const LAP_MS = 15_000;

interface SceneProps {
  /** Frames in the last second. */
  rate: number;
  /** Seconds. */
  left: number;
  /** How much of the test is over, from 0 to 1. */
  progress: number;
}

/** Draws as much as a quiz with the camera on. */
export function Scene({ rate, left, progress }: SceneProps) {
  // These are the limits used for grading: 20 or more is green, 15 to 19 gold and less than 15
  // red. A rate of 17 is gold because it pulls the average down but doesn't count towards ending
  // early.
  const color = rate >= GOOD_FPS ? colors.greenVal : rate >= LOW_FPS ? colors.goldVal : colors.red;
  // `progress` runs from 0 to 1 and Progress takes a percentage, so 0.25 becomes 25. The answers
  // start 150 ms apart: the fourth waits 450 ms and is in place after 850 ms.
  return (
    <MintPage footer={<Progress pct={progress * 100} accessibilityLabel="The test" />}>
      <View style={styles.head}>
        <Text style={styles.figure}>{`${left}s`}</Text>
        <Text style={[styles.figure, { color }]}>{`${rate} fps`}</Text>
      </View>
      <TimerBar />
      <Card>
        <Heading level={1} style={styles.question}>
          What is the capital of France?
        </Heading>
      </Card>
      {ANSWERS.map((answer, index) => (
        <Eased
          key={answer}
          from={{ opacity: 0, y: 20 }}
          to={{ opacity: 1, y: 0 }}
          ms={400}
          delay={index * 150}
        >
          <Card style={styles.answer}>
            <Text style={styles.letter}>{'ABCD'[index]}</Text>
            <Text style={styles.text}>{answer}</Text>
          </Card>
        </Eased>
      ))}
      <Disc size={96} background={colors.bg3} style={styles.camera}>
        <Text allowFontScaling={false} style={styles.sign}>
          📷
        </Text>
        <Text allowFontScaling={false} style={styles.small}>
          Camera
        </Text>
      </Disc>
    </MintPage>
  );
}

/** A bar that runs out and starts again. */
function TimerBar() {
  const width = usePageWidth();
  // The lap number is the key of the bar. A new key makes React mount a new bar, which starts at 0
  // again; with the same key, nothing would begin the next lap.
  const [lap, setLap] = useState(0);
  return (
    <View style={styles.track}>
      <Eased
        key={lap}
        from={{ x: 0 }}
        to={{ x: -width }}
        ms={LAP_MS}
        onRest={() => setLap(lap + 1)}
        style={styles.bar}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', justifyContent: 'space-between', marginBottom: 12 },
  figure: { fontSize: 20, fontWeight: '800', color: colors.text1 },
  track: {
    height: 8,
    marginBottom: 16,
    overflow: 'hidden',
    borderRadius: radius.pill,
    backgroundColor: colors.track,
  },
  bar: { height: 8, backgroundColor: colors.green },
  question: { fontSize: 19, fontWeight: '800', textAlign: 'center', color: colors.text1 },
  answer: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  letter: { width: 24, fontSize: 17, fontWeight: '800', color: colors.greenVal },
  text: { fontSize: 16, fontWeight: '600', color: colors.text1 },
  camera: { borderWidth: 2, borderColor: colors.greenBorder },
  sign: { fontSize: 26 },
  small: { fontSize: 12, color: colors.text2 },
});
