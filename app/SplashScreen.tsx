import { useEffect, useState } from 'react';
import { Animated, Image, StyleSheet, Text, View } from 'react-native';
import wordmark from '../assets/splash-wordmark.png';
import { c } from '../theme/tokens';

const TICK_MS = 480;
const NOTES = ['Checking your session…', 'Loading offers…', 'Syncing your Diamonds…', 'Ready'];
const TRACK = 180;

/** Runs on its own clock; it says nothing about how far the loading really is. */
export function SplashScreen() {
  const [step, setStep] = useState(0);
  const [opacity] = useState(() => new Animated.Value(0));
  const [progress] = useState(() => new Animated.Value(0));

  useEffect(() => {
    Animated.timing(opacity, { toValue: 1, duration: 500, useNativeDriver: true }).start();
    const timer = setInterval(() => setStep((at) => Math.min(at + 1, NOTES.length - 1)), TICK_MS);
    return () => clearInterval(timer);
  }, [opacity]);

  useEffect(() => {
    const toValue = (step + 1) / NOTES.length;
    Animated.timing(progress, { toValue, duration: 400, useNativeDriver: true }).start();
  }, [step, progress]);

  const slide = progress.interpolate({ inputRange: [0, 1], outputRange: [-TRACK, 0] });
  return (
    <View style={styles.page}>
      <Animated.View style={[styles.centre, { opacity }]}>
        <Image source={wordmark} style={styles.wordmark} accessibilityLabel="Brivano" />
        <Text style={styles.tagline}>People. Interests. Opportunities</Text>
        <View style={styles.track}>
          <Animated.View style={[styles.bar, { transform: [{ translateX: slide }] }]} />
        </View>
        <Text style={styles.note}>{NOTES[step]}</Text>
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: c.greenDark },
  centre: { alignItems: 'center', paddingHorizontal: 24 },
  wordmark: { width: 161, height: 48, resizeMode: 'contain' },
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
    width: TRACK,
    height: 5,
    borderRadius: 3,
    overflow: 'hidden',
    backgroundColor: 'rgba(255,255,255,0.25)',
  },
  bar: { width: TRACK, height: 5, borderRadius: 3, backgroundColor: c.white },
  note: { marginTop: 14, color: c.white, fontSize: 13 },
});
