import { number, record, records, text, type Wire } from '../utils/json';
import { segment } from '../utils/url';
import { api } from './backend';
import { mediaUrl } from './media';
import type { Id } from './routes/row';

/** The community service's own records; whatever isn't an id may be missing. */

export interface EventInfo {
  id: number;
  title?: string;
  /** A server path or a full address. */
  image?: string;
  /** The picture is a general one, not supplied for this event. */
  imageIsStandIn?: boolean;
  /** Date and time as they are shown. */
  when?: string;
  day?: string;
  month?: string;
  date?: string;
  venue?: string;
  city?: string;
  going?: number;
  interested?: number;
  myState?: RsvpState | 'attended' | null;
  hostName?: string;
  description?: string;
  capacity?: number;
  days?: EventDay[];
}

export interface EventDay {
  day?: number | string;
  label?: string;
  /** A short date. */
  short?: string;
  date?: string;
  theme?: string;
  items?: EventDayItem[];
}

export interface EventDayItem {
  id: number;
  time?: string;
  title?: string;
  description?: string;
  icon?: string;
  image?: string;
}

export type RsvpState = 'going' | 'interested';

export interface CommunityPerson {
  /** The member's user id. */
  id: number;
  name?: string;
  age?: number;
  city?: string;
  location?: string;
  photo?: string;
  gallery?: string[];
  online?: boolean;
  verified?: boolean;
  username?: string;
  interests?: string[];
  bio?: string;
  role?: string;
  education?: string;
  connections?: number;
  isFollowing?: boolean;
  /** In lists of attendees only. */
  state?: RsvpState;
  mutual?: number;
}

export interface PeoplePage {
  people: CommunityPerson[];
  total: number;
}

export interface EventAttendees {
  going: CommunityPerson[];
  interested: CommunityPerson[];
  goingTotal: number;
  interestedTotal: number;
  title: string;
  hostName: string;
}

export interface EventPhoto {
  id: number;
  url?: string;
  caption?: string;
  by?: string;
  likes?: number;
  likedByMe?: boolean;
}

export interface EventPhotoSet {
  photos: EventPhoto[];
  total: number;
  members: number;
  title: string;
  city: string;
  country: string;
  image: string | undefined;
  canAdd: boolean;
}

export interface CommunityCity {
  city: string;
  members?: number;
}

export interface CommunityInterest {
  id: number;
  label: string;
  emoji?: string;
  tint?: string;
  members?: number;
}

export interface CommunityMe {
  name?: string;
  username?: string;
  photo?: string;
  gallery?: string[];
  photos?: string[];
  photoIds?: number[];
  verified?: boolean;
  age?: number;
  dob?: string;
  location?: string;
  city?: string;
  country?: string;
  headline?: string;
  bio?: string;
  email?: string;
  work?: string;
  education?: string;
  gender?: string;
  goal?: string;
  profileVisibility?: string;
  showLocation?: string;
  showAge?: boolean;
  interests?: string[];
  interestTags?: { label: string; emoji?: string; tint?: string }[];
  badges?: { id: number | string; icon?: string; label?: string }[];
  connections?: number;
  communities?: number;
  events?: number;
  profileViews?: number;
}

/** The member's choices about chats and about being found, under the names that the service gives. */
export interface CommunityPreferences {
  profileVisibility?: string;
  showInDiscovery?: boolean;
  showLocation?: string;
  showOnlineStatus?: boolean;
  whoCanMessage?: string;
  messageNotifications?: string;
  pushNotifications?: boolean;
  emailNotifications?: boolean;
}

export interface PeopleFilters {
  q?: string;
  verified?: true;
  limit?: number;
  interests?: string[];
  gender?: string;
  attending_events?: boolean;
  city?: string;
  age_min?: number;
  age_max?: number;
  exclude_ids?: number[];
}

const PATH = '/api/v1/community/';

/** For what only tells something. The records are the server's own, checked for being objects. */
export async function read<T = Wire>(route: string, what: string, params?: object): Promise<T> {
  return opened(await api.read(PATH + route, params), what) as T;
}

/** The same, where half an answer must not pass for an empty list. */
export async function readWhole<T = Wire>(
  route: string,
  what: string,
  params?: object,
): Promise<T> {
  const reply = await api.read(PATH + route, params);
  const data = opened(reply, what);
  if (Object.keys(data).length === 0) throw new Error(missing(what));
  return data as T;
}

export async function ask<T = Wire>(route: string, what: string, params?: object): Promise<T> {
  return opened(await api.call(PATH + route, params), what) as T;
}

/** Opens the envelope in which the service answers; what it refuses fails in its own words. */
function opened(reply: unknown, what: string): Wire {
  const { success, data, error } = record(reply);
  if (success !== true) throw new Error(text(record(error).message) || missing(what));
  return record(data);
}

const missing = (what: string) => `Could not load ${what}.`;

function listOf<T>(value: unknown): T[] {
  return records(value) as T[];
}

export const community = {
  async listEvents(
    scope: 'upcoming' | 'interested' | 'mine' | 'past' = 'upcoming',
    limit = 20,
  ): Promise<EventInfo[]> {
    return listOf((await read('events', 'events', { scope, limit })).events);
  },

  getEvent: async (eventId: Id) => read<EventInfo>(`event/${segment(eventId)}`, 'that event'),

  /** Without a state the member withdraws. Gives the event after the change. */
  rsvpEvent: async (eventId: Id, state: RsvpState | null) =>
    ask<EventInfo>(`event/${segment(eventId)}/rsvp`, 'your RSVP', { state }),

  async eventAttendees(eventId: Id): Promise<EventAttendees> {
    const data = await read(`event/${segment(eventId)}/attendees`, 'attendees');
    return {
      going: listOf(data.going),
      interested: listOf(data.interested),
      goingTotal: number(data.goingTotal),
      interestedTotal: number(data.interestedTotal),
      title: text(data.title),
      hostName: text(data.hostName),
    };
  },

  async eventPhotos(eventId: Id): Promise<EventPhotoSet> {
    const data = await read(`event/${segment(eventId)}/photos`, 'photos');
    return {
      photos: listOf(data.photos),
      total: number(data.total),
      members: number(data.members),
      title: text(data.title),
      city: text(data.city),
      country: text(data.country),
      image: text(data.image) || undefined,
      canAdd: Boolean(data.canAdd),
    };
  },

  /** The image as base64 text. */
  addEventPhoto: async (eventId: Id, image: string, caption = '') =>
    ask<Partial<EventPhoto>>(`event/${segment(eventId)}/photo/add`, 'your photo', {
      image,
      caption,
    }),

  likePhoto: async (photoId: Id, like: boolean) =>
    ask<{ likedByMe?: boolean; likes?: number }>(`photo/${segment(photoId)}/like`, 'that like', {
      like,
    }),

  /** The event's chat on the chat service. */
  openEventDiscussion: async (eventId: Id) =>
    read<{ conversationId?: Id }>(`event/${segment(eventId)}/discussion`, 'the discussion'),

  setFollow: (userId: number, follow: boolean) =>
    ask<{ isFollowing?: boolean }>('follow', 'that change', { user_id: userId, follow }),

  async listPeople(filters: PeopleFilters = {}): Promise<PeoplePage> {
    const data = await read('people', 'people', filters);
    return { people: listOf(data.people), total: number(data.total) };
  },

  async suggestions(filters: PeopleFilters = {}): Promise<CommunityPerson[]> {
    return listOf((await read('suggestions', 'suggestions', filters)).people);
  },

  getMember: async (userId: Id) =>
    read<CommunityPerson>(`member/${segment(userId)}`, 'that member'),

  getMe: () => read<CommunityMe>('me', 'your profile'),

  /** Takes the wire names of the fields ("first_name", "show_age"). */
  updateMe: (fields: object) => ask('me/update', 'your profile', fields),

  /** The image as base64 text. */
  addMyPhoto: (image: string, caption = '') =>
    ask<{ id?: number; gallery?: string[] }>('me/photo/add', 'your photo', { image, caption }),

  async removeMyPhoto(photoId: Id): Promise<string[]> {
    const { gallery } = await ask(`me/photo/${segment(photoId)}/delete`, 'that photo');
    return Array.isArray(gallery) ? gallery : [];
  },

  getSettings: () => readWhole<CommunityPreferences>('settings', 'your settings'),

  /** Takes the settings that change and gives all of them. */
  updateSettings: (changes: CommunityPreferences) =>
    ask<CommunityPreferences>('settings/update', 'your settings', changes),

  async listInterests(): Promise<CommunityInterest[]> {
    return listOf((await read('interests', 'interests')).interests);
  },

  async listCities(): Promise<CommunityCity[]> {
    return listOf((await read('cities', 'cities')).cities);
  },
};

/** An image source of a server path, a full address, or a picture that came with the app. */
export function srcOf(
  image: string | number | null | undefined,
): { uri: string } | number | undefined {
  if (typeof image === 'number') return image;
  const uri = mediaUrl(image);
  return uri ? { uri } : undefined;
}

export function urlOf(image: string | number | null | undefined): string | undefined {
  return typeof image === 'string' ? mediaUrl(image) : undefined;
}

/** Where an event takes place, on one line; empty when nobody said. */
export function placeOf(event: { venue?: string | null; city?: string | null }): string {
  const venue = (event.venue ?? '').trim();
  const city = (event.city ?? '').trim();
  return venue && city && venue !== city ? `${venue}, ${city}` : city || venue;
}
