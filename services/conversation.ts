import { useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { account } from '../api/account';
import { type ChatMessage, getChatIdentity, history, knownChatUserId, markRead } from '../api/chat';
import { type ChatSendResult, chatSocket, mayHaveArrived } from '../api/chatSocket';
import type { Id } from '../api/methods/row';
import { fileState } from '../platform/callBody';
import type { LocalFile } from '../platform/types';
import { messageOf } from '../utils/failure';
import { number } from '../utils/json';
import { Refused } from '../utils/reply';
import { sameContent } from '../utils/same';
import { Store } from '../utils/store';
import { serverNow } from '../utils/time';
import { bvAlert } from './alert';
import { keepSentFile, keepUnsentFile } from './attachments';
import { isSent, mergeMessages, messagesSince, newest, withClientIds } from './chatHistory';
import { inFlight } from './inFlight';
import { setOpenConversation } from './messageNotifier';
import { type ReplyTo, type ThreadMessage, toBubble } from './threadMessage';
import { unfinishedWork } from './unfinishedWork';
import { unread } from './unread';
import { isBeingSent, keepUnsent, sendTextOnce, unsentMessages } from './unsent';

const TYPING_EVERY_MS = 3_000;
const SHORTEST_PAUSE_MS = 3_000;
const LONGEST_PAUSE_MS = 60_000;
const LONGEST_WAIT_MS = 60 * 60_000;

interface ConversationState {
  /** Oldest first. */
  messages: readonly ThreadMessage[];
  /** True until the first page has loaded or failed. */
  loading: boolean;
  /** Why the messages couldn't be loaded. */
  failure?: string;
  /** The member doesn't belong to the conversation, so nothing can be sent. */
  isClosed?: boolean;
  /** Loading the messages before the first one on the list failed. */
  lacksEarlier?: boolean;
  /** What went wrong when the member last sent something. */
  banner?: string;
  /** Somebody else is writing. */
  typing: boolean;
  /** The member's id in the chat service. 0 until it is known. */
  me: number;
  /** The message that the member's next text replies to. */
  replyTo?: ReplyTarget;
}

interface ReplyTarget {
  id: string;
  preview: string;
}

interface Kind {
  /** How many messages a page holds. */
  limit: number;
  /** Makes the `clientMessageId` of a text. */
  nameText: () => string;
  /** Also shows ticks, typing and deletions. Event discussions don't. */
  isThread: boolean;
}

export interface Upload extends LocalFile {
  caption?: string;
  durationMs?: number;
}

/**
 * Makes a `clientMessageId`. If two messages have the same one, the server treats them as one
 * message.
 */
export function clientId(kind: string, joint = '_'): string {
  return [kind, Date.now(), Math.random().toString(36).slice(2, 8)].join(joint);
}

export const THREAD: Kind = { limit: 30, nameText: () => clientId('c'), isThread: true };

export const DISCUSSION: Kind = {
  limit: 50,
  nameText: () => clientId('evt', '-'),
  isThread: false,
};

/**
 * Returns the conversation, and follows it while the component is mounted. Changing `id` has no
 * effect: mount a new component instead.
 */
export function useConversation(id: string, kind: Kind): OpenConversation {
  const [conversation] = useState(() => new OpenConversation(id, kind));
  useEffect(() => conversation.open(), [conversation]);
  return conversation;
}

/**
 * The newest message that was listed in each conversation. Members can send a text before the list
 * has loaded again.
 */
const newestListed = new Map<string, number>();

/**
 * One conversation as a screen shows it: its history, live events, and what the member sends. No
 * message is lost or shown twice, however often the connection drops. Without an id, messages stay
 * on the phone.
 */
export class OpenConversation extends Store<ConversationState> {
  private readUpTo = 0;
  /** Ids from delivery events, which can arrive before the reply that tells a message's id. */
  private readonly delivered = new Set<number>();
  /** Messages after this id may be missing from the list. `undefined` if none are. */
  private gap: number | undefined = 0;
  /** The cursor of the page before the first message on the list. */
  private before: Id | undefined;
  private lastLoad = 0;
  private shownLoad = 0;
  private pause = SHORTEST_PAUSE_MS;
  private retryTimer: ReturnType<typeof setTimeout> | undefined;
  private lastTyped = 0;
  private lastPending = 0;
  private readonly writer = account.owner();
  private isLeft = false;
  /** The `clientMessageId`s of the messages that the banner is about. */
  private bannerAbout: readonly string[] = [];

  constructor(
    readonly id: string,
    private readonly kind: Kind,
  ) {
    super({ messages: [], loading: Boolean(id), typing: false, me: 0 });
  }

  /** Loads the conversation and follows it. Returns a function that stops this. */
  open(): () => void {
    if (!this.id) return () => undefined;
    this.isLeft = false;
    this.tellWhetherSeen(isInFront());
    const ends = [
      ...this.follow(),
      // Messages of an earlier visit may still be on their way. This runs when one of them ends.
      inFlight.names.subscribe(() => {
        this.takeUnsent();
        if (this.unconfirmed().length > 0) this.loadLater();
      }),
      chatSocket.onState((state) => {
        if (state === 'ready') return;
        this.gap ??= newest(this.get().messages);
        // Marks texts that are waiting for the history as failed. Otherwise, they would look sent.
        void this.sendWaiting();
      }),
      chatSocket.on('connection:ready', () => {
        this.pause = SHORTEST_PAUSE_MS;
        void this.load();
      }),
    ];
    const front = AppState.addEventListener('change', () => {
      this.tellWhetherSeen(isInFront());
      // While messages are missing, `load` does this after it has loaded them.
      if (this.gap === undefined) void this.markAllRead();
    });
    void this.load();
    return () => {
      this.isLeft = true;
      front.remove();
      for (const end of ends) end();
      clearTimeout(this.retryTimer);
      this.shownLoad = this.lastLoad;
      this.tellWhetherSeen(false);
      unread.readOne(this.id);
      if (this.kind.isThread) chatSocket.typing(this.id, false);
      // No more history is loaded, so texts that waited for it are sent now.
      void this.sendWaiting();
    };
  }

  /**
   * Sends a text. `from` is the `clientMessageId` of an earlier message that didn't arrive: the
   * text replaces it, and keeps its `clientMessageId` if the words are the same.
   */
  async send(text: string, from?: string): Promise<void> {
    // The earlier message may have arrived while its menu was open.
    if (from && this.has(from, text)) return;
    const { messages, ...state } = this.get();
    const before = messages.find(waitsAs(from));
    const isSame = before?.text === text;
    const name = isSame && from ? from : this.kind.nameText();
    if (isSame) this.patch(waitsAs(name), { failed: undefined, refused: undefined });
    else {
      const { replyTo } = before ?? state;
      const message = this.pending(name, text, this.id ? replyTo : undefined);
      this.change({ messages: [...messages.filter((one) => one !== before), message] });
    }
    if (!this.id) return;
    if (!before) this.setReplyTo(undefined);
    if (this.kind.isThread) chatSocket.typing(this.id, false);
    // While the history is loading, the text waits: the history shows which earlier texts have
    // arrived.
    if (this.gap === undefined || !isConnected()) await this.sendWaiting();
  }

  /** Adds a file to the list. Like an unsent text, it stays on the phone until it has arrived. */
  async add({ uri, caption = '', ...about }: Upload, hasFailed: boolean): Promise<ThreadMessage> {
    const message = { ...this.pending(clientId('m'), caption), failed: hasFailed };
    const { id } = message;
    const { size: sizeBytes } = await fileState(uri);
    await keepUnsentFile(id, uri);
    const file = { ...message, attachment: { ...about, id, sizeBytes } };
    this.append(file);
    return file;
  }

  /** Adds the server's copy of a message to the list, whether it came as an event or as a reply. */
  take(message: ChatMessage): void {
    keepSentFile(message);
    this.change({ me: knownChatUserId() ?? this.me });
    const copy = toBubble(message, this.me, this.readUpTo);
    const { messages } = this.get();
    const { clientMessageId } = copy;
    const listed = messages.find(({ id }) => id === copy.id);
    if (listed && !(copy.mine && this.waits(clientMessageId))) return;
    // Messages from the history have no `clientMessageId`.
    const named = listed ? { ...listed, clientMessageId } : copy;
    this.change({ messages: mergeMessages(messages, [named]) });
    this.hideSettledBanner();
  }

  /**
   * Stores that a message may have arrived from now on, even without a reply. Wait for this before
   * sending it: if the phone ends the app meanwhile, the next run must not send it again.
   */
  async markSending(name: string): Promise<void> {
    this.patch(waitsAs(name), { failed: undefined, mayFollow: newestListed.get(this.id) ?? 0 });
    await unfinishedWork.read();
  }

  /**
   * Whether the list has the server's copy of the member's message, with this text if one is given.
   */
  has(name: string, text?: string): boolean {
    const isCopy = (one: ThreadMessage) => one.mine && isSent(one) && one.clientMessageId === name;
    return this.get().messages.some((one) => isCopy(one) && (text ?? one.text) === one.text);
  }

  /** Removes a message, and its quote from the messages that reply to it. */
  remove(id: number): void {
    const { messages, replyTo } = this.get();
    const isReply = (quote: { id: string } | undefined) => quote?.id === String(id);
    this.change({
      messages: messages
        .filter((one) => one.id !== id)
        .map((one) => (isReply(one.replyTo) ? { ...one, replyTo: undefined } : one)),
      replyTo: isReply(replyTo) ? undefined : replyTo,
    });
  }

  /** Sets the message that the member's next text replies to, if any. */
  setReplyTo(replyTo: ReplyTarget | undefined): void {
    this.change({ replyTo });
  }

  patch(which: (one: ThreadMessage) => boolean, news: Partial<ThreadMessage>): void {
    const { messages } = this.get();
    if (!messages.some(which)) return;
    this.change({ messages: messages.map((one) => (which(one) ? { ...one, ...news } : one)) });
  }

  /**
   * Shows a banner, which disappears once all the messages that it is about have arrived. Members
   * who have left the chat get an alert too, or they would think that the messages were sent.
   */
  showBanner(banner: string | undefined, messageIds: readonly string[] = []): void {
    this.bannerAbout = messageIds;
    this.change({ banner });
    if (banner && messageIds.length > 0 && this.isLeft && account.uid() === this.writer) {
      bvAlert('A message may not have been sent', banner);
    }
  }

  /** Loads the conversation again when the member asks for it after a failure. */
  tryAgain(): void {
    this.change({ loading: true, failure: undefined });
    void this.load();
  }

  /**
   * Loads the newest messages, which show whether a request without a reply was done. Returns
   * `false` if that fails or the member leaves the chat meanwhile.
   */
  async readAgain(): Promise<boolean> {
    const loadNumber = this.lastLoad + 1;
    const { isLeft } = this;
    await this.load();
    return this.shownLoad >= loadNumber && this.isLeft === isLeft;
  }

  /** Loads the page before the first message on the list, if there is one. */
  async readEarlier(): Promise<void> {
    const { before } = this;
    if (!before) return;
    this.before = undefined;
    try {
      const { messages, nextBefore } = await history(this.id, before, this.kind.limit);
      this.takePage(messages);
      this.change({ lacksEarlier: false });
      this.before = nextBefore;
    } catch {
      this.before = before;
      this.change({ lacksEarlier: true });
    }
  }

  /** Tells the others in the conversation that the member is writing. */
  typed(): void {
    if (!this.id || Date.now() - this.lastTyped <= TYPING_EVERY_MS) return;
    this.lastTyped = Date.now();
    chatSocket.typing(this.id, true);
  }

  private get me(): number {
    return this.get().me;
  }

  private follow(): (() => void)[] {
    const isHere = (event: { conversationId: Id }) => String(event.conversationId) === this.id;
    const on: typeof chatSocket.on = (event, handler) =>
      chatSocket.on(event, (payload) => {
        if (isHere(payload as { conversationId: Id })) handler(payload);
      });
    const ends = [
      on('chat:message:new', (message) => {
        this.take({ ...message, id: message.messageId ?? message.id });
        this.change({ typing: false });
        // This also marks all earlier messages as read, so it waits until none are missing.
        if (isInFront() && this.gap === undefined) chatSocket.markRead(this.id);
        if (!this.kind.isThread || Number(message.senderId) === this.me) return;
        chatSocket.emit('chat:message:delivered', { messageId: Number(message.messageId) });
      }),
    ];
    if (!this.kind.isThread) return ends;
    return [
      ...ends,
      on('chat:message:read', ({ upTo }) => {
        this.readUpTo = Math.max(this.readUpTo, number(upTo));
        const isNewlyRead = (message: ThreadMessage) =>
          message.mine && !message.read && isSent(message) && message.id <= this.readUpTo;
        this.patch(isNewlyRead, { read: true });
      }),
      on('chat:message:delivered', ({ messageId }) => {
        const id = Number(messageId);
        this.delivered.add(id);
        const isNewlyDelivered = (message: ThreadMessage) =>
          message.id === id && (!message.status || message.status === 'sent');
        this.patch(isNewlyDelivered, { status: 'delivered' });
      }),
      on('chat:message:deleted', ({ messageId }) => this.remove(Number(messageId))),
      on('chat:typing:start', () => this.change({ typing: true })),
      on('chat:typing:stop', () => this.change({ typing: false })),
    ];
  }

  /**
   * Updates the unsent messages from `unfinishedWork`: other visits to this conversation may have
   * added, sent or deleted some.
   */
  private takeUnsent(): void {
    if (account.owner() !== this.writer) return;
    const unsent = new Map(unsentMessages(this.id).map((one) => [one.id, one]));
    const { messages } = this.get();
    const listed = messages.flatMap((message) => {
      const stored = isSent(message) ? message : unsent.get(message.id);
      const { attachment, mayFollow = stored?.mayFollow } = message;
      // `unsentMessages` marks this text as failed, but it is only waiting for its turn.
      const isWaiting = stored && !attachment && mayFollow === undefined;
      return isWaiting && isConnected() ? message : (stored ?? []);
    });
    for (const { id } of messages) unsent.delete(id);
    this.change({ messages: [...listed, ...unsent.values()] });
  }

  /**
   * Loads the messages that are missing: when the conversation opens, and after each reconnection.
   */
  private async load(): Promise<void> {
    clearTimeout(this.retryTimer);
    this.retryTimer = undefined;
    this.lastLoad += 1;
    const loadNumber = this.lastLoad;
    const last = newest(this.get().messages);
    this.gap ??= last;
    const { gap } = this;
    try {
      await unfinishedWork.read();
      this.takeUnsent();
      // The history doesn't need this connection, so it doesn't wait for it.
      chatSocket.connect().catch(() => undefined);
      this.change({ me: (await getChatIdentity()).userId });
      const unconfirmed = new Set(this.unconfirmed());
      const { messages, from, before } = await messagesSince(
        this.id,
        gap,
        // Files and older texts are only sent again if the member asks, so their copies aren't
        // worth the data.
        this.get().messages.filter((one) => isUnsentText(one) && isRecent(one)),
        this.kind.limit,
      );
      if (loadNumber <= this.shownLoad) return;
      this.shownLoad = loadNumber;
      if (from > (this.gap ?? 0)) {
        // There may be others between the listed messages and this page. They are loaded when the
        // member scrolls up.
        const isAfterGap = (one: ThreadMessage) => !isSent(one) || one.id >= from;
        this.change({ messages: this.get().messages.filter(isAfterGap) });
        this.before = before;
      }
      this.takePage(messages, from, last);
      // The history has no copy of these messages, so they haven't arrived.
      this.patch((one) => unconfirmed.has(one), { mayFollow: undefined });
      this.gap = loadNumber === this.lastLoad && isConnected() ? undefined : newest(messages);
      if (this.unconfirmed().length === 0) this.pause = SHORTEST_PAUSE_MS;
      if (this.gap === undefined) void this.sendWaiting();
      await this.markAllRead();
    } catch (error) {
      if (loadNumber !== this.lastLoad || loadNumber <= this.shownLoad) return;
      const isClosed = error instanceof Refused && isNotMember(error);
      const failure = this.shownLoad === 0 || isClosed ? messageOf(error) : undefined;
      this.change({ loading: false, failure, isClosed });
      this.loadLater();
      void this.sendWaiting();
    }
  }

  /**
   * Loads again after a pause. Not needed without a connection, as each reconnection loads anyway.
   */
  private loadLater(): void {
    if (this.isLeft || !isConnected() || this.retryTimer) return;
    this.retryTimer = setTimeout(() => void this.load(), this.pause);
    this.pause = Math.min(2 * this.pause, LONGEST_PAUSE_MS);
  }

  /**
   * Returns the messages that were sent, got no reply, and aren't being sent now. Empty once the
   * member has left the conversation, as the next visit checks them.
   */
  private unconfirmed(): ThreadMessage[] {
    if (this.isLeft) return [];
    return this.get().messages.filter(
      (one) => !isSent(one) && one.mayFollow !== undefined && !isBeingSent(this.id, one),
    );
  }

  /**
   * Sends the waiting texts in the order in which they were written. Stops before a text that may
   * have arrived already, until the history shows whether it has.
   */
  private async sendWaiting(): Promise<void> {
    // Checked only once. If the connection came back between two texts, the later one would be sent
    // first.
    const canSend = isConnected();
    const sendOrFail = async (message: ThreadMessage) =>
      canSend ? this.sendText(message) : this.fail(message.clientMessageId, { code: 'OFFLINE' });
    const { messages } = this.get();
    const due = messages.filter((one) => isDue(one) && !isBeingSent(this.id, one));
    const firstUnconfirmed = due.findIndex(({ mayFollow }) => mayFollow !== undefined);
    // Without a connection, texts that may have arrived can't be checked, so they must not look as
    // if they were being sent.
    if (!canSend) this.patch((one) => due.includes(one), { failed: true });
    const sendable = firstUnconfirmed < 0 ? due : due.slice(0, firstUnconfirmed);
    await Promise.all(sendable.map((one) => sendTextOnce(this.id, one, () => sendOrFail(one))));
    if (this.unconfirmed().length > 0) this.loadLater();
  }

  private async sendText({ clientMessageId = '', text, replyTo }: ThreadMessage): Promise<void> {
    await this.markSending(clientMessageId);
    const { messageId, error = { code: 'NO_ACK' } } = await chatSocket.send({
      conversationId: this.id,
      clientMessageId,
      type: 'text',
      body: text,
      // The server can't refer to a message that it doesn't have.
      ...(Number(replyTo?.id) > 0 && { replyToId: Number(replyTo?.id) }),
    });
    // A later visit may already have found the message in the history.
    this.takeUnsent();
    const id = number(messageId);
    if (id) this.acknowledge(clientMessageId, id);
    // Even without a confirmation, the server's copy may have arrived by now.
    if (this.waits(clientMessageId)) this.fail(clientMessageId, error);
  }

  private fail(name = '', error: ChatSendResult['error']): void {
    const isLost = mayHaveArrived(error);
    this.patch(waitsAs(name), {
      failed: true,
      refused: !isLost && error?.code !== 'OFFLINE',
      ...(!isLost && { mayFollow: undefined }),
    });
    this.showBanner(deliveryProblem(error), [name]);
    if (isNotMember(error)) this.change({ isClosed: true });
  }

  private takePage(messages: ChatMessage[], from?: number, last = 0): void {
    const { messages: listed } = this.get();
    const before = new Map(listed.map((one) => [one.id, one]));
    const copies = messages.map((message) => toBubble(message, this.me, this.readUpTo));
    const page = withClientIds(copies, listed).map((fresh) => {
      const previous = before.get(fresh.id);
      // An unchanged message keeps its object, so it isn't rendered again.
      return previous && sameContent(previous, fresh) ? previous : fresh;
    });
    const merged = mergeMessages(listed, page, from, Math.max(last, newest(page)));
    this.change({ messages: merged, loading: false, failure: undefined, isClosed: false });
    const remaining = new Set(merged.map(({ id }) => id));
    for (const one of listed) if (isSent(one) && !remaining.has(one.id)) this.remove(one.id);
    this.hideSettledBanner();
  }

  private hideSettledBanner(): void {
    const { bannerAbout } = this;
    if (bannerAbout.length > 0 && bannerAbout.every((name) => this.has(name)))
      this.showBanner(undefined);
  }

  private async markAllRead(): Promise<void> {
    if (this.isLeft || !isInFront()) return;
    await markRead(this.id).catch(() => undefined);
    if (isInFront()) chatSocket.markRead(this.id);
    unread.readOne(this.id);
  }

  /**
   * While the app is in the background, the member doesn't see this conversation. So its messages
   * count as unread, and the phone notifies the member.
   */
  private tellWhetherSeen(isSeen: boolean): void {
    setOpenConversation(isSeen ? this.id : undefined);
  }

  private pending(name: string, text: string, replyTo?: ReplyTo): ThreadMessage {
    this.lastPending = Math.max(Date.now(), this.lastPending + 1);
    const id = this.id ? -this.lastPending : this.lastPending;
    const createdAt = new Date(serverNow()).toISOString();
    const message = toBubble({ id, clientMessageId: name, body: text, createdAt }, this.me, 0);
    return { ...message, senderId: undefined, mine: true, read: false, replyTo };
  }

  private acknowledge(name: string, id: number): void {
    const { messages } = this.get();
    const waiting = messages.find(waitsAs(name));
    const status = this.delivered.has(id) ? 'delivered' : undefined;
    const acknowledged = waiting && { ...waiting, id, status, read: id <= this.readUpTo };
    const copy = messages.find((one) => one.id === id) ?? acknowledged;
    if (waiting && copy) {
      this.change({ messages: mergeMessages(messages, [{ ...copy, clientMessageId: name }]) });
    }
    this.showBanner(undefined);
  }

  private waits(name: string | undefined): boolean {
    return this.get().messages.some(waitsAs(name));
  }

  private append(message: ThreadMessage): void {
    this.change({ messages: [...this.get().messages, message] });
  }

  private change(news: Partial<ConversationState>): void {
    const current = this.get();
    const keys = Object.keys(news) as (keyof ConversationState)[];
    if (news.messages && this.id && account.owner() === this.writer) {
      keepUnsent(this.id, current.messages, news.messages);
      const last = newestListed.get(this.id) ?? 0;
      newestListed.set(this.id, Math.max(last, newest(news.messages)));
    }
    if (keys.some((key) => !Object.is(current[key], news[key]))) this.set({ ...current, ...news });
  }
}

/** The member was removed from the conversation, or never belonged to it. */
const isNotMember = (refusal: { code?: string } | undefined) =>
  refusal?.code === 'not_found' || refusal?.code === 'forbidden';

const isConnected = () => chatSocket.getState() === 'ready';

/**
 * Whether a text is sent automatically. A failed one is only retried for an hour, as it may be out
 * of date after that.
 */
const isDue = (text: ThreadMessage): boolean =>
  isUnsentText(text) && (!text.failed || (isConnected() && !text.refused && isRecent(text)));

const isUnsentText = (one: ThreadMessage): boolean => !isSent(one) && !one.attachment;

const isRecent = ({ at }: ThreadMessage): boolean => at > serverNow() - LONGEST_WAIT_MS;

const isInFront = () => AppState.currentState !== 'background';

const waitsAs = (name: string | undefined) => (message: ThreadMessage) =>
  Boolean(name) && !isSent(message) && message.clientMessageId === name;

/** Shown for a message that may or may not have arrived. */
export const UNCONFIRMED = 'Not confirmed yet — your message may have arrived.';

function deliveryProblem(error: ChatSendResult['error']): string {
  if (error?.code === 'OFFLINE') return 'Not connected — message not sent.';
  if (mayHaveArrived(error)) return UNCONFIRMED;
  return error?.message || 'Message was not delivered.';
}
