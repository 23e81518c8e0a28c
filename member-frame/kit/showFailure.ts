import { type AlertButton, bvAlert } from '@/services/alert';
import { pageCache } from '@/services/pageCache';
import { mayBeDone } from '@/utils/failure';
import { failureText } from './errorText';

/**
 * Shows an alert with the reason for a failure. If nobody knows whether the request was done, the
 * title says so instead, and the page loads its data again.
 */
export function showFailure(
  title: string,
  error: unknown,
  failure?: string,
  buttons?: AlertButton[],
): void {
  const isUnsure = mayBeDone(error);
  const reason = failureText(error, failure);
  bvAlert(isUnsure ? 'Not confirmed yet' : title, reason, ...(buttons ? [buttons] : []));
  if (isUnsure) pageCache.invalidate();
}
