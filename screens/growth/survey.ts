import { api } from '@/api/backend';
import { flag, listOf, numberFrom, recordOf, textFrom, texts } from '@/api/fields';
import { rowsIn } from '@/member-frame/data/unwrap';
import { record, type Wire } from '@/utils/json';
import { requireReply, requireSuccess } from '@/utils/reply';
import { toPathSegment } from '@/utils/url';

const toSurvey = recordOf({
  id: numberFrom('id'),
  title: textFrom('title'),
  description: textFrom('description'),
  category: textFrom('category_name'),
  /** The number of questions, or 0 if the server doesn't send it. */
  questionCount: numberFrom('question_count'),
  /** In coins. */
  reward: numberFrom('reward_amount'),
  isDone: flag('completed'),
});

export type Survey = ReturnType<typeof toSurvey>;

/** Loads the surveys of one type. An empty type loads all. */
export async function readSurveys(type: string): Promise<Survey[]> {
  const reply = await api.getSurveys(type ? { type } : undefined);
  return rowsIn(reply, 'surveys').map(toSurvey);
}

const questionsOf = listOf(
  'questions',
  recordOf({ id: numberFrom('id'), text: textFrom('text'), options: texts('options') }),
);

export async function readQuestions(surveyId: number) {
  const { survey }: Wire = requireReply(await api.read(`/api/surveys/${toPathSegment(surveyId)}`));
  return questionsOf(record(survey));
}

/** The answers, by question id. */
export type Answers = Readonly<Record<number, string>>;

/** Sends the answers. The server accepts and pays for them only once. */
export const submitSurvey = async (surveyId: number, answers: Answers): Promise<Wire> =>
  requireSuccess(await api.call(`/surveys/${toPathSegment(surveyId)}/submit`, { answers }));

/**
 * Finds out whether a survey was submitted, for when the reply to `submitSurvey` was lost. Returns
 * an empty reply if it was.
 */
export async function findSubmitted(surveyId: number): Promise<Wire | undefined> {
  const isDone = (await readSurveys('')).some((one) => one.id === surveyId && one.isDone);
  return isDone ? {} : undefined;
}
