/*
 * Serves a fixed table of apps whose stages are the courses that have a part. Certificates decide
 * how far a member has come through the stages, and the same result gives the app badges on a
 * profile. Lesson progress is separate: it is kept in the member's enrolment, which one route
 * reads and another changes. Nothing here has state of its own.
 */
import { area } from '@/local-server/kernel/area';
import { extraFields } from '@/local-server/kernel/plain';
import { type MemberCall, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { earnedBadgesOf } from './badges';
import { certificateOf, sittingsOf } from './exams/sittings';
import { enrolmentOf } from './learning/enrolments';
import type { Course } from './learning/state';

/** The older view of the agent pathway: the same courses and exams, as stages of a business app. */

const APPS = [
  ['CW', 'Car Wash', 'car-wash', 'Queue, prices and regulars of a car wash.', '$15/mo', true],
  ['PS', 'Point of Sale', 'point-of-sale', 'Sales and stock of a small shop.', '$20/mo', false],
  ['SM', 'Salon Manager', 'salon-manager', 'Bookings and staff of a salon.', '$25/mo', false],
  ['IN', 'Inventory', 'inventory', 'What is in stock, and what is running out.', '$15/mo', false],
] as const;

/**
 * The order of this list is the order of the stages, so it decides which course must be passed
 * before the next one opens.
 */
const stageCourses = (world: World): Course[] =>
  world.state.learning.courses.filter(({ part }) => part !== '');

function cardOf([tag, name, slug, desc, price, isLive]: (typeof APPS)[number]) {
  return { tag, name, slug, desc, price, live: isLive };
}

/** The last stage is about the app itself, so it is missing until the app is open. */
const NOT_OPEN = { status: 'locked', certId: 0, courseId: 0 };

/**
 * An app that isn't live loses its last stage and gets the placeholder instead, so the number of
 * stages stays the same: 4, 5, 6 becomes 4, 5, 0.
 */
function stagesOfApp(world: World, userId: number, [, , , , , isLive]: (typeof APPS)[number]) {
  const stages = stageStates(world, userId);
  return isLive ? stages : [...stages.slice(0, -1), NOT_OPEN];
}

const minutesText = (count: number) => `${count} min`;

function stageStates(world: World, userId: number) {
  // Stays true until the first stage without a certificate, which makes that stage the current
  // one. With just the first of three passed, the result is passed, current, locked. A later stage
  // passed out of order still shows as passed, because that is checked first.
  let isOpen = true;
  return stageCourses(world).map(({ id }) => {
    const isPassed = certificateOf(sittingsOf(world, userId, id)) !== undefined;
    const status = isPassed ? 'passed' : isOpen ? 'current' : 'locked';
    isOpen = isOpen && isPassed;
    return { status, certId: id, courseId: id };
  });
}

/**
 * Returns the badges on a member's profile: skill badges, and one for each app whose stages the
 * member passed.
 */
export function profileBadges(world: World, userId: number) {
  // The apps share their stages, so one check serves them all. It would also be true of an empty
  // list, so the badge relies on there being at least one stage.
  const hasPassed = stageStates(world, userId).every(({ status }) => status === 'passed');
  const passedApps = APPS.filter(([, , , , , isLive]) => isLive && hasPassed);
  // The number follows the position among the live apps, so Car Wash gets 50. Opening an app that
  // stands earlier in the table would shift the ids after it.
  return [
    ...earnedBadgesOf(world, userId),
    ...passedApps.map(([, name], index) => ({
      id: 50 + index,
      name,
      category: 'Business apps',
      level: 'certified',
      assessment_name: `${name} certification`,
    })),
  ];
}

function courseOf({ world, pathParams }: MemberCall): Course {
  // Compares as text, so '04' does not find course 4. A course without a part is refused in the
  // same way as an unknown one.
  const course = stageCourses(world).find(({ id }) => String(id) === pathParams.course);
  if (!course) throw new Refusal('course_not_found');
  return course;
}

const rpcRoutes: RpcRoutes = {
  '/api/courses': member(() => ({ success: true, courses: APPS.map(cardOf) })),

  '/api/courses/:slug': member(({ world, caller, pathParams }) => {
    const app = APPS.find(([, , slug]) => slug === pathParams.slug);
    if (!app) throw new Refusal('course_not_found');
    return {
      success: true,
      course: {
        ...cardOf(app),
        hero: `Learn to sell, set up and support ${app[1]} for businesses near you.`,
        modules: stageCourses(world).map(({ name, description, lessons }) => ({
          title: name,
          desc: description,
          test: 'The stage ends with a timed exam.',
          lessons: lessons.map((lesson) => ({
            title: lesson.name,
            duration: minutesText(lesson.minutes),
          })),
        })),
        user_stages: stagesOfApp(world, caller.id, app),
      },
    };
  }),

  '/api/course/:course/lessons': member((call) => {
    const { name, part, lessons, id } = courseOf(call);
    // A member who hasn't joined still gets the titles and durations, but with empty content and
    // nothing completed.
    const enrolment = enrolmentOf(call.world, call.caller.id, id);
    const done = enrolment?.done ?? [];
    return {
      success: true,
      course_name: name,
      ...extraFields({ enrolled: enrolment !== undefined }),
      total_lessons: lessons.length,
      completed_count: done.length,
      sections: [
        {
          name: part,
          lessons: lessons.map((lesson) => ({
            id: lesson.id,
            title: lesson.name,
            type: 'doc',
            duration: minutesText(lesson.minutes),
            content: enrolment ? lesson.body.replace(/\n\n/g, '<p>') : '',
            completed: done.includes(lesson.id),
          })),
        },
      ],
    };
  }),

  '/api/course/:course/lesson/:lesson/complete': member((call) => {
    const { id, lessons } = courseOf(call);
    const enrolment = enrolmentOf(call.world, call.caller.id, id);
    // Progress is stored in the enrolment, so without one there is nowhere to record the lesson.
    if (!enrolment) throw new Refusal('not_enrolled', 'Join the course first.');
    const lesson = lessons.find((one) => String(one.id) === call.pathParams.lesson);
    if (!lesson) throw new Refusal('lesson_not_found');
    // This route is a switch. With lessons 1 and 2 done, a request for 2 leaves just 1 and answers
    // completed: false, and the same request again puts 2 back. A client that repeats a lost
    // request therefore undoes it.
    const isCompleted = !enrolment.done.includes(lesson.id);
    // Taking the id out before adding it keeps it in the list at most once, which the completed
    // count relies on.
    enrolment.done = enrolment.done.filter((one) => one !== lesson.id);
    if (isCompleted) enrolment.done.push(lesson.id);
    return { success: true, completed: isCompleted };
  }),
};

export default area({ rpcRoutes });
