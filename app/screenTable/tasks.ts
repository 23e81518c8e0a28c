/*
 * Maps the task route keys to their screens, with constants for modules that serve two keys.
 */
import type { TasksParams } from '@/utils/routes/tasks';
import { type Screens, screen } from './row';

/**
 * Both spellings of the marketplace key use this loader, and both rows must set isWide to look
 * alike.
 */
const marketplace = () => import('@/screens/tasks/Marketplace');

const myTasks = () => import('@/screens/tasks/MyTasks');

export const tasksScreens: Screens<TasksParams> = {
  'community-find-work': screen(() => import('@/screens/tasks/FindWork')),
  'tasks-marketplace': screen(marketplace, { isWide: true }),
  'task-marketplace': screen(marketplace, { isWide: true }),
  'task-detail': screen(() => import('@/screens/tasks/TaskDetail'), { isWide: true }),
  'my-bids': screen(myTasks),
  'my-tasks': screen(myTasks),
  'submit-work': screen(() => import('@/screens/tasks/SubmitWork')),
  'task-room': screen(() => import('@/screens/tasks/TaskRoom')),
};
