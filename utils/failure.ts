/** For a failure that has no words of its own. */
export const CHECK_CONNECTION = 'Check your connection and try again.';

/** The words of what was thrown; empty when it has none. */
export function messageOf(failure: unknown): string {
  return failure instanceof Error ? failure.message : '';
}

/** A part of the app could not be fetched: so the bundler's loader says. */
export const isUnfetched = (failure: unknown): boolean =>
  failure instanceof Error && failure.name === 'AsyncRequireError';

/** No answer came, so nobody here knows whether the server did what it was asked. */
export class Unanswered extends Error {
  override name = 'Unanswered';
}

/** No answer came to what only asks: nothing was changed by it, and asking again is free. */
export class Unread extends Unanswered {
  override name = 'Unread';
}

/** Whether the work that failed may be done all the same. */
export const mayBeDone = (failure: unknown): boolean =>
  failure instanceof Unanswered && !(failure instanceof Unread);
