import { type AlertRequest, onAlert } from '../alert';

/** What the test that runs has told in alerts, in place of showing them. */
export function heardAlerts(): AlertRequest[] {
  const alerts: AlertRequest[] = [];
  onAlert((alert) => alerts.push(alert));
  beforeEach(() => {
    alerts.length = 0;
  });
  return alerts;
}
