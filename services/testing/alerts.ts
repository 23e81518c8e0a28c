import { type AlertRequest, onAlert } from '../alert';

/** Returns the alerts of the running test, instead of showing them. */
export function collectAlerts(): AlertRequest[] {
  const alerts: AlertRequest[] = [];
  onAlert((alert) => alerts.push(alert));
  beforeEach(() => {
    alerts.length = 0;
  });
  return alerts;
}
