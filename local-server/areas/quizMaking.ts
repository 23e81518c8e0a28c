/*
 * Lets members submit, edit and delete quizzes, and puts together question sets from the bank on
 * request. A submitted quiz is checked completely and then added to `world.state.rounds.made` as
 * unpublished; `catchUp` publishes it once the review time has passed and tells its maker. Detail,
 * edit and delete all go through `ownQuiz`, so they reach only quizzes of the caller. The
 * generator stores nothing: its questions have the form that a submission takes.
 */
import { area } from '@/local-server/kernel/area';
import { newId } from '@/local-server/kernel/ids';
import { idParam, numberParam, requiredText, textParam } from '@/local-server/kernel/params';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { isRecord, records, text, type Wire } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { notify } from './notifications';
import { shuffled } from './quizzes/paper';
import { CATEGORIES, type Question } from './rounds/bank';

/** Quizzes that members write, or have written for them. */

const LEVELS = ['easy', 'medium', 'hard'];
const [MIN_QUESTIONS, MAX_QUESTIONS] = [1, 50];
/** Staff have no page for reviewing quizzes, so each is published automatically after this time. */
const REVIEW_MS = 10 * 60_000;

/**
 * Submitted and edited quizzes store only an id that passed this check. `catchUp` relies on that
 * when it looks up the code of the category, because an unknown id would throw there.
 */
function categoryOf(id: number) {
  const category = CATEGORIES.find((one) => one.id === id);
  if (!category) throw new Refusal('Choose a category.');
  return category;
}

/** Returns a question with the right answer first, as in `rounds/bank`. */
function toQuestion(data: unknown, index: number): Question {
  // Anything but an object becomes an empty record, which then fails the title check with the
  // normal message.
  const wire = isRecord(data) ? data : {};
  const title = text(wire.title).trim();
  // Blank answers are dropped before counting, so a form with four fields of which two are filled
  // in passes with two answers.
  const answers = records(wire.answers).filter((answer) => text(answer.text).trim());
  // Only a real `true` counts; the text "true" or the number 1 doesn't.
  const rightAnswers = answers.filter(({ is_correct }) => is_correct === true);
  const texts = [title, ...answers.map((answer) => text(answer.text).trim())];
  if (!title || answers.length < 2 || answers.length > 4 || rightAnswers.length !== 1) {
    throw new Refusal(
      `Question ${index + 1} needs a text, two to four answers, and exactly one right answer.`,
    );
  }
  // The limit applies to the title and to each answer separately, not to their sum.
  if (texts.some(({ length }) => length > MAX_LENGTHS.comment)) {
    throw new Refusal(`Question ${index + 1} is too long.`);
  }
  // Compares objects instead of texts, so a wrong answer with the same text as the right one isn't
  // lost. Wrong answers keep their order: a, b (right), c becomes b, a, c.
  const sorted = [...rightAnswers, ...answers.filter((answer) => answer !== rightAnswers[0])];
  // The cast is needed because the compiler can't derive the length of a tuple from an array. The
  // checks above make sure that a title and two to four answers are there.
  return [title, ...sorted.map((answer) => text(answer.text).trim())] as unknown as Question;
}

/** Reads what a member has entered about their quiz. */
function aboutParams(params: Wire) {
  const difficulty = textParam(params, 'difficulty');
  if (!LEVELS.includes(difficulty)) throw new Refusal('Choose a difficulty.');
  return {
    name: requiredText(params, 'title', MAX_LENGTHS.title),
    about: textParam(params, 'description', MAX_LENGTHS.comment),
    categoryId: categoryOf(idParam(params, 'category_id')).id,
    difficulty,
  };
}

/** Returns a quiz of this member. Throws for others' quizzes, as if they didn't exist. */
function ownQuiz(world: World, userId: number, params: Wire) {
  const id = idParam(params, 'config_id');
  const quiz = world.state.rounds.made.find((one) => one.id === id && one.makerId === userId);
  if (!quiz) throw new Refusal('This quiz was not found.');
  return quiz;
}

const rpcRoutes: RpcRoutes = {
  '/quiz/create/submit': member(({ world, caller }, params) => {
    const { questions: data } = params;
    if (!Array.isArray(data) || data.length < MIN_QUESTIONS || data.length > MAX_QUESTIONS) {
      throw new Refusal('A quiz has up to 50 questions.');
    }
    // All checks run before the id is taken and the quiz is stored, so a refused quiz leaves no
    // trace. `map` also passes the index, from which the message gets the number of the question.
    const quiz = { makerId: caller.id, ...aboutParams(params), questions: data.map(toQuestion) };
    const id = newId(world);
    // `sentAt` starts the review time. `catchUp` skips quizzes without it.
    world.state.rounds.made.push({ ...quiz, id, published: false, sentAt: world.now() });
    const url = `/edit-quiz?configId=${id}`;
    notify(world, caller.id, 'quiz', 'Your quiz is being reviewed', quiz.name, {
      url,
      switchNames: [],
    });
    return { success: true, message: 'Your quiz will be reviewed by an admin.' };
  }),

  '/api/quiz/detail': member(({ world, caller }, params) => {
    const {
      name,
      about,
      categoryId,
      difficulty,
      questions,
      published: isActive,
    } = ownQuiz(world, caller.id, params);
    return {
      success: true,
      name,
      description: about,
      category_id: categoryId,
      difficulty,
      active: isActive,
      questions: questions.map(([title]) => ({ title })),
    };
  }),

  '/api/quiz/edit': member(({ world, caller }, params) => {
    // Replaces only the name, description, category and difficulty. Questions, `published` and
    // `sentAt` stay as they are, so an edit doesn't restart the review. Both arguments are
    // evaluated before anything is assigned, so a refused value changes nothing.
    Object.assign(ownQuiz(world, caller.id, params), aboutParams(params));
    return { success: true };
  }),

  '/api/quiz/delete': member(({ world, caller }, params) => {
    const quiz = ownQuiz(world, caller.id, params);
    if (quiz.published) throw new Refusal('A published quiz can’t be deleted.');
    const { made } = world.state.rounds;
    // `ownQuiz` returns the stored object itself, so `indexOf` finds it. Splicing changes the
    // shared array in place.
    made.splice(made.indexOf(quiz), 1);
    return { success: true };
  }),

  '/quiz/ai-generate/run': member((_, params) => {
    requiredText(params, 'topic', 200);
    const category = categoryOf(idParam(params, 'category_id'));
    // Keeps the number between 3 and 20 and cuts off fractions: 2 gives 3, 7.9 gives 7, 50 gives
    // 20, and a missing number gives 10.
    const count = Math.min(20, Math.max(3, Math.trunc(numberParam(params, 'num_questions') ?? 10)));
    const others = CATEGORIES.filter((one) => one !== category).flatMap((one) => one.questions);
    // Questions of the chosen category come first, and others only fill the gap. If 20 are
    // requested and the category has 12, all 12 are used with 8 from elsewhere.
    const questions = [...shuffled([...category.questions]), ...shuffled(others)].slice(0, count);
    // The bank keeps the right answer first, so the answers are marked and then shuffled;
    // otherwise their position would give it away.
    return {
      success: true,
      questions: questions.map(([title, right, ...wrong]) => ({
        title,
        answers: shuffled([
          { text: right, is_correct: true },
          ...wrong.map((answer) => ({ text: answer, is_correct: false })),
        ]),
      })),
    };
  }),
};

function catchUp(world: World): void {
  for (const quiz of world.state.rounds.made) {
    // A quiz is published as soon as its age reaches exactly `REVIEW_MS`.
    if (quiz.published || !quiz.sentAt || world.now() - quiz.sentAt < REVIEW_MS) continue;
    // Because published quizzes are skipped above, the maker is notified once, however often this
    // runs.
    quiz.published = true;
    // The new quiz is listed on this page.
    const url = `/category-detail?categoryCode=${categoryOf(quiz.categoryId).code}`;
    notify(world, quiz.makerId, 'quiz', 'Your quiz is published', quiz.name, {
      url,
      switchNames: [],
    });
  }
}

export default area({ rpcRoutes, catchUp });
