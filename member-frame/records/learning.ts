/*
 * Turns wire data about courses, lessons, exams and the certification of agents into typed
 * records. A course reads its lessons through the lesson reader, and the types of these records
 * follow from their readers. Where a 0 would say nothing, as in the size of a file or the length
 * of a course, it becomes undefined. The last two types are written out by hand.
 */
import { list } from '../../utils/json';
import {
  count,
  countOr,
  flag,
  listOf,
  maybeCount,
  maybeWords,
  measure,
  media,
  oneOf,
  recordOf,
  words,
} from './fields';

export type Lesson = ReturnType<typeof toLesson>;
export type Course = ReturnType<typeof toCourse>;
export type CourseStats = ReturnType<typeof toCourseStats>;
export type ExamInfo = ReturnType<typeof toExamInfo>;
export type AgentCertification = ReturnType<typeof toAgentCertification>;

/**
 * Made once and kept apart, because `toLesson` still has to clean up what it returns.
 */
const fileSize = measure('file_size');

/**
 * `fileSize` ends up above 0 or undefined: 2048 stays, while a missing size and -5 both become 0
 * first and then undefined. Callers need no check of their own for 0 or less.
 */
export const toLesson = recordOf({
  id: count('id'),
  name: words('name'),
  durationMin: count('duration_min'),
  completed: flag('completed'),
  body: words('body'),
  format: oneOf('format', 'written', 'pdf', 'audio', 'video'),
  mediaUrl: media('media_url'),
  /** Set for a video that another site hosts; the app doesn't play it. */
  videoSource: maybeWords('video_source'),
  downloadable: flag('downloadable'),
  fileName: maybeWords('file_name'),
  /** Bytes. */
  fileSize: (wire) => Math.max(0, fileSize(wire) ?? 0) || undefined,
  /** SHA-1 in hexadecimal. */
  fileChecksum: maybeWords('file_checksum'),
  transcript: maybeWords('transcript'),
});

/**
 * Has to stand below `toLesson`, which is handed to `listOf` as soon as the module loads and not
 * only when a course is read.
 */
export const toCourse = recordOf({
  id: count('id'),
  name: words('name'),
  description: words('description'),
  priceUsd: count('price_usd'),
  isAgentTrack: flag('is_agent_track'),
  lessons: listOf('lessons', toLesson),
  progressPct: count('progress_pct'),
  enrolled: flag('enrolled'),
  topic: maybeWords('topic'),
  part: maybeWords('part'),
  // 0 becomes undefined, so the type makes callers deal with a course whose length isn't given.
  // `certificationId` differs: there 0 stays and means none.
  minutes: (wire) => count('minutes')(wire) || undefined,
  /** The exam that the course leads to; 0 for none. */
  certificationId: count('certification_id'),
  certificationName: maybeWords('certification_name'),
});

/**
 * `enrolled` is a number here, but a yes or no in `toCourse`.
 */
export const toCourseStats = recordOf({
  enrolled: count('enrolled'),
  completed: count('completed'),
  lessonsDone: count('lessons_done'),
});

/**
 * `lastScore` and `passedScore` may be undefined, which keeps an exam without a score apart from a
 * score of 0. `canAfford` is read, not worked out from `cashBalance` and `nextFeeLocal`, so it
 * doesn't follow when one of these is changed in the app. `lastCategories` is only made a list;
 * its items are still wire data for the result screen to read.
 */
export const toExamInfo = recordOf({
  name: words('certification_name'),
  passingScore: countOr('passing_score', 80),
  durationMinutes: count('duration_minutes'),
  questionCount: count('question_count'),
  retakeUsd: count('retake_usd'),
  retakeLocal: count('retake_local'),
  nextFeeUsd: count('next_fee_usd'),
  /** Shillings, taken from the cash balance when the attempt starts. */
  nextFeeLocal: count('next_fee_local'),
  isRetake: flag('is_retake'),
  cashBalance: count('cash_balance'),
  canAfford: flag('can_afford'),
  attemptCount: count('attempt_count'),
  hasPassed: flag('has_passed'),
  lastScore: maybeCount('last_score'),
  lastState: maybeWords('last_state'),
  certificateCode: maybeWords('certificate_code'),
  certificateExpiresAt: maybeWords('expires_at'),
  passedScore: maybeCount('passed_score'),
  inProgress: flag('in_progress'),
  inProgressSecondsLeft: count('in_progress_seconds_left'),
  /** Results of the last attempt by category, as the result screen reads them. */
  lastCategories: ({ last_categories }) => list(last_categories),
  cooldownDays: countOr('cooldown_days', 7),
  cooldownActive: flag('cooldown_active'),
  cooldownEnd: maybeWords('cooldown_end'),
  passRate: count('pass_rate'),
  totalAttempts: count('total_attempts_global'),
  /** Of those who finished the course first. */
  passRatePrepared: count('pass_rate_prepared'),
  totalAttemptsPrepared: count('total_attempts_prepared'),
});

/**
 * `courseProgressPct` is read apart from `lessonsDone` and `lessonsTotal`, and nothing here makes
 * them agree. `examScore` may be undefined, so check for that before comparing it with
 * `examPassMark`.
 */
export const toAgentCertification = recordOf({
  /** "not_started", "in_progress", "exam_passed", "pending_review", "certified" or "rejected". */
  state: words('state', 'not_started'),
  courseProgressPct: count('course_progress_pct'),
  examScore: maybeCount('exam_score'),
  examPassMark: countOr('exam_pass_mark', 80),
  codeOfConductAccepted: flag('code_of_conduct_accepted'),
  signedMerchantCount: count('signed_merchant_count'),
  practicePassed: flag('practice_passed'),
  lessonsDone: count('lessons_done'),
  lessonsTotal: count('lessons_total'),
  certifiedOn: maybeWords('certified_on'),
  examsPassed: count('exams_passed'),
  examsTotal: countOr('exams_total', 3),
  courseAvailable: flag('course_available'),
  practiceAvailable: flag('practice_available'),
  codeOfConductAvailable: flag('code_of_conduct_available'),
});

/**
 * Not derived from a reader, so a change in the data has to be entered here by hand. `rating` and
 * `retentionPct` can be absent, which isn't the same as 0.
 */
export interface AgentProfile {
  activeApps: number;
  rating?: number;
  retentionPct?: number;
  deployments: {
    merchantName: string;
    appName: string;
    /**
     * A closed set, unlike the `state` of a certification, which is read as free words: a further
     * state has to be added here before code can use it.
     */
    state: 'completed' | 'in_progress' | 'follow_up';
  }[];
}

export interface BusinessApp {
  id: number;
  name: string;
  description: string;
  category: string;
  monthlyPriceUsd: number;
}
