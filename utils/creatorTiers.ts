/**
 * A level for creators. It depends on how many taskers they have brought: members who were paid for
 * their first task.
 */
export interface CreatorTier {
  name: 'Rookie' | 'Hustler' | 'Pro' | 'Boss' | 'Legend';
  /** The number of taskers from which the level applies. */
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

export const tierProgress = (taskerCount: number): CreatorTier =>
  CREATOR_TIERS.findLast(({ threshold }) => threshold <= taskerCount) ?? ROOKIE;
