/*
 * Turns an application into the details of a shop and, for seeded shops, a shop back into answers.
 * `fillShop` derives the details with `detailsIn`, copies the ones that differ from the previous
 * submission, and then stores them as the new `submitted` for the next comparison.
 * `copyNewAnswers` runs the same path for a rejected shop when staff submit it. `filesOf` lists
 * the files that a set of details refers to, which decides what may be deleted here and in
 * `questions.ts`.
 */
import { isDeepStrictEqual } from 'node:util';
import { usualHours } from '@/local-server/areas/shops/blank';
import { updateFulfilment } from '@/local-server/areas/shops/listings';
import type { Merchant } from '@/local-server/areas/shops/state';
import { areasIn, termsReply } from '@/local-server/areas/shops/terms';
import { townOf } from '@/local-server/areas/shops/towns';
import { dropPicture } from '@/local-server/kernel/pictures';
import type { World } from '@/local-server/kernel/world';
import { isRecord, number, record, text } from '@/utils/json';
import { kenyanPhone, localPhone } from '@/utils/phone';
import type { Answers, Application } from './state';

/**
 * Copies the member's answers to the shop that staff review. After the first submission, only
 * changed answers are copied, because staff may have corrected the others.
 */
export function fillShop(world: World, merchant: Merchant, application: Application): void {
  const details = detailsIn(application);
  const { submitted } = application;
  // These values must be read before `copyChanges` overwrites the merchant. They show whether the
  // shop has moved and give `updateFulfilment` the previous pickup and delivery settings.
  const { pickup, delivers, address, lat, lng } = merchant;
  copyChanges(merchant, details, submitted);
  const hasMoved = address !== merchant.address || lat !== merchant.lat || lng !== merchant.lng;
  // The town is worked out again only after a move, so otherwise a city that staff corrected
  // stays.
  if (hasMoved) merchant.city = townOf(merchant.address, merchant);
  updateFulfilment(world, merchant, { pickup, delivers });
  application.submitted = details;
  // The merchant's own files count too, because they can differ from the details when staff have
  // changed them.
  const usedFiles = [...filesOf(merchant), ...filesOf(details)];
  for (const file of filesOf(submitted)) if (!usedFiles.includes(file)) dropPicture(world, file);
}

/**
 * Copies what the owner has saved since staff asked for changes. Call this when staff submit the
 * shop again.
 */
export function copyNewAnswers(world: World, merchant: Merchant): void {
  const application = world.state.applications.find(({ merchantId }) => merchantId === merchant.id);
  // In any other state the owner's newer answers stay in the application and don't reach the shop.
  if (application && merchant.state === 'rejected') fillShop(world, merchant, application);
}

/** Returns the paths of a shop's pictures and documents. */
export const filesOf = ({ photos = [], documents = {} }: Partial<Merchant> = {}): string[] => [
  ...photos,
  ...Object.values(documents).map(({ path }) => path),
];

/**
 * Changes `target` in place. Values are cloned, so the shop shares no lists or records with the
 * application. Names that exist only in `before` aren't visited and stay on the target.
 */
function copyChanges(target: object, details: object, before: object | undefined): void {
  const [shop, previous] = [target as Record<string, unknown>, record(before)];
  for (const [name, value] of Object.entries(details)) {
    const current = shop[name];
    // The comparison is with the previous answer, not with the shop. If the member sent "Mama
    // Shop" and staff changed it to "Mama’s Shop", an unchanged answer is skipped and the
    // correction survives.
    if (isDeepStrictEqual(value, previous[name])) continue;
    // Records are compared field by field, so a new `owner.role` is copied without touching an
    // `owner.name` that staff corrected.
    if (isRecord(value) && isRecord(current)) copyChanges(current, value, record(previous[name]));
    else shop[name] = structuredClone(value);
  }
}

/** Returns the details of the shop that follow from the answers. */
export function detailsIn({ answers: a, files, papers, photos }: Application): Partial<Merchant> {
  // One number serves both the shop and its owner, and it is an empty text if it can't be parsed.
  const phone = kenyanPhone(text(a.business_phone)) ?? '';
  // `photos` and `documents` are fresh copies, because `saveStep` changes the application's own
  // ones in place and `submitted` must keep the old paths. The cover comes first among the photos.
  // Empty address parts are left out, so a building and a street without an area give "Building,
  // Street".
  return {
    name: text(a.name),
    categoryId: number(a.category_id),
    address: [a.building, a.address, a.area].filter(Boolean).join(', '),
    lat: number(a.latitude),
    lng: number(a.longitude),
    about: text(a.description),
    phone,
    hidesPhone: a.order_updates !== true,
    payoutPhone: kenyanPhone(text(a.payout_phone)),
    email: text(a.business_email),
    photos: [files.cover ?? '', ...photos].filter(Boolean),
    hours: a.hours ?? usualHours(),
    isOnlineOnly: a.mode_online === true && !a.mode_visit,
    isVisited: a.mode_visit === true,
    owner: {
      name: text(a.legal_name),
      phone,
      role: text(a.owner_role),
      idNumber: text(a.id_number),
    },
    documents: { ...papers },
    pickup: a.fulfil_pickup === true,
    delivers: a.fulfil_delivery === true,
    delivery: {
      areaMode: a.delivery_area_mode ?? 'radius',
      areas: areasIn(text(a.delivery_areas)),
      radiusKm: number(a.delivery_radius_km, 5),
      feeMode: a.delivery_fee_mode ?? 'flat',
      flatFee: number(a.delivery_fee),
      baseFee: number(a.delivery_base_fee),
      perKm: number(a.delivery_per_km),
      minOrder: number(a.min_order),
    },
    prepMinutes: number(a.prep_minutes, 30),
  };
}

/** Returns the answers from which a seeded shop could have been made. */
export function answersOf(merchant: Merchant): Answers {
  // What a shop doesn't record, such as the birth date, gets a fixed value. The full address goes
  // into `address` alone, so `detailsIn` joins it back to the same text.
  const { owner } = merchant;
  return {
    business_phone: localPhone(merchant.phone),
    preferred_contact: 'call',
    order_updates: true,
    name: merchant.name,
    category_id: merchant.categoryId,
    business_type: 'sole',
    operating_history: '1to3',
    description: merchant.about,
    latitude: merchant.lat,
    longitude: merchant.lng,
    address: merchant.address,
    mode_visit: !merchant.isOnlineOnly,
    mode_delivery: merchant.delivers,
    mode_online: merchant.isOnlineOnly,
    legal_name: owner.name,
    birth_date: '1988-03-14',
    nationality: 'Kenyan',
    owner_role: 'owner',
    id_type: 'national_id',
    id_number: owner.idNumber,
    authority_confirmed: true,
    identity_consent: true,
    ownership_confirmed: true,
    hours: merchant.hours,
    ...termsReply(merchant),
    auto_pause: true,
    payout_phone: localPhone(merchant.payoutPhone ?? merchant.phone),
    payout_confirmed: true,
    declaration: true,
  };
}
