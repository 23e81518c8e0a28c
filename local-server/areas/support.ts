/*
 * Stores support tickets, lets members open, read and answer their own, and plays the part of
 * support. A ticket starts as open, becomes in_progress when catchUp adds an answer, and resolved
 * after a long silence; a new message from the member then opens it again. A closed ticket accepts
 * no reply and is passed over by catchUp. Who wrote the last message decides whose turn it is, so
 * messages must stay in the order they were added.
 */
import { area } from '@/local-server/kernel/area';
import { DAY, HOUR, kenyanClock } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { limitTries } from '@/local-server/kernel/limits';
import { choiceParam, idParam, requiredText } from '@/local-server/kernel/params';
import { dropPicture, savePicture } from '@/local-server/kernel/pictures';
import { extraFields } from '@/local-server/kernel/plain';
import { type MemberCall, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { notify } from './notifications';

/**
 * Both lists serve twice: as the choices that the create route accepts and, through their types,
 * as the allowed values in Ticket.
 */
const CATEGORIES = ['bug', 'account', 'payment', 'quiz', 'feature', 'general', 'other'] as const;
const PRIORITIES = ['low', 'medium', 'high', 'urgent'] as const;

interface Ticket {
  id: number;
  by: number;
  title: string;
  description: string;
  category: (typeof CATEGORIES)[number];
  priority: (typeof PRIORITIES)[number];
  state: 'open' | 'in_progress' | 'resolved' | 'closed';
  /**
   * What savePicture returned. dropTickets needs it to delete the picture together with the
   * ticket.
   */
  screenshot: string;
  at: number;
  /**
   * Oldest first. The opening description isn't among them, so a new ticket has an empty list.
   */
  messages: { id: number; text: string; at: number; isMember: boolean }[];
}

declare module '@/local-server/kernel/world' {
  interface State {
    tickets: Ticket[];
  }
}

/** Deletes the tickets of a member who deletes their account. */
export function dropTickets(world: World, userId: number): void {
  const { tickets } = world.state;
  // The pictures go first, because the tickets hold the references to them.
  for (const { by, screenshot } of tickets) if (by === userId) dropPicture(world, screenshot);
  world.state.tickets = tickets.filter(({ by }) => by !== userId);
}

/**
 * The open ticket is a day old and has no messages, so the first catchUp answers it. The one in
 * progress had its answer four hours ago and stays as it is until three days have passed.
 */
function seedTickets(now: number): Ticket[] {
  const defaults = { screenshot: '' };
  return [
    {
      ...defaults,
      id: 9101,
      by: 11,
      category: 'payment',
      priority: 'high',
      state: 'in_progress',
      title: 'Top-up not in my wallet yet',
      description: 'M-Pesa took KSh 200, but my balance is the same as before.',
      at: now - 5 * HOUR,
      messages: [
        {
          id: 9111,
          at: now - 4 * HOUR,
          isMember: false,
          text: 'Thank you for telling us. Please send the M-Pesa code of the payment, never your PIN.',
        },
      ],
    },
    {
      ...defaults,
      id: 9102,
      by: 11,
      category: 'feature',
      priority: 'low',
      state: 'closed',
      title: 'Quizzes in Kiswahili',
      description: 'It would be good to play in Kiswahili too.',
      at: now - 20 * DAY,
      messages: [],
    },
    {
      ...defaults,
      id: 9103,
      by: 14,
      category: 'account',
      priority: 'medium',
      state: 'open',
      title: 'New phone for the shop',
      description: 'Can two of us be signed in at the counter at the same time?',
      at: now - DAY,
      messages: [],
    },
  ];
}

const ticketReply = ({ id, title, description, category, priority, state, at }: Ticket) => ({
  id,
  name: title,
  description,
  category,
  priority,
  state,
  created: kenyanClock(at),
});

/**
 * The owner is part of the search, so the ticket of another member is refused with the same words
 * as an unknown id.
 */
function ownTicket({ world, caller }: MemberCall, id: number): Ticket {
  const match = world.state.tickets.find((ticket) => ticket.id === id && ticket.by === caller.id);
  if (!match) throw new Refusal('We could not find that ticket.');
  return match;
}

const rpcRoutes: RpcRoutes = {
  '/api/support/tickets': member(({ world, caller }) => ({
    success: true,
    tickets: world.state.tickets
      .filter(({ by }) => by === caller.id)
      .sort((a, b) => b.at - a.at)
      .map(ticketReply),
  })),

  '/api/support/tickets/create': member(({ world, caller }, params) => {
    // Read before the limit is counted, so a form that is refused here doesn't use up a try.
    const fields = {
      title: requiredText(params, 'title', 200),
      description: requiredText(params, 'description'),
      category: choiceParam(params, 'category', CATEGORIES),
      priority: choiceParam(params, 'priority', PRIORITIES),
    };
    // Counts per member, with 10 tries an hour. It runs before the picture is saved, so a refused
    // call leaves no picture behind.
    limitTries(
      world,
      `tickets of ${caller.id}`,
      10,
      HOUR,
      'That is a lot of tickets. Try again later.',
    );
    const { screenshot_b64: photo } = params;
    const screenshot = photo ? savePicture(world, photo) : '';
    const id = newId(world);
    const at = world.now();
    world.state.tickets.push({
      ...fields,
      id,
      by: caller.id,
      screenshot,
      at,
      state: 'open',
      messages: [],
    });
    return { success: true, ...extraFields({ ticket_id: id }) };
  }),

  '/api/support/tickets/reply': member((call, params) => {
    const ticket = ownTicket(call, idParam(params, 'ticket_id'));
    const text = requiredText(params, 'message');
    if (ticket.state === 'closed') throw new Refusal('This ticket is closed. Open a new one.');
    const { world } = call;
    // The isMember flag is what makes catchUp see the ticket as waiting for support.
    ticket.messages.push({ id: newId(world), text, at: world.now(), isMember: true });
    // Without this, catchUp would skip the ticket as resolved and the new message would get no
    // answer. A ticket in progress keeps its state.
    if (ticket.state === 'resolved') ticket.state = 'open';
    return { success: true };
  }),

  '/api/support/tickets/:id': member((call) => {
    // A path id that isn't a number becomes NaN, which equals no ticket id, so ownTicket refuses
    // it.
    const ticket = ownTicket(call, Number(call.pathParams.id));
    // Messages go out newest first. They are copied before the reversal, because reversing the
    // stored list would make catchUp take the oldest message for the last.
    return {
      success: true,
      ticket: ticketReply(ticket),
      messages: [...ticket.messages].reverse().map(({ id, text, at, isMember }) => ({
        id,
        author: isMember ? call.caller.name : 'Brivano Support',
        body: text,
        date: kenyanClock(at),
        is_user: isMember,
      })),
    };
  }),
};

const ANSWER_MS = 2 * 60_000;

/**
 * Lets support reply to tickets after two minutes, and resolves tickets after three days without a
 * new message.
 */
function catchUp(world: World): void {
  for (const ticket of world.state.tickets) {
    const lastMessage = ticket.messages.at(-1);
    // True if it is support's turn: the member wrote last, or nobody has written and the ticket is
    // still open.
    const isWaiting = lastMessage ? lastMessage.isMember : ticket.state === 'open';
    // The silence is measured from the last message, or from the opening of a ticket that has
    // none.
    const at = lastMessage?.at ?? ticket.at;
    if (ticket.state === 'closed' || ticket.state === 'resolved') continue;
    // The limit itself is not enough: a message from 12:00 is still waiting at exactly 12:02 and
    // is answered in the first run after that.
    if (isWaiting && world.now() - at > ANSWER_MS) {
      const text = lastMessage
        ? 'Thank you, we have added that to your ticket.'
        : 'Thank you for telling us. You can add more here.';
      ticket.state = 'in_progress';
      // Dated at the time of this run, so the three days until the ticket is resolved count from
      // here and not from the member's message.
      ticket.messages.push({ id: newId(world), text, at: world.now(), isMember: false });
      notify(world, ticket.by, 'ticket', 'Support has replied', ticket.title);
    } else if (!isWaiting && world.now() - at > 3 * DAY) ticket.state = 'resolved';
  }
}

export default area({ seed: (now) => ({ tickets: seedTickets(now) }), rpcRoutes, catchUp });
