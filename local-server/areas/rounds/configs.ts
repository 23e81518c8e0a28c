import type { World } from '@/local-server/kernel/world';
import { ENTRY_LADDER } from '@/utils/quizPay';
import { CATEGORIES, type Category, categoryOf, type Question } from './bank';

/** Entry fees in cents. Free rounds pay Silver instead of diamonds. */
export const FEES = [0, ...ENTRY_LADDER.map((fee) => fee * 100)];

export const ROUND_LENGTH = 10;

/** A quiz in the catalogue, which is Brivano's own or made by a member. */
export interface Config {
  id: number;
  name: string;
  category: Category;
  difficulty: string;
  /** Cents. */
  fee: number;
  questions: readonly Question[];
  /** Invented plays, which are added to those on this server. */
  plays: number;
  /** Undefined for Brivano's own quizzes. */
  makerId?: number;
  /** Only its maker can see the quiz before it is published. */
  published: boolean;
}

export interface MadeQuiz {
  id: number;
  makerId: number;
  name: string;
  about: string;
  categoryId: number;
  difficulty: string;
  questions: Question[];
  published: boolean;
  /** When it was submitted for review. */
  sentAt?: number;
}

const LEVELS = ['Practice', 'Starter', 'Climber', 'Expert', 'Master'];

const BUILT_IN: readonly Config[] = CATEGORIES.flatMap((category, categoryIndex) =>
  FEES.map((fee, level) => ({
    id: categoryIndex * FEES.length + level + 1,
    name: `${category.name}: ${LEVELS[level]}`,
    category,
    difficulty: category.difficulty,
    fee,
    questions: category.questions,
    plays: ((categoryIndex * 37 + level * 11) % 90) + 4,
    published: true,
  })),
);

function asConfig({ categoryId, ...quiz }: MadeQuiz): Config {
  const category = CATEGORIES.find(({ id }) => id === categoryId) ?? (CATEGORIES[0] as Category);
  return { ...quiz, category, fee: 0, plays: 0 };
}

/** The free round of the day, with questions from all categories. It isn't in the catalogue. */
export const PRACTICE: Config = {
  id: 900,
  name: 'Daily Challenge',
  category: {
    id: 0,
    code: 'mixed',
    name: 'Mixed',
    emoji: '🎲',
    about: 'A little of everything.',
    difficulty: 'medium',
    questions: [],
  },
  difficulty: 'medium',
  fee: 0,
  questions: CATEGORIES.flatMap(({ questions }) => questions),
  plays: 0,
  published: false,
};

/** Returns all quizzes in the catalogue. */
export const publishedConfigs = (world: World): Config[] => [
  ...BUILT_IN,
  ...world.state.rounds.made.filter((one) => one.published).map(asConfig),
];

export function configById(world: World, id: number): Config | undefined {
  const quiz = world.state.rounds.made.find((one) => one.id === id);
  return quiz ? asConfig(quiz) : [...BUILT_IN, PRACTICE].find((config) => config.id === id);
}

/** Returns whether a member can see a quiz. Only its maker can see a draft. */
export const isVisibleTo = (userId: number, config: Config | undefined): config is Config =>
  config !== undefined && (config.published || config.makerId === userId);

/**
 * Returns the code that the app sends to start a quiz, together with its fee. Quizzes by members
 * have their own codes, so that they aren't confused with others in their category.
 */
export const codeOf = ({ id, category, makerId }: Config): string =>
  makerId ? `made-${id}` : category.code;

export const configToStart = (
  world: World,
  userId: number,
  code: string,
  fee: number,
): Config | undefined =>
  [...BUILT_IN, ...world.state.rounds.made.map(asConfig)].find(
    (config) => isVisibleTo(userId, config) && codeOf(config) === code && config.fee === fee,
  );

/** Returns Brivano's own quiz in a category at an entry fee. */
export function configFor(code: string, fee: number): Config | undefined {
  const category = categoryOf(code);
  return BUILT_IN.find((config) => config.category === category && config.fee === fee);
}

/** Returns the free quiz of a category. */
export const practiceOf = (categoryName: string): Config =>
  BUILT_IN.find(({ category, fee }) => category.name === categoryName && fee === 0) as Config;
