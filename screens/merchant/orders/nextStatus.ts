/*
 * Defines the steps after acceptance and their wording for pickup and delivery. The update page
 * filters the list by the order's actions, then uses textsFor to name the choices, the button and
 * the customer's notification.
 */
import type { MerchantOrderRecord } from '@/screens/merchant/calls';

/**
 * The order matters: the choices appear in it, and the first one on offer is chosen until the
 * merchant taps another.
 */
export const NEXT_STATUSES = ['preparing', 'ready', 'handover'] as const;

export type NextStatus = (typeof NEXT_STATUSES)[number];

interface StatusTexts {
  title: string;
  text: string;
  /** The title of the button for the step. */
  buttonTitle: string;
  /** What the customer is told about the order of this number. */
  notice: (number: string) => string;
}

const PREPARING: StatusTexts = {
  title: 'Preparing',
  text: "You've started packing the order.",
  buttonTitle: 'Mark as preparing',
  notice: (number) => `The shop has started preparing order ${number}.`,
};

const HANDED_OVER = 'The customer has it. Enter the code they show you.';

/**
 * The keys are the actions sent to the server and are the same for both modes. Only the words
 * differ: ready means packed here, but on its way for a delivery.
 */
const PICKUP: Record<NextStatus, StatusTexts> = {
  preparing: PREPARING,
  ready: {
    title: 'Ready for pickup',
    text: 'The order is packed and waiting.',
    buttonTitle: 'Mark as ready',
    notice: (number) => `Order ${number} is ready, with their pickup code.`,
  },
  handover: {
    title: 'Collected',
    text: HANDED_OVER,
    buttonTitle: 'Complete handover',
    notice: (number) => `Order ${number} is marked collected.`,
  },
};

const DELIVERY: Record<NextStatus, StatusTexts> = {
  preparing: PREPARING,
  ready: {
    title: 'On its way',
    text: 'Your rider has left with the order.',
    buttonTitle: 'Mark as on its way',
    notice: (number) => `Order ${number} is on its way, with their code to give the rider.`,
  },
  handover: {
    title: 'Delivered',
    text: HANDED_OVER,
    buttonTitle: 'Complete handover',
    notice: (number) => `Order ${number} is marked delivered.`,
  },
};

/**
 * Asks for nothing but the mode, so both list rows and full orders will do.
 */
export const textsFor = ({
  mode,
}: Pick<MerchantOrderRecord, 'mode'>): Record<NextStatus, StatusTexts> =>
  mode === 'delivery' ? DELIVERY : PICKUP;
