/*
 * Serves a short quiz to players without an account. Nothing is remembered between the requests:
 * question and answer ids are worked out from a question's place in QUESTIONS, and checking an
 * answer works them out again. The order of that list therefore has to stay the same while a
 * player is in the middle of a quiz.
 */
import { area } from '@/local-server/kernel/area';
import { idParam, numberParam } from '@/local-server/kernel/params';
import { anyone, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import { shuffled } from './quizzes/paper';

const QUESTION_COUNT = 5;

/** The first answer is the right one. Players see the answers in another order. */
const QUESTIONS: readonly (readonly [question: string, ...answers: string[]])[] = [
  [
    'Which is the highest mountain in Kenya?',
    'Mount Kenya',
    'Mount Elgon',
    'Kilimanjaro',
    'Longonot',
  ],
  ['In which year did Kenya become independent?', '1963', '1960', '1964', '1957'],
  [
    'Which lake is known for its flamingos?',
    'Lake Nakuru',
    'Lake Victoria',
    'Lake Naivasha',
    'Lake Jipe',
  ],
  ['What does "M" stand for in M-Pesa?', 'Mobile', 'Money', 'Market', 'Member'],
  [
    'Who won the Nobel Peace Prize in 2004?',
    'Wangari Maathai',
    'Eliud Kipchoge',
    'Lupita Nyong’o',
    'Ngũgĩ wa Thiong’o',
  ],
  ['Which city lies on Lake Victoria?', 'Kisumu', 'Nyeri', 'Garissa', 'Malindi'],
  ['How many counties does Kenya have?', '47', '42', '8', '52'],
  [
    'Which animals cross the Mara river each year?',
    'Wildebeest',
    'Elephants',
    'Flamingos',
    'Camels',
  ],
  ['What is ugali made of?', 'Maize flour', 'Rice', 'Beans', 'Cassava leaves'],
  ['Which railway town became the capital?', 'Nairobi', 'Voi', 'Nakuru', 'Kisumu'],
  ['What does "harambee" mean?', 'All pull together', 'Welcome home', 'Good morning', 'Go slowly'],
  [
    'Over which distance is Eliud Kipchoge famous?',
    'Marathon',
    '100 metres',
    '800 metres',
    'High jump',
  ],
];

/**
 * The last digit of rightId is the position of the right answer, from 0 to 3, and varies between
 * questions. For index 1 the question's id is 2 and the right answer's is 20 + 3 = 23. The
 * position must fit the number of answers, which is four for each question.
 */
const idsOf = (index: number) => ({
  questionId: index + 1,
  rightId: (index + 1) * 10 + ((index * 3) % 4),
});

function questionAt(index: number) {
  const [text = '', ...answers] = QUESTIONS[index] ?? [];
  const { questionId: id, rightId } = idsOf(index);
  // The right answer's id contains its position.
  const options = answers.slice(1);
  // Puts the right answer among the wrong ones at that position. For index 1, “1963” goes in at 3,
  // after 1960, 1964 and 1957, and so gets the id 23.
  options.splice(rightId % 10, 0, answers[0] ?? '');
  return {
    id,
    text,
    answers: options.map((answer, position) => ({ id: id * 10 + position, text: answer })),
  };
}

/** A quiz that needs no account. Its coins are kept only on the phone. */
const rpcRoutes: RpcRoutes = {
  '/api/guest/init': anyone(() => ({ success: true })),

  '/guest-challenge/questions': anyone(() => {
    // Shuffling the indexes and cutting the list gives five different questions, with no repeats.
    const indexes = shuffled([...QUESTIONS.keys()]).slice(0, QUESTION_COUNT);
    return { success: true, questions: indexes.map(questionAt) };
  }),

  '/guest-challenge/check': anyone((_call, params) => {
    // Question ids start at 1 and indexes at 0. An id outside the list finds no question and is
    // refused.
    const index = idParam(params, 'question_id') - 1;
    if (!QUESTIONS[index]) throw new Refusal('not_found', 'There is no such question.');
    const { rightId } = idsOf(index);
    return {
      success: true,
      correct: numberParam(params, 'answer_id') === rightId,
      correct_id: rightId,
    };
  }),

  '/guest-challenge/submit': anyone((_call, params) => {
    // The score is only checked against the total. It isn't stored or compared with the answers
    // given.
    const score = idParam(params, 'score');
    const total = idParam(params, 'total_questions');
    if (score < 0 || score > total) throw new Refusal('invalid_params');
    return { success: true };
  }),
};

export default area({ rpcRoutes });
