/*
 * Answers the community's event calls: listing events, taking an answer of going or interested,
 * showing attendees, opening the group chat, and adding or liking photos. Routes for a single
 * event start with eventIn, which refuses an event that the caller may not see. The state is three
 * flat lists in world.state.events, linked by ids, so counts and the caller's own answer are
 * worked out anew for each reply. Whether an event is over or was attended is not stored but
 * follows from comparing endsAt with world.now(). The exported area also hands over the seeds, the
 * old chat messages and the repeating of events.
 */
import { accountById, ownCityFirst } from '@/local-server/areas/accounts';
import { isBlocked } from '@/local-server/areas/chat/blocks';
import { maySee, nameFor, personReply } from '@/local-server/areas/people/members';
import { area } from '@/local-server/kernel/area';
import { HOUR } from '@/local-server/kernel/days';
import { community } from '@/local-server/kernel/envelope';
import { newId } from '@/local-server/kernel/ids';
import { choiceParam, pageParams, textParam } from '@/local-server/kernel/params';
import { dropPicture, savePicture } from '@/local-server/kernel/pictures';
import { extraFields } from '@/local-server/kernel/plain';
import { anyone, type MemberCall, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { toServerTime } from '@/utils/time';
import { repeatEvents, seedEvents } from './seeds';
import type { Answer, CommunityEvent, EventPhoto } from './state';
import { joinEventChat, pastMessages } from './talk';

const DAYS = ['SUN', 'MON', 'TUE', 'WED', 'THU', 'FRI', 'SAT'];
const MONTHS = 'JAN FEB MAR APR MAY JUN JUL AUG SEP OCT NOV DEC'.split(' ');

/**
 * Only the tail is lowered, so 'SAT' becomes 'Sat'. The first letter must already be a capital, as
 * it is in DAYS and MONTHS.
 */
const capitalize = (name = '') => name.charAt(0) + name.slice(1).toLowerCase();

/** The parts of a time as a Kenyan clock shows it. */
function clockPartsOf(ms: number) {
  // Adding three hours and then reading the UTC fields gives Kenyan time whatever zone the
  // computer is set to. 21:30 UTC on the 4th reads as 00:30 on the 5th, and hour 0 is shown as 12,
  // so the time becomes 12:30 AM.
  const local = new Date(ms + 3 * HOUR);
  const hours = local.getUTCHours();
  const minutes = String(local.getUTCMinutes()).padStart(2, '0');
  return {
    day: DAYS[local.getUTCDay()] ?? '',
    date: local.getUTCDate(),
    month: MONTHS[local.getUTCMonth()] ?? '',
    time: `${hours % 12 || 12}:${minutes} ${hours < 12 ? 'AM' : 'PM'}`,
  };
}

function dateText(ms: number): string {
  const { day, date, month } = clockPartsOf(ms);
  return `${capitalize(day)} ${date} ${capitalize(month)}`;
}

/**
 * Returns whether a member can see an event. A block hides it, unless the member is already going
 * or interested.
 */
const isShown = (world: World, event: CommunityEvent, userId: number): boolean =>
  !isBlocked(world, event.hostId, userId) || answerOf(world, event, userId) !== null;

function eventIn({ world, caller, pathParams }: MemberCall): CommunityEvent {
  // A missing or malformed id becomes NaN, which equals no id, so it ends in the same refusal as
  // an unknown event. A hidden event gets that refusal too, so the reply does not reveal a block.
  const event = world.state.events.list.find((one) => one.id === Number(pathParams.id));
  if (!event || !isShown(world, event, caller.id))
    throw new Refusal('event_not_found', 'That event is no longer available.');
  return event;
}

function answersTo(world: World, eventId: number, state: Answer) {
  // The filter makes a new array, so sorting newest first leaves the stored order alone.
  return world.state.events.rsvps
    .filter((rsvp) => rsvp.eventId === eventId && rsvp.state === state)
    .sort((a, b) => b.at - a.at);
}

function answerOf(world: World, event: CommunityEvent, userId: number) {
  const answer = world.state.events.rsvps.find(
    (rsvp) => rsvp.eventId === event.id && rsvp.userId === userId,
  );
  // 'attended' exists only in replies: the stored answer stays 'going' and is read differently
  // once the event has ended. An 'interested' answer never turns into it.
  if (answer?.state === 'going' && event.endsAt < world.now()) return 'attended';
  return answer?.state ?? null;
}

function eventReply(world: World, userId: number, event: CommunityEvent) {
  const { day, date, month, time } = clockPartsOf(event.startsAt);
  return {
    id: event.id,
    title: event.title,
    image: event.image,
    imageIsStandIn: false,
    when: `${dateText(event.startsAt)} · ${time}`,
    day,
    month,
    date,
    venue: event.venue,
    city: event.city,
    going: answersTo(world, event.id, 'going').length,
    interested: answersTo(world, event.id, 'interested').length,
    myState: answerOf(world, event, userId),
    ...extraFields({ isOver: event.endsAt <= world.now() }),
    hostName: nameFor(world, event.hostId, userId, ''),
    description: event.description,
    capacity: event.capacity,
    days: event.days.map(({ theme, items }, index) => {
      // Kenya has no daylight saving time, so adding 24 hours per day keeps the same clock time on
      // the next date.
      const at = event.startsAt + index * 24 * HOUR;
      // Item ids are made from the position: the first item of day 1 gets 1, and the first of day
      // 2 gets 101. They stay unique as long as no day has more than 100 items.
      return {
        day: index + 1,
        label: `Day ${index + 1}`,
        short: `${clockPartsOf(at).date} ${capitalize(clockPartsOf(at).month)}`,
        date: dateText(at),
        theme,
        items: items.map((item, slot) => ({ id: index * 100 + slot + 1, image: '', ...item })),
      };
    }),
  };
}

const byStart = (a: CommunityEvent, b: CommunityEvent) => a.startsAt - b.startsAt;

/**
 * The test is on the end, so an event that has begun but is not over still counts as upcoming.
 */
const upcomingEvents = (world: World) =>
  world.state.events.list.filter((event) => event.endsAt > world.now()).sort(byStart);

const SCOPES = ['upcoming', 'interested', 'mine', 'past'] as const;

function eventsIn(world: World, userId: number, scope: (typeof SCOPES)[number]): CommunityEvent[] {
  const hasAnswered = (state: string) => (event: CommunityEvent) =>
    answerOf(world, event, userId) === state;
  // Past events are those the member attended, latest first. One that the member was merely
  // interested in drops out of every scope when it ends.
  if (scope === 'past')
    return world.state.events.list.filter(hasAnswered('attended')).sort(byStart).reverse();
  // This scope and the next need no block check, because an answer of the member's own already
  // makes the event visible.
  if (scope === 'mine') return upcomingEvents(world).filter(hasAnswered('going'));
  if (scope === 'interested') return upcomingEvents(world).filter(hasAnswered('interested'));
  return upcomingEvents(world).filter((event) => isShown(world, event, userId));
}

function photoById(world: World, id: string | undefined, viewerId: number): EventPhoto {
  // The block that counts here is the one between the viewer and whoever added the photo, not the
  // event's host.
  const photo = world.state.events.photos.find((one) => one.id === Number(id));
  if (!photo || isBlocked(world, photo.userId, viewerId)) {
    throw new Refusal('not_found', 'That photo is no longer available.');
  }
  return photo;
}

function photoReply(world: World, userId: number, photo: EventPhoto) {
  return {
    id: photo.id,
    url: photo.url,
    caption: photo.caption,
    by: nameFor(world, photo.userId, userId, ''),
    likes: photo.likedBy.length,
    likedByMe: photo.likedBy.includes(userId),
  };
}

/** Returns whether a member may add photos. Only people who were there may. */
function mayAddPhotos(world: World, event: CommunityEvent, userId: number): boolean {
  // Adding opens at the start, not at the end. For an event from 8:00 to 12:00, a member who is
  // going is refused at 7:59 and accepted from 8:00, and after the end answerOf reports
  // 'attended'.
  const answer = answerOf(world, event, userId);
  return answer === 'attended' || (answer === 'going' && event.startsAt <= world.now());
}

/** Removes the answers and photos of a member who deletes the account. */
export function leaveEvents(world: World, userId: number): void {
  const { events } = world.state;
  const isOthers = (one: { userId: number }) => one.userId !== userId;
  // The pictures go first, because the next line removes the entries that hold their urls.
  for (const photo of events.photos) if (!isOthers(photo)) dropPicture(world, photo.url);
  events.photos = events.photos.filter(isOthers);
  events.rsvps = events.rsvps.filter(isOthers);
}

const rpcRoutes: RpcRoutes = {
  '/api/v1/community/public/events': anyone(({ world, caller }, params) => {
    // Only the limit is used, so this list has no further pages. It is applied after sorting, and
    // as the sort is stable, events that ownCityFirst ranks equal stay in order of start.
    const { limit } = pageParams(params, 20);
    return {
      success: true,
      events: upcomingEvents(world)
        .filter((event) => !caller || isShown(world, event, caller.id))
        .sort(ownCityFirst(caller))
        .slice(0, limit)
        .map((event) => ({
          id: event.id,
          title: event.title,
          category: event.category,
          venue: event.venue,
          starts_at: toServerTime(event.startsAt),
          going_count: answersTo(world, event.id, 'going').length,
          diamond_cost: 0,
          tags: event.tags,
          photo_url: event.image,
        })),
    };
  }),

  '/api/v1/community/events': community(({ world, caller }, params) => {
    const scope = params.scope ? choiceParam(params, 'scope', SCOPES) : 'upcoming';
    const { offset, limit } = pageParams(params, 20);
    // The page is cut before the replies are built, because each reply searches the answers
    // several times.
    const events = eventsIn(world, caller.id, scope).slice(offset, offset + limit);
    return { events: events.map((event) => eventReply(world, caller.id, event)) };
  }),

  '/api/v1/community/event/:id': community((call) =>
    eventReply(call.world, call.caller.id, eventIn(call)),
  ),

  '/api/v1/community/event/:id/rsvp': community((call, params) => {
    const { world, caller } = call;
    const event = eventIn(call);
    // A call without a state withdraws the answer: the old one is removed below and none is added.
    const state = params.state ? choiceParam(params, 'state', ['going', 'interested']) : undefined;
    if (event.endsAt <= world.now()) throw new Refusal('event_over', 'This event is over.');
    const isGoing = answerOf(world, event, caller.id) === 'going';
    const goingCount = answersTo(world, event.id, 'going').length;
    // A capacity of 0 skips this check. Somebody already going may send the answer again even when
    // the event is full. With 10 places and 9 going, the next member gets in and the one after is
    // refused.
    if (state === 'going' && !isGoing && event.capacity && goingCount >= event.capacity) {
      throw new Refusal('event_full', 'This event is full.');
    }
    const { events } = world.state;
    // Removing the old answer first keeps at most one per member and event, which answerOf relies
    // on because it takes the first match. All refusals come before this point, so a refused call
    // leaves the earlier answer as it was.
    events.rsvps = events.rsvps.filter(
      (rsvp) => rsvp.eventId !== event.id || rsvp.userId !== caller.id,
    );
    if (state) {
      events.rsvps.push({ eventId: event.id, userId: caller.id, state, at: world.now() });
    }
    return eventReply(world, caller.id, event);
  }),

  '/api/v1/community/event/:id/attendees': community((call) => {
    const { world, caller } = call;
    const event = eventIn(call);
    // Members whose account is not found, or whom the caller may not see, become an empty list,
    // which flatMap drops.
    const attendees = (state: Answer) =>
      answersTo(world, event.id, state).flatMap(({ userId }) => {
        const account = accountById(world, userId);
        return account && maySee(world, userId, caller.id)
          ? { ...personReply(world, caller.id, account), state }
          : [];
      });
    // The totals count all answers, so they can be higher than the number of people listed.
    return {
      going: attendees('going'),
      interested: attendees('interested'),
      goingTotal: answersTo(world, event.id, 'going').length,
      interestedTotal: answersTo(world, event.id, 'interested').length,
      title: event.title,
      hostName: nameFor(world, event.hostId, caller.id, ''),
    };
  }),

  '/api/v1/community/event/:id/discussion': community((call) => ({
    conversationId: joinEventChat(call.world, eventIn(call), call.caller.id),
  })),

  '/api/v1/community/event/:id/photos': community((call) => {
    const { world, caller } = call;
    const event = eventIn(call);
    const photos = world.state.events.photos.filter(
      (photo) => photo.eventId === event.id && !isBlocked(world, photo.userId, caller.id),
    );
    // Photos are stored in the order they were added, so reversing the mapped copy puts the newest
    // first. The total leaves out photos hidden by a block.
    return {
      photos: photos.map((photo) => photoReply(world, caller.id, photo)).reverse(),
      total: photos.length,
      members: answersTo(world, event.id, 'going').length,
      title: event.title,
      city: event.city,
      country: 'Kenya',
      image: event.image,
      canAdd: mayAddPhotos(world, event, caller.id),
    };
  }),

  '/api/v1/community/event/:id/photo/add': community((call, params) => {
    const { world, caller } = call;
    const event = eventIn(call);
    const caption = textParam(params, 'caption', 300);
    // This check comes before savePicture, so a refused call stores no picture.
    if (!mayAddPhotos(world, event, caller.id)) {
      throw new Refusal('not_allowed', 'Only people who were at this event can add photos.');
    }
    const photo: EventPhoto = {
      id: newId(world),
      eventId: event.id,
      userId: caller.id,
      url: savePicture(world, params.image),
      caption,
      likedBy: [],
    };
    world.state.events.photos.push(photo);
    return extraFields(photoReply(world, caller.id, photo));
  }),

  '/api/v1/community/photo/:id/like': community(({ world, caller, pathParams }, params) => {
    const photo = photoById(world, pathParams.id, caller.id);
    // Taking the caller out before adding them again means that liking twice still counts once.
    // Any value other than true removes the like.
    photo.likedBy = photo.likedBy.filter((userId) => userId !== caller.id);
    if (params.like === true) photo.likedBy.push(caller.id);
    return { likedByMe: params.like === true, likes: photo.likedBy.length };
  }),
};

export default area({
  seed: (now) => ({ events: seedEvents(now) }),
  past: pastMessages,
  rpcRoutes,
  catchUp: repeatEvents,
});
