import { Switch } from 'react-native';
import { c } from '../../theme/tokens';

interface ToggleProps {
  value: boolean;
  onChange: (on: boolean) => void;
  accessibilityLabel: string;
  disabled?: boolean;
}

/** A switch in the app's colours. */
export function Toggle({ onChange, ...state }: ToggleProps) {
  // Browsers draw the knob of a switch that is on in a colour of their own.
  const knob = { activeThumbColor: c.white };
  return (
    <Switch
      {...state}
      {...knob}
      onValueChange={onChange}
      trackColor={{ true: c.green, false: c.border }}
    />
  );
}
