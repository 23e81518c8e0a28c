/*
 * Serves quizzes that members write and share by link, and challenges in which two friends play
 * the same quiz. Routes that take a token look it up through quizFor, so blocks are applied before
 * the quiz is read or changed. Marking and counting plays is left to './quiz' and money to
 * './stake'; the routes fix the order of those calls and shape the replies. Scores pass through
 * visiblePlays, so two viewers of one quiz can get different averages and leaderboards. The area
 * definition at the end ties the routes to an initially empty list of quizzes, the sample quizzes
 * and the ending of challenges.
 */
import { accountById } from '@/local-server/areas/accounts';
import { hasBlocked, isBlocked } from '@/local-server/areas/chat/blocks';
import { nameFor } from '@/local-server/areas/people/members';
import { requireCash } from '@/local-server/areas/pools/pot';
import { area, type Past } from '@/local-server/kernel/area';
import { requiredText, textParam, validName } from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { anyone, type Call, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { isRecord, list, type Wire } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { challengeFriend, duelFieldsFor, endChallenges } from './challenge';
import {
  addQuiz,
  averageScore,
  countedPlays,
  type FriendQuiz,
  playQuiz,
  questionsFrom,
  reasonNotToPlay,
} from './quiz';
import { SEEDS } from './seeds';
import { amountDueFrom, payStake } from './stake';

declare module '@/local-server/kernel/world' {
  interface State {
    /**
     * Holds ordinary quizzes and challenges together; only the optional duel tells them apart.
     * addQuiz appends here, and the list of a member's quizzes is reversed to put the last added
     * first.
     */
    friendQuizzes: FriendQuiz[];
  }
}

/**
 * Limits only the rows of the leaderboard. The play count and the average still cover plays beyond
 * it.
 */
const BOARD_SIZE = 100;

/**
 * Returns whether a block hides a quiz. It doesn't hide a challenge that the member has paid for,
 * so nobody can escape a bad round by blocking the friend.
 */
const isHidden = (world: World, { makerId, duel }: FriendQuiz, userId = 0): boolean =>
  duel?.stake && duel.friendId === userId
    ? hasBlocked(world, userId, makerId) && !duel.paidBy.includes(userId)
    : isBlocked(world, makerId, userId);

/**
 * Returns the quiz for anyone who has its link, unless the caller or its maker has blocked the
 * other.
 */
function quizFor({ world, caller }: Call, token: string): FriendQuiz {
  const quiz = world.state.friendQuizzes.find((one) => one.token === token);
  // A hidden quiz gets the same refusal as an unknown token, so the reply doesn't reveal that
  // there is a block.
  if (!quiz || isHidden(world, quiz, caller?.id)) {
    throw new Refusal('This quiz was not found.');
  }
  return quiz;
}

/**
 * The maker's name is looked up for the particular viewer, with 0 standing for a visitor without
 * an account.
 */
const headerFields = ({ world, caller }: Call, { title, makerId, isClosed }: FriendQuiz): Wire => ({
  title,
  creator_name: nameFor(world, makerId, caller?.id ?? 0, ''),
  state: isClosed ? 'closed' : 'published',
});

/**
 * Returns the plays that a viewer may see. In a challenge for money, the other player's score is
 * secret until both have played.
 */
function visiblePlays(quiz: FriendQuiz, viewerId: number | undefined) {
  const { duel } = quiz;
  // A missing isOver counts as not over. Free challenges have a stake of 0 and are never secret.
  const isSecret = duel !== undefined && duel.stake > 0 && !duel.isOver;
  // If only the friend has played a challenge for $1.00, the friend sees that score, while the
  // maker gets an empty list and an average of 0.
  return countedPlays(quiz).filter(({ userId }) => !isSecret || userId === viewerId);
}

function boardOf({ world, caller }: Call, quiz: FriendQuiz): Wire[] {
  // Sorting in place is harmless here, because the filters return a new array. The order of
  // quiz.plays must stay as it is, since countedPlays takes the first play of each member from it.
  // Ranks are given after blocked players are left out, so they can differ between viewers. Equal
  // scores don't share a rank: the earlier play comes first.
  return visiblePlays(quiz, caller?.id)
    .filter(({ userId }) => !userId || !isBlocked(world, userId, caller?.id ?? 0))
    .sort((one, other) => other.score - one.score || one.at - other.at)
    .slice(0, BOARD_SIZE)
    .map(({ name, score }, index) => ({
      rank: index + 1,
      name,
      score,
      total: quiz.questions.length,
    }));
}

const rpcRoutes: RpcRoutes = {
  '/api/friend-quiz/save': member(({ world, caller }, params) => {
    const title = textParam(params, 'title', MAX_LENGTHS.quizTitle);
    const [firstQuestion] = list(params.questions);
    // The first entry decides the kind of quiz: a 'topic' key, even with an empty value, makes it
    // a challenge, and later entries are then ignored. Anything else, including an empty list,
    // goes to questionsFrom, which refuses what doesn't make a quiz.
    const quiz =
      isRecord(firstQuestion) && 'topic' in firstQuestion
        ? challengeFriend(world, caller, title, firstQuestion)
        : addQuiz(world, { makerId: caller.id, title, questions: questionsFrom(params.questions) });
    return { success: true, share_token: quiz.token };
  }),

  // This includes open challenges from friends.
  '/api/friend-quiz/mine': member(({ world, caller }) =>
    world.state.friendQuizzes
      .filter(
        (quiz) =>
          quiz.makerId === caller.id ||
          (quiz.duel?.friendId === caller.id &&
            !quiz.duel.isOver &&
            !isHidden(world, quiz, caller.id)),
      )
      .reverse()
      .map((quiz) => ({
        id: quiz.id,
        token: quiz.token,
        share_token: quiz.token,
        title: quiz.title,
        state: quiz.isClosed ? 'closed' : 'published',
        play_count: countedPlays(quiz).length,
        avg_score: averageScore(visiblePlays(quiz, caller.id)),
        question_count: quiz.questions.length,
        ...extraFields({ is_mine: quiz.makerId === caller.id }),
        ...duelFieldsFor(world, quiz, caller.id),
      })),
  ),

  '/api/friend-quiz/data': anyone((call, params) => {
    const quiz = quizFor(call, textParam(params, 'token'));
    // Leaves out the index of the right answer, which would otherwise reach the player before they
    // answer.
    const questions = quiz.questions.map(({ question, options }) => ({ question, options }));
    // A closed quiz still gives its title and state, but no questions. The stake is sent in
    // dollars, so 50 cents becomes 0.5, and it is 0 for everyone but a friend who hasn't paid yet.
    return {
      ...headerFields(call, quiz),
      questions: quiz.isClosed ? [] : questions,
      ...extraFields({
        stake: amountDueFrom(quiz, call.caller?.id) / 100,
        hindrance: reasonNotToPlay(quiz, call.caller?.id),
      }),
    };
  }),

  '/friend-quiz/:token/submit': anyone((call, params) => {
    const quiz = quizFor(call, call.pathParams.token ?? '');
    const name = validName(requiredText(params, 'player_name', MAX_LENGTHS.nickname));
    const player = { userId: call.caller?.id, name };
    // Must be read before payStake, which adds the player to paidBy and so brings this amount down
    // to 0. For the same reason, sending the answers again after paying costs nothing more.
    const amountDue = amountDueFrom(quiz, player.userId);
    // Comes before playQuiz, so a refusal here leaves neither a stored play nor a score in the
    // reply.
    requireCash(call.world, 'Challenge', player.userId ?? 0, amountDue);
    const newPlay = playQuiz(call.world, quiz, player, params.answers);
    // Paid only after playQuiz has accepted the answers. It throws for outsiders, incomplete
    // answers and closed quizzes, and then no money is taken.
    if (amountDue && player.userId) payStake(call.world, quiz, player.userId);
    // This compares objects, not values. It works because playQuiz returns the very object that is
    // in quiz.plays, also for a repeated call. A member's second play gets a score but doesn't
    // count.
    const isCounted = countedPlays(quiz).includes(newPlay);
    const total = quiz.questions.length;
    return { success: true, score: newPlay.score, total, ...extraFields({ counts: isCounted }) };
  }),

  '/api/friend-quiz/results': anyone((call, params) => {
    const quiz = quizFor(call, textParam(params, 'token'));
    // The count includes a play whose score is still secret, so a player can see that the other
    // one has finished without learning the result.
    return {
      ...headerFields(call, quiz),
      play_count: countedPlays(quiz).length,
      avg_score: averageScore(visiblePlays(quiz, call.caller?.id)),
      total_questions: quiz.questions.length,
      leaderboard: boardOf(call, quiz),
    };
  }),

  // Everyone with the link has the token, but only the maker may close the quiz.
  '/api/friend-quiz/close': member((call, params) => {
    const quiz = quizFor(call, textParam(params, 'token'));
    if (quiz.makerId !== call.caller.id) throw new Refusal('This quiz was not found.');
    // Once someone has played for money, closing would keep the other player from answering,
    // because playQuiz refuses new plays of a closed quiz. Before the first play, the maker may
    // still close it.
    if (quiz.duel?.stake && !quiz.duel.isOver && quiz.plays.length) {
      throw new Refusal(
        'You can’t close this quiz, because money is staked on it. It ends when you have both played, or after 48 hours.',
      );
    }
    quiz.isClosed = true;
    return { success: true };
  }),
};

/**
 * Takes daysAgo and plays out of the seed, because addQuiz spreads the rest over its defaults. The
 * fixed id and token are meant to replace the generated ones, but raw plays would replace the
 * empty list with pairs that aren't Play objects.
 */
const pastQuiz = ({ daysAgo, plays, ...quiz }: (typeof SEEDS)[number]): Past => [
  daysAgo,
  (world: World) => {
    const newQuiz = addQuiz(world, quiz);
    // Sends the answers through playQuiz, so the scores are worked out by the same rules as for
    // real players.
    for (const [userId, answers] of plays) {
      playQuiz(world, newQuiz, { userId, name: accountById(world, userId)?.name ?? '' }, answers);
    }
  },
];

export default area({
  seed: () => ({ friendQuizzes: [] }),
  past: SEEDS.map(pastQuiz),
  rpcRoutes,
  catchUp: endChallenges,
});
