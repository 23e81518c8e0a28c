import type { Paper } from '../quizzes/paper';

/** What applying costs in diamonds (microtasks: a day of them), and what a piece of work may pay, in cents. */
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
  /** For one piece of work. */
  cents: number;
  /** How many members can work on it, or how many times a microtask is paid. */
  spots: number;
  format: 'task' | 'job';
  location: 'remote' | 'hybrid' | 'onsite';
  payType: 'per_completion' | 'hourly' | 'retainer';
  /** How long the work may take. */
  hours: number;
  hot: boolean;
  /** The category of a skill badge, of any level, without which nobody may apply. */
  badge: string;
  /** For members with a paid membership. */
  standard: boolean;
  /** Members who qualify wait for a place, which comes free now and then. */
  queues: boolean;
  /** When the queue last moved; none while nobody new stands in it. */
  queueMovedAt?: number;
  postedAt: number;
  closesAt: number;
  closed: boolean;
}

/** What a task is unless its employer says something else. */
export const USUAL = {
  format: 'task',
  location: 'remote',
  payType: 'per_completion',
  hot: false,
  badge: '',
  standard: false,
  queues: false,
  closed: false,
} satisfies Partial<Task>;

/** One member's way through one task. */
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
  /** The last round that moved it up in the queue. */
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
  /** Where an uploaded file is served. */
  file: string;
}

/** One piece of work that was handed in. */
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

/** A member or a company that gives work, as members see it. */
interface Employer {
  userId: number;
  name: string;
  verified: boolean;
  since: number;
  badges: string[];
}

interface ProofFile {
  /** The name under which it lies in the folder. */
  stored: string;
  userId: number;
}

declare module '../../kernel/world' {
  interface State {
    tasks: {
      list: Task[];
      employers: Employer[];
      places: Place[];
      attempts: Attempt[];
      activities: Activity[];
      saved: { userId: number; taskId: number }[];
      todos: { userId: number; taskId: number; items: object[] }[];
      /** Members who opened the microtasks, and the last day (of UTC) for which they paid. */
      unlocked: { userId: number; day: number }[];
      files: ProofFile[];
    };
  }
}
