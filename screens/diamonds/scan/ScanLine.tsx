import { useEffect, useState } from 'react';
import { AccessibilityInfo, StyleSheet, View } from 'react-native';
import { Eased } from '@/platform/Eased';

/** The side length of the square for the code. */
export const FRAME_SIZE = 190;

/** A line that moves up and down in the frame. */
export function ScanLine() {
  const isMotionReduced = useReducedMotion();
  const [isMovingDown, setMovingDown] = useState(true);
  if (isMotionReduced) return <View style={[styles.line, styles.resting]} />;
  return (
    <Eased
      from={{ y: 0 }}
      to={{ y: isMovingDown ? FRAME_SIZE : 0 }}
      ms={2200}
      onRest={() => setMovingDown(!isMovingDown)}
      style={styles.line}
    />
  );
}

/** Whether the phone is set to show less movement. */
function useReducedMotion(): boolean {
  const [isReduced, setReduced] = useState(false);
  useEffect(() => {
    let isOpen = true;
    AccessibilityInfo.isReduceMotionEnabled().then(
      (isOn) => isOpen && setReduced(isOn),
      () => undefined,
    );
    const listener = AccessibilityInfo.addEventListener('reduceMotionChanged', setReduced);
    return () => {
      isOpen = false;
      listener?.remove();
    };
  }, []);
  return isReduced;
}

const styles = StyleSheet.create({
  line: {
    position: 'absolute',
    top: 0,
    left: 4,
    right: 4,
    height: 2,
    borderRadius: 1,
    backgroundColor: '#3DFF9B',
    pointerEvents: 'none',
  },
  resting: { top: FRAME_SIZE / 2 },
});
