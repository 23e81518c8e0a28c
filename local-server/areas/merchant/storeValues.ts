/*
 * Turns the submitted values of a shop form into partial merchants and a change request, without
 * changing the merchant. A field that wasn't sent is left out of the result or keeps its saved
 * value, so a form can send just a part. Bad input throws a Refusal with a message for the owner.
 * The hours and the delivery terms are returned whole, because the caller assigns them over the
 * saved objects.
 */
import { addressOf } from '@/local-server/areas/shops/merchants';
import type { Hours, Merchant, StoreChange } from '@/local-server/areas/shops/state';
import { areasIn } from '@/local-server/areas/shops/terms';
import { byId } from '@/local-server/kernel/ids';
import { choiceParam, idParam, numberParam, textParam } from '@/local-server/kernel/params';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { record, text, type Wire } from '@/utils/json';
import { kenyanPhone } from '@/utils/phone';
import { isTime, WEEKDAYS } from '@/utils/week';

/**
 * In minutes: 10,080, which is still accepted.
 */
const MAX_PREPARATION = 7 * 24 * 60;
/**
 * The largest delivery radius, itself allowed.
 */
const FARTHEST_KM = 500;
/**
 * The default limit for fees and the smallest order, in whole shillings rather than cents.
 */
const HIGHEST_AMOUNT = 1_000_000;

/** Reads the details that staff don't have to check. */
export function detailsIn(values: Wire): Partial<Merchant> {
  const details: Partial<Merchant> = {};
  if (values.about !== undefined) details.about = textParam(values, 'about', 1_000);
  if (values.phone !== undefined) {
    const input = textParam(values, 'phone', 30);
    const phone = kenyanPhone(input);
    // Only text that isn't a phone number is refused. An empty field is a valid choice: it hides
    // the number and leaves the saved one in place.
    if (input && !phone) {
      throw new Refusal('invalid_phone', 'Enter a phone number, such as 0712 345 678.');
    }
    // Staff can still see a number that the owner hides from customers.
    Object.assign(details, phone ? { phone, hidesPhone: false } : { hidesPhone: true });
  }
  return details;
}

/** Returns the changes to details that staff have checked, which they must approve. */
export function requestIn(world: World, merchant: Merchant, values: Wire): StoreChange['values'] {
  // Holds just the values that differ from the current ones. The caller takes an empty object to
  // mean that there is nothing to approve.
  const request: StoreChange['values'] = {};
  if (values.name !== undefined) {
    const name = textParam(values, 'name', 80);
    if (!name) throw new Refusal('name_missing', 'Add the name of your business.');
    if (name !== merchant.name) request.name = name;
  }
  const categoryId = idParam(values, 'category_id');
  if (categoryId && categoryId !== merchant.categoryId) {
    if (!byId(world.state.market.categories, categoryId)) {
      throw new Refusal('invalid_category', 'Choose a category from the list.');
    }
    request.categoryId = categoryId;
  }
  if (values.address !== undefined) {
    const address = textParam(values, 'address', 200);
    if (address !== addressOf(merchant)) request.address = address;
  }
  const [lat, lng] = [numberParam(values, 'latitude'), numberParam(values, 'longitude')];
  // A location needs both numbers, so one alone is ignored. This returns early, so a check for
  // another field has to go above it.
  if (lat === undefined || lng === undefined) return request;
  if (Math.abs(lat) > 90 || Math.abs(lng) > 180) {
    throw new Refusal('invalid_place', 'Place your shop on the map again.');
  }
  // Latitude and longitude go into the request as a pair, even if only one of them differs.
  return lat === merchant.lat && lng === merchant.lng ? request : { ...request, lat, lng };
}

export function hoursIn(values: Wire, merchant: Merchant): Partial<Merchant> {
  if (values.hours === undefined) return {};
  const hours = record(values.hours);
  // Builds all the days, since the result replaces the saved hours as a whole. A day that wasn't
  // sent keeps its current entry.
  const days = WEEKDAYS.map((key) => {
    const current = merchant.hours[key];
    if (hours[key] === undefined) return [key, current];
    const { open, close, closed } = record(hours[key]);
    // Keep the times for when the shop opens on this day again.
    if (closed === true) return [key, { ...current, closed: true }];
    const day = { open: text(open), close: text(close), closed: false };
    // Times in the form HH:MM sort correctly as text, so "09:00" to "17:30" passes. Hours past
    // midnight, such as "18:00" to "02:00", are refused.
    if (!isTime(day.open) || !isTime(day.close) || day.open >= day.close) {
      throw new Refusal('invalid_hours', 'Opening time must be before closing time, as HH:MM.');
    }
    return [key, day];
  });
  return { hours: Object.fromEntries(days) as Hours };
}

/**
 * Reads how orders reach members. Fields that the chosen terms don't use may be empty or invalid.
 */
export function termsIn(values: Wire, merchant: Merchant): Partial<Merchant> {
  // Without either field, the form isn't about terms and nothing changes. If just one is sent, the
  // other counts as false.
  if (values.fulfil_pickup === undefined && values.fulfil_delivery === undefined) return {};
  const hasPickup = values.fulfil_pickup === true;
  const delivers = values.fulfil_delivery === true;
  if (!hasPickup && !delivers) throw new Refusal('no_way', 'Offer pickup, delivery or both.');
  const areaMode = choiceParam(values, 'delivery_area_mode', ['radius', 'areas']);
  const feeMode = choiceParam(values, 'delivery_fee_mode', ['flat', 'free', 'distance']);
  const areas = areasIn(textParam(values, 'delivery_areas', 500));
  if (delivers && areaMode === 'areas' && areas.length === 0) {
    throw new Refusal('invalid_terms', 'Name at least one area you deliver to.');
  }
  const { delivery } = merchant;
  const isByRadius = delivers && areaMode === 'radius';
  const isByDistance = delivers && feeMode === 'distance';
  // Falls back to the saved figure when the input is unusable, unless the chosen terms need it. A
  // radius of "600" is above the limit: it is refused when delivery goes by radius, but with named
  // areas the saved radius stays.
  const read = (name: string, saved: number, problem: string | false, max = HIGHEST_AMOUNT) => {
    const value = figureIn(values[name], max);
    if (value === undefined && problem) throw new Refusal('invalid_terms', problem);
    return value ?? saved;
  };
  const radiusProblem = 'Set how far you deliver.';
  const radiusKm = read(
    'delivery_radius_km',
    delivery.radiusKm,
    isByRadius && radiusProblem,
    FARTHEST_KM,
  );
  // Zero is a valid figure for read, but a radius of 0 km would cover no one.
  if (isByRadius && radiusKm === 0) throw new Refusal('invalid_terms', radiusProblem);
  const flatProblem = feeMode === 'flat' && 'Set the delivery fee, or choose free delivery.';
  const distanceProblem = isByDistance && 'Set the base fee and the fee per km.';
  // Needed for pickup as well as delivery, so an empty field is refused here instead of falling
  // back to the saved time.
  const prepMinutes = figureIn(values.prep_minutes, MAX_PREPARATION);
  if (prepMinutes === undefined) {
    throw new Refusal('invalid_terms', 'Enter the preparation time in minutes, up to a week.');
  }
  // A preparation time that rounds to 0, such as 0.4, becomes undefined, which clears the saved
  // one. An emptied smallest order means 0, while one that wasn't sent is refused if the shop
  // delivers.
  return {
    pickup: hasPickup,
    delivers,
    prepMinutes: Math.round(prepMinutes) || undefined,
    delivery: {
      areaMode,
      areas,
      radiusKm,
      feeMode,
      flatFee: read('delivery_fee', delivery.flatFee, delivers && flatProblem),
      baseFee: read('delivery_base_fee', delivery.baseFee, distanceProblem),
      perKm: read('delivery_per_km', delivery.perKm, distanceProblem),
      minOrder:
        values.min_order === ''
          ? 0
          : read('min_order', delivery.minOrder, delivers && 'Enter the smallest order in KSh.'),
    },
  };
}

/** Reads a number that was typed. Returns undefined if it isn't one, or is out of range. */
function figureIn(input: unknown, max: number): number | undefined {
  // Blank text stays text and so fails the next check. Number would turn it into 0, a valid
  // figure.
  const value = typeof input === 'string' && input.trim() ? Number(input) : input;
  // Text such as "1,500" becomes NaN, which fails both comparisons. Both ends of the range are
  // allowed.
  return typeof value === 'number' && value >= 0 && value <= max ? value : undefined;
}
