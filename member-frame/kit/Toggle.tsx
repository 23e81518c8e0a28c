import { Switch, type SwitchProps } from 'react-native';
import { c } from '../../theme/tokens';

type ToggleProps = Pick<SwitchProps, 'value' | 'onValueChange' | 'disabled' | 'aria-label'>;

/** A switch in the app's colours. */
export function Toggle(props: ToggleProps) {
  // Browsers draw the knob of a switch that is on in a colour of their own.
  const knob = { activeThumbColor: c.white };
  return <Switch trackColor={{ true: c.green, false: c.border }} {...knob} {...props} />;
}
