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
import { isSent, mergeMessages, messagesSince, newest } from './chatHistory';
import { setOpenConversation } from './messageNotifier';
import { type ReplyTo, type ThreadMessage, toBubble } from './threadMessage';
import { unanswered } from './unanswered';
import { unread } from './unread';
import { keepUnsent, unsentIn } from './unsent';

const TYPING_EVERY_MS = 3_000;
const SHORTEST_PAUSE_MS = 3_000;
const LONGEST_PAUSE_MS = 60_000;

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
      // Files go on while their chat is left.
      unanswered.underWay.subscribe(() => void this.takeUnsent()),
      chatSocket.onState((state) => {
        if (state !== 'ready') this.gap ??= newest(this.get().messages);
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
    };
  }

  /**
   * Gives the message's own name, and whether the server has it. It takes the place of the one that
   * it came `from`, which didn't arrive: under the same name, unless the text has changed.
   */
  async send(text: string, from?: string): Promise<{ name: string; isSent: boolean }> {
    // The line may have come back while its menu was open.
    if (from && this.has(from, text)) return { name: from, isSent: true };
    const { messages } = this.get();
    const before = messages.find(waitsAs(from));
    const { replyTo } = before ?? this.get();
    const name = before?.text === text && from ? from : this.manner.nameText();
    if (before) this.change({ messages: messages.filter((one) => one !== before) });
    this.list(this.pending(name, text, this.id ? replyTo : undefined));
    if (!this.id) return { name, isSent: true };
    if (!before) this.answer(undefined);
    if (this.manner.isThread) chatSocket.typing(this.id, false);
    const { messageId, error } = await chatSocket.send({
      conversationId: this.id,
      clientMessageId: name,
      type: 'text',
      body: text,
      // One that isn't sent itself can't be referred to.
      ...(Number(replyTo?.id) > 0 && { replyToId: Number(replyTo?.id) }),
    });
    const id = number(messageId);
    if (id && !error) this.acknowledge(name, id);
    // Its copy may have come all the same.
    else if (this.waits(name)) {
      const news = { failed: true, mayHaveArrived: mayHaveArrived(error) };
      this.patch((one) => one.clientMessageId === name, news);
      this.say(undelivered(error), [name]);
      if (isOut(error)) this.change({ isClosed: true });
    }
    return { name, isSent: !this.waits(name) };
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
    if (messages.some(({ id }) => id === copy.id)) return;
    const isCopy = waitsAs(copy.mine ? copy.clientMessageId : undefined);
    const waiting = messages.find(isCopy);
    if (waiting) this.change({ messages: messages.map((one) => (one === waiting ? copy : one)) });
    else if (copy.id > newest(messages)) this.list(copy);
    else this.change({ messages: mergeMessages(messages, [copy]) });
    this.calm();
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
   * The banner goes by itself once all the messages that it is about turn out to have arrived. Who
   * has left the chat sees none, and would take them for sent.
   */
  say(banner: string | undefined, about: readonly string[] = []): void {
    this.troubled = about;
    this.change({ banner });
    if (banner && about.length > 0 && this.isLeft && account.uid() === this.writer) {
      bvAlert('Something you sent may wait in its chat', banner);
    }
  }

  /** For the member, when there is no page yet. */
  tryAgain(): void {
    this.change({ loading: true, failure: undefined });
    void this.load();
  }

  /** For a change whose answer was lost: the newest page tells what became of it. */
  readAgain(): void {
    void this.load();
  }

  /** For who reads on where the list begins: more may have come than its first page holds. */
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
    const isHere = (event: { conversationId: number }) => String(event.conversationId) === this.id;
    const on: typeof chatSocket.on = (event, handler) =>
      chatSocket.on(event, (payload) => {
        if (isHere(payload as { conversationId: number })) handler(payload);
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

  /** What an earlier visit has left, and which files are on their way. */
  private async takeUnsent(): Promise<void> {
    const unsent = await unsentIn(this.id);
    const { messages } = this.get();
    const names = new Set(messages.map((one) => one.mine && one.clientMessageId));
    const left = unsent.filter((one) => !names.has(one.clientMessageId));
    this.change({ messages: [...messages, ...left] });
    for (const { id, attachment, failed } of unsent) {
      if (attachment) this.patch((one) => one.id === id && one.failed !== failed, { failed });
    }
  }

  /** Reads what the list lacks: at the opening, and whenever the line is up again. */
  private async load(): Promise<void> {
    clearTimeout(this.again);
    this.asked += 1;
    const turn = this.asked;
    const last = newest(this.get().messages);
    this.gap ??= last;
    const { gap } = this;
    try {
      this.change({ me: (await getChatIdentity()).userId });
      // The history need not wait for it; whoever starts a line is told when it is up.
      chatSocket.connect().catch(() => undefined);
      const { messages, from, before } = await messagesSince(this.id, gap, this.manner.limit);
      if (turn <= this.taken) return;
      this.taken = turn;
      if (gap === 0) this.before = before;
      this.takePage(messages, from, last);
      const isWhole = chatSocket.getState() === 'ready';
      if (turn === this.asked) this.gap = isWhole ? undefined : newest(this.get().messages);
      await this.markAllRead();
    } catch (error) {
      if (turn !== this.asked || turn <= this.taken) return;
      const isClosed = error instanceof Refused && isOut(error);
      const failure = this.taken === 0 || isClosed ? messageOf(error) : undefined;
      this.change({ loading: false, failure, isClosed });
      if (chatSocket.getState() !== 'ready') return;
      this.again = setTimeout(() => void this.load(), this.pause);
      this.pause = Math.min(2 * this.pause, LONGEST_PAUSE_MS);
    }
  }

  private takePage(messages: ChatMessage[], from?: number, last = 0): void {
    const { messages: known } = this.get();
    const before = new Map(known.map((one) => [one.id, one]));
    const page = messages.map((message) => {
      const fresh = toBubble(message, this.me, this.readUpTo);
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
    if (!isInFront()) return;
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
    const isKnown = messages.some((one) => one.id === id);
    const status = this.delivered.has(id) ? 'delivered' : undefined;
    const news = { id, status, read: id <= this.readUpTo };
    if (isKnown) this.change({ messages: messages.filter((one) => !waitsAs(name)(one)) });
    else this.patch(waitsAs(name), news);
    this.say(undefined);
  }

  private waits(name: string): boolean {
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

const isInFront = () => AppState.currentState !== 'background';

const waitsAs = (name: string | undefined) => (one: ThreadMessage) =>
  Boolean(name) && !isSent(one) && one.clientMessageId === name;

/** For a message that nobody knows to have arrived or not. */
export const NO_ANSWER = 'No answer yet — your message may have arrived.';

function undelivered(error: ChatSendResult['error']): string {
  if (error?.code === 'OFFLINE') return 'Not connected — message not sent.';
  if (mayHaveArrived(error)) return NO_ANSWER;
  return error?.message || 'Message was not delivered.';
}
