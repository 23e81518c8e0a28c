/*
 * Holds the rules for posting a task: tiers, minimum lengths, costs and the checks that let a step
 * continue. Values stay as typed text until figuresOf or a check parses them, and taskIn finally
 * turns them into the request for the server.
 */
import type { NewTask } from '@/api/methods/tasks';
import type { Form } from '@/member-frame/kit/forms/useForm';
import { colors } from '@/theme/colors';
import { amountIn } from '@/utils/typed';

/**
 * Both limits are inclusive and neighbors share one, so pay of 100 is valid as Starter and as
 * Skilled.
 */
export const POST_TASK_TIERS = [
  {
    key: 'L0',
    label: 'Microtask',
    range: '$0.10 per activity',
    min: 0.1,
    max: 5,
    color: colors.greenVal,
  },
  {
    key: 'L1',
    label: 'Starter',
    range: '$5 - $100',
    min: 5,
    max: 100,
    color: colors.blueVal,
  },
  {
    key: 'L2',
    label: 'Skilled',
    range: '$100 - $500',
    min: 100,
    max: 500,
    color: colors.purpleSub,
  },
  {
    key: 'L3',
    label: 'Elite',
    range: '$500 - $1,200',
    min: 500,
    max: 1200,
    color: colors.goldVal,
  },
] as const;

/** Used until the server's categories have loaded. */
export const POST_TASK_CATEGORIES = [
  'Virtual Assistant',
  'Social Media',
  'Content Writing',
  'Data Entry',
  'Research',
  'Design',
  'Translation',
  'Customer Support',
  'AI Labeling',
  'SEO',
  'Video Editing',
  'Web Development',
];

/**
 * Added on top of the subtotal, not taken out of the workers' pay.
 */
const POST_TASK_FEE_RATE = 0.15;

export const MIN_LENGTHS = { title: 5, description: 20 } as const;

export interface TaskValues {
  title: string;
  description: string;
  /** The key of the pay tier. */
  tier: (typeof POST_TASK_TIERS)[number]['key'];
  /**
   * Kept as typed, like the number of workers, so that half-finished input isn't altered.
   */
  pay: string;
  workers: string;
  category: string;
}

export type TaskForm = Form<TaskValues, NewTask>;

/**
 * The empty pay, workers and category keep isPriced false until they are filled in.
 */
export const EMPTY_FORM: TaskValues = {
  title: '',
  description: '',
  tier: 'L1',
  pay: '',
  workers: '',
  category: '',
};

/**
 * The second tier is the fallback, which matches the default in EMPTY_FORM.
 */
export const tierOf = ({ tier }: TaskValues) =>
  POST_TASK_TIERS.find(({ key }) => key === tier) ?? POST_TASK_TIERS[1];

/** Returns amounts in dollars. They are rounded only where they are shown. */
export function costsOf(pay: number, workers: number) {
  const subtotal = pay * workers;
  const fee = subtotal * POST_TASK_FEE_RATE;
  return { pay, workers, subtotal, fee, hold: subtotal + fee };
}

/**
 * Workers are cut to a whole number: 2.7 counts as 2, and 0.5 as 0, which isPriced rejects.
 */
export const figuresOf = ({ pay, workers }: TaskValues) =>
  costsOf(amountIn(pay), Math.trunc(amountIn(workers)));

/**
 * Spaces at both ends don't count toward the minimum.
 */
export const isDescribed = ({ title, description }: TaskValues): boolean =>
  title.trim().length >= MIN_LENGTHS.title && description.trim().length >= MIN_LENGTHS.description;

export function isPayInRange(values: TaskValues): boolean {
  const { min, max } = tierOf(values);
  return amountIn(values.pay) >= min && amountIn(values.pay) <= max;
}

export const isPriced = (values: TaskValues): boolean =>
  isPayInRange(values) && figuresOf(values).workers > 0 && values.category !== '';

/**
 * Sends the pay for one completion and the worker count, without the subtotal, fee or hold.
 */
export function taskIn(values: TaskValues): NewTask {
  const { pay, workers } = figuresOf(values);
  return {
    name: values.title,
    description: values.description,
    per_activity_amount: pay,
    funded_count: workers,
    gate_tier: values.tier,
  };
}
