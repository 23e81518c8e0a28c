import { account } from '@/api/account';
import { Store } from '@/utils/store';

/**
 * Stores data of the signed-in account. It is emptied when the account changes, and ignores replies
 * to requests of an earlier account. If replies come in the wrong order, the newest request wins.
 */
export class AccountStore<T> extends Store<T> {
  /** Counts reads and changes, so that their order is known. */
  private lastTurn = 0;
  private lastChangeTurn = 0;
  /** For each part of the value, the number of the read that it shows. */
  private readonly shownTurns = new Map<string, number>();

  constructor(
    empty: T,
    /** The member's own work: it stays if the session expires, until another member signs in. */
    isWork = false,
  ) {
    super(empty);
    account.onChange((_, hasExpired) => {
      if (!isWork || !hasExpired) this.set(empty);
    });
  }

  /**
   * Changes the value. Reads that began before this don't include the change, so their replies are
   * ignored.
   */
  override set(value: T): void {
    this.lastTurn += 1;
    this.lastChangeTurn = this.lastTurn;
    super.set(value);
  }

  /**
   * Loads data with `load`, and puts it into the value with `merge`. Never throws: if loading
   * fails, the value stays as it was. If several calls fill one value, each needs its own `part`.
   */
  async read<R>(load: () => Promise<R>, merge: (answer: R, old: T) => T, part = ''): Promise<void> {
    this.lastTurn += 1;
    const { lastTurn: turn } = this;
    const sessionNumber = account.sessionNumber();
    const reply = await load().then(
      (answer) => ({ answer }),
      () => undefined,
    );
    const newestTurn = Math.max(this.lastChangeTurn, this.shownTurns.get(part) ?? 0);
    // A failed read doesn't count as the newest, so an older reply that comes later is still used.
    if (!reply || account.sessionNumber() !== sessionNumber || turn < newestTurn) return;
    this.shownTurns.set(part, turn);
    super.set(merge(reply.answer, this.get()));
  }
}
