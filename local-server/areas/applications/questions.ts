import { isRecord, number, record, text, type Wire } from '../../../utils/json';
import { isTime, WEEKDAYS } from '../../../utils/week';
import { dropPicture, savePicture } from '../../kernel/pictures';
import type { World } from '../../kernel/world';
import { keepPaper } from '../market/papers';
import type { Hours, OpenDay, PaperName } from '../market/state';
import { filesOf } from './shop';
import type { Application } from './state';

/** Returns undefined for an invalid value, so that it counts as missing. */
type Read = (value: unknown) => unknown;

const words =
  (longest = 200): Read =>
  (value) =>
    text(value).trim().slice(0, longest) || undefined;

const flag: Read = (value) => value === true;

const amount: Read = (value) => {
  const read = number(value, -1);
  return read >= 0 && read <= 1_000_000 ? read : undefined;
};

const degrees: Read = (value) =>
  typeof value === 'number' && Math.abs(value) <= 180 ? value : undefined;

const oneOf =
  (...choices: string[]): Read =>
  (value) =>
    choices.find((choice) => choice === value);

function hours(value: unknown): Hours | undefined {
  const days = WEEKDAYS.map((key): [string, OpenDay] => {
    const { open, close, closed = !open } = record(record(value)[key]);
    return [key, { open: text(open), close: text(close), closed: closed === true }];
  });
  const isWritten = days.every(
    ([, { open, close, closed }]) => closed || (isTime(open) && isTime(close)),
  );
  return isWritten ? (Object.fromEntries(days) as Hours) : undefined;
}

/** The fields of each step. */
const QUESTIONS: Record<string, Read>[] = [
  {},
  {
    business_phone: words(20),
    business_email: words(),
    preferred_contact: oneOf('call', 'whatsapp', 'sms'),
    order_updates: flag,
  },
  {
    name: words(80),
    category_id: amount,
    business_type: oneOf('sole', 'company', 'partnership'),
    operating_history: oneOf('new', 'under1', '1to3', 'over3'),
    description: words(300),
  },
  {
    latitude: degrees,
    longitude: degrees,
    address: words(),
    building: words(),
    area: words(),
    mode_visit: flag,
    mode_delivery: flag,
    mode_online: flag,
    service_radius_km: amount,
  },
  {
    legal_name: words(),
    birth_date: words(10),
    nationality: words(),
    owner_role: oneOf('owner', 'director', 'authorised'),
    id_type: oneOf('national_id', 'passport', 'alien_id'),
    id_number: words(30),
    authority_confirmed: flag,
  },
  { identity_consent: flag },
  { ownership_confirmed: flag },
  {},
  {
    hours_json: hours,
    special_hours: words(),
    fulfil_pickup: flag,
    fulfil_delivery: flag,
    prep_minutes: amount,
    cutoff_minutes: amount,
    auto_pause: flag,
  },
  {
    delivery_area_mode: oneOf('radius', 'areas'),
    delivery_radius_km: amount,
    delivery_areas: words(1_000),
    delivery_fee_mode: oneOf('flat', 'free', 'distance'),
    delivery_fee: amount,
    delivery_base_fee: amount,
    delivery_per_km: amount,
    min_order: amount,
  },
  { payout_phone: words(20), payout_confirmed: flag },
  { declaration: flag },
];

const MOST_MB = 8;

/** Photos of the owner and documents, which only staff may see. */
const PRIVATE: Record<number, PaperName[]> = {
  5: ['id_front', 'id_back', 'selfie'],
  6: ['permit_doc', 'kra_doc', 'address_doc', 'registration_doc'],
};

export const LAST_STEP = QUESTIONS.length - 1;

/** Saves the answers that were sent for a step. The others stay as they were. */
export function answer(world: World, application: Application, step: number, values: Wire): void {
  const { answers, papers } = application;
  for (const name of PRIVATE[step] ?? []) {
    if (!isRecord(values[name])) continue;
    const paper = keepPaper(world, values[name], MOST_MB);
    drop(world, application, papers[name]?.path);
    papers[name] = paper;
  }
  if (step === 7) takePictures(world, application, values);
  for (const [name, read] of Object.entries(QUESTIONS[step] ?? {})) {
    if (values[name] === undefined) continue;
    const parsed = read(values[name]);
    // An empty field means the number that is already saved.
    if (name === 'id_number' && !parsed) continue;
    answers[name === 'hours_json' ? 'hours' : name] = parsed;
  }
}

/** Deletes a replaced file, unless the shop still uses it from the last submission. */
function drop(world: World, { submitted }: Application, old = ''): void {
  if (!filesOf(submitted).includes(old)) dropPicture(world, old);
}

function takePictures(world: World, application: Application, values: Wire): void {
  const { files, photos } = application;
  for (const name of ['cover', 'logo']) {
    const upload = values[name];
    if (!isRecord(upload)) continue;
    const picture = savePicture(world, upload.data);
    drop(world, application, files[name]);
    files[name] = picture;
  }
  if (!Array.isArray(values.photos)) return;
  const pictures = values.photos.slice(0, 6).map((photo) => savePicture(world, record(photo).data));
  for (const old of photos.splice(0, photos.length, ...pictures)) {
    drop(world, application, old);
  }
}
