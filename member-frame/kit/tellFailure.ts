import { type AlertButton, bvAlert } from '../../services/alert';
import { pageCache } from '../../services/pageCache';
import { mayBeDone } from '../../utils/failure';
import { wordsOf } from './errorText';

/**
 * An alert that tells why something failed. It never says "no" where nobody knows: then the title
 * is another, and the page reads its data again.
 */
export function tellFailure(
  title: string,
  error: unknown,
  failure?: string,
  buttons?: AlertButton[],
): void {
  const isUnsure = mayBeDone(error);
  const words = wordsOf(error, failure);
  bvAlert(isUnsure ? 'Not confirmed yet' : title, words, ...(buttons ? [buttons] : []));
  if (isUnsure) pageCache.doubt();
}
