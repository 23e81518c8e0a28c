import { mayBeDone } from '@/utils/failure';

/** Which account is signed in, and how often that changed in this run. */

/**
 * `nextUid` is the member who signs in, or `undefined` if somebody only signs out. With
 * `hasExpired`, the session ended although the member didn't sign out.
 */
type Reset = (nextUid: number | undefined, hasExpired: boolean) => void;

const resets = new Set<Reset>();
let sessionNumber = 0;
let signedInUid: number | undefined;
/** The member who signed in last, even after they signed out. */
let lastUid: number | undefined;
let isStale = false;

export const account = {
  /** How many sessions have started or ended since the app started. */
  sessionNumber: (): number => sessionNumber,

  /** The signed-in member's id, if there is one. */
  uid: (): number | undefined => signedInUid,

  /**
   * The id of the member whose work is on this phone: the last one who signed in, even if they have
   * signed out.
   */
  lastUid: (): number | undefined => lastUid,

  /**
   * Registers a function that clears an account's data when the member signs out or another one
   * signs in. Returns a function that removes it.
   */
  onChange(reset: Reset): () => void {
    resets.add(reset);
    return () => resets.delete(reset);
  },

  /** Call this when a session starts or ends, so that replies to earlier requests are ignored. */
  noteSessionChange(): void {
    sessionNumber += 1;
  },

  /**
   * Call this when a request has ended, before the code that waits for it continues.
   * `sessionWhenSent` is from when the request was sent.
   */
  noteRequestEnd(sessionWhenSent: number): void {
    isStale = sessionWhenSent !== sessionNumber;
    // The code that waited for the request runs before the next timer.
    if (isStale) {
      setTimeout(() => {
        isStale = false;
      });
    }
  },

  /** Whether the code that runs now was started by an account that has signed out since. */
  isStale: (): boolean => isStale,

  /** Sets the signed-in member, after clearing the data of another one. */
  setMember(uid: number | undefined, hasExpired = false): void {
    // The data is cleared at the sign-out, and again if another member signs in, as late replies
    // may have added some. A session that expired while the app was closed may have left files on
    // the phone.
    const isOtherMember =
      lastUid === undefined ? hasExpired : uid !== signedInUid && lastUid !== uid;
    if (isOtherMember) for (const reset of resets) runReset(reset, uid, hasExpired);
    signedInUid = uid;
    lastUid = uid ?? lastUid;
  },
};

function runReset(reset: Reset, nextUid: number | undefined, hasExpired: boolean): void {
  try {
    reset(nextUid, hasExpired);
  } catch (error) {
    console.warn('[account] a reset failed:', error);
  }
}

/** The session has ended. */
export class SessionExpired extends Error {
  override name = 'SessionExpired';

  constructor(message = 'Session expired') {
    super(message);
  }
}

/**
 * Thrown instead of a reply if the account has changed since the request was sent. The server may
 * or may not have done the work.
 */
export class AccountChanged extends SessionExpired {
  override name = 'AccountChanged';
}

/**
 * Like `mayBeDone`, but also true if the account has changed. For work that stays on the phone
 * until its member comes back.
 */
export const isResultUnknown = (failure: unknown): boolean =>
  mayBeDone(failure) || failure instanceof AccountChanged;

/** Returns the result of `work`. Throws `AccountChanged` if the account changes meanwhile. */
export async function forThisAccount<T>(work: Promise<T>): Promise<T> {
  const sessionWhenSent = sessionNumber;
  const outcome = await work.then(
    (value) => ({ value }),
    (error: unknown) => ({ error }),
  );
  account.noteRequestEnd(sessionWhenSent);
  if (sessionNumber !== sessionWhenSent) throw new AccountChanged();
  if ('error' in outcome) throw outcome.error;
  return outcome.value;
}
