import { useEffect, useEffectEvent, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import type { EasedProps } from './types';

/**
 * Uses CSS transitions. React Native's animations would be larger than the rest of the first page.
 */
export function Eased({ from, to, ms, delay = 0, spring, onRest, style, children }: EasedProps) {
  const [hasStarted, setStarted] = useState(!from);
  const handleRest = useEffectEvent(() => onRest?.());
  const { opacity = 1, x = 0, y = 0, scale = 1 } = hasStarted || !from ? to : from;

  useEffect(() => {
    // The start has to be rendered once, or there is nothing to move from.
    const frame = requestAnimationFrame(() => setStarted(true));
    return () => cancelAnimationFrame(frame);
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new target starts a new movement
  useEffect(() => {
    const timer = setTimeout(() => handleRest(), delay + ms);
    return () => clearTimeout(timer);
  }, [to.opacity, to.x, to.y, to.scale, ms, delay]);

  const transition = {
    transitionProperty: 'opacity, transform',
    transitionDuration: `${ms}ms`,
    transitionDelay: `${delay}ms`,
    transitionTimingFunction: spring ? 'cubic-bezier(0.3, 1.4, 0.6, 1)' : 'ease-in-out',
  };
  const transform = [{ translateX: x }, { translateY: y }, { scale }];
  return <View style={[style, { opacity, transform }, transition as ViewStyle]}>{children}</View>;
}
