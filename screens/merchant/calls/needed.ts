import { Unanswered } from '../../../utils/failure';
import { isRecord, type Wire } from '../../../utils/json';

/** A record inside the record that has to be there: nothing stands in for a missing figure. */
export function needed<T>(name: string, read: (sent: Wire) => T) {
  return ({ [name]: sent }: Wire): T => {
    // The work that it was to tell of may have been done.
    if (!isRecord(sent))
      throw new Unanswered('Some details could not be loaded. Please try again.');
    return read(sent);
  };
}
