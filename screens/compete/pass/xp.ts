import type { Dashboard } from '@/member-frame/data/dashboard';
import { number } from '@/utils/json';

const TITLES = [
  'Beginner',
  'Rookie',
  'Explorer',
  'Learner',
  'Enthusiast',
  'Challenger',
  'Competitor',
  'Contender',
  'Achiever',
  'Expert',
  'Master',
];

/** Returns the member's XP and how far the next level is. Diamonds count as XP. */
export function xpOf({
  level: levelName,
  levelCode,
  diamonds,
  coins,
}: Pick<Dashboard, 'level' | 'levelCode' | 'diamonds' | 'coins'>) {
  const level = number(levelCode ? levelCode.replace('L', '') : levelName);
  const xp = diamonds || coins;
  const nextXp = 50 * (level + 1) * (level + 2);
  const levelXp = level > 0 ? 50 * level * (level + 1) : 0;
  const percent = nextXp > levelXp ? Math.round(((xp - levelXp) / (nextXp - levelXp)) * 100) : 0;
  return {
    level,
    title: TITLES[Math.min(level, TITLES.length - 1)] ?? 'Legend',
    xp,
    /** The XP at which the next level begins. */
    nextXp,
    percent: Math.max(0, Math.min(100, percent)),
  };
}
