import { api } from '@/api/backend';
import {
  flag,
  listOf,
  maybeTextFrom,
  media,
  numberAsSent,
  numberFrom,
  oneOf,
  recordOf,
  textFrom,
} from '@/api/fields';
import { NoReply } from '@/utils/failure';
import { isRecord } from '@/utils/json';
import { unwrap } from './unwrap';

export type Lesson = ReturnType<typeof toLesson>;
export type Course = ReturnType<typeof toCourse>;
export type CourseStats = ReturnType<typeof toCourseStats>;

const fileSize = numberAsSent('file_size');

export const toLesson = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  durationMin: numberFrom('duration_min'),
  completed: flag('completed'),
  body: textFrom('body'),
  format: oneOf('format', 'written', 'pdf', 'audio', 'video'),
  mediaUrl: media('media_url'),
  /** Set if another site hosts the video. The app doesn't play such videos. */
  videoSource: maybeTextFrom('video_source'),
  downloadable: flag('downloadable'),
  fileName: maybeTextFrom('file_name'),
  /** Bytes. */
  fileSize: (wire) => Math.max(0, fileSize(wire) ?? 0) || undefined,
  /** SHA-1 in hexadecimal. */
  fileChecksum: maybeTextFrom('file_checksum'),
  transcript: maybeTextFrom('transcript'),
});

export const toCourse = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  description: textFrom('description'),
  priceUsd: numberFrom('price_usd'),
  isAgentTrack: flag('is_agent_track'),
  lessons: listOf('lessons', toLesson),
  progressPct: numberFrom('progress_pct'),
  enrolled: flag('enrolled'),
  topic: maybeTextFrom('topic'),
  part: maybeTextFrom('part'),
  minutes: (wire) => numberFrom('minutes')(wire) || undefined,
  /** The exam that the course prepares for, or 0. */
  certificationId: numberFrom('certification_id'),
  certificationName: maybeTextFrom('certification_name'),
});

const toCourseStats = recordOf({
  enrolled: numberFrom('enrolled'),
  completed: numberFrom('completed'),
  lessonsDone: numberFrom('lessons_done'),
});

/**
 * Reads the course in a reply. Throws if there is none, so that it doesn't look like an empty
 * course.
 */
function courseIn(reply: unknown): Course {
  const { course } = unwrap(reply);
  if (!isRecord(course)) throw new Error('request_failed');
  return toCourse(course);
}

const coursesOf = listOf('courses', toCourse);

export const courseRepository = {
  list: async () => coursesOf(unwrap(await api.communityCourses())),
  stats: async () => toCourseStats(unwrap(await api.communityCourseStats())),
  get: async (id: number) => courseIn(await api.communityCourseGet(id)),
  completeLesson: async (courseId: number, lessonId: number) =>
    courseIn(await api.communityCourseCompleteLesson(courseId, lessonId)),

  /** Enrols the member. If the reply was lost, checks whether it worked. */
  async enroll(id: number): Promise<Course> {
    try {
      return courseIn(await api.communityCourseEnroll(id));
    } catch (error) {
      if (!(error instanceof NoReply)) throw error;
      const course = courseIn(await api.communityCourseGet(id));
      if (!course.enrolled) throw error;
      return course;
    }
  },
};
