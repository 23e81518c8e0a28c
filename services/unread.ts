import { account } from '../api/account';
import { knownChatUserId, listConversations } from '../api/chat';
import { chatSocket } from '../api/chatSocket';
import { number } from '../utils/json';
import { type Listener, Store } from '../utils/store';

/** A burst of events leads to one recount, this long after the last of them. */
const PAUSE_MS = 1_200;

/** How many chat messages wait for the member: the badge of the chat tab. */
export class UnreadStore {
  private readonly total = new Store(0);
  private openConversationId: string | undefined;
  private wired = false;
  private refreshing = false;
  private again = false;
  private pending: ReturnType<typeof setTimeout> | undefined;

  get = (): number => this.total.get();

  subscribe(listener: Listener<number>): () => void {
    this.wire();
    return this.total.subscribe(listener);
  }

  set(count: number): void {
    const total = Math.max(0, count);
    if (total !== this.total.get()) this.total.set(total);
  }

  /** The conversation on screen: its messages are read as they arrive. */
  setOpenConversation(id: string | undefined): void {
    this.openConversationId = id;
  }

  /** Counts again from the chat service. What can't be counted stays as it was. */
  async refresh(): Promise<void> {
    this.again = true;
    if (this.refreshing) return;
    this.refreshing = true;
    while (this.again) {
      this.again = false;
      const conversations = await listConversations().catch(() => undefined);
      if (conversations) {
        this.set(conversations.reduce((sum, { unread: waiting }) => sum + number(waiting), 0));
      }
    }
    this.refreshing = false;
  }

  scheduleRefresh(): void {
    clearTimeout(this.pending);
    this.pending = setTimeout(() => void this.refresh(), PAUSE_MS);
  }

  /** Another account: nothing of the last one's count may show. */
  reset(): void {
    clearTimeout(this.pending);
    this.openConversationId = undefined;
    this.set(0);
  }

  private wire(): void {
    if (this.wired) return;
    this.wired = true;
    chatSocket.on('chat:message:new', ({ conversationId, senderId }) => {
      if (String(conversationId) === this.openConversationId) return;
      // The member's own messages come back too, from this phone or another one.
      if (Number(senderId) !== knownChatUserId()) this.set(this.get() + 1);
      this.scheduleRefresh();
    });
    chatSocket.on('chat:message:read', () => this.scheduleRefresh());
    chatSocket.on('connection:ready', () => this.scheduleRefresh());
  }
}

export const unread = new UnreadStore();

account.onChange(() => unread.reset());
