/*
 * Decides which answers of an application are still missing and which steps are complete. `RULES`
 * is indexed by step number, and each entry builds its rules from the current world and
 * application, so results follow from the saved answers and nothing is cached. `missingIn` turns
 * the failed rules of one step into messages for its fields, and `stepsDone` calls it for each
 * step from 1 on. The answers tested here were parsed by `saveStep`, which stores an invalid value
 * as undefined, so such a value usually fails like one that was never sent.
 */
import { ageOf } from '@/local-server/areas/people/members';
import type { World } from '@/local-server/kernel/world';
import { kenyanPhone } from '@/utils/phone';
import { serverTime } from '@/utils/time';
import { isEmail } from '@/utils/typed';
import type { Application } from './state';

/**
 * `isGiven` is judged by truthiness, so a rule can pass either a test result or the raw answer.
 * Where 0 is a valid answer, as for a fee or a coordinate, the rule has to compare with undefined
 * instead.
 */
type Rule = [field: string, isGiven: unknown, message: string];

/**
 * A missing phone becomes an empty text here, because `String(undefined)` would hand the word
 * "undefined" to the parser.
 */
const isPhone = (value: unknown) => Boolean(kenyanPhone(String(value ?? '')));
const ENTER_PHONE = 'Enter a Kenyan mobile number, such as 0712 345 678.';

const PLEASE_CONFIRM = 'Please confirm this to continue.';

/** What each step needs. Defaults that the form shows but doesn't send count as given. */
const RULES: ((world: World, application: Application) => Rule[])[] = [
  () => [],
  (_, { answers: a }) => [
    ['business_phone', isPhone(a.business_phone), ENTER_PHONE],
    [
      'business_email',
      !a.business_email || isEmail(String(a.business_email)),
      'Enter a valid email address.',
    ],
    ['preferred_contact', a.preferred_contact, 'Choose how customers should reach you.'],
  ],
  ({ state }, { answers: a }) => [
    ['name', a.name, 'Enter the name of your business.'],
    [
      'category_id',
      state.market.categories.some(({ id }) => id === a.category_id),
      'Choose a category.',
    ],
    ['business_type', a.business_type, 'Choose the type of your business.'],
    ['description', a.description, 'Tell customers what you sell.'],
  ],
  (_, { answers: a }) => [
    [
      'location',
      a.latitude !== undefined && a.longitude !== undefined,
      'Place your shop on the map or use your location.',
    ],
    ['address', a.address, 'Enter the street or road.'],
    [
      'mode',
      a.mode_visit || a.mode_delivery || a.mode_online,
      'Choose at least one way in which customers reach you.',
    ],
  ],
  (world, { answers: a }) => [
    ['legal_name', a.legal_name, 'Enter your name as it appears on your ID.'],
    [
      'birth_date',
      isAdult(world, String(a.birth_date)),
      'Write your date of birth like this: 1990-05-21. You must be 18 or older.',
    ],
    ['owner_role', a.owner_role, 'Choose your role.'],
    ['id_type', a.id_type, 'Choose the type of your ID.'],
    ['id_number', String(a.id_number ?? '').length >= 5, 'Enter the number of your ID.'],
    ['authority_confirmed', a.authority_confirmed, PLEASE_CONFIRM],
  ],
  (_, { answers: a, papers }) => [
    ['id_front', papers.id_front, 'Add a photo of the front.'],
    ['id_back', papers.id_back || a.id_type === 'passport', 'Add a photo of the back.'],
    ['selfie', papers.selfie, 'Add a photo of your face.'],
    ['identity_consent', a.identity_consent, PLEASE_CONFIRM],
  ],
  (_, { answers: a, papers }) => [
    ['permit_doc', papers.permit_doc, 'Add your business permit.'],
    ['kra_doc', papers.kra_doc, 'Add your KRA PIN certificate.'],
    ['address_doc', papers.address_doc, 'Add a bill or lease with the address.'],
    ['ownership_confirmed', a.ownership_confirmed, PLEASE_CONFIRM],
  ],
  (_, { files }) => [['cover', files.cover, 'Add a photo of your shop.']],
  (_, { answers: a }) => [
    [
      'hours',
      a.hours && Object.values(a.hours).some(({ closed }) => !closed),
      'Choose at least one opening day, with times such as 08:00.',
    ],
    ['fulfilment', a.fulfil_pickup || a.fulfil_delivery, 'Choose pickup, delivery or both.'],
  ],
  (_, { answers: a }) => {
    // With no rules the step has nothing missing, so a shop that only offers pickup passes it
    // without any terms.
    if (!a.fulfil_delivery) return [];
    // The same defaults as in `detailsIn`: a flat fee, and a radius unless areas were chosen. With
    // no fee mode saved, the flat fee is therefore required.
    const feeMode = a.delivery_fee_mode ?? 'flat';
    const isByArea = a.delivery_area_mode === 'areas';
    // Just one of areas and radius is checked. An undefined radius passes because `detailsIn` then
    // uses 5 km, while a saved 0 fails. A fee of 0 counts as given.
    return [
      ['delivery_areas', !isByArea || a.delivery_areas, 'Enter the areas, separated by commas.'],
      ['delivery_radius_km', isByArea || a.delivery_radius_km !== 0, 'Enter how far you deliver.'],
      [
        'delivery_fee',
        feeMode !== 'flat' || a.delivery_fee !== undefined,
        'Enter the fee, or choose free delivery.',
      ],
      [
        'delivery_per_km',
        feeMode !== 'distance' || a.delivery_per_km !== undefined,
        'Enter the fee per km.',
      ],
    ];
  },
  (_, { answers: a }) => [
    ['payout_phone', isPhone(a.payout_phone), ENTER_PHONE],
    ['payout_confirmed', a.payout_confirmed, PLEASE_CONFIRM],
  ],
];

function isAdult(world: World, date: string): boolean {
  // A text that is no date gives NaN and is treated as age 0, so it fails the same range check as
  // a child's date.
  const age = Number.isNaN(serverTime(date)) ? 0 : ageOf(date, world.now());
  return age >= 18 && age <= 120;
}

/**
 * A step without an entry in `RULES`, such as the final declaration, gives an empty list. Callers
 * can't tell that from a step with everything filled in.
 */
export function missingIn(world: World, application: Application, step: number) {
  const rules = RULES[step]?.(world, application) ?? [];
  return rules.filter(([, isGiven]) => !isGiven).map(([field, , message]) => ({ field, message }));
}

/** Returns the completed steps. Without delivery, the step with its terms is complete. */
export const stepsDone = (world: World, application: Application): number[] =>
  RULES.flatMap((_, step) =>
    step > 0 && missingIn(world, application, step).length === 0 ? step : [],
  );
