/*
 * Defines the catalogues for events, members, groups, interests, missions and places. Each `load`
 * fetches its list, narrows it where needed and maps the rest to the common item shape, from which
 * `route` builds the card's target. Events, groups and interests are searched on the phone, while
 * the other lists get the search text with their request. The item functions leave out details
 * that are empty or zero, so cards show no blank rows.
 */
import type { Conversation } from '@/api/chat';
import { listConversations } from '@/api/chat';
import { type EventInfo, listEvents, placeOf } from '@/member-frame/data/events';
import { type CommunityInterest, listInterests } from '@/member-frame/data/interests';
import { listMissions, type Mission } from '@/member-frame/data/missions';
import { type CommunityPerson, findPeople } from '@/member-frame/data/people';
import { listPlaces, type Place } from '@/member-frame/data/shareLists';
import { kes } from '@/utils/currency';
import { daysLeft, shortDate } from '@/utils/dates';
import { toNumericId } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import { serverTime } from '@/utils/time';
import {
  ALL,
  benefitsOf,
  type CatalogueItem,
  isMatch,
  rowsOf,
  type ShareCatalogue,
} from './catalogue';

/** Catalogues of people, groups and events. */

const event: ShareCatalogue = {
  key: 'event',
  heading: 'Share an Event',
  blurb: (name) => `Invite ${name} to something memorable.`,
  searchPlaceholder: 'Search events or locations',
  filters: [
    { key: 'upcoming', label: 'Upcoming' },
    { key: 'interested', label: "I'm interested" },
    { key: 'mine', label: 'Mine' },
  ],
  // The filter selects the list to fetch, and the search then runs on the phone over the title,
  // venue, city and host. The cast holds only as long as the keys in `filters` match the three
  // names that `listEvents` accepts.
  load: async ({ q, filter }) => {
    const events = await listEvents(filter as 'upcoming' | 'interested' | 'mine', 30);
    return events
      .filter(({ title, venue, city, hostName }) => isMatch(q, [title, venue, city, hostName]))
      .map(eventItem);
  },
  empty: 'No events to share just yet.',
  rowVisual: 'thumb',
  reviewTitle: 'Share Event',
  benefits: benefitsOf(
    ['people', 'Meet people'],
    ['calendar', 'Something to do'],
    ['location', 'Close by'],
  ),
  phrases: ['This looks like our kind of crowd 🎉', "Let's go together", 'Thought of you'],
  cta: 'View Event & RSVP',
  route: ({ id }) => `community-event?id=${id}`,
};

/**
 * With nobody going, the tail is left out instead of reading "0 going". Likewise, `rowsOf` drops
 * the date or the place if its text is empty.
 */
const eventItem = (info: EventInfo): CatalogueItem => ({
  id: info.id,
  title: info.title,
  subtitle: info.hostName || undefined,
  image: info.image,
  metaRows: rowsOf(['calendar', info.when], ['location', placeOf(info)]),
  tail: info.going ? `${info.going} going` : undefined,
});

const profile: ShareCatalogue = {
  key: 'profile',
  heading: 'Introduce Someone',
  blurb: (name) => `Put ${name} in touch with a member.`,
  searchPlaceholder: 'Search members',
  filters: [...ALL, { key: 'verified', label: 'Verified' }],
  // Needs the recipient's id as well as the search, unlike the other catalogues here.
  load: async ({ q, filter, recipientId }) => {
    // This is either `false` or an object. Spreading `false` adds nothing, so under "All" the
    // request has no `verified` field, rather than one that asks for unverified members.
    const verified = filter === 'verified' && { verified: true as const };
    const { people } = await findPeople({ ...(q && { q }), ...verified, limit: 30 });
    // Keeps the recipient from being introduced to themselves. In a group `recipientId` is
    // undefined, which equals no member's id, so everyone stays in the list.
    return people.filter(({ id }) => id !== recipientId).map(profileItem);
  },
  empty: 'No members match that search.',
  rowVisual: 'avatar',
  reviewTitle: 'Introduce Member',
  benefits: benefitsOf(
    ['people', 'Shared interests'],
    ['chatbubbles', 'Worth knowing'],
    ['location', 'Same city'],
  ),
  phrases: ['You two should talk', 'I think you’d get on', 'Someone worth knowing'],
  cta: 'View Profile',
  route: ({ id }) => `community-member?id=${id}`,
};

/**
 * The role wins over the education, and the location over the city. At most three interests are
 * joined into one row; with none, the joined text is empty and the row disappears.
 */
const profileItem = (person: CommunityPerson): CatalogueItem => ({
  id: person.id,
  title: person.name,
  subtitle: person.role || person.education || undefined,
  image: person.photo,
  metaRows: rowsOf(
    ['location', person.location || person.city],
    ['heart', person.interests.slice(0, 3).join(' · ')],
  ),
  tail: person.connections ? pluralize(person.connections, 'connection') : undefined,
});

const group: ShareCatalogue = {
  key: 'group',
  heading: 'Share a Group',
  blurb: (name) => `Bring ${name} into a conversation.`,
  searchPlaceholder: 'Search your groups',
  filters: ALL,
  // A chat typed as a group counts whatever its size. Any other chat must have no `other` and more
  // than two members, and a missing count is taken as 0, which rules it out.
  load: async ({ q }) =>
    (await listConversations())
      .filter(({ type, other, memberCount = 0 }) => type === 'group' || (!other && memberCount > 2))
      .filter(({ title }) => isMatch(q, [title]))
      .map(groupItem),
  empty: 'You are not in any groups yet.',
  rowVisual: 'avatar',
  reviewTitle: 'Share Group',
  benefits: benefitsOf(
    ['chatbubbles', 'Active chat'],
    ['people', 'Good people'],
    ['sparkles', 'Worth joining'],
  ),
  phrases: ['Come join us', 'You’d fit right in', 'We talk about this here'],
  cta: 'View Group',
  // Conversation ids can be text as well as numbers, so the id is encoded before it enters the
  // query.
  route: ({ id }) => `community-thread?conversationId=${encodeURIComponent(id)}`,
};

/**
 * Supplies the title "Group" for an unnamed chat and counts its members as 0 if the number is
 * missing.
 */
function groupItem(conversation: Conversation): CatalogueItem {
  // Without a usable time for the last message, the row reads "No messages yet". It therefore
  // always has a text, and `rowsOf` keeps it.
  const lastAt = serverTime(conversation.lastMessageAt);
  // An id that can be read as a number is shared as one. Any other, such as "9b2f-41", falls
  // through to the original, so the route still finds the chat.
  return {
    id: toNumericId(conversation.id) || conversation.id,
    title: conversation.title || 'Group',
    subtitle: pluralize(conversation.memberCount ?? 0, 'member'),
    image: conversation.avatarUrl,
    metaRows: rowsOf([
      'chatbubble-ellipses',
      lastAt ? `Active ${shortDate(lastAt)}` : 'No messages yet',
    ]),
  };
}

const interest: ShareCatalogue = {
  key: 'community',
  heading: 'Share a Community',
  blurb: (name) => `An interest group ${name} can join.`,
  searchPlaceholder: 'Search communities',
  filters: ALL,
  // All the interests are fetched, and only their labels are searched.
  load: async ({ q }) =>
    (await listInterests()).filter(({ label }) => isMatch(q, [label])).map(interestItem),
  empty: 'No communities to share just yet.',
  rowVisual: 'thumb',
  reviewTitle: 'Share Community',
  benefits: benefitsOf(
    ['people', 'Meet people'],
    ['chatbubbles', 'Active'],
    ['heart', 'Your thing'],
  ),
  phrases: ['You would like this lot', 'Come join us', 'This is your kind of thing'],
  cta: 'View Community',
  // The card opens the general page for communities, so the item's id plays no part in the route.
  route: () => 'community-explore',
};

/**
 * The emoji becomes part of the title, because items have no field of their own for it.
 */
const interestItem = ({ id, emoji, label, members }: CommunityInterest): CatalogueItem => ({
  id,
  title: emoji ? `${emoji} ${label}` : label,
  metaRows: rowsOf(['people', pluralize(members, 'member')]),
});

/**
 * The search goes with the request. The result is then cut to missions that are open or have no
 * state, so a paid one can't be shared.
 */
const mission: ShareCatalogue = {
  key: 'mission',
  heading: 'Share a Mission',
  blurb: (name) => `Ask ${name} to chip in.`,
  searchPlaceholder: 'Search your missions',
  filters: ALL,
  // The list may contain no states.
  load: async ({ q }) =>
    (await listMissions({ q })).filter(({ state }) => !state || state === 'open').map(missionItem),
  empty: 'You are not part of a mission yet.',
  rowVisual: 'thumb',
  reviewTitle: 'Share Mission',
  benefits: benefitsOf(
    ['people', 'Give together'],
    ['flash', 'Quick to give'],
    ['heart', 'Real help'],
  ),
  phrases: ['Every bit helps', 'Can you chip in?', 'Sharing this one'],
  cta: 'View Mission',
  route: ({ id }) => `community-mission?id=${id}`,
};

/**
 * Raised and target amounts share one row: 1500 of 45000 becomes "KSh 1,500 of KSh 45,000". A
 * mission without a deadline still gets its second row, reading "No deadline". The tail appears
 * from the first contributor on.
 */
const missionItem = (openMission: Mission): CatalogueItem => ({
  id: openMission.id,
  title: openMission.title,
  subtitle: `for ${openMission.beneficiaryName}`,
  image: openMission.image,
  metaRows: rowsOf(
    ['trending-up', `${kes(openMission.raisedKes)} of ${kes(openMission.goalKes)}`],
    ['time', daysLeft(openMission.deadline)],
  ),
  tail: openMission.contributorCount ? `${openMission.contributorCount} giving` : undefined,
});

const location: ShareCatalogue = {
  key: 'location',
  heading: 'Share a Location',
  blurb: (name) => `Help ${name} find the right place.`,
  searchPlaceholder: 'Search places or addresses',
  filters: [
    { key: 'nearby', label: 'Nearby' },
    { key: 'merchants', label: 'Merchants' },
    { key: 'events', label: 'Events' },
  ],
  // The filter is sent as the scope and the text as the query, so the rows are shown just as
  // `listPlaces` returns them.
  load: async ({ q, filter }) => (await listPlaces({ q, scope: filter })).map(placeItem),
  empty: 'No places to share just yet.',
  rowVisual: 'thumb',
  reviewTitle: 'Share Location',
  benefits: benefitsOf(
    ['navigate', 'Easy to find'],
    ['location', 'Close by'],
    ['people', 'Good to meet'],
  ),
  phrases: ["Let's meet here", 'This is the place', 'Here it is'],
  cta: 'View Place',
  // Places can be merchants or events, so each one brings its own target. Without one, the card
  // opens the list of merchants.
  route: ({ href }) => href || 'community-merchants',
};

/**
 * The distance is compared with null because 0 is a real value: it gives "0.0 km away", while an
 * unknown distance gives no tail. A null image becomes `undefined`, the only way for an item to
 * have none.
 */
const placeItem = (place: Place): CatalogueItem => ({
  id: place.id,
  title: place.name,
  subtitle: place.category || undefined,
  image: place.image ?? undefined,
  metaRows: rowsOf(['location', place.address]),
  tail: place.distanceKm === null ? undefined : `${place.distanceKm.toFixed(1)} km away`,
  href: place.href,
});

/**
 * Joined with the other groups of catalogues into one lookup by key; a catalogue left out of this
 * array can't be found by the share pages.
 */
export const peopleCatalogues = [event, profile, group, interest, mission, location];
