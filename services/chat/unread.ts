import { AppState } from 'react-native';
import { account } from '@/api/account';
import { type Conversation, knownChatUserId, listConversations } from '@/api/chat';
import { chatSocket } from '@/api/chatSocket';
import type { Id } from '@/api/methods/route';
import { AccountStore } from '@/services/accountStore';
import { number } from '@/utils/json';
import type { Listener } from '@/utils/store';

/** A burst of events leads to one recount, this long after the last of them. */
const PAUSE_MS = 1_200;
/** In a busy group there may be no pause, so a recount never waits longer than this. */
const MAX_PAUSE_MS = 10_000;
/** Members pay for the data of each count, so `refreshIfOld` doesn't repeat a newer one. */
const FRESH_MS = 5 * 60_000;

/** How many chat messages wait for the member: the badge of the chat tab. */
export class UnreadStore {
  private readonly count = new AccountStore(0);
  /** The ids of the chats with unread messages. `undefined` until the first count. */
  private readonly unreadIds = new AccountStore<ReadonlySet<string> | undefined>(undefined);
  private readonly openConversationId = new AccountStore<string | undefined>(undefined);
  private readonly countedAt = new AccountStore(0);
  private isListening = false;
  /**
   * The running recount, and the session that it is for. `isNeededAgain` asks for another one.
   */
  private recount: { sessionNumber: number; isNeededAgain: boolean } | undefined;
  private recountTimer: ReturnType<typeof setTimeout> | undefined;
  /** When the waiting recount was first asked for. */
  private requestedAt: number | undefined;
  private countInstead: (() => unknown) | undefined;

  get = (): number => this.count.get();

  subscribe(listener: Listener<number>): () => void {
    this.listen();
    return this.count.subscribe(listener);
  }

  set(count: number): void {
    this.count.set(Math.max(0, count));
  }

  /**
   * Lets the page that lists the chats load and count them instead. Returns a function that ends
   * this.
   */
  replaceCount(countChats: () => unknown): () => void {
    this.countInstead = countChats;
    return () => {
      if (this.countInstead === countChats) this.countInstead = undefined;
    };
  }

  /** Cancels the waiting recount. For a page that is about to load and count the chats. */
  cancelRecount(): void {
    clearTimeout(this.recountTimer);
    this.requestedAt = undefined;
  }

  countFrom(conversations: Conversation[]): void {
    this.count.set(this.countIn(conversations));
  }

  /** Sets the conversation on the screen, whose messages are read as they arrive. */
  setOpenConversation(id: string | undefined): void {
    this.openConversationId.set(id);
  }

  isOpen = (id: Id): boolean => String(id) === this.openConversationId.get();

  /** Loads the chats and counts again. If that fails, the old count stays. */
  async refresh(): Promise<void> {
    const sessionNumber = account.sessionNumber();
    if (this.recount?.sessionNumber === sessionNumber) {
      this.recount.isNeededAgain = true;
      return;
    }
    const recount = { sessionNumber, isNeededAgain: true };
    this.recount = recount;
    while (recount.isNeededAgain && sessionNumber === account.sessionNumber()) {
      recount.isNeededAgain = false;
      await this.count.read(listConversations, (conversations) => this.countIn(conversations));
    }
    if (this.recount === recount) this.recount = undefined;
  }

  /**
   * Call this when the member has read a chat. Counts again if the chat may have had unread
   * messages.
   */
  handleRead(id: string): void {
    if (this.recount || this.mayBeUnread(id)) void this.refresh();
  }

  /** Call this when another page opens. While the chat is connected, no new count is needed. */
  refreshIfOld(): void {
    const isFresh = Math.abs(Date.now() - this.countedAt.get()) < FRESH_MS;
    if (!isFresh && chatSocket.getState() !== 'ready') this.scheduleRefresh();
  }

  scheduleRefresh = (): void => {
    clearTimeout(this.recountTimer);
    this.requestedAt ??= Date.now();
    const left = this.requestedAt + MAX_PAUSE_MS - Date.now();
    this.recountTimer = setTimeout(this.recountNow, Math.min(PAUSE_MS, left));
  };

  /**
   * Runs the waiting recount, if there is one. In the background it keeps waiting: one count is
   * enough when the member is back.
   */
  recountNow = (): void => {
    if (this.requestedAt === undefined || AppState.currentState === 'background') return;
    this.cancelRecount();
    if (this.countInstead) this.countInstead();
    else void this.refresh();
  };

  private listen(): void {
    if (this.isListening) return;
    this.isListening = true;
    chatSocket.on('chat:message:new', ({ conversationId, senderId }) => {
      if (this.isOpen(conversationId)) return;
      // The member's own messages come back too, from this phone or another one.
      if (Number(senderId) !== knownChatUserId()) {
        this.set(this.get() + 1);
        this.unreadIds.set(
          this.unreadIds.get() && new Set(this.unreadIds.get()).add(`${conversationId}`),
        );
      }
      this.scheduleRefresh();
    });
    // Usually somebody else has read the member's message, which doesn't change the count.
    for (const event of ['chat:message:read', 'chat:message:deleted'] as const) {
      chatSocket.on(event, ({ conversationId }) => {
        if (this.mayBeUnread(String(conversationId))) this.scheduleRefresh();
      });
    }
    chatSocket.on('connection:ready', this.scheduleRefresh);
    AppState.addEventListener('change', this.recountNow);
  }

  private mayBeUnread = (id: string): boolean => this.unreadIds.get()?.has(id) ?? true;

  private countIn(conversations: Conversation[]): number {
    const unreadConversations = conversations.filter(({ unread: count }) => number(count) > 0);
    this.unreadIds.set(new Set(unreadConversations.map(({ id }) => String(id))));
    this.countedAt.set(Date.now());
    return unreadConversations.reduce((sum, { unread: count }) => sum + number(count), 0);
  }
}

export const unread = new UnreadStore();
