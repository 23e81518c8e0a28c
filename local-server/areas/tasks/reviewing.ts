/*
 * Answers the calls with which members look up submitted work and employers decide on it. A route
 * reads its params, picks activities out of the shared list in world.state.tasks or through the
 * helpers of './decisions', and turns them into replies. The three deciding routes fetch the work
 * with activityToReview before they change it, so a refusal thrown there leaves approveWork,
 * rejectWork and sendWorkBack uncalled.
 */
import { idParam, numberParam, textParam } from '@/local-server/kernel/params';
import { Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import { taskMember } from './calls';
import {
  activityFor,
  activityToReview,
  approveWork,
  mayReview,
  rejectWork,
  sendWorkBack,
} from './decisions';
import { canPay, taskById } from './funds';
import { activityReply, bucketOf, earningsReply } from './reply';
import type { Activity } from './state';

export const reviewingRoutes: RpcRoutes = {
  '/api/tasks/activities': taskMember(({ world, caller }, params) => {
    const status = textParam(params, 'state', 40);
    const taskId = idParam(params, 'task_id');
    // A missing limit becomes 500, while 0 stays 0 and gives an empty list. A negative one is
    // raised to 0 before slice, which would otherwise count from the end.
    const max = numberParam(params, 'limit') ?? 500;
    const ownActivities = world.state.tasks.activities.filter(({ userId }) => userId === caller.id);
    const isListed = (activity: Activity) => {
      if (taskId && activity.taskId !== taskId) return false;
      // No activity has a state called 'under_review'; here it is another word for 'submitted'.
      if (status === 'under_review') return activity.state === 'submitted';
      return !status || status === activity.state || status === bucketOf(activity);
    };
    // Counted over all the caller's work, before isListed and the limit apply, so these two
    // numbers do not depend on the filter.
    const completed = ownActivities.filter((activity) => bucketOf(activity) === 'earned').length;
    const pending = ownActivities.filter((activity) => bucketOf(activity) === 'pending').length;
    const submittedCount = ownActivities.filter(({ state }) => state === 'submitted').length;
    return {
      success: true,
      activities: ownActivities
        .filter(isListed)
        .sort((a, b) => b.submittedAt - a.submittedAt)
        .slice(0, Math.max(0, max))
        .map((activity) => activityReply(world, caller.id, activity)),
      stats: { completed, earned: earningsReply(world, caller.id).total, pending },
      total_paid: completed,
      total_pending: status === 'under_review' ? submittedCount : pending,
    };
  }),

  '/api/tasks/activity/get': taskMember(({ world, caller }, params) => {
    const activity = activityFor(world, caller, idParam(params, 'activity_id'));
    return { success: true, activity: activityReply(world, caller.id, activity) };
  }),

  '/api/tasks/activity/queue': taskMember(({ world, caller }, params) => {
    const state = textParam(params, 'state', 40) || 'submitted';
    const activities = world.state.tasks.activities.filter(
      (activity) => activity.state === state && mayReview(world, caller.id, activity),
    );
    // The unfunded count is one of pieces of work, so two pieces for the same task without a
    // budget count twice.
    return {
      success: true,
      activities: activities.map((activity) => activityReply(world, caller.id, activity)),
      unfunded_count: activities.filter(({ taskId }) => !canPay(world, taskById(world, taskId)))
        .length,
    };
  }),

  '/api/tasks/activity/approve': taskMember(({ world, caller }, params) => {
    const activity = activityToReview(world, caller, idParam(params, 'activity_id'));
    const rating = numberParam(params, 'rating');
    // The rating may be left out, but 0, 6 or 4.5 is refused here, before approveWork runs.
    if (rating !== undefined && ![1, 2, 3, 4, 5].includes(rating)) {
      throw new Refusal('Give one to five stars.');
    }
    approveWork(world, activity, rating, textParam(params, 'feedback', 1_000));
    // Tasks hold cents and the reply gives dollars: 1240 becomes 12.4.
    return { success: true, amount_paid: taskById(world, activity.taskId).cents / 100 };
  }),

  '/api/tasks/activity/reject': taskMember(({ world, caller }, params) => {
    const activity = activityToReview(world, caller, idParam(params, 'activity_id'));
    rejectWork(world, activity, textParam(params, 'review_note') || textParam(params, 'reason'));
    return { success: true };
  }),

  '/api/tasks/activity/revision': taskMember(({ world, caller }, params) => {
    const activity = activityToReview(world, caller, idParam(params, 'activity_id'));
    sendWorkBack(world, activity, textParam(params, 'review_note'));
    return { success: true };
  }),
};
