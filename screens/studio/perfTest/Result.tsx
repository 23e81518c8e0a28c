/*
 * Shows the outcome of the frame-rate test: a headline, the measured figures and an explanation of
 * the recommended path. The headline, the grade and the figures are worked out on each render from
 * `samples`, with the grading functions of ./samples, so they can't drift apart. The component
 * holds no state; restarting and leaving are left to the callbacks of its parent.
 */
import { StyleSheet, Text } from 'react-native';
import { Button, Card, Heading } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { colors, mintType } from '@/theme/colors';
import { averageOf, GOOD_FPS, gradeOf, isTooSlow } from './samples';

/**
 * `A` and `B` are the results of gradeOf, so a new grade needs an entry here and in PATHS. `early`
 * isn't a grade: it replaces the headline when isTooSlow holds.
 */
const HEADLINES = {
  early: {
    symbol: '🚨',
    title: 'Benchmark Aborted',
    color: colors.red,
    text: 'Device performance too low for Path A (in-view-tree capture).',
  },
  A: {
    symbol: '✅',
    title: 'Path A Recommended',
    color: colors.greenVal,
    text: 'Your device can handle camera + quiz recording simultaneously.',
  },
  B: {
    symbol: '⚠️',
    title: 'Path B Recommended',
    color: colors.goldVal,
    text: 'Device FPS is below threshold. Use FFmpeg post-merge instead.',
  },
};

const PATHS = {
  A: {
    title: 'Path A: In-View-Tree Capture',
    text: 'The camera feed is composited straight into the app’s view tree while recording, in real time. One stream, and no processing afterwards.',
  },
  B: {
    title: 'Path B: FFmpeg Post-Merge',
    text: 'Record screen frames and camera separately, then merge with FFmpeg after recording stops. More robust on lower-end devices.',
  },
};

interface ResultProps {
  samples: readonly number[];
  duration: string;
  onRestart: () => void;
  onStudio: () => void;
  onBack: () => void;
}

export function Result({ samples, duration, onRestart, onStudio, onBack }: ResultProps) {
  const grade = gradeOf(samples);
  const average = averageOf(samples);
  const path = PATHS[grade];
  // Headline and average can differ in tone: five samples of 60 and then five of 14 average 37,
  // which is green, yet the headline is `early` and the grade B. Without samples, Math.min() would
  // give Infinity, so a dash is shown, and the 0 in Math.max prevents -Infinity.
  return (
    <MintPage onBack={onBack} backLabel="< Back">
      <Headline {...HEADLINES[isTooSlow(samples) ? 'early' : grade]} />
      <Card>
        <ValueRow
          label="Average FPS"
          value={average}
          color={average >= GOOD_FPS ? colors.greenVal : colors.red}
        />
        <ValueRow label="Min FPS" value={samples.length > 0 ? Math.min(...samples) : '—'} />
        <ValueRow label="Max FPS" value={Math.max(0, ...samples)} />
        <ValueRow label="Duration" value={duration} />
        <ValueRow label="Recommendation" value={`Path ${grade}`} color={HEADLINES[grade].color} />
      </Card>
      <Card>
        <Heading style={styles.title}>{path.title}</Heading>
        <Text style={styles.text}>{path.text}</Text>
      </Card>
      <Button title="Restart Test" onPress={onRestart} style={styles.button} />
      <Button title="Back to Studio" variant="secondary" onPress={onStudio} />
    </MintPage>
  );
}

const styles = StyleSheet.create({
  title: { marginBottom: 4, fontSize: 16, fontWeight: '800', color: colors.text1 },
  text: mintType.body,
  button: { marginBottom: 10 },
});
