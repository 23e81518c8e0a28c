import { judgedRounds } from '@/local-server/areas/rounds/attempts';
import { configById } from '@/local-server/areas/rounds/configs';
import type { World } from '@/local-server/kernel/world';
import { spotsLeft } from './funds';
import { givePlace } from './life';
import type { Place, Task } from './state';

/** Members who have qualified and are waiting for a place on a task. */

/** How often a place becomes free. */
const QUEUE_MS = 30_000;

/** The quizzes that move a waiting member up. No quiz is about a certain kind of task. */
export const QUEUE_QUIZ = 'general';

export const queueOf = (world: World, taskId: number): Place[] =>
  world.state.tasks.places.filter((place) => place.taskId === taskId && place.state === 'queued');

export function moveQueue(world: World, task: Task): void {
  for (const place of queueOf(world, task.id)) moveUp(world, place);
  for (const place of queueOf(world, task.id)) {
    if (task.queueMovedAt === undefined || task.queueMovedAt + QUEUE_MS > world.now()) return;
    if (spotsLeft(world, task) === 0) return;
    task.queueMovedAt += QUEUE_MS;
    givePlace(world, place);
  }
  delete task.queueMovedAt;
}

/** Moves a waiting member up by one for each round that they have finished. */
function moveUp(world: World, place: Place): void {
  const rounds = judgedRounds(world, place.userId).filter(
    ({ configId, result }) =>
      result.at > (place.climbedAt ?? place.at) &&
      configById(world, configId)?.category.code === QUEUE_QUIZ,
  );
  const { places } = world.state.tasks;
  for (const { result } of rounds) {
    place.climbedAt = result.at;
    const queue = queueOf(world, place.taskId);
    const placeAhead = queue[queue.indexOf(place) - 1];
    if (!placeAhead) continue;
    const [upper, lower] = [places.indexOf(placeAhead), places.indexOf(place)];
    places[upper] = place;
    places[lower] = placeAhead;
  }
}
