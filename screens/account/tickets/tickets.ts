/*
 * Converts between the support ticket requests and the types that the pages use, and holds the
 * labels, icons and colours for the server's keys. Data from the server goes through `toTicket` or
 * `toMessage`, which read each field separately, so the pages needn't check them. A listed ticket
 * is completed from `BLANK_TICKET`, and a ticket read in detail from its preview. Failed requests
 * throw, so callers handle them in one place.
 */
import { api } from '@/api/backend';
import { callWithFiles } from '@/api/files';
import type { Id } from '@/api/methods/route';
import type { PickedFile } from '@/member-frame/kit/media';
import { colors } from '@/theme/colors';
import type { HexColor } from '@/theme/palettes';
import { firstFilled, records, text, toSentId, type Wire } from '@/utils/json';
import { lookUp } from '@/utils/lookUp';
import { requireReply, requireSuccess, throwIfRefused } from '@/utils/reply';

export interface Ticket {
  id: Id;
  subject: string;
  description: string;
  category: string;
  priority: string;
  state: string;
  /** The date, as a text from the server. */
  created: string;
}

export interface Message {
  /**
   * From the server, or the time of sending for a reply that `TicketPage` has just added.
   */
  id: Id;
  author: string;
  body: string;
  date: string;
  isOwn: boolean;
}

/**
 * Apart from `screenshot`, the fields are sent under these same names, so renaming one changes the
 * request.
 */
export interface Draft {
  title: string;
  description: string;
  category: string;
  priority: string;
  screenshot?: PickedFile;
}

/** The text with which another page starts a ticket. */
export type Prefill = Pick<Draft, 'title' | 'description' | 'category'>;

/**
 * Without a description there is nothing to start from, even if a title is given. A missing
 * category becomes "general".
 */
export function toPrefill(params: Wire): Prefill | undefined {
  const description = text(params.description);
  if (!description) return undefined;
  return { title: text(params.title), description, category: text(params.category) || 'general' };
}

/**
 * The type promises a row for any key, although a key from the server may be unknown. Look such
 * keys up with `rowOf`, which needs a fallback.
 */
type Table<Row> = Readonly<Record<string, Row>>;

export const CATEGORIES: Table<{ label: string; icon: string }> = {
  bug: { label: 'Bug Report', icon: '🐛' },
  account: { label: 'Account & Login', icon: '🔐' },
  payment: { label: 'Payments & Wallet', icon: '💰' },
  quiz: { label: 'Quizzes & Challenges', icon: '🎮' },
  feature: { label: 'Feature Request', icon: '💡' },
  general: { label: 'General Inquiry', icon: '💬' },
  other: { label: 'Other', icon: '📎' },
};

export const STATES: Table<{ label: string; color: HexColor }> = {
  open: { label: 'Open', color: colors.blueVal },
  in_progress: { label: 'In Progress', color: colors.goldVal },
  resolved: { label: 'Resolved', color: colors.greenVal },
  closed: { label: 'Closed', color: colors.text3 },
};

export const PRIORITIES: Table<{ label: string; color: HexColor }> = {
  low: { label: 'Low', color: colors.text3 },
  medium: { label: 'Medium', color: colors.goldVal },
  high: { label: 'High', color: colors.orange },
  urgent: { label: 'Urgent', color: colors.red },
};

const rowOf = <Row>(table: Table<Row>, key: string, fallback: Row): Row =>
  lookUp(table, key) ?? fallback;

export const categoryOf = (key: string) => rowOf(CATEGORIES, key, { label: 'Other', icon: '📎' });
/**
 * An unknown state is shown by its key: "on_hold" gives the label "on_hold" in the colour of
 * closed tickets.
 */
export const stateOf = (key: string) => rowOf(STATES, key, { label: key, color: colors.text3 });
/**
 * The fallback needs a label only to be a complete row. Unknown priorities get the colour of
 * "medium".
 */
export const priorityColor = (key: string) =>
  rowOf(PRIORITIES, key, { label: key, color: colors.goldVal }).color;

const BLANK_TICKET = {
  id: 0,
  subject: '',
  description: '',
  created: '',
  category: 'general',
  priority: 'medium',
  state: 'open',
};

/** Uses the values of `fallback` where the server leaves them empty. */
function toTicket(data: Wire, fallback: Ticket = BLANK_TICKET): Ticket {
  // Empty texts count as missing too: if the reply has an empty state and the preview says "open",
  // the ticket stays open.
  const textOr = (value: unknown, previous: string) => text(value) || previous;
  return {
    id: toSentId(data.id) || fallback.id,
    subject: textOr(firstFilled(data.name, data.subject), fallback.subject),
    description: textOr(data.description, fallback.description),
    category: textOr(data.category, fallback.category),
    priority: textOr(data.priority, fallback.priority),
    state: textOr(data.state, fallback.state),
    created: textOr(data.created, fallback.created),
  };
}

const toMessage = (data: Wire): Message => ({
  id: toSentId(data.id),
  author: text(data.author),
  body: text(data.body),
  date: text(data.date),
  isOwn: data.is_user === true,
});

/**
 * `toTicket` is wrapped in a function because `map` would otherwise pass the index as its
 * `fallback`.
 */
export async function listTickets(): Promise<Ticket[]> {
  const { tickets } = await api.getSupportTickets().then(requireReply);
  return records(tickets).map((data) => toTicket(data));
}

interface Conversation {
  ticket: Ticket;
  messages: Message[];
  /** When the request was sent. Replies sent later aren't included. */
  askedAt: number;
}

export async function readTicket(preview: Ticket): Promise<Conversation> {
  // Taken before the request. A reply sent while the answer is on its way may be missing from it,
  // and must therefore count as later.
  const askedAt = Date.now();
  const { ticket, messages } = await api.getTicketDetail(preview.id).then(requireSuccess);
  // If the reply has no usable ticket, `data` is empty and the result has the values of the
  // preview.
  const [data = {}] = records([ticket]);
  return { ticket: toTicket(data, preview), messages: records(messages).map(toMessage), askedAt };
}

/** `createTicket` and `sendReply` return what was sent. */
export async function createTicket(ticket: Draft): Promise<Draft> {
  // Takes the picked file out of the draft, as the request carries only its data, in a field of
  // its own. Without a screenshot that field is an empty text.
  const { screenshot, ...draft } = ticket;
  const params = { ...draft, screenshot_b64: screenshot?.data ?? '' };
  await callWithFiles('ticket', '/api/support/tickets/create', params).then(requireSuccess);
  return ticket;
}

export async function sendReply(ticketId: Id, message: string): Promise<string> {
  await api.replyToTicket(ticketId, message).then(throwIfRefused);
  return message;
}
