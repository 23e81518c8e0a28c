/**
 * Builds the fixed deck of dare cards from a compact table grouped by category. The table is
 * flattened once, when the module loads, into one list in which each card carries its category and
 * an id. The category names come from the same table, so a new group appears in both.
 */
interface Card {
  id: number;
  category: string;
  /** From 1 to 3. */
  difficulty: number;
  emoji: string;
  text: string;
}

const DECK: Record<string, [emoji: string, text: string, difficulty: number][]> = {
  Truth: [
    ['🤔', 'Tell me the last lie you told, and to whom.', 1],
    ['📱', 'Read out the last message you sent. No skipping.', 2],
    ['😳', 'What is the most embarrassing thing that happened to you in a matatu?', 2],
  ],
  Dare: [
    ['🎤', 'Sing the chorus of your favourite song and send it as a voice note.', 1],
    ['🕺', 'Dance for thirty seconds where others can see you.', 2],
    ['🧊', 'Take a cold shower before breakfast tomorrow.', 3],
  ],
  Spicy: [
    ['🌶️', 'Eat a whole pilipili without drinking anything for a minute.', 3],
    ['💬', 'Write “I miss you” to the third person in your chats.', 3],
    ['🔥', 'Say who of our friends you would date.', 2],
  ],
  Couple: [
    ['💌', 'Write your partner three lines about the day you met.', 1],
    ['🍳', 'Cook dinner tonight, without asking where anything is.', 2],
    ['📵', 'Spend a whole evening together without a phone.', 2],
  ],
  Party: [
    ['🪩', 'Start a dance that everybody has to copy.', 1],
    ['🥁', 'Speak in rhymes until the next song ends.', 2],
    ['🎭', 'Act out the host until somebody guesses who it is.', 2],
  ],
  Friendship: [
    ['📸', 'Post our oldest photo together.', 1],
    ['☎️', 'Call a friend whom you have not spoken to this year.', 2],
    ['🤝', 'Help somebody today with a thing they keep putting off.', 1],
  ],
};

export const CATEGORIES = Object.keys(DECK);

/**
 * The id comes from the card's position: the third card of the second category is 9300 + 1 * 10 +
 * 2 = 9312. Stored dares refer to cards by this id, so add new cards at the end of a category and
 * new categories at the end of the table. An eleventh card in a category would take the first id
 * of the next one.
 */
export const CARDS: readonly Card[] = Object.entries(DECK).flatMap(([category, cards], row) =>
  cards.map(([emoji, text, difficulty], index) => ({
    id: 9_300 + row * 10 + index,
    category,
    difficulty,
    emoji,
    text,
  })),
);
