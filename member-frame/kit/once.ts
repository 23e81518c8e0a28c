import { AccountChanged, account, forThisAccount } from '../../api/account';
import { SESSION_EXPIRED } from '../../api/client';
import { underKey } from '../../api/request';
import { inOneTab } from '../../platform/oneTab';
import { randomId } from '../../platform/random';
import { ageOf, dated, leftOnPhone, type Wish } from '../../services/leftOnPhone';
import { pageCache } from '../../services/pageCache';
import { underWay } from '../../services/underWay';
import { mayBeDone, messageOf, Unanswered } from '../../utils/failure';
import { isRecord } from '../../utils/json';
import { pause } from '../../utils/pause';
import { Refused } from '../../utils/reply';
import { isTimeKnown } from '../../utils/time';

/** The server may still be at work on a request whose answer was lost. */
const SETTLE_MS = 3000;

/** After so long nothing that was sent is still on its way. */
const LONGEST_MS = 5 * 60_000;
/** By then members have seen for themselves what no page can look up. */
const LONGEST_UNSEEN_MS = 24 * 3600_000;

/**
 * What a call gave, or after a lost answer what `find` finds once the server has had its time. For
 * work that keeps by itself what it has sent.
 */
export async function orFound<T>(
  asked: Promise<T>,
  find: () => Promise<T | undefined>,
): Promise<T> {
  try {
    return await asked;
  } catch (error) {
    // Somebody who signs in meanwhile is neither asked about it nor told.
    if (!mayBeDone(error) || account.isLate()) throw error;
    await forThisAccount(pause(SETTLE_MS));
    const made = await find().catch(() => undefined);
    if (made === undefined) throw error;
    return made;
  }
}

export interface Listed {
  id: string | number;
}

/** What `ask` gives where the server says for sure that nothing was done; a list may only lag. */
export const NOTHING_DONE = 'nothing done';

/** What `find` gives for what was made and has been undone since: the same can be asked for anew. */
export const UNDONE_SINCE = 'undone since';

/**
 * Names what must be done once, whatever gets lost and whatever page the member is on by then. Where
 * neither `look` nor `ask` can tell what became of a lost answer, the next press asks the member.
 */
export interface Once<Args extends unknown[], T, Entry extends Listed = Listed> {
  /** One of that name runs at a time for the account. */
  name: string;
  /** For sentences about it: "your payout of $5.00", "made", and what follows from that, if anything. */
  told: (...args: Args) => Told;
  /** Where it would show. It is read before the call too, so that nothing older is taken for it. */
  look?: (...args: Args) => Promise<readonly Entry[]>;
  /** Finds it among what is new there, and gives what the work would have given. */
  find?: (fresh: readonly Entry[], ...args: Args) => MayBe<NoInfer<T> | typeof UNDONE_SINCE>;
  /** In place of both, for what can't be done a second time: gives it when it is so by now. */
  ask?: (...args: Args) => Promise<NoInfer<T> | typeof NOTHING_DONE | undefined>;
  /**
   * Done again it changes nothing more: values are saved as they were last chosen, or one attempt is
   * judged once.
   */
  isHarmless?: boolean;
  /**
   * Leads whoever has left the page to what was made: names the button that runs `done`, or `lead`
   * where `done` only changes the page. What `isUrgent` leads by itself, whatever was asked for since.
   */
  open?:
    | string
    | {
        title: string;
        lead: (made: T, ...args: Args) => void;
        isUrgent?: (made: T) => boolean;
      }
    | undefined;
  /** What to do, or where to look, while nobody can tell whether it was done. */
  again?: string;

  // Few pages need what follows.

  /** What `look` doesn't show may have been done all the same: then the next press asks too. */
  mayMiss?: boolean;
  /** Of what is asked for: all that may lie on the phone until there is an answer. */
  stored?: (...args: Args) => readonly unknown[];
  /** For a body that has to name the key, which `sendKey` tells; else it is a random one. */
  newKey?: (...args: Args) => string;
  /** The ids of what the page shows of that already, in place of reading it before the call. */
  before?: Wish['before'];
  /**
   * What else they have to read, such as a code that is shown this once. It takes the place of what
   * `told` says follows.
   */
  adds?: (made: T) => string;
  /** That it was done goes without saying, as of a message. */
  isQuiet?: boolean;
}

type MayBe<T> = T | undefined | Promise<T | undefined>;

type Told = readonly [what: string, done: string, next?: string];
type Telling<Args extends unknown[]> = Pick<
  Once<Args, unknown>,
  'told' | 'again' | 'look' | 'ask' | 'mayMiss' | 'isHarmless'
>;

type Found<T> = { made: T } | typeof UNDONE_SINCE | typeof NOTHING_DONE | undefined;

type Lost<Args extends unknown[]> = Wish<Args> & { asked: Args };

/** What has no answer yet. */
export function lostIn<Args extends unknown[]>(kept: unknown): Lost<Args> | undefined {
  return isRecord(kept) && Array.isArray(kept.asked) ? (kept as unknown as Lost<Args>) : undefined;
}

/** Whether only the member can tell if it was done, and so has to be asked before it is done again. */
const isUnseen = (steps: Telling<never>) => (!canTell(steps) || steps.mayMiss) && !steps.isHarmless;

/** What the server doesn't show can't be looked for. */
const asShown = <Steps extends object>(steps: Steps, { isHidden }: Pick<Wish, 'isHidden'>) =>
  isHidden ? { ...steps, mayMiss: true } : steps;

/** The server has answered a look, but told nothing: it may never do. */
const isUntold = (error: unknown): boolean =>
  !(error instanceof Unanswered) && messageOf(error) !== SESSION_EXPIRED;

export function sentences<Args extends unknown[]>(steps: Telling<Args>, args: Args, more = '') {
  const [what, done, next] = steps.told(...args);
  const again =
    steps.again ?? (isUnseen(steps) ? 'Check before you try again.' : 'Try again in a moment.');
  const What = what.charAt(0).toUpperCase() + what.slice(1);
  return {
    done: [`${What} was ${done}.`, more || next].filter(Boolean).join(' '),
    notDone: `${What} wasn’t ${done}.`,
    unsure: `We lost the connection and can’t tell yet whether ${what} was ${done}. ${again}`,
  };
}

/**
 * Sends what `args` ask for, unless an earlier call whose answer was lost has done it. Whatever was
 * asked for before is looked for first; further tries of the same wish carry the same key.
 */
export function sendOnce<Args extends unknown[], T, Entry extends Listed>(
  steps: Once<Args, T, Entry>,
  work: (...args: Args) => Promise<T>,
  args: Args,
): Promise<T> {
  const name = leftOnPhone.wishOf(steps.name);
  const asked = (steps.stored?.(...args) ?? args) as Args;
  const send = () => work(...args);
  const inTurn = () => inOneTab(name, (waited) => sendIn(name, waited, steps, send, asked));
  return underWay.send(name, inTurn);
}

async function sendIn<Args extends unknown[], T, Entry extends Listed>(
  name: string,
  waited: boolean,
  steps: Once<Args, T, Entry>,
  send: () => Promise<T>,
  args: Args,
): Promise<T> {
  await forThisAccount(leftOnPhone.read());
  const earlier = await doneBefore(name, waited, steps, args);
  if (earlier) return earlier.made;
  const lost = lostIn<Args>(leftOnPhone.store.get()[name]);
  const again = lost && isSame(lost.asked, args) ? lost : undefined;
  // A server does what comes under one key once, so that is never for a wish that is known in part.
  const key = steps.stored ? undefined : again?.key;
  const wish: Lost<Args> = {
    asked: args,
    key: key ?? steps.newKey?.(...args) ?? randomId(),
    ...(again ? { before: again.before, isHidden: again.isHidden } : await standing(steps, args)),
    ...dated(),
  };
  const sent = { ...wish, asked: JSON.parse(textOf(args)) };
  await forThisAccount(leftOnPhone.keep(name, sent));
  try {
    const made = await underKey(wish.key, send);
    void answeredTo(steps, name, wish);
    return made;
  } catch (error) {
    if (error instanceof AccountChanged || (mayBeDone(error) && account.isLate())) throw error;
    if (!mayBeDone(error)) {
      // After a lost answer even a refusal may be about this try alone.
      void leftOnPhone.keep(name, again);
      throw error;
    }
    const late = await settled(steps, wish, SETTLE_MS);
    if (!late) throw new Unanswered(sentences(steps, args).unsure);
    // Should it still be done, the next try finds it.
    if (late === NOTHING_DONE) void leftOnPhone.keep(name, { ...sent, isDenied: true });
    else void answeredTo(steps, name, wish);
    if (typeof late === 'string') throw new Refused('', sentences(steps, args).notDone);
    return late.made;
  }
}

/** What an earlier press has made, or another tab, if that is what is asked for now. */
async function doneBefore<Args extends unknown[], T, Entry extends Listed>(
  name: string,
  waited: boolean,
  steps: Once<Args, T, Entry>,
  args: Args,
): Promise<{ made: T } | undefined> {
  const last = leftOnPhone.store.get()[name] as Wish<Args> | undefined;
  const lost = lostIn<Args>(last);
  if (!lost) {
    const same = waited && last ? await find(steps, last.before, args) : undefined;
    return typeof same === 'object' ? same : undefined;
  }
  const found = await settled(steps, lost, SETTLE_MS - ageOf(lost), name);
  if (!found || found === NOTHING_DONE) return undefined;
  await answeredTo(steps, name, lost);
  if (found === UNDONE_SINCE) return undefined;
  const { open } = steps;
  const isUrgent = typeof open === 'object' && open.isUrgent?.(found.made);
  if (isUrgent || isSame(lost.asked, args)) return found;
  pageCache.doubt();
  // A member who changed a form because nothing seemed to happen may not want both.
  if (!steps.isHarmless && idIn(lost.asked) === idIn(args)) {
    throw new Refused('', alreadyDone(steps, lost.asked, steps.adds?.(found.made)));
  }
  return undefined;
}

/** What is there before the call, which goes out also where the server doesn't show that. */
async function standing<Args extends unknown[], T, Entry extends Listed>(
  { before, look }: Once<Args, T, Entry>,
  args: Args,
): Promise<Pick<Wish, 'before' | 'isHidden'>> {
  if (before || !look) return { before: before ?? [] };
  try {
    return { before: (await look(...args)).map(({ id }) => id) };
  } catch (error) {
    if (!isUntold(error)) throw error;
    return { before: [], isHidden: true };
  }
}

/** What a press has to ask first, in words: an earlier one has no answer, and only members can tell. */
export function doubtOf<Args extends unknown[]>(
  steps: Telling<Args> & { name: string },
): string | undefined {
  const lost = lostIn<Args>(leftOnPhone.store.get()[leftOnPhone.wishOf(steps.name)]);
  const now = lost && asShown(steps, lost);
  return now && isUnseen(now) ? sentences(now, lost.asked).unsure : undefined;
}

/** The names that a page is asking about. */
const looks = new Set<string>();

/**
 * Asks what became of a lost answer: what was made, that nothing was, or none while nobody knows. One
 * page asks at a time.
 */
export async function lookBack<Args extends unknown[], T, Entry extends Listed>(
  steps: Once<Args, T, Entry>,
): Promise<{ asked: Args; made?: T } | undefined> {
  const name = leftOnPhone.wishOf(steps.name);
  const lost = lostIn<Args>(leftOnPhone.store.get()[name]);
  if (!lost || looks.has(name) || underWay.has(name)) return undefined;
  looks.add(name);
  try {
    const looking = lost.isHidden ? undefined : find(steps, lost.before, lost.asked);
    const found = await forThisAccount(Promise.resolve(looking));
    const isSame = lostIn(leftOnPhone.store.get()[name])?.key === lost.key;
    if (!isSame || underWay.has(name)) return undefined;
    const { asked, isDenied } = lost;
    const age = ageOf(lost);
    const isOld = age > (isUnseen(asShown(steps, lost)) ? LONGEST_UNSEEN_MS : LONGEST_MS);
    if ((found && found !== NOTHING_DONE) || isOld) await answeredTo(steps, name, lost);
    else if (found && age > SETTLE_MS) await leftOnPhone.keep(name, { ...lost, isDenied: true });
    else {
      if (lost.isGuess && isTimeKnown()) await leftOnPhone.keep(name, { ...lost, ...dated() });
      return undefined;
    }
    if (typeof found === 'object') return { asked, made: found.made };
    // What was done yesterday may be there to do again today.
    if (isOld && found === NOTHING_DONE) return undefined;
    return found && !isDenied ? { asked } : undefined;
  } catch {
    return undefined;
  } finally {
    looks.delete(name);
  }
}

async function find<Args extends unknown[], T, Entry extends Listed>(
  { look, find: findIn, ask }: Once<Args, T, Entry>,
  before: Wish['before'],
  args: Args,
): Promise<Found<T>> {
  if (ask) {
    const made = await ask(...args);
    if (made === NOTHING_DONE) return NOTHING_DONE;
    return made === undefined ? undefined : { made };
  }
  if (!look || !findIn) return undefined;
  const fresh = (await look(...args)).filter(({ id }) => !before.includes(id));
  const made = await findIn(fresh, ...args);
  if (made === UNDONE_SINCE) return UNDONE_SINCE;
  return made === undefined ? undefined : { made: made as T };
}

/**
 * What became of a lost call, once the server has had its time; fails where nobody can tell. Where it
 * doesn't show that to a press of the name either, the next one asks the member.
 */
async function settled<Args extends unknown[], T, Entry extends Listed>(
  steps: Once<Args, T, Entry>,
  lost: Lost<Args>,
  rest: number,
  name?: string,
): Promise<Found<T>> {
  const { asked, before, isHidden } = lost;
  if (!canTell(steps) || isHidden) return undefined;
  try {
    const found = await find(steps, before, asked);
    if ((found && found !== NOTHING_DONE) || rest <= 0) return found;
    await forThisAccount(pause(Math.min(rest, SETTLE_MS)));
    return await find(steps, before, asked);
  } catch (error) {
    if (error instanceof AccountChanged) throw error;
    if (name && isUntold(error)) void leftOnPhone.keep(name, { ...lost, isHidden: true });
    throw new Unanswered(sentences(steps, asked).unsure);
  }
}

const canTell = ({ look, ask }: { look?: unknown; ask?: unknown }) => Boolean(look || ask);

/** What stood there before still tells another tab, which waits with the same wish. */
const answeredTo = (steps: object, name: string, { key, before, at, isHidden }: Wish) =>
  leftOnPhone.keep(name, canTell(steps) && !isHidden ? { key, before, at } : undefined);

const alreadyDone = <Args extends unknown[]>(steps: Telling<Args>, asked: Args, more?: string) =>
  `${sentences(steps, asked, more).done} Your new request was not sent. To send it too, press again.`;

/** Longer than what a member types. */
const LONGEST_TEXT = 20_000;

/** Photos would fill the phone's storage; by their length and end they are known too. */
const textOf = (asked: unknown) =>
  JSON.stringify(asked, (_, value: unknown) =>
    typeof value === 'string' && value.length > LONGEST_TEXT
      ? `${value.length} ${value.slice(-100)}`
      : value,
  );

/** Whether both ask for the same; one of them may come from an earlier run. */
export const isSame = (one: unknown, other: unknown) => textOf(one) === textOf(other);

/** Of the row that an action is about; none where there is only one thing to act on. */
function idIn([first]: readonly unknown[]): unknown {
  return isRecord(first) ? first.id : typeof first === 'number' && first;
}
