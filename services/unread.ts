import { account } from '../api/account';
import { type Conversation, knownChatUserId, listConversations } from '../api/chat';
import { chatSocket } from '../api/chatSocket';
import { number } from '../utils/json';
import type { Listener } from '../utils/store';
import { AccountStore } from './accountStore';

/** A burst of events leads to one recount, this long after the last of them. */
const PAUSE_MS = 1_200;

/** How many chat messages wait for the member: the badge of the chat tab. */
export class UnreadStore {
  private readonly total = new AccountStore(0);
  private readonly openConversationId = new AccountStore<string | undefined>(undefined);
  private wired = false;
  /** The recount under way. It holds up nobody but the account that it is for. */
  private recount: { by: number; again: boolean } | undefined;
  private pending: ReturnType<typeof setTimeout> | undefined;

  get = (): number => this.total.get();

  subscribe(listener: Listener<number>): () => void {
    this.wire();
    return this.total.subscribe(listener);
  }

  set(count: number): void {
    // Whoever counted has spared the recount that waits.
    clearTimeout(this.pending);
    this.total.set(Math.max(0, count));
  }

  /** The conversation on screen: its messages are read as they arrive. */
  setOpenConversation(id: string | undefined): void {
    this.openConversationId.set(id);
  }

  /** Counts again from the chat service. What can't be counted stays as it was. */
  async refresh(): Promise<void> {
    const by = account.count();
    if (this.recount?.by === by) {
      this.recount.again = true;
      return;
    }
    const recount = { by, again: true };
    this.recount = recount;
    while (recount.again && by === account.count()) {
      recount.again = false;
      await this.total.read(listConversations, (found, total) =>
        found ? waitingIn(found) : total,
      );
    }
    if (this.recount === recount) this.recount = undefined;
  }

  scheduleRefresh(): void {
    clearTimeout(this.pending);
    this.pending = setTimeout(() => void this.refresh(), PAUSE_MS);
  }

  private wire(): void {
    if (this.wired) return;
    this.wired = true;
    chatSocket.on('chat:message:new', ({ conversationId, senderId }) => {
      if (String(conversationId) === this.openConversationId.get()) return;
      // The member's own messages come back too, from this phone or another one.
      if (Number(senderId) !== knownChatUserId()) this.set(this.get() + 1);
      this.scheduleRefresh();
    });
    chatSocket.on('chat:message:read', () => this.scheduleRefresh());
    chatSocket.on('connection:ready', () => this.scheduleRefresh());
  }
}

export const waitingIn = (conversations: Conversation[]): number =>
  conversations.reduce((sum, { unread: waiting }) => sum + number(waiting), 0);

export const unread = new UnreadStore();
