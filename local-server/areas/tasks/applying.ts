/*
 * Answers the calls a member makes on the way to a place on a task: applying, handing in the entry
 * quiz, asking for the position in the queue, and checking or unlocking microtasks. An application
 * either settles at once or returns an attempt with its questions, and the attempt's id has to
 * come back with the answers. The decisions are made in the imported functions; the code here
 * turns their results into replies, with queueReply shared by the quiz and queue routes.
 */
import { balanceOf } from '@/local-server/areas/diamonds';
import { answersParam, shownPaper } from '@/local-server/areas/quizzes/paper';
import { idParam } from '@/local-server/kernel/params';
import { member, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { taskMember } from './calls';
import { taskById } from './funds';
import { badgesOf, hasMicrotasks, tierOfMember, unlockMicrotasks } from './gates';
import { applyForTask, judgeAttempt, placeOf, shownTask } from './life';
import { questionsFor } from './questions';
import { queueOf } from './queue';
import { bucketOf } from './reply';
import type { Task } from './state';

export const applyingRoutes: RpcRoutes = {
  '/api/tasks/apply': taskMember((call, params) => {
    const { world, caller } = call;
    const task = shownTask(call, idParam(params, 'task_id'));
    const { place, attempt } = applyForTask(world, caller, task);
    // No attempt means that there is no quiz to take. That includes members who applied before, so
    // the message depends on the state of their place.
    if (!attempt) {
      const isWaiting = place.state === 'queued' || place.state === 'applied';
      const message = isWaiting ? 'You have already applied.' : 'You can start right away.';
      return { success: true, auto_qualified: true, message };
    }
    // The ids and the shown questions both come from the orders of the attempt, so they describe
    // the same paper.
    return {
      success: true,
      attempt_id: attempt.id,
      quiz_q_ids: attempt.orders.map(({ questionId }) => questionId).join(','),
      quiz: { questions: shownPaper(attempt.orders, questionsFor(task.category)) },
    };
  }),

  '/api/tasks/quiz-complete': taskMember(({ world, caller }, params) => {
    const task = taskById(world, idParam(params, 'task_id'));
    const result = judgeAttempt(world, caller, idParam(params, 'attempt_id'), answersParam(params));
    // Read after judgeAttempt, so the reply shows the queue as the result has left it.
    const { queued, queue_position } = queueReply(world, caller.id, task);
    return { success: true, ...result, queued, queue_position };
  }),

  '/api/tasks/queue-status': taskMember(({ world, caller }, params) =>
    queueReply(world, caller.id, taskById(world, idParam(params, 'task_id'))),
  ),

  '/api/tasks/gate-status': member(({ world, caller }) => {
    const isUnlocked = hasMicrotasks(world, caller.id);
    // The first two flags carry the same value under two names.
    return {
      success: true,
      unlocked: isUnlocked,
      microtask_unlocked: isUnlocked,
      current_tier: tierOfMember(world, caller.id),
      diamond_balance: balanceOf(world, caller.id).earned,
      has_badge: badgesOf(world, caller.id).length > 0,
      reliability_score: reliabilityOf(world, caller.id),
    };
  }),

  '/api/tasks/unlock': member(({ world, caller }) => {
    unlockMicrotasks(world, caller.id);
    return { success: true };
  }),
};

function queueReply(world: World, userId: number, task: Task) {
  const queue = queueOf(world, task.id);
  // Gives -1 for somebody who isn't queued, which makes the position 0. For the third of five, the
  // index is 2, the position 3 and the total 5.
  const index = queue.findIndex((place) => place.userId === userId);
  // Looked up apart from the queue, because enrolled and state also describe members who aren't
  // waiting in it.
  const place = placeOf(world, userId, task.id);
  return {
    queued: index >= 0,
    queue_position: index + 1,
    queue_total: index >= 0 ? queue.length : 0,
    enrolled: place !== undefined && place.state !== 'qualifying',
    state: place?.state === 'active' || place?.state === 'in_progress' ? 'active' : '',
  };
}

/** Returns the share of the member's reviewed work that was good, in per cent. */
function reliabilityOf(world: World, userId: number): number {
  const ownActivities = world.state.tasks.activities.filter(
    (activity) => activity.userId === userId,
  );
  // Work that is in neither of the two groups is left out, so it doesn't lower the score while it
  // waits.
  const goodCount = ownActivities.filter((activity) => bucketOf(activity) === 'earned').length;
  const decidedCount =
    goodCount + ownActivities.filter((activity) => bucketOf(activity) === 'rejected').length;
  // Three good and one rejected give 75, two and one give 67. Without any decided work the score
  // is 94, which also avoids a division by zero.
  return decidedCount ? Math.round((goodCount / decidedCount) * 100) : 94;
}
