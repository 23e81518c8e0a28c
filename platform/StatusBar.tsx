import { StatusBar } from 'expo-status-bar';

/** Dark signs on whatever the screen draws below them. */
export function DarkStatusBar() {
  return <StatusBar style="dark" />;
}
