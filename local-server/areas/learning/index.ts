/*
 * Answers the calls about courses, lessons and their files, and gives the kernel the seed and
 * routes of this area. Each RPC handler works on the caller's own enrolment in the shared world
 * state, and those for one course look it up first and stop with a refusal if it doesn't exist.
 * Joining and completing change the enrolment before the reply is built, so the app gets the new
 * progress at once. Lesson files go through a separate HTTP route, which checks the enrolment
 * again, because its address can be opened without asking for the course.
 */
import { notifyNewAgent } from '@/local-server/areas/exams/agents';
import { tierOf } from '@/local-server/areas/membershipTiers';
import { notify } from '@/local-server/areas/notifications';
import { area } from '@/local-server/kernel/area';
import { HttpFailure } from '@/local-server/kernel/http';
import { idParam } from '@/local-server/kernel/params';
import {
  type HttpRoutes,
  member,
  membersOnly,
  Refusal,
  type RpcRoutes,
} from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { enrol, enrolmentOf, hasFinished, rememberRefusal } from './enrolments';
import { fileFields, sendLessonFile } from './lessonFiles';
import { pdfLibrary } from './pdfLibrary';
import { seedLearning } from './seeds';
import type { Course } from './state';

/**
 * Throws instead of returning undefined, so that handlers can't enrol anybody in a course that
 * doesn't exist.
 */
function courseById(world: World, id: number): Course {
  const course = world.state.learning.courses.find((one) => one.id === id);
  if (!course) throw new Refusal('course_not_found');
  return course;
}

/**
 * Reads the enrolment anew on each call, so a handler has to change it before it calls this. Two
 * of three lessons done give a progress_pct of 67.
 */
function courseReply(world: World, userId: number, course: Course) {
  const enrolment = enrolmentOf(world, userId, course.id);
  const done = enrolment?.done ?? [];
  return {
    id: course.id,
    name: course.name,
    description: course.description,
    price_usd: 0,
    is_agent_track: course.part !== '',
    topic: course.topic,
    part: course.part,
    certification_id: course.part ? course.id : 0,
    certification_name: course.part ? course.name : '',
    minutes: course.lessons.reduce((total, lesson) => total + lesson.minutes, 0),
    enrolled: enrolment !== undefined,
    progress_pct: Math.round((done.length / course.lessons.length) * 100),
    lessons: course.lessons.map((lesson) => ({
      id: lesson.id,
      name: lesson.name,
      duration_min: lesson.minutes,
      completed: done.includes(lesson.id),
      // Only members who have joined the course get its lessons.
      body: enrolment ? lesson.body : '',
      format: 'written',
      ...(lesson.file && fileFields(lesson.id, lesson.file, enrolment !== undefined)),
    })),
  };
}

const rpcRoutes: RpcRoutes = {
  '/api/v1/community/courses': member(({ world, caller }) => ({
    success: true,
    courses: world.state.learning.courses.map((course) => ({
      ...courseReply(world, caller.id, course),
      lesson_count: course.lessons.length,
    })),
  })),

  '/api/v1/community/courses/stats': member(({ world, caller }) => {
    // For seeded member 11 the reply is 4 enrolled, 1 completed (course 2) and 4 lessons done: 1 +
    // 2 + 1 + 0.
    const ownEnrolments = world.state.learning.enrolments.filter((one) => one.userId === caller.id);
    return {
      success: true,
      enrolled: ownEnrolments.length,
      completed: ownEnrolments.filter(({ courseId }) => hasFinished(world, caller.id, courseId))
        .length,
      lessons_done: ownEnrolments.reduce((total, enrolment) => total + enrolment.done.length, 0),
    };
  }),

  '/api/v1/community/courses/get': member(({ world, caller }, params) => {
    const course = courseById(world, idParam(params, 'course_id'));
    return { success: true, course: courseReply(world, caller.id, course) };
  }),

  '/api/v1/community/courses/enroll': member(({ world, caller }, params) => {
    const course = courseById(world, idParam(params, 'course_id'));
    // Members who have joined skip the membership check, so they keep the course when their tier
    // becomes free again.
    if (!enrolmentOf(world, caller.id, course.id)) {
      if (!course.free && tierOf(world, caller.id).is_free) {
        // Has to come before the throw, which ends the call. enrolRefused later reads this entry.
        rememberRefusal(world, caller.id, course.id);
        throw new Refusal('enrollment_refused', 'You need a membership for this course.');
      }
      enrol(world, caller.id, course.id);
    }
    return { success: true, course: courseReply(world, caller.id, course) };
  }),

  '/api/v1/community/courses/complete-lesson': member(({ world, caller }, params) => {
    const course = courseById(world, idParam(params, 'course_id'));
    const lessonId = idParam(params, 'lesson_id');
    const enrolment = enrolmentOf(world, caller.id, course.id);
    if (!enrolment) throw new Refusal('not_enrolled', 'Join the course first.');
    // hasFinished only compares counts, so the id of another course's lesson in the list would
    // help to finish this one.
    if (!course.lessons.some((lesson) => lesson.id === lessonId)) {
      throw new Refusal('lesson_not_found');
    }
    // A repeated call changes nothing and notifies nobody, but still gets the normal reply.
    // Duplicates would also spoil the count in hasFinished.
    if (!enrolment.done.includes(lessonId)) {
      enrolment.done.push(lessonId);
      enrolment.doneAt = world.now();
      // Asked after the push, so it turns true with the last lesson, and the notification comes
      // once.
      if (hasFinished(world, caller.id, course.id)) {
        notify(world, caller.id, 'course', 'Course finished', course.name);
      }
      // Runs after each newly completed lesson of a course with a part, not only after its last.
      if (course.part) notifyNewAgent(world, caller.id, 'You have done every lesson.');
    }
    return { success: true, course: courseReply(world, caller.id, course) };
  }),
};

const httpRoutes: HttpRoutes = {
  ...pdfLibrary,

  'GET /api/v1/community/lessons/:id/file': membersOnly(
    async ({ world, caller, pathParams }, request, response) => {
      const { courses } = world.state.learning;
      // Lesson ids are unique across courses, so the id alone leads to the course whose enrolment
      // counts.
      const course = courses.find(({ lessons }) =>
        lessons.some(({ id }) => String(id) === pathParams.id),
      );
      const lesson = course?.lessons.find(({ id }) => String(id) === pathParams.id);
      // An unknown lesson, a lesson without a file and a course not joined get the same answer, so
      // it doesn't tell which it was.
      if (!course || !lesson?.file || !enrolmentOf(world, caller.id, course.id)) {
        throw new HttpFailure(404, 'Not found');
      }
      await sendLessonFile(lesson.file, request, response);
    },
  ),
};

export default area({ seed: () => ({ learning: seedLearning() }), rpcRoutes, httpRoutes });
