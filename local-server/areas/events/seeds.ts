/*
 * Builds the events that the local server starts with, and later gives those of seeded hosts a new
 * date. Each entry in EVENTS holds a weekday and a distance in days instead of a date, so
 * seedEvents can place it around any current time. It splits an entry into an event, its answers
 * and its programme, and then adds a few photos. repeatEvents works on the same lists afterwards:
 * it copies an event that is over to a later date and marks the old one, so that each is copied
 * once.
 */
import { isBot } from '@/local-server/areas/accounts/seeds';
import { DAY, HOUR, kenyanDay, kenyanMidnight, weekdayOf } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import type { State, World } from '@/local-server/kernel/world';
import type { CommunityEvent } from './state';

/**
 * The three omitted fields are worked out by seedEvents: the times from the weekday and hours, and
 * the days from the programme.
 */
type Seed = Omit<CommunityEvent, 'startsAt' | 'endsAt' | 'days'> & {
  /** The first such weekday, at least this many days from now. */
  minDaysAhead: number;
  /**
   * Counted from Monday as 0, as the constants below show with Thursday as 3.
   */
  weekday: number;
  /** In Kenya. */
  hour: number;
  /**
   * The length from start to end, which may run past midnight. The beach weekend starts on
   * Saturday at 9:00 and lasts 33 hours, so it ends on Sunday at 18:00.
   */
  hours: number;
  /**
   * One entry for each day of the event, with the theme first and then the items in order. Their
   * times are plain text for display and do not follow from the hour above, so both must be
   * changed together.
   */
  programme: [theme: string, ...items: [time: string, title: string, icon: string][]][];
  /**
   * Account ids, with the latest to answer first.
   */
  going: number[];
  interested?: number[];
};

const [THU, FRI, SAT, SUN] = [3, 4, 5, 6];

/**
 * The ids are fixed because the photos below and the seeded chat messages refer to events by them.
 * A negative minDaysAhead makes an event that is already over.
 */
const EVENTS: Seed[] = [
  {
    id: 1,
    title: 'Karura Forest morning hike',
    category: 'Outdoor',
    venue: 'Karura Forest, Limuru Road gate',
    city: 'Nairobi',
    description:
      'An easy eight kilometres under the trees, with a stop at the waterfall. Bring water, a snack and shoes that may get muddy.',
    image: '/media/hike.webp',
    capacity: 30,
    hostId: 101,
    tags: ['Hiking', 'Beginners'],
    minDaysAhead: 2,
    weekday: SAT,
    hour: 8,
    hours: 4,
    programme: [
      [
        '',
        ['8:00 AM', 'Meet at the gate', 'location-outline'],
        ['8:20 AM', 'Walk to the waterfall', 'walk-outline'],
        ['10:30 AM', 'Tea and mandazi', 'cafe-outline'],
      ],
    ],
    going: [101, 11, 108, 104, 112, 103, 114, 115],
    interested: [107, 110, 12],
  },
  {
    id: 2,
    title: 'Board games night',
    category: 'Games night',
    venue: 'Kahawa House, Kilimani',
    city: 'Nairobi',
    description: 'Chess, cards and new games on every table. Come alone, leave with a team.',
    image: '/media/games.webp',
    capacity: 24,
    hostId: 112,
    tags: ['Games', 'Indoors'],
    minDaysAhead: 4,
    weekday: FRI,
    hour: 18,
    hours: 4,
    programme: [
      [
        '',
        ['6:00 PM', 'Doors open', 'home-outline'],
        ['6:30 PM', 'First round', 'dice-outline'],
        ['9:00 PM', 'Final table', 'trophy-outline'],
      ],
    ],
    going: [112, 11, 105, 107, 110, 109, 113],
    interested: [101, 12],
  },
  {
    id: 3,
    title: 'Weekend at Diani beach',
    category: 'Travel',
    venue: 'Diani Beach, Ukunda',
    city: 'Mombasa',
    description:
      'Two days by the sea: a swim before breakfast, a dhow in the afternoon and grilled fish at night. Everyone pays their own room.',
    image: '/media/beach.webp',
    capacity: 16,
    hostId: 116,
    tags: ['Beach', 'Two days', 'Travel'],
    minDaysAhead: 16,
    weekday: SAT,
    hour: 9,
    hours: 33,
    programme: [
      [
        'Sea and sand',
        ['9:00 AM', 'Arrive and swim', 'sunny-outline'],
        ['3:00 PM', 'Dhow trip', 'boat-outline'],
        ['7:00 PM', 'Fish on the beach', 'restaurant-outline'],
      ],
      [
        'Slow Sunday',
        ['8:00 AM', 'Breakfast together', 'cafe-outline'],
        ['11:00 AM', 'Beach football', 'football-outline'],
        ['4:00 PM', 'Way home', 'bus-outline'],
      ],
    ],
    going: [116, 102, 12, 114, 109, 108, 106],
    interested: [11, 115, 103, 101],
  },
  {
    id: 4,
    title: 'Five-a-side football',
    category: 'Sport',
    venue: 'Camp Toyoyo grounds, Jericho',
    city: 'Nairobi',
    description: 'Mixed teams, short games, no shouting at the referee.',
    image: '/media/football.webp',
    capacity: 10,
    hostId: 103,
    tags: ['Football', 'All levels'],
    minDaysAhead: 9,
    weekday: SAT,
    hour: 16,
    hours: 2,
    programme: [
      ['', ['4:00 PM', 'Warm-up', 'fitness-outline'], ['4:30 PM', 'Games', 'football-outline']],
    ],
    going: [103, 109, 113, 107, 115, 101, 104, 106, 110],
    interested: [12],
  },
  {
    id: 5,
    title: 'Makers and merchants market',
    category: 'Merchant meetup',
    venue: 'Nyayo Gardens',
    city: 'Nakuru',
    description: 'Thirty small businesses, live music and a corner for children.',
    image: '/media/market.webp',
    capacity: 0,
    hostId: 114,
    tags: ['Market', 'Family'],
    minDaysAhead: 12,
    weekday: SUN,
    hour: 10,
    hours: 8,
    programme: [
      [
        '',
        ['10:00 AM', 'Stalls open', 'storefront-outline'],
        ['2:00 PM', 'Live band', 'musical-notes-outline'],
      ],
    ],
    going: [114, 108, 14, 106, 11, 111, 104, 15],
    interested: [102, 103],
  },
  {
    id: 6,
    title: 'Sunset acoustic session',
    category: 'Social night',
    venue: 'Dunga Hill Camp',
    city: 'Kisumu',
    description: 'Guitars by the lake. Bring a song or just listen.',
    image: '/media/music.webp',
    capacity: 40,
    hostId: 113,
    tags: ['Music', 'Lake'],
    minDaysAhead: 11,
    weekday: FRI,
    hour: 17,
    hours: 4,
    programme: [
      ['', ['5:00 PM', 'Open stage', 'mic-outline'], ['6:40 PM', 'Sunset', 'sunny-outline']],
    ],
    going: [113, 12, 106, 107],
    interested: [103, 114, 11],
  },
  {
    id: 7,
    title: 'Ngong Hills walk',
    category: 'Outdoor',
    venue: 'Ngong Hills, KFS gate',
    city: 'Nairobi',
    description: 'Seven hills, strong wind, and a view of the whole Rift Valley.',
    image: '/media/hike.webp',
    capacity: 25,
    hostId: 108,
    tags: ['Hiking'],
    minDaysAhead: -10,
    weekday: SAT,
    hour: 7,
    hours: 6,
    programme: [['', ['7:00 AM', 'Start at the gate', 'walk-outline']]],
    going: [108, 11, 101, 112, 12, 104],
  },
  {
    id: 8,
    title: 'Cook-along: coastal dishes',
    category: 'Community',
    venue: 'Mama Zawadi Kitchen',
    city: 'Nairobi',
    description: 'Pilau, kachumbari and a lot of laughing.',
    image: '/media/restaurant.webp',
    capacity: 12,
    hostId: 14,
    tags: ['Cooking'],
    minDaysAhead: -31,
    weekday: SAT,
    hour: 14,
    hours: 4,
    programme: [['', ['2:00 PM', 'Aprons on', 'restaurant-outline']]],
    going: [14, 11, 102, 106, 113],
  },
  {
    id: 9,
    title: 'Biryani for beginners',
    category: 'Community',
    venue: 'Zainab’s courtyard, Old Town',
    city: 'Mombasa',
    description:
      'We cook in two big pots and eat together. Bring an onion, a knife and a box for what is left.',
    image: '/media/pilau.webp',
    capacity: 10,
    hostId: 102,
    tags: ['Cooking', 'Beginners'],
    minDaysAhead: 7,
    weekday: SUN,
    hour: 11,
    hours: 4,
    programme: [
      [
        '',
        ['11:00 AM', 'Onions and tears', 'restaurant-outline'],
        ['1:30 PM', 'Lunch', 'happy-outline'],
      ],
    ],
    going: [102, 116, 14, 106],
    interested: [114, 12],
  },
  {
    id: 10,
    title: 'Coffee and code',
    category: 'Learning',
    venue: 'Kahawa House, Kilimani',
    city: 'Nairobi',
    description:
      'Bring the thing that you are building, or just a question. Everyone helps somebody for half an hour.',
    image: '/media/cafe.webp',
    capacity: 15,
    hostId: 112,
    tags: ['Tech', 'Beginners'],
    minDaysAhead: 5,
    weekday: THU,
    hour: 18,
    hours: 2,
    programme: [
      [
        '',
        ['6:00 PM', 'Who needs help with what', 'chatbubbles-outline'],
        ['6:20 PM', 'Work in pairs', 'laptop-outline'],
      ],
    ],
    going: [112, 107, 103],
    interested: [110, 115],
  },
];

/**
 * The result depends only on the given time and the constants here, so the same time gives the
 * same events.
 */
export function seedEvents(now: number): State['events'] {
  const state: State['events'] = { list: [], rsvps: [], photos: [] };
  for (const {
    minDaysAhead,
    weekday,
    hour,
    hours,
    programme,
    going,
    interested = [],
    ...event
  } of EVENTS) {
    const firstDay = kenyanDay(now) + minDaysAhead;
    // Moves on from firstDay to the wanted weekday, by 0 to 6 days. From a Wednesday (2) to a
    // Saturday (5) that is 3 days; from a Sunday (6) it is (5 - 6 + 7) % 7 = 6. Without the 7
    // added, the remainder could be negative and the day would fall before firstDay.
    const day = firstDay + ((weekday - weekdayOf(firstDay) + 7) % 7);
    const startsAt = kenyanMidnight(day) + hour * HOUR;
    // Events seeded in the past are marked as repeated, so repeatEvents leaves them alone. With
    // minDaysAhead at -10, the day falls 10 to 4 days ago.
    state.list.push({
      ...event,
      startsAt,
      endsAt: startsAt + hours * HOUR,
      ...(minDaysAhead < 0 && { repeated: true }),
      days: programme.map(([theme, ...items]) => ({
        theme,
        items: items.map(([time, title, icon]) => ({ time, title, description: '', icon })),
      })),
    });
    // The answers lie 5 hours apart, going back from now: the first at 5 hours ago, the second at
    // 10. Lists sorted by newest first therefore keep the order written in the seeds.
    const addAnswer = (answer: 'going' | 'interested') => (userId: number, index: number) => {
      state.rsvps.push({
        eventId: event.id,
        userId,
        state: answer,
        at: now - (index + 1) * 5 * HOUR,
      });
    };
    going.forEach(addAnswer('going'));
    interested.forEach(addAnswer('interested'));
  }
  // Each row holds the event id, the member who added the photo, the file name, the caption and
  // the ids of those who like it. Both events are among the past ones.
  const photos: [number, number, string, string, number[]][] = [
    [7, 101, 'hike', 'The third hill', [11, 12, 108]],
    [7, 12, 'music', 'Somebody brought a guitar', [101]],
    [8, 14, 'pilau', 'Eaten in four minutes', [11, 102, 106]],
    [8, 102, 'restaurant', '', []],
  ];
  // The ids run from 700 in the order of the rows, so a row put in the middle shifts the ids of
  // those after it.
  photos.forEach(([eventId, userId, name, caption, likedBy], index) => {
    state.photos.push({
      id: 700 + index,
      eventId,
      userId,
      url: `/media/${name}.webp`,
      caption,
      likedBy,
    });
  });
  return state;
}

/**
 * A whole number of weeks, which is what keeps the weekday the same.
 */
const REPEAT_MS = 14 * DAY;

/** Repeats events of seeded hosts, on the same day of the week and with the same group chat. */
export function repeatEvents(world: World): void {
  const { events } = world.state;
  const now = world.now();
  // This is a separate array, so the copies added to the list below are not visited in the same
  // run.
  const pastEvents = events.list.filter(
    ({ endsAt, repeated, hostId }) => endsAt <= now && !repeated && isBot(hostId),
  );
  for (const event of pastEvents) {
    // Set before the copy is made, so a later run does not add a second one.
    event.repeated = true;
    // Takes as many fortnights as are needed for the new start to be at least a day away. For a
    // start 10 days ago, (10 + 1) / 14 rounds up to 1, so the next is in 4 days. For 13.5 days
    // ago, 14.5 / 14 rounds up to 2, which gives 14.5 days from now.
    const delayMs = REPEAT_MS * Math.ceil((now - event.startsAt + DAY) / REPEAT_MS);
    // The copy must not carry the mark, or it would never be repeated in its turn. A
    // conversationId stays in the details, which is how both dates share a chat.
    const { repeated: _, ...details } = event;
    const id = newId(world);
    const times = { startsAt: event.startsAt + delayMs, endsAt: event.endsAt + delayMs };
    events.list.push({ ...details, ...times, id });
    // The filter returns its own array, so adding answers inside the loop does not extend it.
    for (const { userId, state } of events.rsvps.filter(({ eventId }) => eventId === event.id)) {
      // Only the answers of seeded accounts move to the new date. Real members have to answer
      // again.
      if (isBot(userId)) events.rsvps.push({ eventId: id, userId, state, at: now });
    }
  }
}
