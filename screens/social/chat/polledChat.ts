import { isResultUnknown } from '@/api/account';
import { api } from '@/api/backend';
import { flag, numberFrom, recordOf, textFrom } from '@/api/fields';
import { withIdempotencyKey } from '@/api/request';
import { type PolledThread, threadOf, withPolled } from '@/member-frame/data/polledMessages';
import { resultOrFind } from '@/member-frame/kit/once';
import { ReadFailed } from '@/utils/failure';
import { list, number, records, type Wire } from '@/utils/json';
import { requireReply, throwIfRefused } from '@/utils/reply';
import { Store } from '@/utils/store';
import { type Outbox, outboxOf } from './outbox';

export type DmMessage = ReturnType<typeof toMessage>;

const toMessage = recordOf({
  id: numberFrom('id'),
  text: textFrom(['body', 'message']),
  isMine: flag('is_mine'),
  /** As a text from the server. */
  time: textFrom(['time', 'date']),
  read: flag('is_read'),
});

interface ChatState {
  /** Undefined until the first load. */
  thread?: PolledThread<DmMessage>;
  /** Undefined until one of the two members has written. */
  channelId?: number;
  isTyping: boolean;
  isOnline: boolean;
}

/** Marks the member's own messages as read up to `upTo`, or up to the last one that was read. */
function withReadMarks(thread: PolledThread<DmMessage>, upTo: number): PolledThread<DmMessage> {
  const isMineAndRead = ({ isMine, read }: DmMessage) => isMine && read;
  const lastReadId = Math.max(upTo, thread.messages.findLast(isMineAndRead)?.id ?? 0);
  const isUnmarked = ({ id, isMine, read }: DmMessage) => isMine && !read && id <= lastReadId;
  if (!thread.messages.some(isUnmarked)) return thread;
  const messages = thread.messages.map((one) => (isUnmarked(one) ? { ...one, read: true } : one));
  return { ...thread, messages };
}

/** One of the older conversations. It loads new messages whenever `loadMessages` is called. */
export class PolledChat extends Store<ChatState> {
  /** The name under which unsent text is stored. */
  readonly id: string;
  readonly outbox: Outbox;
  private isSignalling = false;

  constructor(
    readonly partnerId: number | undefined,
    channelId: number | undefined,
  ) {
    super({ channelId, isTyping: false, isOnline: false });
    this.id = partnerId ? `member ${partnerId}` : `channel ${channelId}`;
    this.outbox = outboxOf(this.id);
  }

  /** Loads the whole thread the first time, and then only new messages. */
  loadMessages = async (): Promise<void> => {
    const { thread, channelId } = this.get();
    if (this.partnerId && !(thread && channelId)) {
      const reply = requireReply(await api.getDMThread(this.partnerId));
      this.change({
        channelId: number(reply.channel_id) || this.get().channelId,
        isOnline: Boolean(reply.is_online),
      });
      this.addMessages(reply);
    } else if (channelId) {
      const reply = requireReply(await api.pollChat(channelId, thread?.cursor ?? 0));
      this.addMessages(reply);
      this.change({ isTyping: list(reply.typing_users).length > 0 });
    }
  };

  /** Sends a message once. A retry first checks whether an earlier attempt arrived. */
  async deliver(name: string, text: string, isRetry: boolean): Promise<true> {
    if (isRetry && (await this.findMessage(name))) return true;
    return resultOrFind(
      withIdempotencyKey(name, () => this.postMessage(name, text)),
      () => this.findMessage(name),
    );
  }

  /** `name` is also the idempotency key of the message. */
  private postMessage = async (name: string, text: string): Promise<true> => {
    this.outbox.add(name, text);
    try {
      const { channelId } = this.get();
      const reply = throwIfRefused(
        channelId
          ? await api.sendChatMessage(channelId, text)
          : await api.sendDM(this.partnerId ?? 0, text),
      );
      this.change({ channelId: channelId ?? (number(reply.channel_id) || undefined) });
      this.outbox.setFate(name, 'sent');
      return true;
    } catch (error) {
      if (!isResultUnknown(error)) this.outbox.drop(name);
      throw error;
    }
  };

  /** Checks whether a message has arrived although its reply was lost. */
  private findMessage = async (name: string): Promise<true | undefined> => {
    await this.loadMessages();
    return this.outbox.hasArrived(name) || undefined;
  };

  /**
   * Whether a message has arrived. If it was sent before the app was closed, its text is compared
   * with the member's last message.
   */
  hasArrived(name: string, text: string): boolean {
    if (this.outbox.knows(name)) return this.outbox.hasArrived(name);
    return this.get().thread?.messages.findLast(({ isMine }) => isMine)?.text === text;
  }

  /** Tells the other member that this one is typing. */
  signalTyping(): void {
    const { channelId } = this.get();
    if (!channelId || this.isSignalling) return;
    this.isSignalling = true;
    const endSignal = () => {
      this.isSignalling = false;
    };
    api.sendTyping(channelId).then(endSignal, endSignal);
  }

  private addMessages({ messages, read_up_to }: Wire): void {
    const { thread, channelId } = this.get();
    // Without a list, the reply doesn't mean that the chat is empty.
    if (!thread && channelId && !Array.isArray(messages)) throw new ReadFailed();
    const newMessages = records(messages).map(toMessage);
    const newThread = withReadMarks(
      thread ? withPolled(thread, newMessages) : threadOf(newMessages),
      number(read_up_to),
    );
    if (newThread === thread) return;
    this.outbox.match(newThread, !thread);
    this.change({ thread: newThread });
  }

  private change(changes: Partial<ChatState>): void {
    const state = this.get();
    const keys = Object.keys(changes) as (keyof ChatState)[];
    if (keys.some((key) => !Object.is(state[key], changes[key])))
      this.set({ ...state, ...changes });
  }
}
