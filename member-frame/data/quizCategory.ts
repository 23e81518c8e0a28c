import { api } from '@/api/backend';
import { maybeNumberFrom, numberFrom, numberOr, recordOf, textFrom } from '@/api/fields';
import { records } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import { toQuizRow } from './quizConfigs';

const toPage = recordOf({
  name: textFrom('name'),
  emoji: textFrom('emoji', '📚'),
  description: textFrom('description'),
  quizCount: numberFrom('quiz_count'),
  page: numberOr('page', 1),
  pageCount: numberOr('total_pages', 1),
});

const toRow = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  difficulty: textFrom('difficulty'),
  questions: numberFrom('questions'),
  seconds: numberFrom('time_limit'),
  /** In US dollars. Undefined if the server doesn't send it. */
  fee: maybeNumberFrom('entry_fee'),
  rating: numberFrom('rating'),
  plays: numberFrom('plays'),
  /** In US dollars. */
  bonus: numberFrom('bonus'),
});

/**
 * Returns one page of a category's quizzes. Each row's `config` is passed on to the quiz's own
 * page.
 */
export async function readQuizCategory(code: string, page: number) {
  const reply = requireReply(await api.getCategoryDetail(code, page));
  const resultPage = toPage(reply);
  return {
    ...resultPage,
    /** False if the server sent another page. Some servers always send the first one. */
    isRequestedPage: resultPage.page === page,
    rows: records(reply.quizzes).map((quiz) => ({ ...toRow(quiz), config: toQuizRow(quiz) })),
  };
}

export type CategoryQuiz = Awaited<ReturnType<typeof readQuizCategory>>['rows'][number];
