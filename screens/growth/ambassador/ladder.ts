import { colors } from '@/theme/colors';

export const HOST_LADDER = [
  { key: 'newcomer', name: 'Newcomer', minXp: 0, icon: '🌱', color: colors.text3 },
  { key: 'rising', name: 'Rising', minXp: 100, icon: '📈', color: colors.blueVal },
  { key: 'veteran', name: 'Veteran', minXp: 500, icon: '⚡', color: colors.purple },
  { key: 'legend', name: 'Legend', minXp: 2000, icon: '👑', color: colors.gold },
] as const;

/** Returns a host's level, the next one, and the progress towards it in percent. */
export function rungOf(level: string, xp: number) {
  const index = Math.max(
    0,
    HOST_LADDER.findIndex(({ key }) => key === level),
  );
  const next = HOST_LADDER[index + 1];
  return {
    rung: HOST_LADDER[index] ?? HOST_LADDER[0],
    next,
    percent: next ? Math.min(100, (xp / next.minXp) * 100) : 100,
  };
}

const GOLD_A_PLAYER = 250;
const POOLS_A_PLAYER = 0.3;
/** 5% of what ten players pay for a pool with an entry of $50. */
const RAKE_A_POOL = 25;

/** Estimates what a host can earn with a number of players. */
export function estimateEarnings(playerText: string) {
  const playerCount = Number.parseInt(playerText, 10) || 0;
  const poolCount = Math.round(playerCount * POOLS_A_PLAYER);
  return { gold: playerCount * GOLD_A_PLAYER, poolCount, rake: poolCount * RAKE_A_POOL };
}
