/** For a failure that has no words of its own. */
export const CHECK_CONNECTION = 'Check your connection and try again.';

export const NO_ROOM =
  'There is no room for this file on your phone. Free some space and try again.';

/** The phone's own words for a full disk are about devices. */
export const isFull = (failure: unknown): boolean => /ENOSPC|space left/i.test(String(failure));

/** By which packages tell on phones that they failed: words for developers. */
const NATIVE = /^Call to function '/;

/** A bug in the app, which the engine reports in words for developers. */
const isBug = (failure: unknown): boolean =>
  [TypeError, ReferenceError, RangeError].some((Bug) => failure instanceof Bug);

/** Logs a bug that was caught: members only read that something went wrong. */
export function logBug(failure: unknown): void {
  if (isBug(failure)) console.error(failure);
}

/** For `catch`: logs why a page could not be loaded, and throws it again. */
export const logged =
  (title: string) =>
  (failure: unknown): never => {
    console.warn(title, failure);
    throw failure;
  };

/** The words of what was thrown; empty when it has none for members. */
export function messageOf(failure: unknown): string {
  if (!(failure instanceof Error) || isBug(failure)) return '';
  if (NATIVE.test(failure.message)) return isFull(failure) ? NO_ROOM : '';
  return failure.message;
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

/** What a page is about no longer exists, so the page stops showing what it read earlier. */
export class Gone extends Error {
  override name = 'Gone';
}

/** Whether the work that failed may be done all the same. */
export const mayBeDone = (failure: unknown): boolean =>
  failure instanceof Unanswered && !(failure instanceof Unread);
