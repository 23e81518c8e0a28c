/*
 * Moves a view's opacity, position and scale with native animations. The animated values are
 * created once and kept in state. When the target, timing or spring changes, the effect's cleanup
 * stops the running animation, and the next one continues from wherever the values are.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { Animated } from 'react-native';
import type { EasedProps, Stance } from './types';

const SPRING = { tension: 80, friction: 10 };
const RESTING_STANCE: Required<Stance> = { opacity: 1, x: 0, y: 0, scale: 1 };

/** A view that moves to `to`, and moves again whenever that changes. */
export function Eased({ from, to, ms, delay = 0, spring, onRest, style, children }: EasedProps) {
  // Runs on the first render only, so a later `from` has no effect. Without `from`, the view
  // starts at its target.
  const [values] = useState(() => {
    const start = { ...RESTING_STANCE, ...(from ?? to) };
    return {
      opacity: new Animated.Value(start.opacity),
      x: new Animated.Value(start.x),
      y: new Animated.Value(start.y),
      scale: new Animated.Value(start.scale),
    };
  });
  const handleRest = useEffectEvent(() => onRest?.());
  // As plain numbers, these let the effect ignore a new `to` object with equal values.
  const { opacity, x, y, scale } = { ...RESTING_STANCE, ...to };
  const hasSpring = Boolean(spring);
  const { tension, friction } = typeof spring === 'object' ? spring : SPRING;

  useEffect(() => {
    const goals = { opacity, x, y, scale };
    const animation = Animated.parallel(
      (['opacity', 'x', 'y', 'scale'] as const).map((name) => {
        const goal = { toValue: goals[name], delay, useNativeDriver: true };
        // Opacity never springs, as a spring can overshoot its goal.
        return hasSpring && name !== 'opacity'
          ? Animated.spring(values[name], { ...goal, tension, friction })
          : Animated.timing(values[name], { ...goal, duration: ms });
      }),
    );
    // A stopped animation reports `finished` as false, so only a completed movement calls
    // `onRest`.
    animation.start(({ finished }) => finished && handleRest());
    return () => animation.stop();
  }, [values, opacity, x, y, scale, ms, delay, hasSpring, tension, friction]);

  const transform = [{ translateX: values.x }, { translateY: values.y }, { scale: values.scale }];
  return (
    <Animated.View style={[style, { opacity: values.opacity, transform }]}>
      {children}
    </Animated.View>
  );
}
