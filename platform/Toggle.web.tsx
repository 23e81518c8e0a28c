import { StyleSheet, Switch } from 'react-native';
import { c } from '@/theme/tokens';
import type { ToggleProps } from './types';

// Otherwise, the knob of a switch that is on has the library's own colour.
const KNOB = { activeThumbColor: c.white };

/** A switch in the app's colours. */
export function Toggle({ onChange, color = c.green, ...state }: ToggleProps) {
  return (
    <Switch
      {...state}
      {...KNOB}
      onValueChange={onChange}
      trackColor={{ true: color, false: c.border }}
      style={[styles.size, state.disabled && styles.disabled]}
    />
  );
}

const styles = StyleSheet.create({
  size: { height: 26, marginVertical: 9 },
  disabled: { opacity: 0.45 },
});
