/** Which account is signed in, and how often that changed in this run. */

/**
 * Is told who comes: nobody when the member only signs out, or when the session `expired`, which
 * nobody asked for.
 */
type Reset = (next: number | undefined, expired: boolean) => void;

const resets = new Set<Reset>();
let changes = 0;
let held: number | undefined;
/** Who was held last, also after signing out. */
let last: number | undefined;
let late = false;

export const account = {
  /** Goes up with every session that starts or ends. */
  count: (): number => changes,

  /** The signed-in member, or none. */
  uid: (): number | undefined => held,

  /** Whose work is held: the member's who was here last, until somebody else signs in. */
  owner: (): number | undefined => last,

  /** What belongs to an account names here how it is emptied; the answer ends that. */
  onChange(reset: Reset): () => void {
    resets.add(reset);
    return () => resets.delete(reset);
  },

  /** A session started or ended: answers to what was asked before are nobody's any more. */
  sessionChanged(): void {
    changes += 1;
  },

  /** Whatever waited for the answer to a request of that count goes on now. */
  answered(count: number): void {
    late = count !== changes;
    // All of it runs before the next timer does.
    if (late) {
      setTimeout(() => {
        late = false;
      });
    }
  },

  /** Whether what runs now was begun by an account that has left since. */
  isLate: (): boolean => late,

  /** Holds the member that was read; what belonged to another one is dropped first. */
  hold(uid: number | undefined, expired = false): void {
    // Looks past the time in between: something of the last member may have come in late. A session
    // that expired while the app was closed may have left files on the phone.
    const isAnother = last === undefined ? expired : uid !== held && last !== uid;
    if (isAnother) for (const reset of resets) run(reset, uid, expired);
    held = uid;
    last = uid ?? last;
  },
};

function run(reset: Reset, next: number | undefined, expired: boolean): void {
  try {
    reset(next, expired);
  } catch (error) {
    console.warn('[account] a reset failed:', error);
  }
}

/** The answer came for an account that has left; whoever asked has no use for it. */
export class AccountChanged extends Error {
  constructor() {
    super('Session expired');
    this.name = 'AccountChanged';
  }
}

/** Waits for work that belongs to the account of now; after a change it fails instead. */
export async function forThisAccount<T>(work: Promise<T>): Promise<T> {
  const before = changes;
  const settled = await work.then(
    (value) => ({ value }),
    (error: unknown) => ({ error }),
  );
  account.answered(before);
  if (changes !== before) throw new AccountChanged();
  if ('error' in settled) throw settled.error;
  return settled.value;
}
