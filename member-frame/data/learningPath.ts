import { api } from '../../api/backend';
import { idFrom, number, present, record, text, type Wire } from '../../utils/json';
import { requireReply } from '../../utils/reply';

/**
 * Returns the result of a finished round. What the server doesn't send comes from the page's
 * params.
 */
export async function readLearningPath(params: Wire) {
  // Some notifications send the id as text.
  const attemptId = idFrom(params.attemptId);
  const path = attemptId ? requireReply(await api.getLearningPath(attemptId)) : {};
  const xp = record(path.xp);
  return {
    score: number(present(path.score, params.score)),
    total: number(present(path.total, params.total)),
    diamonds: number(present(path.coins_earned, params.coinsEarned)),
    category: text(present(path.category_name, params.categoryName)) || 'General Knowledge',
    xp: number(xp.current_xp),
    xpNeeded: number(present(xp.max_xp, 200)),
    level: number(present(xp.level, 1)),
  };
}
