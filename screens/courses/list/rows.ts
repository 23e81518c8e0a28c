import type { Course } from '@/member-frame/data/courses';

export interface Pathway {
  title: string;
  /** The courses of the pathway. There is always at least one. */
  parts: Course[];
}

type Row = { key: string } & (
  | { kind: 'pathways' | 'pathways end' | 'skills end' }
  | { kind: 'pathway'; pathway: Pathway }
  | { kind: 'skills'; topics: string[] }
  | { kind: 'skill'; course: Course }
  | { kind: 'no skills'; query: string }
);

interface Filter {
  search: string;
  /** Empty if all topics are shown. */
  topic: string;
}

/**
 * Returns the rows of the list that match the search and the topic. Empty if there are no courses.
 */
export function rowsOf(courses: readonly Course[], { search, topic }: Filter): Row[] {
  if (courses.length === 0) return [];
  const query = search.trim();
  const results = courses.filter((course) => isMatch(course, query.toLowerCase()));
  const pathways = pathwaysOf(results.filter(({ isAgentTrack }) => isAgentTrack));
  const skills = results.filter(
    (course) => !course.isAgentTrack && (topic === '' || course.topic === topic),
  );
  return [
    ...(pathways.length > 0
      ? [
          plainRow('pathways'),
          ...pathways.map(
            (pathway): Row => ({ kind: 'pathway', key: `pathway ${pathway.title}`, pathway }),
          ),
          plainRow('pathways end'),
        ]
      : []),
    { kind: 'skills', key: 'skills', topics: topicsOf(courses) },
    ...skills.map((course): Row => ({ kind: 'skill', key: `course ${course.id}`, course })),
    ...(skills.length === 0 ? [{ kind: 'no skills', key: 'none', query } as const] : []),
    plainRow('skills end'),
  ];
}

const plainRow = (kind: 'pathways' | 'pathways end' | 'skills end'): Row => ({ kind, key: kind });

const isMatch = ({ name, topic = '', part = '' }: Course, query: string): boolean =>
  [name, topic, part].some((text) => text.toLowerCase().includes(query));

function pathwaysOf(courses: readonly Course[]): Pathway[] {
  const byTitle = new Map<string, Course[]>();
  for (const course of courses) {
    const title = course.topic ?? course.name;
    byTitle.set(title, [...(byTitle.get(title) ?? []), course]);
  }
  return Array.from(byTitle, ([title, parts]) => ({ title, parts }));
}

/** Returns all topics, also those that don't match the search. */
function topicsOf(courses: readonly Course[]): string[] {
  const topics = courses.flatMap(({ isAgentTrack, topic }) =>
    !isAgentTrack && topic ? [topic] : [],
  );
  return [...new Set(topics)];
}
