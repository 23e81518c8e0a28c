/*
 * Fills the screen with the wordmark, a bar and a line of text. A timer moves one step counter on,
 * and both the text and the position of the bar follow from it. The steps end by themselves, but
 * the splash stays until its parent renders something else.
 */
import { useState } from 'react';
import { Image, StyleSheet, Text, View } from 'react-native';
import wordmark from '@/assets/splash-wordmark.png';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { Eased } from '@/platform/Eased';
import { c } from '@/theme/tokens';

const TICK_MS = 480;
const NOTES = ['Checking your session…', 'Loading offers…', 'Syncing your Diamonds…', 'Ready'];
const TRACK_WIDTH = 180;
/** How long "Ready" is shown. After that, it would no longer be true. */
const READY_MS = 1_500;

/** Moves at its own speed. It doesn't show the real progress. */
export function SplashScreen() {
  const [step, setStep] = useState(0);
  const [isLoaded, setLoaded] = useState(false);
  const lastStep = NOTES.length - 1;

  // Goes from 1 to 4 and is then false, which ends the steps. Step 4 is past the end of NOTES, so
  // the text becomes "Still connecting…". "Ready" appears after 3 × 480 = 1,440 ms and is replaced
  // 1,500 ms later.
  const nextStep = step <= lastStep && step + 1;
  useEffectWhen(
    nextStep,
    () => nextStep && setStep(nextStep),
    step === lastStep ? READY_MS : TICK_MS,
  );

  // Step 0 gives 1/4, which moves the bar to (0.25 - 1) × 180 = -135, so 45 of its 180 are visible
  // in the track. Step 4 would give 5/4, hence the limit.
  const progress = Math.min(1, (step + 1) / NOTES.length);
  return (
    <View style={styles.page}>
      <Eased from={{ opacity: 0 }} to={{ opacity: 1 }} ms={500} style={styles.centre}>
        <Image
          source={wordmark}
          accessibilityLabel="Brivano"
          onLoad={() => setLoaded(true)}
          style={[styles.wordmark, !isLoaded && styles.coming]}
        />
        <Text style={styles.tagline}>People. Interests. Opportunities</Text>
        <View style={styles.track}>
          <Eased
            from={{ x: -TRACK_WIDTH }}
            to={{ x: (progress - 1) * TRACK_WIDTH }}
            ms={400}
            style={styles.bar}
          />
        </View>
        <Text style={styles.note}>{NOTES[step] ?? 'Still connecting…'}</Text>
      </Eased>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: c.greenDark },
  centre: { alignItems: 'center', paddingHorizontal: 24 },
  wordmark: { width: 161, height: 48, resizeMode: 'contain' },
  // On a slow connection, a browser would draw the picture strip by strip.
  coming: { opacity: 0 },
  tagline: {
    marginTop: 12,
    color: c.white,
    fontSize: 11,
    letterSpacing: 2,
    textAlign: 'center',
    textTransform: 'uppercase',
  },
  track: {
    marginTop: 36,
    width: TRACK_WIDTH,
    height: 5,
    borderRadius: 3,
    overflow: 'hidden',
    backgroundColor: 'rgba(255,255,255,0.25)',
  },
  bar: { width: TRACK_WIDTH, height: 5, borderRadius: 3, backgroundColor: c.white },
  note: { marginTop: 14, color: c.white, fontSize: 13 },
});
