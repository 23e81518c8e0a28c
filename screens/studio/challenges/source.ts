import type { ClipTopic } from '@/member-frame/data/clipTopics';
import { lookUp } from '@/utils/lookUp';
import type { Navigate } from '@/utils/routes';

/** The app's pages for the paths in topics. The id is what follows the last "/". */
const SOURCES: readonly { prefix: string; openPage: (go: Navigate, id: string) => void }[] = [
  { prefix: '/task/', openPage: (go, taskId) => go('task-detail', { taskId }) },
  // The quiz page loads the rest of the quiz. Topics lead to practice rounds, which are free.
  { prefix: '/quiz/', openPage: (go, id) => go('quiz-detail', { config: { id } }) },
  { prefix: '/pool/', openPage: (go) => go('pools') },
  { prefix: '/blog/', openPage: (go, articleId) => go('blog-detail', { articleId }) },
];

/** Returns a function that opens the page to record. Undefined if the app has no such page. */
export function sourceOpener({ source_ref }: ClipTopic): ((go: Navigate) => void) | undefined {
  const id = source_ref.split('/').pop();
  const source = SOURCES.find(({ prefix }) => source_ref.startsWith(prefix));
  return source && id ? (go) => source.openPage(go, id) : undefined;
}

const KINDS: Readonly<Record<string, string | undefined>> = {
  task: 'Task',
  quiz_play: 'Quiz',
  pool_preview: 'Pool',
};

/** Returns what kind of page the topic leads to. Undefined if it leads to none. */
export const sourceLabel = ({ source_ref, source_type }: ClipTopic): string | undefined =>
  source_ref.startsWith('/') ? (lookUp(KINDS, source_type) ?? 'Article') : undefined;

/** Returns "Quiz Play" for "quiz_play". */
export const typeLine = ({ source_type }: ClipTopic): string =>
  (source_type || 'topic').replace('_', ' ').replace(/\b\w/g, (first) => first.toUpperCase());
