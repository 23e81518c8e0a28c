/*
 * Builds the past of the tasks area as pairs of an age in days and a function that changes the
 * world. The oldest entry posts the seed tasks, and the others look these up or refer to them by
 * id. Finished work is either approved through approveWork or written out as already paid, and the
 * last entry leaves work at different stages: active, submitted, applied and queued. Ids are fixed
 * numbers and must not overlap within their kind.
 */
import { moveMoney } from '@/local-server/areas/money';
import type { Past } from '@/local-server/kernel/area';
import { DAY, HOUR } from '@/local-server/kernel/days';
import { approveWork } from './decisions';
import { costOf, earningsOf, escrowOf, taskById } from './funds';
import { postSeeds, type Row, SAVANNA, taskOf } from './seeds';
import type { Activity, Place } from './state';

const [SHELVES, PRICES, CAPTIONS, FARMERS, FRUIT] = [3001, 3002, 3003, 3004, 3045];

/** From the time before budgets were held, so there is no money for its work. */
const UNFUNDED: Row = [
  'Photograph price tags in a market',
  'Ten tags that are easy to read, from any market in Nairobi.',
  'Fruit and vegetables only.',
  'Photography',
  8,
  2,
  'Phone',
  { id: 3090, employerId: SAVANNA, closed: true },
];

/**
 * Only places where work has begun get activeAt. Other code reads a missing activeAt as still
 * waiting, for example when a block ends the wait, so applied and queued places must not have it.
 */
function seedPlace(id: number, taskId: number, userId: number, state: Place['state'], at: number) {
  const start = state === 'applied' || state === 'queued' ? {} : { activeAt: at };
  return { id, taskId, userId, state, at, ...start };
}

/**
 * Takes its task and member from the place, so the two records can't disagree. The state is
 * "submitted" unless the caller overrides it.
 */
const seedActivity = (
  id: number,
  { id: placeId, taskId, userId }: Place,
  at: number,
  text = 'Done. Tell me if anything is missing.',
): Activity => ({
  id,
  placeId,
  taskId,
  userId,
  state: 'submitted',
  submittedAt: at,
  url: `https://drive.example.com/work-${id}`,
  text,
  file: '',
  revisions: 0,
  note: '',
  feedback: '',
});

/** What neighbours have been paid for, with the ratings of their clients. */
const WORK: [daysAgo: number, taskId: number, by: number, rating: number, feedback: string][] = [
  [7, 3015, 109, 5, 'You know every stage in town. We have fixed two of your finds already.'],
  [6.4, 3015, 108, 4, 'Clear notes, thank you.'],
  [6, 3037, 106, 5, 'What a voice! Erokamano.'],
  [5.6, 3037, 113, 4, 'Good. The last file is a little quiet.'],
  [4.8, 3039, 112, 5, 'You found what nobody here could repeat.'],
  [4.2, 3039, 110, 4, ''],
  [3.7, 3012, 111, 5, 'All fifty addresses work.'],
  [3.1, 3012, 114, 5, 'A neat list. We will ask you again.'],
  [2.6, 3015, 112, 5, 'Thank you for the screenshots.'],
  [2.3, 3010, 114, 5, 'Not a shilling off. Asante!'],
];

/**
 * The index keeps ids apart: the ten rows use 3820 to 3829 for places and 3960 to 3969 for
 * activities. Both records are stored before approveWork is called on the activity.
 */
const paidWork = WORK.map(
  ([daysAgo, taskId, userId, rating, feedback], index): Past => [
    daysAgo,
    (world) => {
      const { places, activities } = world.state.tasks;
      const now = world.now();
      const newPlace = seedPlace(3_820 + index, taskId, userId, 'submitted', now - DAY);
      const activity = seedActivity(3_960 + index, newPlace, now - 5 * HOUR);
      places.push(newPlace);
      activities.push(activity);
      approveWork(world, activity, rating, feedback);
    },
  ],
);

export const taskHistory: Past[] = [
  [9, postSeeds],
  ...paidWork,
  [
    5,
    (world) => {
      const { places, activities } = world.state.tasks;
      const at = world.now();
      const task = taskById(world, SHELVES);
      // The paid state is written directly here, without approveWork, so the place, the activity
      // and the money must be kept in step by hand. The activity needs paidAt too, since paid work
      // is counted by that field.
      const paidPlace: Place = { ...seedPlace(3901, SHELVES, 11, 'paid', at - DAY), paidAt: at };
      const payment = { state: 'paid', reviewedAt: at, paidAt: at, rating: 5 } as const;
      places.push(paidPlace);
      activities.push({
        ...seedActivity(3951, paidPlace, at - 3 * HOUR),
        ...payment,
        feedback: 'Sharp photos, thank you!',
      });
      // Pay and fee together take exactly costOf for one piece out of the escrow. At 400 cents
      // that is 460, so the fee is the remaining 60, and no rounding difference can arise.
      moveMoney(world, escrowOf(task), earningsOf(11), task.cents, `Task: ${task.name}`);
      moveMoney(
        world,
        escrowOf(task),
        'fees usd',
        costOf(task, 1) - task.cents,
        `Fee: ${task.name}`,
      );
    },
  ],
  [
    1,
    (world) => {
      const { list, places, activities } = world.state.tasks;
      const at = world.now();
      const unpaidPlace = seedPlace(3905, 3090, 104, 'submitted', at - DAY);
      // Goes to the front because the list runs from oldest to latest. It is added without
      // postTask, so nothing is moved into its escrow, and canPay then keeps updateTasks from
      // approving its work automatically.
      list.unshift(taskOf(at - 30 * DAY, UNFUNDED, 0));
      const submittedPlace = seedPlace(3903, CAPTIONS, 11, 'submitted', at - DAY);
      // The last three are members 103 to 105, who get the place ids 3803 to 3805 and wait in that
      // order with the same time.
      places.push(
        seedPlace(3902, PRICES, 11, 'active', at),
        submittedPlace,
        unpaidPlace,
        seedPlace(3904, FARMERS, 11, 'applied', at),
        ...[103, 104, 105].map((id) => seedPlace(3800 + id - 100, FRUIT, id, 'queued', at)),
      );
      // Only the two submitted places get an activity. The active, applied and queued ones have
      // nothing to show yet.
      activities.push(
        seedActivity(
          3953,
          submittedPlace,
          at,
          'Five captions, and a spare one in case you don’t like the third.',
        ),
        seedActivity(3955, unpaidPlace, at - 5 * HOUR, 'Ten tags from Gikomba, all of them fruit.'),
      );
    },
  ],
];
