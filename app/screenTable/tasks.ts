import type { TasksParams } from '../../utils/routes/tasks';
import {
  type Screens,
  screen,
  standard,
  withForward,
  withParams,
  withParamsAndBalance,
} from './row';

const marketplace = () => import('../../screens/tasks/Marketplace');

const myTasks = () => import('../../screens/tasks/MyTasks');

export const tasksScreens: Screens<TasksParams> = {
  'community-find-work': screen(() => import('../../screens/tasks/FindWork'), standard),
  'tasks-marketplace': screen(marketplace, withParams),
  'task-marketplace': screen(marketplace, withParams),
  'task-detail': screen(() => import('../../screens/tasks/TaskDetail'), withParamsAndBalance),
  'my-bids': screen(myTasks, standard),
  'my-tasks': screen(myTasks, standard),
  'submit-work': screen(() => import('../../screens/tasks/SubmitWork'), withForward),
  'task-room': screen(() => import('../../screens/tasks/TaskRoom'), withParams),
};
