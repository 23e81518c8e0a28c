import { api } from '@/api/backend';
import { firstPresent, number, record, text, toNumericId, type Wire } from '@/utils/json';
import { requireSuccessOr } from '@/utils/reply';

/**
 * Returns the result of a finished round. What the server doesn't send comes from the page's
 * params.
 */
export async function readLearningPath(params: Wire) {
  // Some notifications send the id as text.
  const attemptId = toNumericId(params.attemptId);
  const path = attemptId
    ? requireSuccessOr(await api.getLearningPath(attemptId), 'Failed to load')
    : {};
  const xp = record(path.xp);
  return {
    score: number(firstPresent(path.score, params.score)),
    total: number(firstPresent(path.total, params.total)),
    diamonds: number(firstPresent(path.coins_earned, params.coinsEarned)),
    category: text(firstPresent(path.category_name, params.categoryName)) || 'General Knowledge',
    xp: number(xp.current_xp),
    xpNeeded: number(firstPresent(xp.max_xp, 200)),
    level: number(firstPresent(xp.level, 1)),
  };
}
