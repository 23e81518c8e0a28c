/** The first row that contains one of the name's words is used. */
const TOPICS: readonly [emoji: string, words: string][] = [
  ['🏖️', 'beach coast diani watamu malindi'],
  ['⛰️', 'hike hiking hills mountain climb trail camping'],
  ['✈️', 'travel travelling traveling getaway trip tour safari flight holiday vacation'],
  ['🍔', 'food foodie foodies dinner lunch brunch nyama eats kitchen restaurant'],
  ['☕', 'coffee cafe tea'],
  ['🎵', 'music band concert gig karaoke dj'],
  ['💻', 'tech code coding dev developers software ai startup'],
  ['🏋️', 'fitness gym workout run running yoga football sports'],
  ['👗', 'fashion style thrift'],
  ['🎮', 'gaming gamers games esports'],
  ['💼', 'business entrepreneurs hustle trading investors'],
  ['🌿', 'nature garden park outdoors wildlife'],
  ['📷', 'photography photo photos shoot'],
  ['📅', 'event events meetup gathering party social hangout'],
  ['👥', 'networking network connect community circle squad crew'],
  ['📘', 'learning study class course school university revision'],
];

/** Returns an emoji for the name of a group, an event or a topic, or `undefined`. */
export function topicIcon(name?: string): string | undefined {
  const nameWords = new Set((name ?? '').toLowerCase().split(/[^a-z0-9]+/));
  return TOPICS.find(([, words]) => words.split(' ').some((word) => nameWords.has(word)))?.[0];
}
