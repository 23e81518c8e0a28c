import { bvAlert } from '../../services/alert';
import { kept } from '../../services/kept';
import { mayBeDone } from '../../utils/failure';
import { wordsOf } from './errorText';

/**
 * An alert that tells why something failed. It never says "no" where nobody knows: then the title
 * is another, and the page reads its data again.
 */
export function tellFailure(title: string, error: unknown, failure?: string): void {
  const isUnsure = mayBeDone(error);
  bvAlert(isUnsure ? 'No answer yet' : title, wordsOf(error, failure));
  if (isUnsure) kept.doubt();
}
