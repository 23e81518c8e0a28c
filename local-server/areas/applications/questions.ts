/*
 * Parses what the member sends for one step and stores it in the application. `QUESTIONS` maps
 * each field of a step to a reader that returns a clean value or undefined, and fields not listed
 * there are ignored. `saveStep` first stores private papers, then the pictures of step 7, then the
 * plain answers. Files that get replaced are deleted through `dropFile`, which spares those that
 * the last submission still refers to. The position in `QUESTIONS` is the step number, so it has
 * to line up with `RULES` in `missing.ts`.
 */
import { keepPaper } from '@/local-server/areas/shops/papers';
import type { Hours, OpenDay, PaperName } from '@/local-server/areas/shops/state';
import { dropPicture, savePicture } from '@/local-server/kernel/pictures';
import type { World } from '@/local-server/kernel/world';
import { isRecord, number, record, text, type Wire } from '@/utils/json';
import { isTime, WEEKDAYS } from '@/utils/week';
import { filesOf } from './shop';
import type { Application } from './state';

/** Returns undefined for an invalid value, so that it counts as missing. */
type Reader = (value: unknown) => unknown;

/**
 * An empty or blank text becomes undefined. Longer texts are cut to the limit without an error.
 */
const shortText =
  (maxLength = 200): Reader =>
  (value) =>
    text(value).trim().slice(0, maxLength) || undefined;

/**
 * Only a real `true` counts, so the text "true" or the number 1 is stored as false.
 */
const flag: Reader = (value) => value === true;

/**
 * The fallback -1 lies outside the range, so an unreadable number ends up undefined, while 0 is
 * kept as a real answer.
 */
const amount: Reader = (value) => {
  const parsed = number(value, -1);
  return parsed >= 0 && parsed <= 1_000_000 ? parsed : undefined;
};

/**
 * Numeric texts are rejected, and so is NaN, because its comparison with 180 is false.
 */
const degrees: Reader = (value) =>
  typeof value === 'number' && Math.abs(value) <= 180 ? value : undefined;

const oneOf =
  (...choices: string[]): Reader =>
  (value) =>
    choices.find((choice) => choice === value);

/**
 * Builds a full week even if only some days were sent. A day sent with just "08:00" and "17:00" is
 * open, and a day that is absent is closed.
 */
function hours(value: unknown): Hours | undefined {
  const days = WEEKDAYS.map((key): [string, OpenDay] => {
    // The default of `closed` reads `open`, so `open` must come first in this pattern.
    const { open, close, closed = !open } = record(record(value)[key]);
    return [key, { open: text(open), close: text(close), closed: closed === true }];
  });
  // The times of closed days aren't checked, but one open day with a bad time makes the whole week
  // invalid.
  const isValid = days.every(
    ([, { open, close, closed }]) => closed || (isTime(open) && isTime(close)),
  );
  return isValid ? (Object.fromEntries(days) as Hours) : undefined;
}

/** The fields of each step. */
const QUESTIONS: Record<string, Reader>[] = [
  {},
  {
    business_phone: shortText(20),
    business_email: shortText(),
    preferred_contact: oneOf('call', 'whatsapp', 'sms'),
    order_updates: flag,
  },
  {
    name: shortText(80),
    category_id: amount,
    business_type: oneOf('sole', 'company', 'partnership'),
    operating_history: oneOf('new', 'under1', '1to3', 'over3'),
    description: shortText(300),
  },
  {
    latitude: degrees,
    longitude: degrees,
    address: shortText(),
    building: shortText(),
    area: shortText(),
    mode_visit: flag,
    mode_delivery: flag,
    mode_online: flag,
    service_radius_km: amount,
  },
  {
    legal_name: shortText(),
    birth_date: shortText(10),
    nationality: shortText(),
    owner_role: oneOf('owner', 'director', 'authorised'),
    id_type: oneOf('national_id', 'passport', 'alien_id'),
    id_number: shortText(30),
    authority_confirmed: flag,
  },
  { identity_consent: flag },
  { ownership_confirmed: flag },
  {},
  {
    hours_json: hours,
    special_hours: shortText(),
    fulfil_pickup: flag,
    fulfil_delivery: flag,
    prep_minutes: amount,
    cutoff_minutes: amount,
    auto_pause: flag,
  },
  {
    delivery_area_mode: oneOf('radius', 'areas'),
    delivery_radius_km: amount,
    delivery_areas: shortText(1_000),
    delivery_fee_mode: oneOf('flat', 'free', 'distance'),
    delivery_fee: amount,
    delivery_base_fee: amount,
    delivery_per_km: amount,
    min_order: amount,
  },
  { payout_phone: shortText(20), payout_confirmed: flag },
  { declaration: flag },
];

const MAX_MB = 8;

/** Photos of the owner and documents, which only staff may see. */
const PRIVATE_PAPERS: Record<number, PaperName[]> = {
  5: ['id_front', 'id_back', 'selfie'],
  6: ['permit_doc', 'kra_doc', 'address_doc', 'registration_doc'],
};

/**
 * The twelve entries are numbered from 0, so this is 11. It moves when a step is added.
 */
export const LAST_STEP = QUESTIONS.length - 1;

/** Saves the answers that were sent for a step. The others stay as they were. */
export function saveStep(world: World, application: Application, step: number, values: Wire): void {
  const { answers, papers } = application;
  for (const name of PRIVATE_PAPERS[step] ?? []) {
    // Anything but a record means that no new upload was sent, and the stored paper stays.
    if (!isRecord(values[name])) continue;
    // The new paper is kept before the old one is dropped, so an upload that throws leaves the old
    // file and its entry in place.
    const paper = keepPaper(world, values[name], MAX_MB);
    dropFile(world, application, papers[name]?.path);
    papers[name] = paper;
  }
  if (step === 7) savePictures(world, application, values);
  for (const [name, read] of Object.entries(QUESTIONS[step] ?? {})) {
    // A field that wasn't sent keeps its answer, whereas one sent with an invalid value is
    // overwritten with undefined and becomes missing.
    if (values[name] === undefined) continue;
    const parsed = read(values[name]);
    // An empty field means the number that is already saved.
    if (name === 'id_number' && !parsed) continue;
    // The week is stored as `hours`, the name under which the rules and `detailsIn` read it.
    answers[name === 'hours_json' ? 'hours' : name] = parsed;
  }
}

/** Deletes a replaced file, unless the shop still uses it from the last submission. */
function dropFile(world: World, { submitted }: Application, path = ''): void {
  // Files of the last submission are left for `fillShop`, which drops them once neither the shop
  // nor the new details use them.
  if (!filesOf(submitted).includes(path)) dropPicture(world, path);
}

function savePictures(world: World, application: Application, values: Wire): void {
  const { files, photos } = application;
  for (const name of ['cover', 'logo']) {
    const upload = values[name];
    if (!isRecord(upload)) continue;
    const picture = savePicture(world, upload.data);
    dropFile(world, application, files[name]);
    files[name] = picture;
  }
  // Without a list the saved photos stay, but an empty list removes them all.
  if (!Array.isArray(values.photos)) return;
  const pictures = values.photos.slice(0, 6).map((photo) => savePicture(world, record(photo).data));
  // `splice` swaps the contents in place and returns the old photos, so the loop deletes only
  // those.
  for (const oldPhoto of photos.splice(0, photos.length, ...pictures)) {
    dropFile(world, application, oldPhoto);
  }
}
