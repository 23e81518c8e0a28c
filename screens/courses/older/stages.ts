/*
 * Turns a course into the list of stages that a page shows, and gives each status its words, icon
 * and colours. buildStages makes one stage per module and joins the member's progress by position.
 * The status it sets is the string that stageLook takes, along with a theme.
 */
import type { AppCourse } from './calls';
import type { IconName } from './kit/Icon';
import type { Theme } from './kit/theme';

export type Stage = ReturnType<typeof buildStages>[number];

/**
 * These replace the titles of the first three modules by position. A fourth module keeps its own
 * title.
 */
const TITLES = [
  'Software Consulting & Sales',
  'Software Implementation & Support',
  'Application Functional Consultant',
];

/** The number of lessons that a card shows. */
const MAX_SHOWN = 3;

/** Returns the stages of a course, with the member's progress in each. */
export function buildStages({ modules, stages }: AppCourse) {
  return modules.map((module, index) => {
    const { title, description, test, lessons } = module;
    // This is undefined when there are fewer progress entries than modules. The stage is then
    // "locked" with ids of 0, and a courseId of 0 makes useStage look the course up.
    const progress = stages[index];
    return {
      n: String(index + 1),
      title: TITLES[index] ?? title,
      status: progress?.status || 'locked',
      blurb: description,
      duration: test,
      certId: progress?.certId ?? 0,
      courseId: progress?.courseId ?? 0,
      items: lessons.slice(0, MAX_SHOWN),
      allLessons: lessons,
    };
  });
}

interface StageLook {
  label: string;
  action: string;
  icon: IconName;
  border: string;
  ground: string;
  ink: string;
}

/** Returns the look for a status. An unknown status looks like "locked". */
export function stageLook(theme: Theme, status: string): StageLook {
  const { greenBorder, greenBg, greenVal, goldBorder, goldBg, goldVal, line, bg3, t3 } = theme;
  if (status === 'passed') {
    const colors = { border: greenBorder, ground: greenBg, ink: greenVal };
    return { label: 'Passed', action: 'Review', icon: 'check', ...colors };
  }
  if (status === 'current') {
    const colors = { border: goldBorder, ground: goldBg, ink: goldVal };
    return { label: 'In progress', action: 'Resume', icon: 'play', ...colors };
  }
  // A stage without progress ends up here too, so its action is "Start".
  return { label: 'Locked', action: 'Start', icon: 'lock', border: line, ground: bg3, ink: t3 };
}
