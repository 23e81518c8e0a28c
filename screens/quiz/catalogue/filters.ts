/*
 * Defines the filter options, their defaults and the rules behind them for the quiz catalogue. The
 * second item of each option is the key that ends up in ExploreFilters.
 */
import type { QuizConfig } from '@/member-frame/data/quizConfigs';
import { lookUp } from '@/utils/lookUp';

export const CHOICES = {
  difficulty: [
    ['All', 'all'],
    ['Easy', 'easy'],
    ['Medium', 'medium'],
    ['Hard', 'hard'],
  ],
  price: [
    ['All', 'all'],
    ['Free', 'free'],
    ['Under $1', 'lt1'],
    ['$1 & up', 'gte1'],
  ],
  sort: [
    ['Latest', 'latest'],
    ['Popular', 'popular'],
    ['Price ↑', 'price_low'],
    ['Price ↓', 'price_high'],
  ],
} as const;

/**
 * Not `as const`, so the fields of ExploreFilters are plain strings and can hold category codes
 * from the server.
 */
export const NO_FILTERS = { category: 'all', difficulty: 'all', price: 'all', sort: 'latest' };

export type ExploreFilters = typeof NO_FILTERS;

/** Filters by price on the phone, as the server can't: only the loaded quizzes are filtered. */
export function hasPrice({ entry_fee: fee = 0 }: QuizConfig, price: string): boolean {
  // A missing fee counts as 0. A fee of 0.5 passes "lt1" and 1 passes "gte1"; a key not named here
  // is treated like "gte1".
  if (price === 'free') return fee === 0;
  if (price === 'lt1') return fee > 0 && fee < 1;
  return price === 'all' || fee >= 1;
}

const ICONS: Readonly<Record<string, string>> = {
  all: '🎯',
  general: '🧠',
  sports: '⚽',
  music: '🎵',
  movies: '🎬',
  science: '🔬',
  history: '📜',
  tech: '💻',
  geography: '🌍',
  business: '💼',
  art: '🎨',
  food: '🍕',
  health: '🏥',
  nature: '🌿',
  language: '🗣️',
};

export interface CategoryChoice {
  key: string;
  name: string;
  icon: string;
  count: number;
}

interface Category {
  code: string;
  name: string;
  emoji: string;
  count: number;
}

/**
 * `total` comes from the caller and isn't summed from the rows. An empty emoji falls back to
 * ICONS, then to the books.
 */
export const toCategoryChoices = (rows: readonly Category[], total: number): CategoryChoice[] => [
  { key: 'all', name: 'All', icon: '🎯', count: total },
  ...rows.map(({ code, name, emoji, count }) => ({
    key: code,
    name,
    icon: emoji || lookUp(ICONS, code) || '📚',
    count,
  })),
];
