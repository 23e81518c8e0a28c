import { api } from '@/api/backend';
import { firstFilled, list, number, records, text, type Wire } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import { rowsOf } from './unwrap';

/** What solo quizzes pay, according to the server. */
interface QuizEconomy {
  diamondValueUsd: number;
  tiers: readonly Wire[];
  /** A perfect round pays the entry fee multiplied by this. */
  jackpotMultiple: number | undefined;
}

/** Shared by all accounts, as it contains nothing about a member. */
let loaded: QuizEconomy | undefined;

/**
 * Returns what solo quizzes pay, or `undefined` if that can't be loaded. In that case, the next
 * call tries again.
 */
export async function getQuizEconomy(): Promise<QuizEconomy | undefined> {
  loaded ??= await readEconomy().catch(() => undefined);
  return loaded;
}

async function readEconomy(): Promise<QuizEconomy | undefined> {
  const reply: Wire = requireReply(await api.read('/api/quiz/economy'));
  if (reply.success !== true || !Array.isArray(reply.tiers)) return undefined;
  const { diamond_value_usd: value, jackpot_multiple: multiple } = reply;
  return {
    diamondValueUsd: number(value ?? 0.01),
    tiers: records(reply.tiers),
    jackpotMultiple: typeof multiple === 'number' ? multiple : undefined,
  };
}

/** Returns a sentence about what a perfect round pays, or `undefined` if that is unknown. */
function jackpotSentence(economy: QuizEconomy | undefined): string | undefined {
  const jackpot = jackpotOf(economy);
  return (
    jackpot && `A perfect 10/10 inside the time limit triggers the jackpot — ${jackpot} your entry.`
  );
}

function jackpotOf({ jackpotMultiple = 0, tiers }: QuizEconomy = NO_ECONOMY): string | undefined {
  if (jackpotMultiple > 0) {
    return `${Number.isInteger(jackpotMultiple) ? jackpotMultiple : jackpotMultiple.toFixed(1)}×`;
  }
  const jackpots = tiers.map((tier) => number(tier.jackpot_usd)).filter((jackpot) => jackpot > 0);
  const [first, last] = [jackpots[0], jackpots.at(-1)];
  if (first === undefined || last === undefined) return undefined;
  return `$${first.toFixed(2)} to $${last.toFixed(2)} depending on`;
}

const NO_ECONOMY: QuizEconomy = { diamondValueUsd: 0.01, tiers: [], jackpotMultiple: undefined };

/** Returns the steps that explain how solo quizzes work. */
export const scoringSteps = (economy: QuizEconomy | undefined): string[] =>
  [
    'Pick a category and choose your entry tier ($0.50 to $2.00).',
    'Answer 10 questions. Each correct answer earns diamonds: 1 at $0.50, up to 4 at $2.00.',
    jackpotSentence(economy),
    '1,000 diamonds redeem for $10.00. 20 diamonds unlock microtasks.',
  ].filter((step) => step !== undefined);

/** A category of solo quizzes. What the server doesn't send is empty or 0. */
export interface QuizCategory {
  id: number;
  code: string;
  name: string;
  emoji: string;
  /** In US dollars; 0 is free. */
  entryFee: number;
  /** The entry fees to choose from. Quizzes for 0 pay Silver. */
  tiers: readonly number[];
  difficulty: string;
  quizCount: number;
}

/**
 * Returns the categories. The server sends only the list, or an object that also has the member's
 * free rounds.
 */
export async function readQuizCategories(): Promise<QuizCategory[]> {
  return rowsOf(await api.getCategories(), 'categories').map((category) => ({
    id: number(firstFilled(category.id, category.category_id)),
    code: text(category.code),
    name: text(firstFilled(category.name, category.category_name)),
    emoji: text(category.emoji),
    entryFee: number(category.entry_fee),
    tiers: list(category.tiers).map((tier) => number(tier)),
    difficulty: text(category.difficulty),
    quizCount: number(category.quiz_count),
  }));
}
