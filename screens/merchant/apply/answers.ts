import type { DraftLifetime } from '@/member-frame/kit/forms/useFormDraft';
import { type Hours, toDay, weekOf } from '@/screens/merchant/week';
import { isRecord, record, type Wire } from '@/utils/json';
import { isTime } from '@/utils/week';

/** The member's answers in one step, by the server's names for the questions. */
export type Answers = Readonly<Record<string, unknown>>;

/** What each step asks, in the order of the page. */
const QUESTIONS: readonly (readonly string[])[] = [
  [],
  ['business_phone', 'business_email', 'preferred_contact', 'order_updates'],
  ['name', 'category_id', 'business_type', 'operating_history', 'description'],
  [
    'location',
    'latitude',
    'longitude',
    'address',
    'building',
    'area',
    'mode_visit',
    'mode_delivery',
    'mode_online',
    'mode',
    'service_radius_km',
  ],
  [
    'legal_name',
    'birth_date',
    'nationality',
    'owner_role',
    'id_type',
    'id_number',
    'authority_confirmed',
  ],
  ['id_front', 'id_back', 'selfie', 'identity_consent'],
  ['permit_doc', 'kra_doc', 'address_doc', 'registration_doc', 'ownership_confirmed'],
  ['cover', 'logo', 'photos'],
  [
    'hours',
    'special_hours',
    'fulfil_pickup',
    'fulfil_delivery',
    'fulfilment',
    'prep_minutes',
    'cutoff_minutes',
    'auto_pause',
  ],
  [
    'delivery_area_mode',
    'delivery_radius_km',
    'delivery_areas',
    'delivery_fee_mode',
    'delivery_fee',
    'delivery_base_fee',
    'delivery_per_km',
    'min_order',
  ],
  ['payout_phone', 'payout_confirmed'],
  ['declaration'],
];

/** Files are uploaded, but the server never sends them back. */
const FILES = new Set([
  'id_front',
  'id_back',
  'selfie',
  'permit_doc',
  'kra_doc',
  'address_doc',
  'registration_doc',
  'cover',
  'logo',
  'photos',
]);

const asksForFiles = (step: number): boolean =>
  (QUESTIONS[step] ?? []).some((name) => FILES.has(name));

/** These steps ask who the owner is and where the money goes. */
const PRIVATE_STEPS = [4, 10];

/**
 * Returns how long to keep the answers of a step. Private ones and files are never stored on the
 * phone.
 */
export const lifetimeOf = (step: number): DraftLifetime =>
  PRIVATE_STEPS.includes(step) || asksForFiles(step) ? 'step' : 'saved';

/**
 * These names have no answer, only a place on the page for errors about several questions together.
 */
const QUESTION_GROUPS = new Set(['location', 'mode', 'fulfilment']);

/** Returns the saved answers with which the form of a step starts. */
export function answersOf(step: number, savedValues: Wire): Answers {
  const startsEmpty = (name: string) => FILES.has(name) || QUESTION_GROUPS.has(name);
  const names = QUESTIONS[step] ?? [];
  return Object.fromEntries(
    names.map((name) => [name, startsEmpty(name) ? undefined : savedValues[name]]),
  );
}

/**
 * Returns what to send: only questions with an answer, and no files that the server already has.
 */
export function payloadOf(answers: Answers, storedAnswers: Answers): Answers {
  const entries = Object.entries(answers).flatMap(([name, answer]): [string, unknown][] => {
    if (name === 'hours') return [['hours_json', withDefaultHours(answer)]];
    const isStored = FILES.has(name) && answer === storedAnswers[name];
    return answer === undefined || isStored ? [] : [[name, answer]];
  });
  return Object.fromEntries(entries);
}

/** Returns the hours of all seven days, with the usual hours for days that have none. */
export function withDefaultHours(data: unknown): Hours {
  const hours = record(data);
  return weekOf((day) =>
    isRecord(hours[day])
      ? toDay(hours[day])
      : { open: '08:00', close: '19:00', closed: day === 'sun' },
  );
}

export const areHoursValid = (hours: unknown): boolean =>
  Object.values(withDefaultHours(hours)).every(
    ({ open, close, closed }) => closed || (isTime(open) && isTime(close)),
  );
