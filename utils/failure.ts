/** For an error that has no message for members. */
export const CHECK_CONNECTION = 'Check your connection and try again.';

export const NO_ROOM =
  'There is no room for this file on your phone. Free some space and try again.';

/** Returns whether the phone has no space left. Android's own message isn't for members. */
export const isPhoneFull = (failure: unknown): boolean =>
  /ENOSPC|space left/i.test(String(failure));

/** Errors of native packages begin with this. Their messages are for developers. */
const NATIVE_ERROR = /^Call to function '/;

/** Returns whether the error is a bug in the app. The message is for developers. */
const isBug = (failure: unknown): boolean =>
  [TypeError, ReferenceError, RangeError].some((Bug) => failure instanceof Bug);

/** Logs a caught bug, as members only read that something went wrong. */
export function logBug(failure: unknown): void {
  if (isBug(failure)) console.error(failure);
}

/** For `catch`: logs the error and throws it again. */
export const logAndThrow =
  (title: string) =>
  (failure: unknown): never => {
    console.warn(title, failure);
    throw failure;
  };

/** Returns the message of an error, or "" if it has none for members. */
export function messageOf(failure: unknown): string {
  if (!(failure instanceof Error) || isBug(failure)) return '';
  if (NATIVE_ERROR.test(failure.message)) return isPhoneFull(failure) ? NO_ROOM : '';
  return failure.message;
}

/** Returns whether a part of the app's code couldn't be downloaded. */
export const isAppCodeMissing = (failure: unknown): boolean =>
  failure instanceof Error && failure.name === 'AsyncRequireError';

/** There was no reply. The two classes below say what that means. */
export abstract class NoReply extends Error {}

/** The server may or may not have done what it was asked to do. */
export class Unconfirmed extends NoReply {
  override name = 'Unconfirmed';
}

/** The member can simply try again, usually because the request only reads. */
export class ReadFailed extends NoReply {
  override name = 'ReadFailed';
}

/** What a page is about no longer exists, so the page stops showing what it read earlier. */
export class Gone extends Error {
  override name = 'Gone';
}

/**
 * Returns whether the server may have done the work although the request failed. Use
 * `isResultUnknown` from `api/account` before you delete what the phone has stored about it.
 */
export const mayBeDone = (failure: unknown): boolean => failure instanceof Unconfirmed;
