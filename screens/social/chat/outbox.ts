import type { PolledThread } from '@/member-frame/data/polledMessages';
import { unfinishedWork } from '@/services/unfinishedWork';
import { Store } from '@/utils/store';

/** A message that the member has sent, and that the server hasn't returned yet. */
export interface SentMessage {
  name: string;
  text: string;
  /** "lost" if there was no reply. The message may still have arrived. */
  fate?: 'sent' | 'lost';
}

/** A message as the server has it. */
interface ServerMessage {
  id: number;
  isMine: boolean;
  text: string;
}

/**
 * The messages being sent in one conversation, oldest first. They stay when the member leaves the
 * page.
 */
export class Outbox extends Store<readonly SentMessage[]> {
  private readonly arrivedNames = new Set<string>();
  /** The names of all messages sent since the app was started. */
  private readonly names = new Set<string>();
  /** The id of the newest message that `match` has checked. */
  private newestId: number | undefined;

  constructor() {
    super([]);
  }

  hasArrived = (name: string): boolean => this.arrivedNames.has(name);

  knows = (name: string): boolean => this.names.has(name);

  /** Returns the name of a message with this text whose reply was lost. */
  findLost = (text: string): string | undefined =>
    this.get().find((one) => one.fate === 'lost' && one.text === text)?.name;

  add(name: string, text: string): void {
    this.names.add(name);
    this.set([...this.messagesWithout(name), { name, text }]);
  }

  drop(name: string): void {
    this.set(this.messagesWithout(name));
  }

  setFate(name: string, fate: SentMessage['fate']): void {
    this.set(this.get().map((one) => (one.name === name ? { ...one, fate } : one)));
  }

  /**
   * Removes the messages that are now in the thread. With `isWholeThread`, the whole thread was
   * loaded.
   */
  match({ messages, cursor }: PolledThread<ServerMessage>, isWholeThread: boolean): void {
    // A message that is older than the first one sent from here can't be a copy of it.
    const newestId = this.newestId ?? cursor;
    const messagesBefore = this.get();
    let remaining = messagesBefore;
    for (const { id, isMine, text } of messages) {
      if (!isMine || id <= newestId) continue;
      const candidates = remaining.filter((one) => one.text === text);
      const match = candidates.find((one) => one.fate !== 'lost') ?? candidates[0];
      if (!match) continue;
      this.arrivedNames.add(match.name);
      remaining = remaining.filter((one) => one !== match);
    }
    this.newestId = Math.max(newestId, cursor);
    // The server has these, even if it has changed their text.
    if (isWholeThread) remaining = remaining.filter(({ fate }) => fate !== 'sent');
    if (remaining.length < messagesBefore.length) this.set(remaining);
  }

  private messagesWithout = (name: string) => this.get().filter((one) => one.name !== name);
}

/** One outbox for each signed-in member and conversation. */
const outboxes = new Map<string, Outbox>();

export function outboxOf(chatId: string): Outbox {
  const name = unfinishedWork.nameOf(chatId);
  const outbox = outboxes.get(name) ?? new Outbox();
  outboxes.set(name, outbox);
  return outbox;
}
