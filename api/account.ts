import { mayBeDone } from '../utils/failure';

/** Which account is signed in, and how often that changed in this run. */

/**
 * `next` is the member who signs in, or `undefined` if somebody only signs out. With `hasExpired`,
 * the session ended although the member didn't sign out.
 */
type Reset = (next: number | undefined, hasExpired: boolean) => void;

const resets = new Set<Reset>();
let changes = 0;
let signedIn: number | undefined;
/** The member who signed in last, even after they signed out. */
let last: number | undefined;
let isLate = false;

export const account = {
  /** How many sessions have started or ended since the app started. */
  count: (): number => changes,

  /** The signed-in member's id, if there is one. */
  uid: (): number | undefined => signedIn,

  /**
   * The id of the member whose work is on this phone: the last one who signed in, even if they have
   * signed out.
   */
  owner: (): number | undefined => last,

  /**
   * Registers a function that clears an account's data when the member signs out or another one
   * signs in. Returns a function that removes it.
   */
  onChange(reset: Reset): () => void {
    resets.add(reset);
    return () => resets.delete(reset);
  },

  /** Call this when a session starts or ends, so that replies to earlier requests are ignored. */
  sessionChanged(): void {
    changes += 1;
  },

  /**
   * Call this when a request has ended, before the code that waits for it continues. `count` is
   * from when the request was sent.
   */
  requestEnded(count: number): void {
    isLate = count !== changes;
    // The code that waited for the request runs before the next timer.
    if (isLate) {
      setTimeout(() => {
        isLate = false;
      });
    }
  },

  /** Whether the code that runs now was started by an account that has signed out since. */
  isLate: (): boolean => isLate,

  /** Sets the signed-in member, after clearing the data of another one. */
  hold(uid: number | undefined, hasExpired = false): void {
    // The data is cleared at the sign-out, and again if another member signs in, as late replies
    // may have added some. A session that expired while the app was closed may have left files on
    // the phone.
    const isAnother = last === undefined ? hasExpired : uid !== signedIn && last !== uid;
    if (isAnother) for (const reset of resets) run(reset, uid, hasExpired);
    signedIn = uid;
    last = uid ?? last;
  },
};

function run(reset: Reset, next: number | undefined, hasExpired: boolean): void {
  try {
    reset(next, hasExpired);
  } catch (error) {
    console.warn('[account] a reset failed:', error);
  }
}

/**
 * Thrown instead of a reply if the account has changed since the request was sent. The server may
 * or may not have done the work.
 */
export class AccountChanged extends Error {
  constructor() {
    super('Session expired');
    this.name = 'AccountChanged';
  }
}

/**
 * Like `mayBeDone`, but also true if the account has changed. For work that stays on the phone
 * until its member comes back.
 */
export const isResultUnknown = (failure: unknown): boolean =>
  mayBeDone(failure) || failure instanceof AccountChanged;

/** Returns the result of `work`. Throws `AccountChanged` if the account changes meanwhile. */
export async function forThisAccount<T>(work: Promise<T>): Promise<T> {
  const before = changes;
  const settled = await work.then(
    (value) => ({ value }),
    (error: unknown) => ({ error }),
  );
  account.requestEnded(before);
  if (changes !== before) throw new AccountChanged();
  if ('error' in settled) throw settled.error;
  return settled.value;
}
