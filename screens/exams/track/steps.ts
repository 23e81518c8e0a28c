/*
 * Turns an agent's certification record into the steps of the track, and picks the current step
 * and the badge for the overall state. Nothing is stored, so the result follows from the record
 * alone. A step that is not published counts as not done, whatever the record says, and is passed
 * over in the search for the current one.
 */
import type { AgentCertification } from '@/member-frame/data/agents';
import type { BadgeTone } from '@/member-frame/kit';
import { lookUp } from '@/utils/lookUp';

export interface Step {
  title: string;
  note: string;
  isAvailable: boolean;
  /**
   * In the steps built here, a done step is also available.
   */
  isDone: boolean;
}

const NOT_PUBLISHED = 'Not published yet';

/** Returns the steps to becoming a certified agent, in order. */
export function stepsOf(agent: AgentCertification): Step[] {
  const { lessonsDone, lessonsTotal, examsPassed, examsTotal, examScore } = agent;
  const { courseAvailable, practiceAvailable, codeOfConductAvailable, signedMerchantCount } = agent;
  // The agent's own flag counts only while the practice is available, so the note and the tick
  // cannot contradict each other.
  const hasPractised = practiceAvailable && agent.practicePassed;
  const hasAccepted = codeOfConductAvailable && agent.codeOfConductAccepted;
  const hasPassed = examsPassed >= examsTotal;
  // Lessons need a total above 0, or a course without lessons would count as finished with 0 of 0.
  // The exam note gives the average only if there is a score; otherwise even a full pass reads "3
  // of 3 passed".
  return [
    {
      title: 'Complete all course lessons',
      note: courseAvailable
        ? `${lessonsDone} of ${lessonsTotal} complete`
        : 'Course not published yet',
      isAvailable: courseAvailable,
      isDone: courseAvailable && lessonsTotal > 0 && lessonsDone >= lessonsTotal,
    },
    {
      title: 'Pass the merchant-needs practice',
      note: practiceAvailable ? (hasPractised ? 'Completed' : 'Not started') : NOT_PUBLISHED,
      isAvailable: practiceAvailable,
      isDone: hasPractised,
    },
    {
      title: `Pass the ${examsTotal} exams (${agent.examPassMark}%+ each)`,
      note:
        hasPassed && examScore !== undefined
          ? `All ${examsTotal} passed, averaging ${examScore}%`
          : `${examsPassed} of ${examsTotal} passed`,
      isAvailable: true,
      isDone: hasPassed,
    },
    {
      title: 'Accept the Agent Code of Conduct',
      note: codeOfConductAvailable ? (hasAccepted ? 'Accepted' : 'Pending') : NOT_PUBLISHED,
      isAvailable: codeOfConductAvailable,
      isDone: hasAccepted,
    },
    {
      title: 'Sign your first merchant',
      note:
        signedMerchantCount > 0
          ? `${signedMerchantCount} signed`
          : 'Required for certification, not just the exam',
      isAvailable: true,
      isDone: signedMerchantCount > 0,
    },
  ];
}

/**
 * With the lessons done, the practice unpublished and 1 of 3 exams passed, this is the exam step.
 * Undefined does not mean that all steps are done: the rest may be unpublished.
 */
export const currentStepOf = (steps: Step[]): Step | undefined =>
  steps.find(({ isAvailable, isDone }) => isAvailable && !isDone);

const STATES: Record<string, [label: string, tone: BadgeTone]> = {
  not_started: ['Not started', 'grey'],
  in_progress: ['In progress', 'orange'],
  exam_passed: ['Exam passed', 'blue'],
  pending_review: ['Under review', 'orange'],
  certified: ['Certified', 'green'],
  rejected: ['Changes requested', 'red'],
};

/**
 * A state missing from the table reads "In progress" in grey, whereas the known `in_progress` is
 * orange.
 */
export function stateBadgeOf(state: string): { label: string; tone: BadgeTone } {
  const [label, tone] = lookUp(STATES, state) ?? ['In progress', 'grey'];
  return { label, tone };
}
