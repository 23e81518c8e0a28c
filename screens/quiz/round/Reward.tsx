import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { Eased } from '@/platform/Eased';
import { colors } from '@/theme/colors';

const UP_MS = 300;
const DOWN_MS = 800;

/**
 * An animation for a right answer, which rises over the page and sinks back. A new `key` repeats
 * it.
 */
export function Reward({ text }: { text: string }) {
  const [isRisen, setRisen] = useState(false);
  return (
    <View aria-hidden style={styles.layer}>
      <Eased
        from={{ opacity: 0, y: 20 }}
        to={isRisen ? { opacity: 0, y: 20 } : { opacity: 1, y: -30 }}
        ms={isRisen ? DOWN_MS : UP_MS}
        onRest={() => setRisen(true)}
      >
        <Text style={styles.text}>{text}</Text>
      </Eased>
    </View>
  );
}

const FLIGHT_MS = 1000;
const FULL_MS = 600;

/** Another animation for a right answer: rises and fades out. A new `key` repeats it. */
export function RisingReward({ text }: { text: string }) {
  const [isFading, setFading] = useState(false);
  useEffectWhen(true, () => setFading(true), FULL_MS);
  return (
    <View aria-hidden style={styles.layer}>
      <Eased from={{}} to={{ y: -120 }} ms={FLIGHT_MS}>
        <Eased to={{ opacity: isFading ? 0 : 1 }} ms={FLIGHT_MS - FULL_MS}>
          <Text style={styles.text}>{text}</Text>
        </Eased>
      </Eased>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: {
    position: 'absolute',
    top: '40%',
    left: 0,
    right: 0,
    alignItems: 'center',
    pointerEvents: 'none',
  },
  text: {
    paddingHorizontal: 18,
    paddingVertical: 8,
    borderRadius: 24,
    overflow: 'hidden',
    fontSize: 24,
    fontWeight: '800',
    color: colors.btnInk,
    backgroundColor: colors.btnBg,
  },
});
