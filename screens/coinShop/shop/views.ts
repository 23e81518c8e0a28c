/** The tabs of the coin shop, in their order. */
export const VIEWS = {
  featured: {
    tab: 'Featured',
    title: 'Shop',
    line: 'Diamonds open task applications and buy everything here. Bonus diamonds buy cosmetics. Neither is cash, and nothing here changes what a task pays.',
  },
  powerups: {
    tab: 'Power-ups',
    title: 'Power-ups',
    line: 'Bought with earned diamonds, used in test. They change the shape of a round, never the answer.',
  },
  learning: {
    tab: 'Learning',
    title: 'Learning',
    line: 'Courses and e-books, bought with earned diamonds. A skill badge attempt is charged separately and is paid in diamonds.',
  },
  cosmetics: {
    tab: 'Cosmetics',
    title: 'Cosmetics',
    line: 'The one thing bonus diamonds can buy. Borders, flair and frames — appearance only, never an advantage in a round.',
  },
  daily: {
    tab: 'Daily rewards',
    title: 'Daily rewards',
    line: 'A small grant for showing up, and a larger one for keeping a streak. Free quizzes pay in Silver only.',
  },
  gifts: {
    tab: 'Gifts',
    title: 'Gifts',
    line: 'Send bonus diamonds or diamonds to another tasker. Cash never moves between accounts.',
  },
} as const;

/**
 * Follows the keys of VIEWS, so adding or renaming a tab there changes this type too.
 */
export type ViewKey = keyof typeof VIEWS;

/**
 * What a tab that sells items needs besides its heading in VIEWS. Featured, daily and gifts have
 * no such entry.
 */
export interface ShelfTexts {
  /**
   * A shelf may combine several categories: learning covers both courses and e-books.
   */
  categories: readonly string[];
  /** Bonus diamonds can pay for these items too. */
  withBonus?: boolean;
  /** Shown above the items. */
  intro?: string;
  /**
   * Required, unlike the intro, so that a shelf without items still has something to say.
   */
  empty: { title: string; hint: string };
}

/**
 * The Record type makes all three shelves compulsory and rejects other keys. Only cosmetics set
 * withBonus, and Grid treats a missing value as false. With 60 diamonds and 40 gold, an item for
 * 100 can be bought in a Grid with the bonus, but is 40 short without it.
 */
export const SHELVES: Record<'powerups' | 'learning' | 'cosmetics', ShelfTexts> = {
  powerups: {
    categories: ['power_up'],
    intro:
      'Power-ups change how a quiz round plays, never what the answer is. They cost earned diamonds, which you earn with correct quiz answers — they are not bought with cash and never convert to it.',
    empty: {
      title: 'No power-ups on sale yet',
      hint: 'Power-ups appear here when they are published to the coin shop.',
    },
  },
  learning: {
    categories: ['course', 'ebook'],
    empty: {
      title: 'No courses or e-books on sale yet',
      hint: 'When learning material is published to the coin shop it appears here. Membership courses are not sold here — they are already included, and live under Courses.',
    },
  },
  cosmetics: {
    categories: ['cosmetic'],
    withBonus: true,
    empty: {
      title: 'No cosmetics on sale yet',
      hint: 'Borders, flair and frames appear here when they are published. Cosmetics are the only thing bonus diamonds can buy.',
    },
  },
};
