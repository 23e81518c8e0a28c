import { api } from '@/api/backend';
import {
  flag,
  maybeNumberFrom,
  maybeTextFrom,
  numberFrom,
  numberOr,
  recordOf,
  textFrom,
} from '@/api/fields';
import { kes } from '@/utils/currency';
import { list, number } from '@/utils/json';
import { pause } from '@/utils/pause';
import { pluralize } from '@/utils/pluralize';
import { serverNow } from '@/utils/time';
import { bazeloApps } from './samples/apps';
import { unwrap } from './unwrap';

export type ExamInfo = ReturnType<typeof toExamInfo>;
export type AgentCertification = ReturnType<typeof toAgentCertification>;

export const toExamInfo = recordOf({
  name: textFrom('certification_name'),
  passingScore: numberOr('passing_score', 80),
  durationMinutes: numberFrom('duration_minutes'),
  questionCount: numberFrom('question_count'),
  retakeUsd: maybeNumberFrom('retake_usd'),
  retakeLocal: maybeNumberFrom('retake_local'),
  /** Undefined if the server doesn't send it. In that case, the member can't pay. */
  nextFeeUsd: maybeNumberFrom('next_fee_usd'),
  /** Shillings, taken from the cash balance when the attempt starts. */
  nextFeeLocal: maybeNumberFrom('next_fee_local'),
  isRetake: flag('is_retake'),
  cashBalance: numberFrom('cash_balance'),
  canAfford: flag('can_afford'),
  attemptCount: numberFrom('attempt_count'),
  hasPassed: flag('has_passed'),
  lastScore: maybeNumberFrom('last_score'),
  lastState: maybeTextFrom('last_state'),
  certificateCode: maybeTextFrom('certificate_code'),
  certificateExpiresAt: maybeTextFrom('expires_at'),
  passedScore: maybeNumberFrom('passed_score'),
  inProgress: flag('in_progress'),
  /** False if the server doesn't say, because `true` deletes the answers on the phone. */
  isClosed: ({ in_progress }) => in_progress === false,
  /** When the attempt in progress ends. */
  endsAt: ({ in_progress_seconds_left }) => serverNow() + number(in_progress_seconds_left) * 1000,
  /** The last attempt's results by category, in the format that the result screen reads. */
  lastCategories: ({ last_categories }) => list(last_categories),
  cooldownDays: numberOr('cooldown_days', 7),
  cooldownActive: flag('cooldown_active'),
  cooldownEnd: maybeTextFrom('cooldown_end'),
  passRate: numberFrom('pass_rate'),
  totalAttempts: numberFrom('total_attempts_global'),
  /** The pass rate of members who had finished the course. */
  passRatePrepared: numberFrom('pass_rate_prepared'),
  totalAttemptsPrepared: numberFrom('total_attempts_prepared'),
});

/** Returns whether the member can continue an attempt. Without a time limit, it stays open. */
export const isExamRunning = ({ inProgress, endsAt, durationMinutes }: ExamInfo) =>
  inProgress && (endsAt > serverNow() || durationMinutes === 0);

/**
 * Returns "About 5 minutes left. ", to which callers add a sentence, or "" without a time limit.
 */
export function timeLeftText({ endsAt }: ExamInfo): string {
  const minutes = (endsAt - serverNow()) / 60_000;
  return minutes > 0 ? `About ${pluralize(Math.max(1, Math.round(minutes)), 'minute')} left. ` : '';
}

export const FEE_NOT_LOADED = 'We could not load what this exam costs.';

/** "$33 · KSh 4,290" */
export const feeText = ({ nextFeeUsd, nextFeeLocal }: ExamInfo): string =>
  [nextFeeUsd !== undefined && `$${nextFeeUsd}`, nextFeeLocal !== undefined && kes(nextFeeLocal)]
    .filter(Boolean)
    .join(' · ') || '—';

export const toAgentCertification = recordOf({
  /** "not_started", "in_progress", "exam_passed", "pending_review", "certified" or "rejected". */
  state: textFrom('state', 'not_started'),
  courseProgressPct: (wire) => Math.round(number(wire.course_progress_pct)),
  examScore: maybeNumberFrom('exam_score'),
  examPassMark: numberOr('exam_pass_mark', 80),
  codeOfConductAccepted: flag('code_of_conduct_accepted'),
  signedMerchantCount: numberFrom('signed_merchant_count'),
  practicePassed: flag('practice_passed'),
  lessonsDone: numberFrom('lessons_done'),
  lessonsTotal: numberFrom('lessons_total'),
  certifiedOn: maybeTextFrom('certified_on'),
  examsPassed: numberFrom('exams_passed'),
  examsTotal: numberOr('exams_total', 3),
  courseAvailable: flag('course_available'),
  practiceAvailable: flag('practice_available'),
  codeOfConductAvailable: flag('code_of_conduct_available'),
});

export interface AgentProfile {
  activeAppCount: number;
  rating?: number;
  retentionPct?: number;
  deployments: {
    merchantName: string;
    appName: string;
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

const LOOKS_LOADED_MS = 220;

const resolveLater = <T>(value: T): Promise<T> => pause(LOOKS_LOADED_MS).then(() => value);

export const agentRepository = {
  certification: async () => toAgentCertification(unwrap(await api.communityAgentCertification())),
  examInfo: async (id: number) => toExamInfo(unwrap(await api.certStatus(id))),

  /** The server has no agent profiles yet, so every agent is shown without activity. */
  profile: (): Promise<AgentProfile> => resolveLater({ activeAppCount: 0, deployments: [] }),
  apps: () => resolveLater(bazeloApps),
};
