import { number, records, type Wire } from '../../../utils/json';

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
    .map((value) => ({ value, at: Math.random() }))
    .sort((a, b) => a.at - b.at)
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
      answers: order.map((place, index) => ({
        id: index + 1,
        text: question?.answers[place] ?? '',
      })),
    };
  });

/** Returns the chosen answer for each question, by the ids that the phone received. */
export const chosenIn = ({ answers }: Wire): Map<number, number> =>
  new Map(
    records(answers).map(({ question_id, answer_id }) => [number(question_id), number(answer_id)]),
  );

export const rightIn = (paper: Paper, answers: Map<number, number>): number =>
  paper.filter(({ questionId, order }) => order[(answers.get(questionId) ?? 0) - 1] === 0).length;
