import { area } from '@/local-server/kernel/area';
import { DAY } from '@/local-server/kernel/days';
import type { World } from '@/local-server/kernel/world';
import { applyingRoutes } from './applying';
import { approveUnreviewed } from './decisions';
import { employingRoutes } from './employing';
import { findingRoutes } from './finding';
import { approvedAt, canPay, refundUnspent, spotsLeft, taskById } from './funds';
import { taskHistory } from './history';
import { clearPlaces, givePlace } from './life';
import { postingRoutes } from './posting';
import { proofPages } from './proofs';
import { moveQueue } from './queue';
import { reviewingRoutes } from './reviewing';
import { endTask, seedTasks } from './seeds';
import { workingRoutes } from './working';

/** How long clients take who choose their workers themselves. */
const CHOICE_MS = 2 * DAY;

/** Does everything that has come due since the last call, because there are no timers. */
function updateTasks(world: World): void {
  clearPlaces(world);
  const { list, places, activities } = world.state.tasks;
  for (const activity of activities) {
    if (activity.state !== 'submitted' || approvedAt(world, activity) > world.now()) continue;
    if (canPay(world, taskById(world, activity.taskId))) approveUnreviewed(world, activity);
  }
  for (const place of places) {
    if (place.state !== 'applied' || place.at + CHOICE_MS > world.now()) continue;
    if (spotsLeft(world, taskById(world, place.taskId)) > 0) givePlace(world, place);
  }
  for (const task of list) {
    if (task.queueMovedAt !== undefined) moveQueue(world, task);
    if (!task.closed && task.closesAt <= world.now()) endTask(world, task);
    else refundUnspent(world, task);
  }
}

export default area({
  seed: seedTasks,
  past: taskHistory,
  rpcRoutes: {
    ...findingRoutes,
    ...applyingRoutes,
    ...workingRoutes,
    ...reviewingRoutes,
    ...postingRoutes,
    ...employingRoutes,
  },
  httpRoutes: proofPages,
  // This runs before every call, because the wallet and the inbox depend on it too.
  catchUp: updateTasks,
});
