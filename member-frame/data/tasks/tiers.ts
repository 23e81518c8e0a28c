/** The access levels of paid work. The server sends either the code or the word. */
export const TIERS = {
  L0: { name: 'Microtask', word: 'microtask' },
  L1: { name: 'Starter', word: 'starter' },
  L2: { name: 'Skilled', word: 'skilled' },
  L3: { name: 'Elite', word: 'elite' },
} as const;

export type Tier = keyof typeof TIERS;

export const TIER_CODES = Object.keys(TIERS) as Tier[];

/**
 * Returns the code of a tier that was sent as a code or a word, or `undefined` for any other text.
 */
export const tierCode = (value: string): Tier | undefined =>
  TIER_CODES.find((code) => code === value || TIERS[code].word === value.toLowerCase());
