import { StatusBar } from 'expo-status-bar';

/** Dark signs on whatever the screen draws below them. */
export function DarkStatusBar() {
  return <StatusBar style="dark" />;
}

/** Light signs, for what is black from edge to edge. */
export function LightStatusBar() {
  return <StatusBar style="light" />;
}
