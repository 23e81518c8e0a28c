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
import { keepSent, keepUnsentFile } from './attachments';
import { isSent, mergeMessages, messagesSince, newest, withNames } from './chatHistory';
import { leftOnPhone } from './leftOnPhone';
import { setOpenConversation } from './messageNotifier';
import { type ReplyTo, type ThreadMessage, toBubble } from './threadMessage';
import { underWay } from './underWay';
import { unread } from './unread';
import { isOnItsWay, keepUnsent, sendingText, unsentIn } from './unsent';

const TYPING_EVERY_MS = 3_000;
const SHORTEST_PAUSE_MS = 3_000;
const LONGEST_PAUSE_MS = 60_000;
const LONGEST_WAIT_MS = 60 * 60_000;

interface ConversationState {
  /** Oldest first. */
  messages: readonly ThreadMessage[];
  /** Until the first page came, or failed to. */
  loading: boolean;
  /** Why there is no page yet. */
  failure?: string;
  /** The member has no part in it, so nothing can be sent. */
  isClosed?: boolean;
  /** More was written before the first message on the list, and could not be read. */
  lacksEarlier?: boolean;
  /** What became of the last thing that the member sent, when it went wrong. */
  banner?: string;
  /** Somebody else is writing. */
  typing: boolean;
  /** The member, as the chat service numbers them; 0 until that is known. */
  me: number;
  /** What the member's next text answers. */
  replyTo?: ReplyTarget;
}

interface ReplyTarget {
  id: string;
  preview: string;
}

interface Manner {
  /** How many messages a page holds. */
  limit: number;
  /** Makes the sender's own name for a text. */
  nameText: () => string;
  /** A chat shows ticks, typing and deletions too. */
  isThread: boolean;
}

export interface Upload extends LocalFile {
  caption?: string;
  durationMs?: number;
}

/** The sender's own name for a message: the same one again is the same message. */
export function clientId(kind: string, joint = '_'): string {
  return [kind, Date.now(), Math.random().toString(36).slice(2, 8)].join(joint);
}

export const THREAD: Manner = { limit: 30, nameText: () => clientId('c'), isThread: true };

export const DISCUSSION: Manner = {
  limit: 50,
  nameText: () => clientId('evt', '-'),
  isThread: false,
};

/** The conversation of a screen, followed as long as that is shown. Give another id a new screen. */
export function useConversation(id: string, manner: Manner): OpenConversation {
  const [conversation] = useState(() => new OpenConversation(id, manner));
  useEffect(() => conversation.open(), [conversation]);
  return conversation;
}

/**
 * One conversation as a screen shows it: history, what comes over the live line, and what the
 * member sends. It loses nothing and shows nothing twice, however often the line is cut. Without
 * an id nothing leaves the phone.
 */
export class OpenConversation extends Store<ConversationState> {
  private readUpTo = 0;
  /** Marks can overtake the answer that tells a message's id. */
  private readonly delivered = new Set<number>();
  /** Where the list may lack something; none while it is whole. */
  private gap: number | undefined = 0;
  /** The cursor of the page before the first message on the list. */
  private before: Id | undefined;
  private asked = 0;
  private taken = 0;
  private pause = SHORTEST_PAUSE_MS;
  private again: ReturnType<typeof setTimeout> | undefined;
  private lastTyped = 0;
  private lastPending = 0;
  private readonly writer = account.owner();
  private isLeft = false;
  /** The messages that the banner is about. */
  private troubled: readonly string[] = [];

  constructor(
    readonly id: string,
    private readonly manner: Manner,
  ) {
    super({ messages: [], loading: Boolean(id), typing: false, me: 0 });
  }

  /** The answer ends it. */
  open(): () => void {
    if (!this.id) return () => undefined;
    this.isLeft = false;
    this.tellWhetherSeen(isInFront());
    const ends = [
      ...this.follow(),
      // Messages go on while their chat is left.
      underWay.names.subscribe(() => {
        this.takeUnsent();
        if (this.doubtful().length > 0) this.loadLater();
      }),
      chatSocket.onState((state) => {
        if (state === 'ready') return;
        this.gap ??= newest(this.get().messages);
        // Texts that wait for the page that is being read must not look sent.
        void this.sendWaiting();
      }),
      chatSocket.on('connection:ready', () => {
        this.pause = SHORTEST_PAUSE_MS;
        void this.load();
      }),
    ];
    const front = AppState.addEventListener('change', () => {
      this.tellWhetherSeen(isInFront());
      // Otherwise the page that fills the gap is marked.
      if (this.gap === undefined) void this.markAllRead();
    });
    void this.load();
    return () => {
      this.isLeft = true;
      front.remove();
      for (const end of ends) end();
      clearTimeout(this.again);
      this.taken = this.asked;
      this.tellWhetherSeen(false);
      unread.readOne(this.id);
      if (this.manner.isThread) chatSocket.typing(this.id, false);
      // No page is read any more that they could wait for.
      void this.sendWaiting();
    };
  }

  /**
   * Takes the place of the message that the text came `from`, which didn't arrive: under the same
   * name, unless the text has changed.
   */
  async send(text: string, from?: string): Promise<void> {
    // The line may have come back while its menu was open.
    if (from && this.has(from, text)) return;
    const { messages, ...now } = this.get();
    const before = messages.find(waitsAs(from));
    const isSame = before?.text === text;
    const name = isSame && from ? from : this.manner.nameText();
    if (isSame) this.patch(waitsAs(name), { failed: undefined, refused: undefined });
    else {
      const { replyTo } = before ?? now;
      const message = this.pending(name, text, this.id ? replyTo : undefined);
      this.change({ messages: [...messages.filter((one) => one !== before), message] });
    }
    if (!this.id) return;
    if (!before) this.answer(undefined);
    if (this.manner.isThread) chatSocket.typing(this.id, false);
    // The page that is being read tells first which of those before it have arrived.
    if (this.gap === undefined || !isLineUp()) await this.sendWaiting();
  }

  /** A file waits on the list and on this phone, like a text that wasn't sent. */
  async add({ uri, caption = '', ...about }: Upload, failed: boolean): Promise<ThreadMessage> {
    const message = { ...this.pending(clientId('m'), caption), failed };
    const { id } = message;
    const { size: sizeBytes } = await fileState(uri);
    await keepUnsentFile(id, uri);
    const file = { ...message, attachment: { ...about, id, sizeBytes } };
    this.list(file);
    return file;
  }

  /** The server's copy of a message, whichever way it came. */
  take(message: ChatMessage): void {
    keepSent(message);
    this.change({ me: knownChatUserId() ?? this.me });
    const copy = toBubble(message, this.me, this.readUpTo);
    const { messages } = this.get();
    const { clientMessageId } = copy;
    const listed = messages.find(({ id }) => id === copy.id);
    if (listed && !(copy.mine && this.waits(clientMessageId))) return;
    // On a page it had no name.
    const named = listed ? { ...listed, clientMessageId } : copy;
    this.change({ messages: mergeMessages(messages, [named]) });
    this.calm();
  }

  /** From now on this message may have arrived, whatever is heard of it. */
  leaves(name: string): void {
    this.patch(waitsAs(name), { failed: undefined, mayFollow: newest(this.get().messages) });
  }

  /** Whether the server's copy of an own message is on the list, with that text if one is given. */
  has(name: string, text?: string): boolean {
    const isCopy = (one: ThreadMessage) => one.mine && isSent(one) && one.clientMessageId === name;
    return this.get().messages.some((one) => isCopy(one) && (text ?? one.text) === one.text);
  }

  /** Takes a message away, and its words out of all that answers it. */
  remove(id: number): void {
    const { messages, replyTo } = this.get();
    const answers = (quote: { id: string } | undefined) => quote?.id === String(id);
    this.change({
      messages: messages
        .filter((one) => one.id !== id)
        .map((one) => (answers(one.replyTo) ? { ...one, replyTo: undefined } : one)),
      replyTo: answers(replyTo) ? undefined : replyTo,
    });
  }

  /** The next text answers this message, or none. */
  answer(replyTo: ReplyTarget | undefined): void {
    this.change({ replyTo });
  }

  patch(which: (one: ThreadMessage) => boolean, news: Partial<ThreadMessage>): void {
    const { messages } = this.get();
    if (!messages.some(which)) return;
    this.change({ messages: messages.map((one) => (which(one) ? { ...one, ...news } : one)) });
  }

  /**
   * The banner goes by itself once all the messages that it is about turn out to have arrived.
   * Members who have left the chat see none, and would take them for sent.
   */
  say(banner: string | undefined, about: readonly string[] = []): void {
    this.troubled = about;
    this.change({ banner });
    if (banner && about.length > 0 && this.isLeft && account.uid() === this.writer) {
      bvAlert('A message may not have been sent', banner);
    }
  }

  /** For the member, when there is no page yet. */
  tryAgain(): void {
    this.change({ loading: true, failure: undefined });
    void this.load();
  }

  /**
   * For what was sent or changed without an answer: the newest page tells what became of it. Answers
   * whether that came, and before the chat was left.
   */
  async readAgain(): Promise<boolean> {
    const turn = this.asked + 1;
    const { isLeft } = this;
    await this.load();
    return this.taken >= turn && this.isLeft === isLeft;
  }

  /** For members who read on where the list begins: there may be more than its first page holds. */
  async readEarlier(): Promise<void> {
    const { before } = this;
    if (!before) return;
    this.before = undefined;
    try {
      const { messages, nextBefore } = await history(this.id, before, this.manner.limit);
      this.takePage(messages);
      this.change({ lacksEarlier: false });
      this.before = nextBefore;
    } catch {
      this.before = before;
      this.change({ lacksEarlier: true });
    }
  }

  /** The member is writing. */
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
        // A mark counts for all that came before, so it waits until that is shown.
        if (isInFront() && this.gap === undefined) chatSocket.markRead(this.id);
        if (!this.manner.isThread || Number(message.senderId) === this.me) return;
        chatSocket.emit('chat:message:delivered', { messageId: Number(message.messageId) });
      }),
    ];
    if (!this.manner.isThread) return ends;
    return [
      ...ends,
      on('chat:message:read', ({ upTo }) => {
        this.readUpTo = Math.max(this.readUpTo, number(upTo));
        const isNews = (one: ThreadMessage) =>
          one.mine && !one.read && isSent(one) && one.id <= this.readUpTo;
        this.patch(isNews, { read: true });
      }),
      on('chat:message:delivered', ({ messageId }) => {
        const id = Number(messageId);
        this.delivered.add(id);
        const isNews = (one: ThreadMessage) =>
          one.id === id && (!one.status || one.status === 'sent');
        this.patch(isNews, { status: 'delivered' });
      }),
      on('chat:message:deleted', ({ messageId }) => this.remove(Number(messageId))),
      on('chat:typing:start', () => this.change({ typing: true })),
      on('chat:typing:stop', () => this.change({ typing: false })),
    ];
  }

  /** What earlier visits have left here, and what became of what they were still sending. */
  private takeUnsent(): void {
    if (account.owner() !== this.writer) return;
    const unsent = new Map(unsentIn(this.id).map((one) => [one.id, one]));
    const { messages } = this.get();
    const listed = messages.flatMap((one) => {
      const kept = isSent(one) ? one : unsent.get(one.id);
      // A text that waits for its turn here hasn't failed.
      const waits = kept && !one.attachment && (one.mayFollow ?? kept.mayFollow) === undefined;
      return waits ? one : (kept ?? []);
    });
    for (const { id } of messages) unsent.delete(id);
    this.change({ messages: [...listed, ...unsent.values()] });
  }

  /** Reads what the list lacks: at the opening, and whenever the line is up again. */
  private async load(): Promise<void> {
    clearTimeout(this.again);
    this.again = undefined;
    this.asked += 1;
    const turn = this.asked;
    const last = newest(this.get().messages);
    this.gap ??= last;
    const { gap } = this;
    try {
      await leftOnPhone.read();
      this.takeUnsent();
      // The history need not wait for it: "connection:ready" tells when the line is up.
      chatSocket.connect().catch(() => undefined);
      this.change({ me: (await getChatIdentity()).userId });
      const doubtful = new Set(this.doubtful());
      const { messages, from, before } = await messagesSince(this.id, gap, this.manner.limit);
      if (turn <= this.taken) return;
      this.taken = turn;
      if (gap === 0) this.before = before;
      this.takePage(messages, from, last);
      // What the page lacks by now hasn't arrived.
      this.patch((one) => doubtful.has(one), { mayFollow: undefined });
      if (turn === this.asked) this.gap = isLineUp() ? undefined : newest(this.get().messages);
      if (this.doubtful().length === 0) this.pause = SHORTEST_PAUSE_MS;
      if (this.gap === undefined) void this.sendWaiting();
      await this.markAllRead();
    } catch (error) {
      if (turn !== this.asked || turn <= this.taken) return;
      const isClosed = error instanceof Refused && isOut(error);
      const failure = this.taken === 0 || isClosed ? messageOf(error) : undefined;
      this.change({ loading: false, failure, isClosed });
      this.loadLater();
      void this.sendWaiting();
    }
  }

  /** A line that comes back reads by itself. */
  private loadLater(): void {
    if (this.isLeft || !isLineUp() || this.again) return;
    this.again = setTimeout(() => void this.load(), this.pause);
    this.pause = Math.min(2 * this.pause, LONGEST_PAUSE_MS);
  }

  /** What has left this phone, and nobody waits for its answer any more. A later visit settles it. */
  private doubtful(): ThreadMessage[] {
    if (this.isLeft) return [];
    return this.get().messages.filter(
      (one) => !isSent(one) && one.mayFollow !== undefined && !isOnItsWay(this.id, one),
    );
  }

  /**
   * Sends the texts that wait, in the order in which they were written, up to one that may have
   * arrived: the next page tells.
   */
  private async sendWaiting(): Promise<void> {
    // A line that comes back meanwhile first takes those that failed before.
    const isUp = isLineUp();
    const pass = async (one: ThreadMessage) =>
      isUp ? this.pass(one) : this.fail(one.clientMessageId, { code: 'OFFLINE' });
    const { messages } = this.get();
    const due = messages.filter((one) => isDue(one) && !isOnItsWay(this.id, one));
    const doubtful = due.findIndex(({ mayFollow }) => mayFollow !== undefined);
    const sure = doubtful < 0 ? due : due.slice(0, doubtful);
    await Promise.all(sure.map((one) => sendingText(this.id, one, () => pass(one))));
    if (this.doubtful().length > 0) this.loadLater();
  }

  private async pass({ clientMessageId = '', text, replyTo }: ThreadMessage): Promise<void> {
    const answer = chatSocket.send({
      conversationId: this.id,
      clientMessageId,
      type: 'text',
      body: text,
      // One that isn't sent itself can't be referred to.
      ...(Number(replyTo?.id) > 0 && { replyToId: Number(replyTo?.id) }),
    });
    this.leaves(clientMessageId);
    const { messageId, error = { code: 'NO_ACK' } } = await answer;
    // A later visit to the chat may have found it there.
    this.takeUnsent();
    const id = number(messageId);
    if (id) this.acknowledge(clientMessageId, id);
    // Its copy may have come all the same.
    if (this.waits(clientMessageId)) this.fail(clientMessageId, error);
  }

  private fail(name = '', error: ChatSendResult['error']): void {
    const isLost = mayHaveArrived(error);
    this.patch(waitsAs(name), {
      failed: true,
      refused: !isLost && error?.code !== 'OFFLINE',
      ...(!isLost && { mayFollow: undefined }),
    });
    this.say(undelivered(error), [name]);
    if (isOut(error)) this.change({ isClosed: true });
  }

  private takePage(messages: ChatMessage[], from?: number, last = 0): void {
    const { messages: known } = this.get();
    const before = new Map(known.map((one) => [one.id, one]));
    const copies = messages.map((message) => toBubble(message, this.me, this.readUpTo));
    const page = withNames(copies, known).map((fresh) => {
      const shown = before.get(fresh.id);
      // What didn't change isn't drawn again.
      return shown && sameContent(shown, fresh) ? shown : fresh;
    });
    const merged = mergeMessages(known, page, from, Math.max(last, newest(page)));
    this.change({ messages: merged, loading: false, failure: undefined, isClosed: false });
    const left = new Set(merged.map(({ id }) => id));
    for (const one of known) if (isSent(one) && !left.has(one.id)) this.remove(one.id);
    this.calm();
  }

  private calm(): void {
    const { troubled } = this;
    if (troubled.length > 0 && troubled.every((name) => this.has(name))) this.say(undefined);
  }

  private async markAllRead(): Promise<void> {
    if (this.isLeft || !isInFront()) return;
    await markRead(this.id).catch(() => undefined);
    if (isInFront()) chatSocket.markRead(this.id);
    unread.readOne(this.id);
  }

  /** Nobody sees the screen of a phone that was put away: then its messages count and are told. */
  private tellWhetherSeen(isSeen: boolean): void {
    setOpenConversation(isSeen ? this.id : undefined);
  }

  private pending(name: string, text: string, replyTo?: ReplyTo): ThreadMessage {
    this.lastPending = Math.max(Date.now(), this.lastPending + 1);
    const own = { id: this.id ? -this.lastPending : this.lastPending, clientMessageId: name, text };
    const now = toBubble(
      { id: own.id, createdAt: new Date(serverNow()).toISOString() },
      this.me,
      0,
    );
    return { ...now, ...own, senderId: undefined, mine: true, read: false, replyTo };
  }

  private acknowledge(name: string, id: number): void {
    const { messages } = this.get();
    const waiting = messages.find(waitsAs(name));
    const status = this.delivered.has(id) ? 'delivered' : undefined;
    const sent = waiting && { ...waiting, id, status, read: id <= this.readUpTo };
    const copy = messages.find((one) => one.id === id) ?? sent;
    if (waiting && copy) {
      this.change({ messages: mergeMessages(messages, [{ ...copy, clientMessageId: name }]) });
    }
    this.say(undefined);
  }

  private waits(name: string | undefined): boolean {
    return this.get().messages.some(waitsAs(name));
  }

  private list(message: ThreadMessage): void {
    this.change({ messages: [...this.get().messages, message] });
  }

  private change(news: Partial<ConversationState>): void {
    const now = this.get();
    const keys = Object.keys(news) as (keyof ConversationState)[];
    if (news.messages && this.id && account.owner() === this.writer) {
      keepUnsent(this.id, now.messages, news.messages);
    }
    if (keys.some((key) => !Object.is(now[key], news[key]))) this.set({ ...now, ...news });
  }
}

/** The member was removed from it, or never in it. */
const isOut = (refusal: { code?: string } | undefined) =>
  refusal?.code === 'not_found' || refusal?.code === 'forbidden';

const isLineUp = () => chatSocket.getState() === 'ready';

/** A text that goes by itself. One that could not for an hour may mean nothing any more. */
const isDue = (one: ThreadMessage): boolean =>
  !isSent(one) &&
  !one.attachment &&
  (!one.failed || (isLineUp() && !one.refused && one.at > serverNow() - LONGEST_WAIT_MS));

const isInFront = () => AppState.currentState !== 'background';

const waitsAs = (name: string | undefined) => (one: ThreadMessage) =>
  Boolean(name) && !isSent(one) && one.clientMessageId === name;

/** For a message that nobody knows to have arrived or not. */
export const NO_ANSWER = 'Not confirmed yet — your message may have arrived.';

function undelivered(error: ChatSendResult['error']): string {
  if (error?.code === 'OFFLINE') return 'Not connected — message not sent.';
  if (mayHaveArrived(error)) return NO_ANSWER;
  return error?.message || 'Message was not delivered.';
}
