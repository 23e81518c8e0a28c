import type { Paper } from '@/local-server/areas/quizzes/paper';

/**
 * `fee` is what applying costs in diamonds (for microtasks, for a whole day). `least` and `most`
 * are the limits for the pay of one piece of work, in cents.
 */
export const TIERS = {
  L0: { name: 'Microtask', fee: 2, least: 10, most: 500 },
  L1: { name: 'Starter', fee: 20, least: 500, most: 10_000 },
  L2: { name: 'Skilled', fee: 50, least: 10_000, most: 50_000 },
  L3: { name: 'Elite', fee: 100, least: 50_000, most: 120_000 },
} as const;

export type Tier = keyof typeof TIERS;

export interface Task {
  id: number;
  employerId: number;
  tier: Tier;
  name: string;
  summary: string;
  description: string;
  steps: string[];
  skills: string[];
  category: string;
  platform: string;
  /** The pay for one piece of work. */
  cents: number;
  /** How many members can work on it, or how many times a microtask is paid. */
  spots: number;
  format: 'task' | 'job';
  location: 'remote' | 'hybrid' | 'onsite';
  payType: 'per_completion' | 'hourly' | 'retainer';
  /** How many hours the work may take. */
  hours: number;
  hot: boolean;
  /** The category of the skill badge that members need to apply. Any level will do. */
  badge: string;
  /** Only for members with a paid membership. */
  standard: boolean;
  /** Whether members who qualify wait in a queue until a place is free. */
  queues: boolean;
  /** When the queue last moved. Undefined while nobody is waiting. */
  queueMovedAt?: number;
  postedAt: number;
  closesAt: number;
  closed: boolean;
}

/** The defaults for a task. */
export const TASK_DEFAULTS = {
  format: 'task',
  location: 'remote',
  payType: 'per_completion',
  hot: false,
  badge: '',
  standard: false,
  queues: false,
  closed: false,
} satisfies Partial<Task>;

/** A member's place on a task. */
export interface Place {
  id: number;
  taskId: number;
  userId: number;
  state:
    | 'applied'
    | 'qualifying'
    | 'queued'
    | 'active'
    | 'in_progress'
    | 'submitted'
    | 'paid'
    | 'rejected';
  at: number;
  /** When the last round was finished that moved the member up in the queue. */
  climbedAt?: number;
  activeAt?: number;
  paidAt?: number;
}

export interface Attempt {
  id: number;
  userId: number;
  placeId: number;
  orders: Paper;
  result?: { passed: boolean; score: number };
}

export interface Proof {
  url: string;
  text: string;
  /** The path of an uploaded file. */
  file: string;
}

/** A piece of work that was submitted. */
export interface Activity extends Proof {
  id: number;
  placeId: number;
  taskId: number;
  userId: number;
  state: 'submitted' | 'revision' | 'auto_approved' | 'paid' | 'rejected' | 'voided';
  submittedAt: number;
  reviewedAt?: number;
  paidAt?: number;
  revisions: number;
  note: string;
  rating?: number;
  feedback: string;
}

/** An employer as members see them. */
interface Employer {
  userId: number;
  name: string;
  verified: boolean;
  since: number;
  badges: string[];
}

interface ProofFile {
  /** The name of the file on disk. */
  stored: string;
  userId: number;
}

declare module '@/local-server/kernel/world' {
  interface State {
    tasks: {
      list: Task[];
      employers: Employer[];
      places: Place[];
      attempts: Attempt[];
      activities: Activity[];
      saved: { userId: number; taskId: number }[];
      todos: { userId: number; taskId: number; items: object[] }[];
      /** Members who have opened microtasks, and the last day (UTC) for which they have paid. */
      unlocked: { userId: number; day: number }[];
      files: ProofFile[];
    };
  }
}
