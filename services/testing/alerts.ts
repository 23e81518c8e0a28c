import { act } from '@testing-library/react-native';
import { type AlertRequest, onAlert } from '@/services/alert';

/** Returns the alerts of the running test, instead of showing them. */
export function collectAlerts(): AlertRequest[] {
  const alerts: AlertRequest[] = [];
  onAlert((alert) => alerts.push(alert));
  beforeEach(() => {
    alerts.length = 0;
  });
  return alerts;
}

/** Presses a button of the last alert. */
export async function answerAlert(alerts: readonly AlertRequest[], choice: string): Promise<void> {
  const button = alerts.at(-1)?.buttons.find(({ text }) => text === choice);
  if (!button) throw new Error(`The last alert has no button “${choice}”.`);
  await act(async () => void button.onPress?.());
}
