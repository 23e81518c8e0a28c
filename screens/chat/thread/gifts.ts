import { claimGift, type GiftSend, getGiftStates } from '@/member-frame/data/gifts';
import { showFailure } from '@/member-frame/kit/showFailure';
import { refreshDiamonds } from '@/services/balance';
import type { ThreadMessage } from '@/services/chat/threadMessage';
import { pageCache } from '@/services/pageCache';
import { Store } from '@/utils/store';

interface GiftStatus {
  giftState?: GiftSend;
  isClaiming?: boolean;
}

/** The status of each gift in a chat, by `sendId`. */
export class Gifts extends Store<Readonly<Record<number, GiftStatus>>> {
  private lastKey = '';

  constructor() {
    super({});
  }

  /** Loads the status of the gifts if they have changed, or if the last request failed. */
  async loadStates(messages: readonly ThreadMessage[]): Promise<void> {
    const ids = messages.flatMap(({ gift }) => gift?.sendId ?? []).sort((a, b) => a - b);
    const idsKey = ids.join();
    if (idsKey === this.lastKey) return;
    this.lastKey = idsKey;
    const states = await getGiftStates(ids).catch(() => undefined);
    if (idsKey !== this.lastKey) return;
    if (!states) this.lastKey = '';
    for (const giftState of states ?? []) this.update(giftState.sendId, { giftState });
  }

  async claim(sendId: number): Promise<void> {
    if (this.get()[sendId]?.isClaiming) return;
    this.update(sendId, { isClaiming: true });
    try {
      const reply = await claimGift(sendId);
      const previous = this.get()[sendId]?.giftState;
      this.update(sendId, { giftState: { ...previous, ...reply, sendId, canClaim: false } });
      this.refreshAfterClaim();
    } catch (error) {
      // The gift may have been claimed and only the reply lost. It can't be claimed twice, so look
      // it up.
      const [giftState] = await getGiftStates([sendId]).catch(() => []);
      if (giftState) this.update(sendId, { giftState });
      if (giftState?.state === 'claimed') this.refreshAfterClaim();
      else showFailure('Could not claim', error);
    } finally {
      this.update(sendId, { isClaiming: false });
    }
  }

  private refreshAfterClaim(): void {
    pageCache.clear();
    void refreshDiamonds();
  }

  private update(sendId: number, changes: GiftStatus): void {
    this.set({ ...this.get(), [sendId]: { ...this.get()[sendId], ...changes } });
  }
}
