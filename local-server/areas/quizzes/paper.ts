import { number, records, type Wire } from '@/utils/json';

/** The order in which a member got the questions, and the answers to each question. */
export type Paper = { questionId: number; order: number[] }[];

interface Question {
  id: number;
  text: string;
  /** The first one is right. */
  answers: readonly string[];
}

export function shuffled<T>(values: T[]): T[] {
  return values
    .map((value) => ({ value, sortKey: Math.random() }))
    .sort((a, b) => a.sortKey - b.sortKey)
    .map(({ value }) => value);
}

export const paperOf = (questions: readonly Pick<Question, 'id' | 'answers'>[]): Paper =>
  shuffled([...questions]).map(({ id, answers }) => ({
    questionId: id,
    order: shuffled(answers.map((_, index) => index)),
  }));

/** Returns the questions for the phone, without saying which answers are right. */
export const shownPaper = (paper: Paper, questions: readonly Question[]) =>
  paper.map(({ questionId, order }) => {
    const question = questions.find(({ id }) => id === questionId);
    return {
      id: questionId,
      text: question?.text ?? '',
      answers: order.map((answerIndex, index) => ({
        id: index + 1,
        text: question?.answers[answerIndex] ?? '',
      })),
    };
  });

/** Returns the chosen answer for each question, by the ids that the phone received. */
export const answersParam = ({ answers }: Wire): Map<number, number> =>
  new Map(
    records(answers).map(({ question_id, answer_id }) => [number(question_id), number(answer_id)]),
  );

export const countRightAnswers = (paper: Paper, answers: Map<number, number>): number =>
  paper.filter(({ questionId, order }) => order[(answers.get(questionId) ?? 0) - 1] === 0).length;
