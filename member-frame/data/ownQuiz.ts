import { api } from '../../api/backend';
import { count, flag, listOf, recordOf, words } from '../../api/fields';
import { requireReply } from '../../utils/reply';

const toOwnQuiz = recordOf({
  name: words('name'),
  description: words('description'),
  /** 0 without a category. */
  categoryId: count('category_id'),
  difficulty: words('difficulty', 'medium'),
  isPublished: flag('active'),
  questions: listOf('questions', words('title')),
});

export type OwnQuiz = ReturnType<typeof toOwnQuiz>;

/** Returns a quiz that the member made. */
export const readOwnQuiz = async (id: number): Promise<OwnQuiz> =>
  toOwnQuiz(requireReply(await api.getQuizDetail(id), 'Could not load quiz'));
