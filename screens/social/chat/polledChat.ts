import { api } from '../../../api/backend';
import { count, flag, recordOf, words } from '../../../api/fields';
import { underKey } from '../../../api/request';
import { type PolledThread, threadOf, withPolled } from '../../../member-frame/data/polledMessages';
import { orFound } from '../../../member-frame/kit/once';
import { mayBeDone, Unread } from '../../../utils/failure';
import { list, number, records, type Wire } from '../../../utils/json';
import { answered, unrefused } from '../../../utils/reply';
import { Store } from '../../../utils/store';
import { type Outbox, outboxOf } from './outbox';

export type DmMessage = ReturnType<typeof toMessage>;

const toMessage = recordOf({
  id: count('id'),
  text: words(['body', 'message']),
  isMine: flag('is_mine'),
  /** As the server words it. */
  time: words(['time', 'date']),
  read: flag('is_read'),
});

interface ChatState {
  /** None before the first load has ended. */
  thread?: PolledThread<DmMessage>;
  /** None while the two have never written to each other. */
  channelId?: number;
  typing: boolean;
  online: boolean;
}

/** The others have read on since a message was read here, and nobody reads past an earlier one. */
function withMarks(thread: PolledThread<DmMessage>, upTo: number): PolledThread<DmMessage> {
  const isOwnRead = ({ isMine, read }: DmMessage) => isMine && read;
  const last = Math.max(upTo, thread.messages.findLast(isOwnRead)?.id ?? 0);
  const isStale = ({ id, isMine, read }: DmMessage) => isMine && !read && id <= last;
  if (!thread.messages.some(isStale)) return thread;
  const messages = thread.messages.map((one) => (isStale(one) ? { ...one, read: true } : one));
  return { ...thread, messages };
}

/** One conversation of the older messages, which is asked for what is new. */
export class PolledChat extends Store<ChatState> {
  /** Under which its half-written text is kept. */
  readonly id: string;
  readonly outbox: Outbox;
  private signals = false;

  constructor(
    readonly partnerId: number | undefined,
    channelId: number | undefined,
  ) {
    super({ channelId, typing: false, online: false });
    this.id = partnerId ? `member ${partnerId}` : `channel ${channelId}`;
    this.outbox = outboxOf(this.id);
  }

  /** Reads the whole thread at first, and then what is new in it. */
  look = async (): Promise<void> => {
    const { thread, channelId } = this.get();
    if (this.partnerId && !(thread && channelId)) {
      const reply = answered(await api.getDMThread(this.partnerId));
      this.change({
        channelId: number(reply.channel_id) || this.get().channelId,
        online: Boolean(reply.is_online),
      });
      this.take(reply);
    } else if (channelId) {
      const reply = answered(await api.pollChat(channelId, thread?.cursor ?? 0));
      this.take(reply);
      this.change({ typing: list(reply.typing_users).length > 0 });
    }
  };

  /** Sends a message once. One whose answer was lost may have arrived before it is sent `again`. */
  async deliver(name: string, text: string, again: boolean): Promise<true> {
    if (again && (await this.find(name))) return true;
    return orFound(
      underKey(name, () => this.post(name, text)),
      () => this.find(name),
    );
  }

  /** `name` is the member's own name for the message. */
  private post = async (name: string, text: string): Promise<true> => {
    this.outbox.add(name, text);
    try {
      const { channelId } = this.get();
      const reply = unrefused(
        channelId
          ? await api.sendChatMessage(channelId, text)
          : await api.sendDM(this.partnerId ?? 0, text),
      );
      this.change({ channelId: channelId ?? (number(reply.channel_id) || undefined) });
      this.outbox.settle(name, 'sent');
      return true;
    } catch (error) {
      if (!mayBeDone(error)) this.outbox.drop(name);
      throw error;
    }
  };

  /** Looks whether a message whose answer was lost has arrived. */
  private find = async (name: string): Promise<true | undefined> => {
    await this.look();
    return this.outbox.has(name) || undefined;
  };

  /** One of an earlier run is known by its words, as the last that the member said. */
  has(name: string, text: string): boolean {
    if (this.outbox.knows(name)) return this.outbox.has(name);
    return this.get().thread?.messages.findLast(({ isMine }) => isMine)?.text === text;
  }

  /** The member is writing. */
  typed(): void {
    const { channelId } = this.get();
    if (!channelId || this.signals) return;
    this.signals = true;
    const done = () => {
      this.signals = false;
    };
    api.sendTyping(channelId).then(done, done);
  }

  private take({ messages, read_up_to }: Wire): void {
    const { thread, channelId } = this.get();
    // Without a list it says nothing of what was written there.
    if (!thread && channelId && !Array.isArray(messages)) throw new Unread();
    const news = records(messages).map((one) => toMessage(one));
    const now = withMarks(thread ? withPolled(thread, news) : threadOf(news), number(read_up_to));
    if (now === thread) return;
    this.outbox.match(now, !thread);
    this.change({ thread: now });
  }

  private change(news: Partial<ChatState>): void {
    const now = this.get();
    const keys = Object.keys(news) as (keyof ChatState)[];
    if (keys.some((key) => !Object.is(now[key], news[key]))) this.set({ ...now, ...news });
  }
}
