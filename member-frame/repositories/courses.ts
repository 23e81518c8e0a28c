/*
 * Fetches courses and their statistics, and converts the replies into records. Opening a course,
 * enrolling and completing a lesson all convert the reply's `course`, so after a change the caller
 * gets the course as the server then reports it.
 */
import { api } from '../../api/backend';
import { listOf } from '../records/fields';
import { toCourse, toCourseStats } from '../records/learning';
import { unwrap } from './unwrap';

const coursesOf = listOf('courses', toCourse);

export const courseRepository = {
  list: async () => coursesOf(unwrap(await api.communityCourses())),
  stats: async () => toCourseStats(unwrap(await api.communityCourseStats())),
  get: async (id: number) => toCourse(unwrap(await api.communityCourseGet(id)).course),
  enroll: async (id: number) => toCourse(unwrap(await api.communityCourseEnroll(id)).course),
  async completeLesson(courseId: number, lessonId: number) {
    return toCourse(unwrap(await api.communityCourseCompleteLesson(courseId, lessonId)).course);
  },
};
