import { useEffect, useState } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { colors } from '../../../theme/colors';
import { COINS_EACH } from './useGuestQuiz';

const RISE = 30;

/** What a right answer earned: it rises into view and sinks out of it. */
export function Reward() {
  const [shown] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const to = (toValue: number, duration: number) =>
      Animated.timing(shown, { toValue, duration, useNativeDriver: true });
    const way = Animated.sequence([to(1, 200), to(0, 300)]);
    way.start();
    return () => way.stop();
  }, [shown]);
  const translateY = shown.interpolate({ inputRange: [0, 1], outputRange: [0, -RISE] });
  return (
    <Animated.Text style={[styles.mark, { opacity: shown, transform: [{ translateY }] }]}>
      +{COINS_EACH} ●
    </Animated.Text>
  );
}

const styles = StyleSheet.create({
  mark: {
    position: 'absolute',
    top: 74,
    right: 22,
    fontSize: 20,
    fontWeight: '800',
    color: colors.goldVal,
  },
});
