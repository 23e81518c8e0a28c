import { AppState } from 'react-native';
import { account } from '../api/account';
import { type Conversation, knownChatUserId, listConversations } from '../api/chat';
import { chatSocket } from '../api/chatSocket';
import type { Id } from '../api/methods/row';
import { number } from '../utils/json';
import type { Listener } from '../utils/store';
import { AccountStore } from './accountStore';

/** A burst of events leads to one recount, this long after the last of them. */
const PAUSE_MS = 1_200;
/** In a busy group there may be no pause, so a recount never waits longer than this. */
const LONGEST_MS = 10_000;
/** Members pay for the data of each count, so `freshen` doesn't repeat a newer one. */
const FRESH_MS = 5 * 60_000;

/** How many chat messages wait for the member: the badge of the chat tab. */
export class UnreadStore {
  private readonly total = new AccountStore(0);
  /** The ids of the chats with unread messages. `undefined` until the first count. */
  private readonly waiting = new AccountStore<ReadonlySet<string> | undefined>(undefined);
  private readonly openConversationId = new AccountStore<string | undefined>(undefined);
  private readonly countedAt = new AccountStore(0);
  private wired = false;
  /**
   * The running recount, and the `account.count()` that it is for. `again` asks for another one.
   */
  private recount: { sessionNumber: number; again: boolean } | undefined;
  private pending: ReturnType<typeof setTimeout> | undefined;
  /** When the waiting recount was first asked for. */
  private since: number | undefined;
  private readInstead: (() => unknown) | undefined;

  get = (): number => this.total.get();

  subscribe(listener: Listener<number>): () => void {
    this.wire();
    return this.total.subscribe(listener);
  }

  set(count: number): void {
    this.total.set(Math.max(0, count));
  }

  /**
   * Lets the page that lists the chats load and count them instead. Returns a function that ends
   * this.
   */
  letCount(read: () => unknown): () => void {
    this.readInstead = read;
    return () => {
      if (this.readInstead === read) this.readInstead = undefined;
    };
  }

  /** Cancels the waiting recount. For a page that is about to load and count the chats. */
  spareRecount(): void {
    clearTimeout(this.pending);
    this.since = undefined;
  }

  take(conversations: Conversation[]): void {
    this.total.set(this.countIn(conversations));
  }

  /** Sets the conversation on the screen, whose messages are read as they arrive. */
  setOpenConversation(id: string | undefined): void {
    this.openConversationId.set(id);
  }

  isOpen = (id: Id): boolean => String(id) === this.openConversationId.get();

  /** Loads the chats and counts again. If that fails, the old count stays. */
  async refresh(): Promise<void> {
    const sessionNumber = account.count();
    if (this.recount?.sessionNumber === sessionNumber) {
      this.recount.again = true;
      return;
    }
    const recount = { sessionNumber, again: true };
    this.recount = recount;
    while (recount.again && sessionNumber === account.count()) {
      recount.again = false;
      await this.total.read(listConversations, (conversations) => this.countIn(conversations));
    }
    if (this.recount === recount) this.recount = undefined;
  }

  /**
   * Call this when the member has read a chat. Counts again if the chat may have had unread
   * messages.
   */
  readOne(id: string): void {
    if (this.recount || this.mayWait(id)) void this.refresh();
  }

  /** Call this when another page opens. While the chat is connected, no new count is needed. */
  freshen(): void {
    const isFresh = Math.abs(Date.now() - this.countedAt.get()) < FRESH_MS;
    if (!isFresh && chatSocket.getState() !== 'ready') this.scheduleRefresh();
  }

  scheduleRefresh = (): void => {
    clearTimeout(this.pending);
    this.since ??= Date.now();
    const left = this.since + LONGEST_MS - Date.now();
    this.pending = setTimeout(this.countAgain, Math.min(PAUSE_MS, left));
  };

  /** Waits while the app is in the background: one count is enough when the member is back. */
  private countAgain = (): void => {
    if (this.since === undefined || AppState.currentState === 'background') return;
    this.spareRecount();
    if (this.readInstead) this.readInstead();
    else void this.refresh();
  };

  private wire(): void {
    if (this.wired) return;
    this.wired = true;
    chatSocket.on('chat:message:new', ({ conversationId, senderId }) => {
      if (this.isOpen(conversationId)) return;
      // The member's own messages come back too, from this phone or another one.
      if (Number(senderId) !== knownChatUserId()) {
        this.set(this.get() + 1);
        this.waiting.set(
          this.waiting.get() && new Set(this.waiting.get()).add(`${conversationId}`),
        );
      }
      this.scheduleRefresh();
    });
    // Usually somebody else has read the member's message, which doesn't change the count.
    for (const event of ['chat:message:read', 'chat:message:deleted'] as const) {
      chatSocket.on(event, ({ conversationId }) => {
        if (this.mayWait(String(conversationId))) this.scheduleRefresh();
      });
    }
    chatSocket.on('connection:ready', this.scheduleRefresh);
    AppState.addEventListener('change', this.countAgain);
  }

  private mayWait = (id: string): boolean => this.waiting.get()?.has(id) ?? true;

  private countIn(conversations: Conversation[]): number {
    const waiting = conversations.filter(({ unread: count }) => number(count) > 0);
    this.waiting.set(new Set(waiting.map(({ id }) => String(id))));
    this.countedAt.set(Date.now());
    return waiting.reduce((sum, { unread: count }) => sum + number(count), 0);
  }
}

export const unread = new UnreadStore();
