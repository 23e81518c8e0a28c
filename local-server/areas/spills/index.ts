/*
 * Lets a member share a link with a prompt and collect anonymous messages under it. Creating a
 * spill gives it a token, and the routes with a token find it through spillFor, which also turns
 * away people who are blocked. Visitors can read the prompt and send messages without an account,
 * while the inbox and the reactions are for the maker. Saved messages carry no sender. The senders
 * of the last hour are kept apart, in memory, to recognise repeated calls and to limit how much
 * one sender writes.
 */
import { isBlocked } from '@/local-server/areas/chat/blocks';
import { notifyOnce } from '@/local-server/areas/notifications';
import { nameFor } from '@/local-server/areas/people/members';
import { area } from '@/local-server/kernel/area';
import { DAY, HOUR, LOST_MS } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { choiceParam, idParam, requiredText } from '@/local-server/kernel/params';
import { isPlain } from '@/local-server/kernel/plain';
import {
  anyone,
  type Call,
  type MemberCall,
  member,
  Refusal,
  type RpcRoutes,
} from '@/local-server/kernel/routes';
import { linkToken } from '@/local-server/kernel/secrets';
import type { World } from '@/local-server/kernel/world';
import { roundedAgo } from '@/utils/dates';
import type { Wire } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';

const CATEGORIES = ['honest', 'crush', 'confess', 'roast', 'bestie'] as const;
const REACTIONS = ['heart', 'laugh', 'wow', 'fire'] as const;

/** Doesn't say who wrote it, so that even the saved state doesn't reveal it. */
interface Message {
  id: number;
  message: string;
  at: number;
  reaction?: (typeof REACTIONS)[number];
}

interface Spill {
  id: number;
  makerId: number;
  /**
   * The key in the shared link. Visitors reach a spill by this and not by its ID.
   */
  token: string;
  prompt: string;
  /** Without a category, the maker is anonymous too. */
  category?: (typeof CATEGORIES)[number];
  messages: Message[];
}

declare module '@/local-server/kernel/world' {
  interface State {
    spills: Spill[];
  }
}

/**
 * Used for an unknown token, for a blocked caller and for a member who asks for somebody else's
 * inbox, so the reply doesn't tell these cases apart.
 */
const NOT_FOUND = 'This spill was not found.';

/** The messages of the last hour with their senders. They are never saved. */
const recentCalls = new WeakMap<World, { sender: string; message: string; at: number }[]>();

/** How many messages one sender can add to a spill in an hour. Its maker can't block them. */
const MAX_MESSAGES = 20;

/** Returns whether this is a repeated call. Throws if the sender has written too many messages. */
function isRepeated(world: World, sender: string, message: string): boolean {
  const now = world.now();
  // Forgets calls that are an hour old or older. The shortened list is saved only when a new
  // message is accepted.
  const calls = recentCalls.get(world)?.filter(({ at }) => now - at < HOUR) ?? [];
  const senderCalls = calls.filter((call) => call.sender === sender);
  // This comes before the limit, so a sender whose reply to the 20th message was lost can send it
  // again and still get a success. A repeat isn't recorded, so it doesn't extend its own period.
  if (senderCalls.some((call) => call.message === message && now - call.at < LOST_MS)) return true;
  // With 20 messages in the last hour, the next one is refused. It throws before the call is
  // recorded, so trying again doesn't make the wait longer.
  if (senderCalls.length >= MAX_MESSAGES)
    throw new Refusal('You have written a lot here. Try again in an hour.');
  recentCalls.set(world, [...calls, { sender, message, at: now }]);
  return false;
}

function spillFor({ world, caller, pathParams }: Call): Spill {
  const spill = world.state.spills.find(({ token }) => token === pathParams.token);
  // A visitor who isn't signed in is checked for blocks as member 0.
  if (!spill || isBlocked(world, spill.makerId, caller?.id ?? 0)) throw new Refusal(NOT_FOUND);
  return spill;
}

/**
 * `filter` returns a new array, so '/api/spills/mine' can reverse it without changing the order of
 * the saved spills.
 */
const ownSpills = ({ world, caller }: MemberCall): Spill[] =>
  world.state.spills.filter(({ makerId }) => makerId === caller.id);

const linkTo = (origin: string, { token }: Spill) => `${origin}/spill/${token}`;

const summaryOf = (origin: string, spill: Spill): Wire => ({
  prompt: spill.prompt,
  share_url: linkTo(origin, spill),
  message_count: spill.messages.length,
});

const rpcRoutes: RpcRoutes = {
  '/api/spills/create': member(({ world, caller, origin }, params) => {
    const prompt = requiredText(params, 'prompt', MAX_LENGTHS.spill);
    // An empty category counts as none. The field is then left out of the spill, and the maker's
    // name is not shown to visitors.
    const category = params.category ? choiceParam(params, 'category', CATEGORIES) : undefined;
    const spill: Spill = {
      id: newId(world),
      makerId: caller.id,
      token: linkToken(),
      prompt,
      ...(category && { category }),
      messages: [],
    };
    world.state.spills.push(spill);
    return { success: true, spill_id: spill.id, share_url: linkTo(origin, spill) };
  }),

  '/api/spills/mine': member((call) =>
    ownSpills(call)
      .reverse()
      .map((spill) => ({
        id: spill.id,
        ...summaryOf(call.origin, spill),
        category: spill.category,
        share_token: spill.token,
      })),
  ),

  '/api/spills/react': member((call, params) => {
    const id = idParam(params, 'message_id');
    // Searches only the caller's own spills, so the ID of a message to somebody else is simply not
    // found. The result is the saved object itself, so changing it below changes the state.
    const message = ownSpills(call)
      .flatMap(({ messages }) => messages)
      .find((one) => one.id === id);
    if (!message) throw new Refusal('This message was not found.');
    // A call without a reaction removes the current one.
    if (params.reaction) message.reaction = choiceParam(params, 'reaction', REACTIONS);
    else delete message.reaction;
    return { success: true };
  }),

  '/api/spills/:token': anyone((call) => {
    const { prompt, category, makerId } = spillFor(call);
    const { world, caller } = call;
    return {
      prompt,
      ...(category && { creator_name: nameFor(world, makerId, caller?.id ?? 0, '') }),
    };
  }),

  '/api/spills/:token/send': anyone((call, params) => {
    const { world, caller, address, device } = call;
    const spill = spillFor(call);
    const message = requiredText(params, 'message', MAX_LENGTHS.spillMessage);
    // A member is known by ID, and a visitor by address and device together. The spill's ID is
    // part of the key, so the limit applies to each spill separately and the same text can go to
    // two spills. JSON keeps the forms apart: [7,11] for member 11, and [7,["address","device"]]
    // for a visitor.
    const sender = JSON.stringify([spill.id, caller?.id ?? [address, device]]);
    // A repeated call gets the same success as the first one, but adds no message and sends no
    // notification. If isPlain() is true, isRepeated isn't called, so the hourly limit doesn't
    // apply either.
    if (isPlain() || !isRepeated(world, sender, message)) {
      spill.messages.push({ id: newId(world), message, at: world.now() });
      const title = 'Somebody wrote to you anonymously';
      notifyOnce(world, spill.makerId, 'spill', title, spill.prompt);
    }
    return { success: true };
  }),

  // Everyone with the link has the token, but only the maker may read the messages.
  '/api/spills/:token/inbox': member((call) => {
    const spill = spillFor(call);
    if (spill.makerId !== call.caller.id) throw new Refusal(NOT_FOUND);
    const now = call.world.now();
    // The newest message comes first. `toReversed` makes a copy, whereas `reverse` would turn the
    // saved list around at each call. A message without a reaction gets null.
    return {
      spill_id: spill.id,
      ...summaryOf(call.origin, spill),
      messages: spill.messages.toReversed().map(({ id, message, at, reaction = null }) => ({
        id,
        message,
        created: roundedAgo(at, now),
        reaction,
      })),
    };
  }),
};

/**
 * The times are relative to `now`, so the messages look two days and three hours old whenever the
 * world is made. They are listed from old to new, as the inbox expects.
 */
const sampleSpill = (now: number): Spill => ({
  id: 9_351,
  makerId: 11,
  token: 'tell-wanjiku',
  prompt: 'Tell me something honestly...',
  category: 'honest',
  messages: [
    {
      id: 9_352,
      message: 'You laugh at your own jokes before you have told them.',
      at: now - 2 * DAY,
    },
    { id: 9_353, message: 'I still owe you lunch.', at: now - 3 * HOUR },
  ],
});

export default area({ seed: (now) => ({ spills: [sampleSpill(now)] }), rpcRoutes });
