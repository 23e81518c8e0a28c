import { api } from '@/api/backend';
import type { Once } from '@/member-frame/kit/once';
import { type Reply, requireSuccess } from '@/utils/reply';
import type { DraftQuestion } from './friendQuizzes';

/** A question in the server's format. */
export interface QuizQuestion {
  title: string;
  answers: readonly { text: string; is_correct: boolean }[];
}

interface QuizDraft {
  title: string;
  description: string;
  categoryId: number;
  difficulty: string;
  questions: readonly QuizQuestion[];
}

export const LEVELS = [
  { key: 'easy', label: 'Easy' },
  { key: 'medium', label: 'Medium' },
  { key: 'hard', label: 'Hard' },
];

/** Submits a quiz. Staff check it before others can play it. */
export const sendQuiz = async (draft: QuizDraft): Promise<Reply> => {
  const { title, description, categoryId, difficulty, questions } = draft;
  return requireSuccess(
    await api.createQuiz(title, description, categoryId, difficulty, questions),
  );
};

/** Submits a quiz only once, no matter from which page. */
export const quizOnce: Once<[QuizDraft], Reply> = {
  name: 'written quiz',
  describe: ({ title }) => [`your quiz “${title}”`, 'submitted for review'],
  retryHint: 'If you submit it again, we may get it twice.',
};

/** Returns a question in the server's format, without empty options. */
export const formatQuestion = ({
  question,
  options,
  correct_index,
}: DraftQuestion): QuizQuestion => ({
  title: question.trim(),
  answers: options
    .map((option, index) => ({ text: option.trim(), is_correct: index === correct_index }))
    .filter(({ text }) => text !== ''),
});
