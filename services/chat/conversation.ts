import { useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { account } from '@/api/account';
import {
  type ChatMessage,
  getChatIdentity,
  knownChatUserId,
  loadHistory,
  markRead,
} from '@/api/chat';
import { type ChatSendResult, chatSocket, mayHaveArrived } from '@/api/chatSocket';
import type { Id } from '@/api/methods/route';
import { readFileState } from '@/platform/callBody';
import type { LocalFile } from '@/platform/types';
import { bvAlert } from '@/services/alert';
import { inFlight } from '@/services/inFlight';
import { unfinishedWork } from '@/services/unfinishedWork';
import { messageOf } from '@/utils/failure';
import { number } from '@/utils/json';
import { Refused } from '@/utils/reply';
import { sameContent } from '@/utils/same';
import { Store } from '@/utils/store';
import { serverNow } from '@/utils/time';
import { keepSentFile, keepUnsentFile } from './attachments';
import { isSent, loadMessagesSince, mergeMessages, newestId, withClientIds } from './chatHistory';
import { setOpenConversation } from './messageNotifier';
import { type ReplyTo, type ThreadMessage, toBubble } from './threadMessage';
import { unread } from './unread';
import { isBeingSent, keepUnsent, sendTextOnce, unsentMessages } from './unsent';

const TYPING_EVERY_MS = 3_000;
const MIN_PAUSE_MS = 3_000;
const MAX_PAUSE_MS = 60_000;
const MAX_WAIT_MS = 60 * 60_000;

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
  isTyping: boolean;
  /** The member's id in the chat service. 0 until it is known. */
  myId: number;
  /** The message that the member's next text replies to. */
  replyTo?: ReplyTarget;
}

interface ReplyTarget {
  id: string;
  preview: string;
}

interface ConversationKind {
  /** How many messages a page holds. */
  limit: number;
  /** Makes the `clientMessageId` of a text. */
  createTextId: () => string;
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
export function newClientId(prefix: string, separator = '_'): string {
  return [prefix, Date.now(), Math.random().toString(36).slice(2, 8)].join(separator);
}

export const THREAD: ConversationKind = {
  limit: 30,
  createTextId: () => newClientId('c'),
  isThread: true,
};

export const DISCUSSION: ConversationKind = {
  limit: 50,
  createTextId: () => newClientId('evt', '-'),
  isThread: false,
};

/**
 * Returns the conversation, and follows it while the component is mounted. Changing `id` has no
 * effect: mount a new component instead.
 */
export function useConversation(id: string, kind: ConversationKind): OpenConversation {
  const [conversation] = useState(() => new OpenConversation(id, kind));
  useEffect(() => conversation.open(), [conversation]);
  return conversation;
}

/**
 * The newest message that was listed in each conversation. Members can send a text before the list
 * has loaded again.
 */
const newestListedIds = new Map<string, number>();

/**
 * One conversation as a screen shows it: its history, live events, and what the member sends. No
 * message is lost or shown twice, however often the connection drops. Without an id, messages stay
 * on the phone.
 */
export class OpenConversation extends Store<ConversationState> {
  private readUpTo = 0;
  /** Ids from delivery events, which can arrive before the reply that tells a message's id. */
  private readonly deliveredIds = new Set<number>();
  /** Messages after this id may be missing from the list. `undefined` if none are. */
  private missingAfter: number | undefined = 0;
  /** The cursor of the page before the first message on the list. */
  private earlierCursor: Id | undefined;
  private lastLoad = 0;
  private shownLoad = 0;
  private pauseMs = MIN_PAUSE_MS;
  private retryTimer: ReturnType<typeof setTimeout> | undefined;
  private lastTypedAt = 0;
  private lastPendingId = 0;
  private readonly writerUid = account.lastUid();
  private hasLeft = false;
  /** The `clientMessageId`s of the messages that the banner is about. */
  private bannerMessageIds: readonly string[] = [];

  constructor(
    readonly id: string,
    private readonly kind: ConversationKind,
  ) {
    super({ messages: [], loading: Boolean(id), isTyping: false, myId: 0 });
  }

  /** Loads the conversation and follows it. Returns a function that stops this. */
  open(): () => void {
    if (!this.id) return () => undefined;
    this.hasLeft = false;
    this.setSeen(isInFront());
    const unsubscribes = [
      ...this.followEvents(),
      // Messages of an earlier visit may still be on their way. This runs when one of them ends.
      inFlight.names.subscribe(() => {
        this.updateUnsent();
        if (this.listUnconfirmed().length > 0) this.loadLater();
      }),
      chatSocket.onState((state) => {
        if (state === 'ready') return;
        this.missingAfter ??= newestId(this.get().messages);
        // Marks texts that are waiting for the history as failed. Otherwise, they would look sent.
        void this.sendWaiting();
      }),
      chatSocket.on('connection:ready', () => {
        this.pauseMs = MIN_PAUSE_MS;
        void this.load();
      }),
    ];
    const appStateListener = AppState.addEventListener('change', () => {
      this.setSeen(isInFront());
      // While messages are missing, `load` does this after it has loaded them.
      if (this.missingAfter === undefined) void this.markAllRead();
    });
    void this.load();
    return () => {
      this.hasLeft = true;
      appStateListener.remove();
      for (const unsubscribe of unsubscribes) unsubscribe();
      clearTimeout(this.retryTimer);
      this.shownLoad = this.lastLoad;
      this.setSeen(false);
      unread.handleRead(this.id);
      if (this.kind.isThread) chatSocket.sendTyping(this.id, false);
      // No more history is loaded, so texts that waited for it are sent now.
      void this.sendWaiting();
    };
  }

  /**
   * Sends a text. `earlierId` is the `clientMessageId` of an earlier message that didn't arrive:
   * the text replaces it, and keeps its `clientMessageId` if the words are the same.
   */
  async send(text: string, earlierId?: string): Promise<void> {
    // The earlier message may have arrived while its menu was open.
    if (earlierId && this.hasArrived(earlierId, text)) return;
    const { messages, ...state } = this.get();
    const earlierMessage = messages.find(isUnsentAs(earlierId));
    const isSame = earlierMessage?.text === text;
    const clientMessageId = isSame && earlierId ? earlierId : this.kind.createTextId();
    if (isSame) this.patch(isUnsentAs(clientMessageId), { failed: undefined, refused: undefined });
    else {
      const { replyTo } = earlierMessage ?? state;
      const message = this.createPending(clientMessageId, text, this.id ? replyTo : undefined);
      this.changeState({
        messages: [...messages.filter((one) => one !== earlierMessage), message],
      });
    }
    if (!this.id) return;
    if (!earlierMessage) this.setReplyTo(undefined);
    if (this.kind.isThread) chatSocket.sendTyping(this.id, false);
    // While the history is loading, the text waits: the history shows which earlier texts have
    // arrived.
    if (this.missingAfter === undefined || !isConnected()) await this.sendWaiting();
  }

  /** Adds a file to the list. Like an unsent text, it stays on the phone until it has arrived. */
  async addFile(
    { uri, caption = '', ...details }: Upload,
    hasFailed: boolean,
  ): Promise<ThreadMessage> {
    const message = { ...this.createPending(newClientId('m'), caption), failed: hasFailed };
    const { id } = message;
    const { size: sizeBytes } = await readFileState(uri);
    await keepUnsentFile(id, uri);
    const file = { ...message, attachment: { ...details, id, sizeBytes } };
    this.append(file);
    return file;
  }

  /** Adds the server's copy of a message to the list, whether it came as an event or as a reply. */
  addServerCopy(message: ChatMessage): void {
    keepSentFile(message);
    this.changeState({ myId: knownChatUserId() ?? this.myId });
    const copy = toBubble(message, this.myId, this.readUpTo);
    const { messages } = this.get();
    const { clientMessageId } = copy;
    const listedMessage = messages.find(({ id }) => id === copy.id);
    if (listedMessage && !(copy.mine && this.isUnsent(clientMessageId))) return;
    // Messages from the history have no `clientMessageId`.
    const updated = listedMessage ? { ...listedMessage, clientMessageId } : copy;
    this.changeState({ messages: mergeMessages(messages, [updated]) });
    this.hideSettledBanner();
  }

  /**
   * Stores that a message may have arrived from now on, even without a reply. Wait for this before
   * sending it: if the phone ends the app meanwhile, the next run must not send it again.
   */
  async markSending(clientMessageId: string): Promise<void> {
    this.patch(isUnsentAs(clientMessageId), {
      failed: undefined,
      mayFollow: newestListedIds.get(this.id) ?? 0,
    });
    await unfinishedWork.read();
  }

  /**
   * Whether the list has the server's copy of the member's message, with this text if one is given.
   */
  hasArrived(clientMessageId: string, text?: string): boolean {
    const isCopy = (one: ThreadMessage) =>
      one.mine && isSent(one) && one.clientMessageId === clientMessageId;
    return this.get().messages.some((one) => isCopy(one) && (text ?? one.text) === one.text);
  }

  /** Removes a message, and its quote from the messages that reply to it. */
  remove(id: number): void {
    const { messages, replyTo } = this.get();
    const isReply = (quote: { id: string } | undefined) => quote?.id === String(id);
    this.changeState({
      messages: messages
        .filter((one) => one.id !== id)
        .map((one) => (isReply(one.replyTo) ? { ...one, replyTo: undefined } : one)),
      replyTo: isReply(replyTo) ? undefined : replyTo,
    });
  }

  /** Sets the message that the member's next text replies to, if any. */
  setReplyTo(replyTo: ReplyTarget | undefined): void {
    this.changeState({ replyTo });
  }

  patch(matches: (one: ThreadMessage) => boolean, changes: Partial<ThreadMessage>): void {
    const { messages } = this.get();
    if (!messages.some(matches)) return;
    this.changeState({
      messages: messages.map((one) => (matches(one) ? { ...one, ...changes } : one)),
    });
  }

  /**
   * Shows a banner, which disappears once all the messages that it is about have arrived. Members
   * who have left the chat get an alert too, or they would think that the messages were sent.
   */
  showBanner(banner: string | undefined, messageIds: readonly string[] = []): void {
    this.bannerMessageIds = messageIds;
    this.changeState({ banner });
    if (banner && messageIds.length > 0 && this.hasLeft && account.uid() === this.writerUid) {
      bvAlert('A message may not have been sent', banner);
    }
  }

  /** Loads the conversation again when the member asks for it after a failure. */
  tryAgain(): void {
    this.changeState({ loading: true, failure: undefined });
    void this.load();
  }

  /**
   * Loads the newest messages, which show whether a request without a reply was done. Returns
   * `false` if that fails or the member leaves the chat meanwhile.
   */
  async reload(): Promise<boolean> {
    const loadNumber = this.lastLoad + 1;
    const { hasLeft } = this;
    await this.load();
    return this.shownLoad >= loadNumber && this.hasLeft === hasLeft;
  }

  /** Loads the page before the first message on the list, if there is one. */
  async loadEarlier(): Promise<void> {
    const { earlierCursor } = this;
    if (!earlierCursor) return;
    this.earlierCursor = undefined;
    try {
      const { messages, nextBefore } = await loadHistory(this.id, earlierCursor, this.kind.limit);
      this.mergePage(messages);
      this.changeState({ lacksEarlier: false });
      this.earlierCursor = nextBefore;
    } catch {
      this.earlierCursor = earlierCursor;
      this.changeState({ lacksEarlier: true });
    }
  }

  /** Tells the others in the conversation that the member is writing. */
  reportTyping(): void {
    if (!this.id || Date.now() - this.lastTypedAt <= TYPING_EVERY_MS) return;
    this.lastTypedAt = Date.now();
    chatSocket.sendTyping(this.id, true);
  }

  private get myId(): number {
    return this.get().myId;
  }

  private followEvents(): (() => void)[] {
    const isInConversation = (event: { conversationId: Id }) =>
      String(event.conversationId) === this.id;
    const on: typeof chatSocket.on = (event, handler) =>
      chatSocket.on(event, (payload) => {
        if (isInConversation(payload as { conversationId: Id })) handler(payload);
      });
    const unsubscribes = [
      on('chat:message:new', (message) => {
        this.addServerCopy({ ...message, id: message.messageId ?? message.id });
        this.changeState({ isTyping: false });
        // This also marks all earlier messages as read, so it waits until none are missing.
        if (isInFront() && this.missingAfter === undefined) chatSocket.markRead(this.id);
        if (!this.kind.isThread || Number(message.senderId) === this.myId) return;
        chatSocket.emit('chat:message:delivered', { messageId: Number(message.messageId) });
      }),
    ];
    if (!this.kind.isThread) return unsubscribes;
    return [
      ...unsubscribes,
      on('chat:message:read', ({ upTo }) => {
        this.readUpTo = Math.max(this.readUpTo, number(upTo));
        const isNewlyRead = (message: ThreadMessage) =>
          message.mine && !message.read && isSent(message) && message.id <= this.readUpTo;
        this.patch(isNewlyRead, { read: true });
      }),
      on('chat:message:delivered', ({ messageId }) => {
        const id = Number(messageId);
        this.deliveredIds.add(id);
        const isNewlyDelivered = (message: ThreadMessage) =>
          message.id === id && (!message.status || message.status === 'sent');
        this.patch(isNewlyDelivered, { status: 'delivered' });
      }),
      on('chat:message:deleted', ({ messageId }) => this.remove(Number(messageId))),
      on('chat:typing:start', () => this.changeState({ isTyping: true })),
      on('chat:typing:stop', () => this.changeState({ isTyping: false })),
    ];
  }

  /**
   * Updates the unsent messages from `unfinishedWork`: other visits to this conversation may have
   * added, sent or deleted some.
   */
  private updateUnsent(): void {
    if (account.lastUid() !== this.writerUid) return;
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
    this.changeState({ messages: [...listed, ...unsent.values()] });
  }

  /**
   * Loads the messages that are missing: when the conversation opens, and after each reconnection.
   */
  private async load(): Promise<void> {
    clearTimeout(this.retryTimer);
    this.retryTimer = undefined;
    this.lastLoad += 1;
    const loadNumber = this.lastLoad;
    const newestBefore = newestId(this.get().messages);
    this.missingAfter ??= newestBefore;
    const { missingAfter } = this;
    try {
      await unfinishedWork.read();
      this.updateUnsent();
      // The history doesn't need this connection, so it doesn't wait for it.
      chatSocket.connect().catch(() => undefined);
      this.changeState({ myId: (await getChatIdentity()).userId });
      const unconfirmed = new Set(this.listUnconfirmed());
      const { messages, completeFrom, earlierCursor } = await loadMessagesSince(
        this.id,
        missingAfter,
        // Files and older texts are only sent again if the member asks, so their copies aren't
        // worth the data.
        this.get().messages.filter((one) => isUnsentText(one) && isRecent(one)),
        this.kind.limit,
      );
      if (loadNumber <= this.shownLoad) return;
      this.shownLoad = loadNumber;
      if (completeFrom > (this.missingAfter ?? 0)) {
        // There may be others between the listed messages and this page. They are loaded when the
        // member scrolls up.
        const isAfterGap = (one: ThreadMessage) => !isSent(one) || one.id >= completeFrom;
        this.changeState({ messages: this.get().messages.filter(isAfterGap) });
        this.earlierCursor = earlierCursor;
      }
      this.mergePage(messages, completeFrom, newestBefore);
      // The history has no copy of these messages, so they haven't arrived.
      this.patch((one) => unconfirmed.has(one), { mayFollow: undefined });
      this.missingAfter =
        loadNumber === this.lastLoad && isConnected() ? undefined : newestId(messages);
      if (this.listUnconfirmed().length === 0) this.pauseMs = MIN_PAUSE_MS;
      if (this.missingAfter === undefined) void this.sendWaiting();
      await this.markAllRead();
    } catch (error) {
      if (loadNumber !== this.lastLoad || loadNumber <= this.shownLoad) return;
      const isClosed = error instanceof Refused && isNotMember(error);
      const failure = this.shownLoad === 0 || isClosed ? messageOf(error) : undefined;
      this.changeState({ loading: false, failure, isClosed });
      this.loadLater();
      void this.sendWaiting();
    }
  }

  /**
   * Loads again after a pause. Not needed without a connection, as each reconnection loads anyway.
   */
  private loadLater(): void {
    if (this.hasLeft || !isConnected() || this.retryTimer) return;
    this.retryTimer = setTimeout(() => void this.load(), this.pauseMs);
    this.pauseMs = Math.min(2 * this.pauseMs, MAX_PAUSE_MS);
  }

  /**
   * Returns the messages that were sent, got no reply, and aren't being sent now. Empty once the
   * member has left the conversation, as the next visit checks them.
   */
  private listUnconfirmed(): ThreadMessage[] {
    if (this.hasLeft) return [];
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
      canSend
        ? this.sendText(message)
        : this.markFailed(message.clientMessageId, { code: 'OFFLINE' });
    const { messages } = this.get();
    const dueTexts = messages.filter((one) => isDue(one) && !isBeingSent(this.id, one));
    const firstUnconfirmed = dueTexts.findIndex(({ mayFollow }) => mayFollow !== undefined);
    // Without a connection, texts that may have arrived can't be checked, so they must not look as
    // if they were being sent.
    if (!canSend) this.patch((one) => dueTexts.includes(one), { failed: true });
    const sendableTexts = firstUnconfirmed < 0 ? dueTexts : dueTexts.slice(0, firstUnconfirmed);
    await Promise.all(
      sendableTexts.map((one) => sendTextOnce(this.id, one, () => sendOrFail(one))),
    );
    if (this.listUnconfirmed().length > 0) this.loadLater();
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
    this.updateUnsent();
    const id = number(messageId);
    if (id) this.acknowledge(clientMessageId, id);
    // Even without a confirmation, the server's copy may have arrived by now.
    if (this.isUnsent(clientMessageId)) this.markFailed(clientMessageId, error);
  }

  private markFailed(clientMessageId = '', error: ChatSendResult['error']): void {
    const isLost = mayHaveArrived(error);
    this.patch(isUnsentAs(clientMessageId), {
      failed: true,
      refused: !isLost && error?.code !== 'OFFLINE',
      ...(!isLost && { mayFollow: undefined }),
    });
    this.showBanner(deliveryProblem(error), [clientMessageId]);
    if (isNotMember(error)) this.changeState({ isClosed: true });
  }

  private mergePage(messages: ChatMessage[], from?: number, to = 0): void {
    const { messages: listed } = this.get();
    const listedById = new Map(listed.map((one) => [one.id, one]));
    const copies = messages.map((message) => toBubble(message, this.myId, this.readUpTo));
    const page = withClientIds(copies, listed).map((fresh) => {
      const previous = listedById.get(fresh.id);
      // An unchanged message keeps its object, so it isn't rendered again.
      return previous && sameContent(previous, fresh) ? previous : fresh;
    });
    const merged = mergeMessages(listed, page, from, Math.max(to, newestId(page)));
    this.changeState({ messages: merged, loading: false, failure: undefined, isClosed: false });
    const remainingIds = new Set(merged.map(({ id }) => id));
    for (const one of listed) if (isSent(one) && !remainingIds.has(one.id)) this.remove(one.id);
    this.hideSettledBanner();
  }

  private hideSettledBanner(): void {
    const { bannerMessageIds } = this;
    if (bannerMessageIds.length > 0 && bannerMessageIds.every((name) => this.hasArrived(name)))
      this.showBanner(undefined);
  }

  private async markAllRead(): Promise<void> {
    if (this.hasLeft || !isInFront()) return;
    await markRead(this.id).catch(() => undefined);
    if (isInFront()) chatSocket.markRead(this.id);
    unread.handleRead(this.id);
  }

  /**
   * While the app is in the background, the member doesn't see this conversation. So its messages
   * count as unread, and the phone notifies the member.
   */
  private setSeen(isSeen: boolean): void {
    setOpenConversation(isSeen ? this.id : undefined);
  }

  private createPending(clientMessageId: string, text: string, replyTo?: ReplyTo): ThreadMessage {
    this.lastPendingId = Math.max(Date.now(), this.lastPendingId + 1);
    const id = this.id ? -this.lastPendingId : this.lastPendingId;
    const createdAt = new Date(serverNow()).toISOString();
    const message = toBubble({ id, clientMessageId, body: text, createdAt }, this.myId, 0);
    return { ...message, senderId: undefined, mine: true, read: false, replyTo };
  }

  private acknowledge(clientMessageId: string, id: number): void {
    const { messages } = this.get();
    const unsent = messages.find(isUnsentAs(clientMessageId));
    const status = this.deliveredIds.has(id) ? 'delivered' : undefined;
    const acknowledged = unsent && { ...unsent, id, status, read: id <= this.readUpTo };
    const copy = messages.find((one) => one.id === id) ?? acknowledged;
    if (unsent && copy) {
      this.changeState({ messages: mergeMessages(messages, [{ ...copy, clientMessageId }]) });
    }
    this.showBanner(undefined);
  }

  private isUnsent(clientMessageId: string | undefined): boolean {
    return this.get().messages.some(isUnsentAs(clientMessageId));
  }

  private append(message: ThreadMessage): void {
    this.changeState({ messages: [...this.get().messages, message] });
  }

  private changeState(changes: Partial<ConversationState>): void {
    const current = this.get();
    const keys = Object.keys(changes) as (keyof ConversationState)[];
    if (changes.messages && this.id && account.lastUid() === this.writerUid) {
      keepUnsent(this.id, current.messages, changes.messages);
      const last = newestListedIds.get(this.id) ?? 0;
      newestListedIds.set(this.id, Math.max(last, newestId(changes.messages)));
    }
    if (keys.some((key) => !Object.is(current[key], changes[key])))
      this.set({ ...current, ...changes });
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

const isRecent = ({ at }: ThreadMessage): boolean => at > serverNow() - MAX_WAIT_MS;

const isInFront = () => AppState.currentState !== 'background';

const isUnsentAs = (clientMessageId: string | undefined) => (message: ThreadMessage) =>
  Boolean(clientMessageId) && !isSent(message) && message.clientMessageId === clientMessageId;

/** Shown for a message that may or may not have arrived. */
export const UNCONFIRMED = 'Not confirmed yet — your message may have arrived.';

function deliveryProblem(error: ChatSendResult['error']): string {
  if (error?.code === 'OFFLINE') return 'Not connected — message not sent.';
  if (mayHaveArrived(error)) return UNCONFIRMED;
  return error?.message || 'Message was not delivered.';
}
