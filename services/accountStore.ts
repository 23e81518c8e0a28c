import { account } from '../api/account';
import { Store } from '../utils/store';

/**
 * What belongs to the signed-in account. It is emptied when the account changes, takes no answer
 * to what an earlier one asked, and shows the newest read, in whatever order the answers come.
 */
export class AccountStore<T> extends Store<T> {
  /** Counts reads and changes, so that their order is known. */
  private turn = 0;
  private changed = 0;
  /** By part of the value: which read it shows. */
  private readonly shown = new Map<string, number>();

  constructor(
    empty: T,
    /** The member's own work: after an expired session it is there for the same one. */
    isWork = false,
  ) {
    super(empty);
    account.onChange((_, expired) => {
      if (!isWork || !expired) this.set(empty);
    });
  }

  /** A change made here. Reads that began before it know nothing of it and are dropped. */
  override set(value: T): void {
    this.turn += 1;
    this.changed = this.turn;
    super.set(value);
  }

  /**
   * Asks, and takes the answer into the value. Never fails: what can't be read stays as it was. Where
   * several calls fill one value, each names its `part`.
   */
  async read<R>(ask: () => Promise<R>, take: (answer: R, now: T) => T, part = ''): Promise<void> {
    this.turn += 1;
    const mine = this.turn;
    const asker = account.count();
    const found = await ask().then(
      (answer) => ({ answer }),
      () => undefined,
    );
    const newest = Math.max(this.changed, this.shown.get(part) ?? 0);
    // A failure shows nothing, so an older answer may still come after it.
    if (!found || account.count() !== asker || mine < newest) return;
    this.shown.set(part, mine);
    super.set(take(found.answer, this.get()));
  }
}
