import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Eased } from '@/platform/Eased';
import { colors } from '@/theme/colors';
import { COINS_EACH } from './useGuestQuiz';

const HIDDEN = { opacity: 0 };
const RISEN = { y: -30 };

/** Shows the coins for a right answer, which move up and then down out of view. */
export function Reward() {
  const [isSinking, setSinking] = useState(false);
  return (
    <Eased
      from={HIDDEN}
      to={isSinking ? HIDDEN : RISEN}
      ms={isSinking ? 300 : 200}
      onRest={() => setSinking(true)}
      style={styles.place}
    >
      <Text style={styles.mark}>+{COINS_EACH} ●</Text>
    </Eased>
  );
}

const styles = StyleSheet.create({
  /** Next to the clock, without covering it. */
  place: { position: 'absolute', top: 78, right: 96, pointerEvents: 'none' },
  mark: { fontSize: 20, fontWeight: '800', color: colors.goldVal },
});
