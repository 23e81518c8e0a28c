/*
 * Wraps the phone's switch: the caller's state passes straight through, but each change first asks
 * `isTapIgnored`, at the moment of the tap, and is dropped without reaching `onChange` if that
 * says so.
 */
import { StyleSheet, Switch } from 'react-native';
import { c } from '@/theme/tokens';
import { isTapIgnored } from './taps';
import type { ToggleProps } from './types';

/** A switch in the app's colours. */
export function Toggle({ onChange, color = c.green, ...state }: ToggleProps) {
  return (
    <Switch
      {...state}
      onValueChange={(value) => {
        if (!isTapIgnored()) onChange(value);
      }}
      trackColor={{ true: color, false: c.border }}
      style={[styles.touch, state.disabled && styles.disabled]}
    />
  );
}

const styles = StyleSheet.create({
  touch: { minHeight: 44 },
  disabled: { opacity: 0.45 },
});
