/*
 * Offers a fixed set of surveys and pays a member once for completing one. The surveys are
 * constants; the world state just records which member has answered which survey. That record
 * drives the completed flag in both reading routes and stops a second payment on submit. Question
 * ids aren't stored anywhere: the detail route derives them from the position, and submit reads
 * the answers by the same rule.
 */
import { area } from '@/local-server/kernel/area';
import { pathId, textParam } from '@/local-server/kernel/params';
import { extraFields, isPlain } from '@/local-server/kernel/plain';
import { type MemberCall, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import { record, text } from '@/utils/json';
import { addDiamonds } from './diamonds';

interface Survey {
  id: number;
  type: 'opinion' | 'product' | 'market' | 'brand' | 'satisfaction';
  category: string;
  title: string;
  about: string;
  /** In Gold. */
  reward: number;
  /**
   * The first text is the question and the rest are its options. The position in the list gives
   * the question its id, so a new order changes the ids.
   */
  questions: [text: string, ...options: string[]][];
}

const SURVEYS: readonly Survey[] = [
  {
    id: 9_801,
    type: 'opinion',
    category: 'Transport',
    title: 'How do you get to work?',
    about: 'Three questions about matatus, boda bodas and the time on the road.',
    reward: 15,
    questions: [
      ['How do you travel most days?', 'Matatu', 'Boda boda', 'On foot', 'Own car'],
      ['How long does it take?', 'Under 30 minutes', '30 to 60 minutes', 'Over an hour'],
      ['How do you pay?', 'M-Pesa', 'Cash', 'Card'],
    ],
  },
  {
    id: 9_802,
    type: 'product',
    category: 'Food',
    title: 'A new breakfast porridge',
    about: 'Help a mill in Thika choose the flavour and the size of the packet.',
    reward: 20,
    questions: [
      ['Which flavour would you buy first?', 'Millet', 'Sorghum and banana', 'Maize and soya'],
      ['Which packet suits your home?', '500 g', '1 kg', '2 kg'],
    ],
  },
  {
    id: 9_803,
    type: 'market',
    category: 'Phones',
    title: 'Data bundles and you',
    about: 'What you buy, how often, and what you would change.',
    reward: 25,
    questions: [
      ['How often do you buy data?', 'Every day', 'Every week', 'Every month'],
      ['What uses most of it?', 'Video', 'Chat', 'Work', 'Games'],
      ['What matters most to you?', 'The price', 'The speed', 'No end date'],
    ],
  },
  {
    id: 9_804,
    type: 'satisfaction',
    category: 'Brivano',
    title: 'How are we doing?',
    about: 'Two quick questions about the app.',
    reward: 10,
    questions: [
      ['How do you like the app?', 'Very much', 'It is fine', 'Not much'],
      ['What should we improve first?', 'Quizzes', 'Tasks', 'Chat', 'Payments'],
    ],
  },
];

declare module '@/local-server/kernel/world' {
  interface State {
    /**
     * The chosen answers are checked and then dropped; no more than the fact of answering is kept.
     */
    surveyAnswers: { surveyId: number; userId: number }[];
  }
}

/**
 * Throws for an unknown id, so callers can use the result without a check.
 */
function surveyFor({ pathParams }: MemberCall): Survey {
  const survey = SURVEYS.find(({ id }) => id === pathId(pathParams));
  if (!survey) throw new Refusal('This survey has ended.');
  return survey;
}

const hasAnswered = ({ world, caller }: MemberCall, { id }: Survey): boolean =>
  world.state.surveyAnswers.some(({ surveyId, userId }) => surveyId === id && userId === caller.id);

const surveyRow = (call: MemberCall, survey: Survey) => ({
  id: survey.id,
  title: survey.title,
  description: survey.about,
  category_name: survey.category,
  question_count: survey.questions.length,
  reward_amount: survey.reward,
  completed: hasAnswered(call, survey),
});

const rpcRoutes: RpcRoutes = {
  '/api/surveys': member((call, params) => {
    const filter = textParam(params, 'type');
    // No filter shows all surveys. A type without a survey, such as brand, gives an empty list.
    const surveys = SURVEYS.filter(({ type }) => !filter || type === filter);
    return { success: true, surveys: surveys.map((survey) => surveyRow(call, survey)) };
  }),

  '/api/surveys/:id': member((call) => {
    const survey = surveyFor(call);
    // Ids start at 1, and the submit route looks the answers up by the same index + 1. Both must
    // change together.
    const questions = survey.questions.map(([question, ...options], index) => {
      return { id: index + 1, text: question, options };
    });
    return { success: true, survey: { ...surveyRow(call, survey), ...extraFields({ questions }) } };
  }),

  '/surveys/:id/submit': member((call, params) => {
    const { world, caller } = call;
    const survey = surveyFor(call);
    // Comes before the answers are read, so a repeated call is never paid again and its answers
    // don't matter.
    if (hasAnswered(call, survey)) {
      if (isPlain()) throw new Refusal('You have already answered this survey.');
      // The first reply may have been lost, so a repeated call succeeds too.
      return { success: true };
    }
    const answers = record(params.answers);
    // The answer must be one of the options of its own question. Survey 9802 needs both, for
    // example 'Millet' under 1 and '1 kg' under 2; with 2 missing, the whole call is refused.
    // Additional keys are ignored.
    const isComplete = survey.questions.every(([, ...options], index) =>
      options.includes(text(answers[index + 1])),
    );
    if (!isComplete) throw new Refusal('Please answer every question.');
    // Recorded after the check, so an incomplete form can be sent again, and together with the
    // payment, so the next call finds it.
    world.state.surveyAnswers.push({ surveyId: survey.id, userId: caller.id });
    addDiamonds(world, caller.id, survey.reward, `Survey: ${survey.title}`, {
      bucket: 'promo',
      type: 'earn_task',
    });
    return { success: true };
  }),
};

/**
 * Creates a new list for each seed, because submitting pushes into it.
 */
export default area({ seed: () => ({ surveyAnswers: [] }), rpcRoutes });
