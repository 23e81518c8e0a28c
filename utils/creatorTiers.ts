/** A rung that creators climb by the taskers they bring: members whose first task was paid. */
export interface CreatorTier {
  name: 'Rookie' | 'Hustler' | 'Pro' | 'Boss' | 'Legend';
  /** From so many taskers on. */
  threshold: number;
}

const ROOKIE: CreatorTier = { name: 'Rookie', threshold: 0 };

const CREATOR_TIERS: readonly CreatorTier[] = [
  ROOKIE,
  { name: 'Hustler', threshold: 3 },
  { name: 'Pro', threshold: 10 },
  { name: 'Boss', threshold: 25 },
  { name: 'Legend', threshold: 50 },
];

export const tierProgress = (taskers: number): CreatorTier =>
  CREATOR_TIERS.findLast(({ threshold }) => threshold <= taskers) ?? ROOKIE;
