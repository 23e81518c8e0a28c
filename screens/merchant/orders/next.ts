/*
 * Holds the wording for the steps that follow an accepted order, in one set for pickup and one for
 * delivery. wordsFor picks the set by the order's mode, and the notices are functions because they
 * need the order's number.
 */
import type { MerchantOrderRecord } from '../calls';

export const NEXT = ['preparing', 'ready', 'handover'] as const;

/**
 * Derived from the list, so a step added there won't compile until both sets have words for it.
 */
export type Next = (typeof NEXT)[number];

interface Words {
  title: string;
  text: string;
  /** The title of the button for the step. */
  confirm: string;
  /** What the customer is told about the order of this number. */
  notice: (number: string) => string;
}

const PREPARING: Words = {
  title: 'Preparing',
  text: "You've started packing the order.",
  confirm: 'Mark as preparing',
  notice: (number) => `The shop has started preparing order ${number}.`,
};

const HANDED_OVER = 'The customer has it. Enter the code they show you.';

/**
 * Preparing reads the same in both sets, so they share one object; a change to it affects pickup
 * and delivery alike.
 */
const PICKUP: Record<Next, Words> = {
  preparing: PREPARING,
  ready: {
    title: 'Ready for pickup',
    text: 'The order is packed and waiting.',
    confirm: 'Mark as ready',
    notice: (number) => `Order ${number} is ready, with their pickup code.`,
  },
  handover: {
    title: 'Collected',
    text: HANDED_OVER,
    confirm: 'Complete handover',
    notice: (number) => `Order ${number} is marked collected.`,
  },
};

const DELIVERY: Record<Next, Words> = {
  preparing: PREPARING,
  ready: {
    title: 'On its way',
    text: 'Your rider has left with the order.',
    confirm: 'Mark as on its way',
    notice: (number) => `Order ${number} is on its way, with their code to give the rider.`,
  },
  handover: {
    title: 'Delivered',
    text: HANDED_OVER,
    confirm: 'Complete handover',
    notice: (number) => `Order ${number} is marked delivered.`,
  },
};

/**
 * Any mode other than delivery gets the pickup words.
 */
export const wordsFor = ({ mode }: Pick<MerchantOrderRecord, 'mode'>): Record<Next, Words> =>
  mode === 'delivery' ? DELIVERY : PICKUP;
