import { account } from '../api/account';
import { Store } from '../utils/store';

/**
 * Stores data of the signed-in account. It is emptied when the account changes, and ignores replies
 * to requests of an earlier account. If replies come in the wrong order, the newest request wins.
 */
export class AccountStore<T> extends Store<T> {
  /** Counts reads and changes, so that their order is known. */
  private turn = 0;
  private changed = 0;
  /** For each part of the value, the number of the read that it shows. */
  private readonly shown = new Map<string, number>();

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
    this.turn += 1;
    this.changed = this.turn;
    super.set(value);
  }

  /**
   * Loads data with `ask`, and puts it into the value with `take`. Never throws: if loading fails,
   * the value stays as it was. If several calls fill one value, each needs its own `part`.
   */
  async read<R>(ask: () => Promise<R>, take: (answer: R, old: T) => T, part = ''): Promise<void> {
    this.turn += 1;
    const { turn } = this;
    const sessionNumber = account.count();
    const reply = await ask().then(
      (answer) => ({ answer }),
      () => undefined,
    );
    const newest = Math.max(this.changed, this.shown.get(part) ?? 0);
    // A failed read doesn't count as the newest, so an older reply that comes later is still used.
    if (!reply || account.count() !== sessionNumber || turn < newest) return;
    this.shown.set(part, turn);
    super.set(take(reply.answer, this.get()));
  }
}
