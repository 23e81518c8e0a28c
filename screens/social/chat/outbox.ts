import type { PolledThread } from '../../../member-frame/data/polledMessages';
import { leftOnPhone } from '../../../services/leftOnPhone';
import { Store } from '../../../utils/store';

/** An own message whose copy hasn't come from the server yet. */
export interface Sent {
  name: string;
  text: string;
  /** What is known of it: "lost" ones were given up, but may arrive all the same. */
  fate?: 'sent' | 'lost';
}

/** A message as the server has it. */
interface Arrived {
  id: number;
  isMine: boolean;
  text: string;
}

/** What the member sends in one conversation, oldest first; it outlives the page. */
export class Outbox extends Store<readonly Sent[]> {
  private readonly arrived = new Set<string>();
  /** All that was sent in this run. */
  private readonly names = new Set<string>();
  /** The newest message that was looked at. */
  private seen: number | undefined;

  constructor() {
    super([]);
  }

  has = (name: string): boolean => this.arrived.has(name);

  knows = (name: string): boolean => this.names.has(name);

  /** The name of such a message whose answer was lost. */
  lost = (text: string): string | undefined =>
    this.get().find((one) => one.fate === 'lost' && one.text === text)?.name;

  add(name: string, text: string): void {
    this.names.add(name);
    this.set([...this.without(name), { name, text }]);
  }

  drop(name: string): void {
    this.set(this.without(name));
  }

  settle(name: string, fate: Sent['fate']): void {
    this.set(this.get().map((one) => (one.name === name ? { ...one, fate } : one)));
  }

  /** Finds the copies of what was sent in a thread; `isWhole` when that was read afresh. */
  match({ messages, cursor }: PolledThread<Arrived>, isWhole: boolean): void {
    // What stood there before the first message was sent is no copy of it.
    const seen = this.seen ?? cursor;
    const before = this.get();
    let waiting = before;
    for (const { id, isMine, text } of messages) {
      if (!isMine || id <= seen) continue;
      const same = waiting.filter((one) => one.text === text);
      const copied = same.find((one) => one.fate !== 'lost') ?? same[0];
      if (!copied) continue;
      this.arrived.add(copied.name);
      waiting = waiting.filter((one) => one !== copied);
    }
    this.seen = Math.max(seen, cursor);
    // The server has these, in whatever words.
    if (isWhole) waiting = waiting.filter(({ fate }) => fate !== 'sent');
    if (waiting.length < before.length) this.set(waiting);
  }

  private without = (name: string) => this.get().filter((one) => one.name !== name);
}

/** By member and conversation. */
const outboxes = new Map<string, Outbox>();

export function outboxOf(chatId: string): Outbox {
  const name = leftOnPhone.nameOf(chatId);
  const outbox = outboxes.get(name) ?? new Outbox();
  outboxes.set(name, outbox);
  return outbox;
}
