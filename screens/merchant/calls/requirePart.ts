import { Unconfirmed } from '@/utils/failure';
import { isRecord, type Wire } from '@/utils/json';

/**
 * Reads a record that the reply must contain. Throws if it is missing, as made-up figures would
 * mislead.
 */
export function requirePart<T>(name: string, read: (data: Wire) => T) {
  return ({ [name]: data }: Wire): T => {
    // The server may have done the action, although its reply is incomplete.
    if (!isRecord(data))
      throw new Unconfirmed('Some details could not be loaded. Please try again.');
    return read(data);
  };
}
