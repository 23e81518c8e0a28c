import { api } from '../../api/backend';
import { count, countOr, maybeCount, recordOf, words } from '../../api/fields';
import { records, type Wire } from '../../utils/json';
import { requireReply } from '../../utils/reply';
import { toQuizRow } from './quizConfigs';

const toPage = recordOf({
  name: words('name'),
  emoji: words('emoji', '📚'),
  description: words('description'),
  quizCount: count('quiz_count'),
  page: countOr('page', 1),
  pages: countOr('total_pages', 1),
});

const toRow = recordOf({
  id: count('id'),
  name: words('name'),
  difficulty: words('difficulty'),
  questions: count('questions'),
  seconds: count('time_limit'),
  /** In US dollars. Undefined if the server doesn't send it. */
  fee: maybeCount('entry_fee'),
  rating: count('rating'),
  plays: count('plays'),
  /** In US dollars. */
  bonus: count('bonus'),
});

/**
 * Returns one page of a category's quizzes. Each row's `config` is passed on to the quiz's own
 * page.
 */
export async function readQuizCategory(code: string, page: number) {
  const reply = requireReply((await api.getCategoryDetail(code, page)) as Wire | null);
  const sent = toPage(reply);
  return {
    ...sent,
    /** False if the server sent another page. Some servers always send the first one. */
    isAsked: sent.page === page,
    rows: records(reply.quizzes).map((quiz) => ({ ...toRow(quiz), config: toQuizRow(quiz) })),
  };
}

export type CategoryQuiz = Awaited<ReturnType<typeof readQuizCategory>>['rows'][number];
