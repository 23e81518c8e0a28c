import { StatusBar } from 'expo-status-bar';

/** Dark status icons, for light pages. */
export function DarkStatusBar() {
  return <StatusBar style="dark" />;
}

/** Light status icons, for black pages without margins. */
export function LightStatusBar() {
  return <StatusBar style="light" />;
}
