import { api } from '../../../api/backend';
import { count, flag, recordOf, words } from '../../../member-frame/data/fields';
import { type PolledThread, threadOf, withPolled } from '../../../member-frame/data/polledMessages';
import { mayBeDone, Unanswered } from '../../../utils/failure';
import { list, number, records, type Wire } from '../../../utils/json';
import { answered } from '../../../utils/reply';
import { Store } from '../../../utils/store';

export type DmMessage = ReturnType<typeof toMessage>;

const toMessage = recordOf({
  id: count('id'),
  text: words(['body', 'message']),
  isMine: flag('is_mine'),
  /** As the server words it. */
  time: words(['time', 'date']),
  read: flag('is_read'),
});

/** An own message whose copy hasn't come from the server yet. */
export interface Sent {
  name: string;
  text: string;
  /** Given up, but it may arrive all the same. */
  isLost?: boolean;
}

interface ChatState {
  /** None before the first load has ended. */
  thread?: PolledThread<DmMessage>;
  /** Oldest first. */
  sent: readonly Sent[];
  /** None while the two have never written to each other. */
  channelId?: number;
  typing: boolean;
  online: boolean;
}

/** One conversation of the older messages, which is asked for what is new. */
export class PolledChat extends Store<ChatState> {
  /** Under which its half-written text is kept. */
  readonly id: string;
  private readonly arrived = new Set<string>();
  private signals = false;

  constructor(
    readonly partnerId: number | undefined,
    channelId: number | undefined,
  ) {
    super({ sent: [], channelId, typing: false, online: false });
    this.id = partnerId ? `member ${partnerId}` : `channel ${channelId}`;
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

  /** `name` is the member's own name for the message. */
  post = async (name: string, text: string): Promise<true> => {
    const others = this.get().sent.filter((one) => one.name !== name);
    this.change({ sent: [...others, { name, text }] });
    try {
      const { channelId } = this.get();
      const reply = answered(
        channelId
          ? await api.sendChatMessage(channelId, text)
          : await api.sendDM(this.partnerId ?? 0, text),
      );
      this.change({ channelId: channelId ?? (number(reply.channel_id) || undefined) });
      return true;
    } catch (error) {
      if (!mayBeDone(error)) this.drop(name);
      throw error;
    }
  };

  /** Looks whether a message whose answer was lost has arrived. */
  find = async (name: string): Promise<true | undefined> => {
    await this.look();
    return this.has(name) || undefined;
  };

  has = (name: string): boolean => this.arrived.has(name);

  /** Takes a message out of sight that the member gets back to send again. */
  giveUp(name: string): void {
    const { sent } = this.get();
    this.change({ sent: sent.map((one) => (one.name === name ? { ...one, isLost: true } : one)) });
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

  private take({ messages }: Wire): void {
    const { thread, sent, channelId } = this.get();
    // Without a list it says nothing of what was written there.
    if (!thread && channelId && !Array.isArray(messages)) throw new Unanswered();
    const news = records(messages).map((one) => toMessage(one));
    const now = thread ? withPolled(thread, news) : threadOf(news);
    if (now === thread) return;
    // What stood there before the chat was opened is no copy of what was sent since.
    const known = thread?.cursor ?? now.cursor;
    let waiting = sent;
    for (const { id, isMine, text } of now.messages) {
      if (!isMine || id <= known) continue;
      const same = waiting.filter((one) => one.text === text);
      const copied = same.find((one) => !one.isLost) ?? same[0];
      if (!copied) continue;
      this.arrived.add(copied.name);
      waiting = waiting.filter((one) => one !== copied);
    }
    this.change({ thread: now, sent: waiting });
  }

  private drop(name: string): void {
    this.change({ sent: this.get().sent.filter((one) => one.name !== name) });
  }

  private change(news: Partial<ChatState>): void {
    const now = this.get();
    const keys = Object.keys(news) as (keyof ChatState)[];
    if (keys.some((key) => !Object.is(now[key], news[key]))) this.set({ ...now, ...news });
  }
}
