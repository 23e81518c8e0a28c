/*
 * Loads the detail of one quiz by id and maps the reply to the names used here, such as `active`
 * to `isPublished`. The reply goes through the success check before the mapping, and each question
 * is reduced to its title.
 */
import { api } from '@/api/backend';
import { flag, listOf, numberFrom, recordOf, textFrom } from '@/api/fields';
import { requireSuccessOr } from '@/utils/reply';

const toOwnQuiz = recordOf({
  name: textFrom('name'),
  description: textFrom('description'),
  /** 0 without a category. */
  categoryId: numberFrom('category_id'),
  difficulty: textFrom('difficulty', 'medium'),
  isPublished: flag('active'),
  questions: listOf('questions', textFrom('title')),
});

export type OwnQuiz = ReturnType<typeof toOwnQuiz>;

/** Returns a quiz that the member made. */
export const readOwnQuiz = async (id: number): Promise<OwnQuiz> =>
  toOwnQuiz(requireSuccessOr(await api.getQuizDetail(id), 'Could not load quiz'));
