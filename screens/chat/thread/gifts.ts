import { claimGift, type GiftSend, getGiftStates } from '../../../member-frame/data/gifts';
import { showFailure } from '../../../member-frame/kit/showFailure';
import { refreshDiamonds } from '../../../services/balance';
import { pageCache } from '../../../services/pageCache';
import type { ThreadMessage } from '../../../services/threadMessage';
import { Store } from '../../../utils/store';

interface GiftStatus {
  giftState?: GiftSend;
  claiming?: boolean;
}

/** The status of each gift in a chat, by `sendId`. */
export class Gifts extends Store<Readonly<Record<number, GiftStatus>>> {
  private lastKey = '';

  constructor() {
    super({});
  }

  /** Loads the status of the gifts if they have changed, or if the last request failed. */
  async follow(messages: readonly ThreadMessage[]): Promise<void> {
    const ids = messages.flatMap(({ gift }) => gift?.sendId ?? []).sort((a, b) => a - b);
    const key = ids.join();
    if (key === this.lastKey) return;
    this.lastKey = key;
    const states = await getGiftStates(ids).catch(() => undefined);
    if (key !== this.lastKey) return;
    if (!states) this.lastKey = '';
    for (const giftState of states ?? []) this.update(giftState.sendId, { giftState });
  }

  async claim(sendId: number): Promise<void> {
    if (this.get()[sendId]?.claiming) return;
    this.update(sendId, { claiming: true });
    try {
      const answer = await claimGift(sendId);
      const before = this.get()[sendId]?.giftState;
      this.update(sendId, { giftState: { ...before, ...answer, sendId, canClaim: false } });
      this.claimed();
    } catch (error) {
      // The gift may have been claimed and only the reply lost. It can't be claimed twice, so look
      // it up.
      const [giftState] = await getGiftStates([sendId]).catch(() => []);
      if (giftState) this.update(sendId, { giftState });
      if (giftState?.state === 'claimed') this.claimed();
      else showFailure('Could not claim', error);
    } finally {
      this.update(sendId, { claiming: false });
    }
  }

  private claimed(): void {
    pageCache.clear();
    void refreshDiamonds();
  }

  private update(sendId: number, news: GiftStatus): void {
    this.set({ ...this.get(), [sendId]: { ...this.get()[sendId], ...news } });
  }
}
