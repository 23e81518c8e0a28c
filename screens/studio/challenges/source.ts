import type { ClipTopic } from '../../../member-frame/data/clipTopics';
import type { Navigate } from '../../../utils/routes';

/** Pages of the app by the path that a topic names; the id is all that follows the last "/". */
const SOURCES: readonly { start: string; open: (go: Navigate, id: string) => void }[] = [
  { start: '/task/', open: (go, taskId) => go('task-detail', { taskId }) },
  // Its page reads the rest, and plays it. Topics lead to practice rounds, which are free.
  { start: '/quiz/', open: (go, id) => go('quiz-detail', { config: { id } }) },
  { start: '/pool/', open: (go) => go('pools') },
  { start: '/blog/', open: (go, articleId) => go('blog-detail', { articleId }) },
];

/** Opens what a clip about the topic is to show; none when no page of the app shows it. */
export function sourceOf({ source_ref }: ClipTopic): ((go: Navigate) => void) | undefined {
  const id = source_ref.split('/').pop();
  const source = SOURCES.find(({ start }) => source_ref.startsWith(start));
  return source && id ? (go) => source.open(go, id) : undefined;
}

const KINDS: Readonly<Record<string, string | undefined>> = {
  task: 'Task',
  quiz_play: 'Quiz',
  pool_preview: 'Pool',
};

/** Names what the topic leads to; none when it leads nowhere. */
export const sourceLabel = ({ source_ref, source_type }: ClipTopic): string | undefined =>
  source_ref.startsWith('/') ? (KINDS[source_type] ?? 'Article') : undefined;

/** "quiz_play" as "Quiz Play" */
export const typeLine = ({ source_type }: ClipTopic): string =>
  (source_type || 'topic').replace('_', ' ').replace(/\b\w/g, (first) => first.toUpperCase());
