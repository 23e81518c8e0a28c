/*
 * Saves the details of a merchant that staff enter, and checks whether a shop is complete enough
 * for review. saveMerchant first reads the business, the owner, the papers and the photo through
 * small readers that return just the fields to change. It then creates the merchant if none was
 * found and merges those fields in. Because absent fields are left out of the merged objects, a
 * partial form keeps the stored values. refuseIncomplete is a separate, stricter check, as a save
 * accepts a shop without owner or papers.
 */
import { addressWithTown, newMerchant } from '@/local-server/areas/shops/merchants';
import { keepPaper } from '@/local-server/areas/shops/papers';
import type { Merchant, Papers } from '@/local-server/areas/shops/state';
import { idParam, numberParam, requiredText, textParam } from '@/local-server/kernel/params';
import { savePicture } from '@/local-server/kernel/pictures';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { isRecord, type Wire } from '@/utils/json';
import { kenyanPhone } from '@/utils/phone';
import { isEmail } from '@/utils/typed';

const MAX_MB = 10;

/** Creates a merchant, or changes the details that were sent. A refused save changes nothing. */
export function saveMerchant(world: World, params: Wire, editedMerchant: Merchant | undefined) {
  const ref = textParam(params, 'admin_ref', 100);
  // After a lost reply the form is sent again, perhaps with changes. It is still the same merchant.
  const existing =
    editedMerchant ??
    (ref ? world.state.market.merchants.find(({ adminRef }) => adminRef === ref) : undefined);
  const business = businessIn(world, params, existing);
  const owner = ownerIn(params);
  const documents = {
    ...paperIn(world, params, 'registration'),
    ...paperIn(world, params, 'kra'),
  };
  const photo = isRecord(params.photo) ? savePicture(world, params.photo.data) : '';

  // The merchant is created after the readers have run, so a refused field doesn't leave an empty
  // shop behind.
  const merchant = existing ?? newMerchant(world);
  if (ref && !existing) merchant.adminRef = ref;
  Object.assign(merchant, business);
  Object.assign(merchant.owner, owner);
  Object.assign(merchant.documents, documents);
  // The new photo takes the place of the cover and the rest stay: A, B becomes C, B.
  if (photo) merchant.photos = [photo, ...merchant.photos.slice(1)];
  // Unlike an edit by staff, a repeated form is found by admin_ref, but both report created as
  // false.
  return { merchant, created: !existing };
}

/** Throws if a shop lacks details that staff need for their review. */
export function refuseIncomplete({ name, lat, lng, owner, documents }: Merchant): void {
  // A place counts as missing only if both figures are 0 or absent. A shop right on the equator
  // has latitude 0 and still passes thanks to its longitude.
  if (!lat && !lng) throw new Refusal('missing_location', 'Set where the business is.');
  const required = [name, owner.name, owner.phone, owner.role, owner.idNumber];
  // Either a registration or a permit will do, but the kra_doc is needed in both cases.
  const isRegistered = documents.registration_doc ?? documents.permit_doc;
  if (required.includes('') || !isRegistered || !documents.kra_doc) {
    throw new Refusal('incomplete', 'Add the owner and both documents first.');
  }
}

function businessIn(world: World, params: Wire, existing: Merchant | undefined): Partial<Merchant> {
  // For a new merchant this is true for any field, so a missing name or category is refused. For
  // an existing one, fields that weren't sent are skipped.
  const mustRead = (name: string) => !existing || params[name] !== undefined;
  const details = {
    ...(mustRead('name') && { name: requiredText(params, 'name', 80) }),
    ...(mustRead('category_id') && { categoryId: categoryIn(world, params) }),
    ...(mustRead('phone') && { phone: phoneIn(world, params, existing) }),
    ...(mustRead('email') && { email: emailIn(world, params, existing) }),
  };
  // Sending one coordinate makes pinIn ask for both, so a new latitude is never paired with an old
  // longitude.
  const pin = mustRead('latitude') || mustRead('longitude') ? pinIn(params) : {};
  return {
    ...details,
    ...pin,
    ...(mustRead('address_text') &&
      addressWithTown(textParam(params, 'address_text', 200), pin, existing)),
    ...(mustRead('about') && { about: textParam(params, 'about', 1_000) }),
  };
}

function categoryIn(world: World, params: Wire): number {
  const categoryId = idParam(params, 'category_id');
  if (world.state.market.categories.some(({ id }) => id === categoryId)) return categoryId;
  throw new Refusal('invalid_params', 'Choose a category.');
}

/**
 * Returns another shop with this phone number or email address. Two shops that already share one
 * can still be corrected.
 */
function otherShopWith(
  world: World,
  existing: Merchant | undefined,
  name: 'phone' | 'email',
  value: string,
) {
  // An empty value can't clash, so several shops may have no email address. The value must already
  // be in lower case, as the stored side is lowered before comparing.
  if (!value || value === existing?.[name].toLowerCase()) return undefined;
  // The shop itself can't turn up here, because a value equal to its own has just returned.
  return world.state.market.merchants.find((other) => other[name].toLowerCase() === value);
}

function phoneIn(world: World, params: Wire, existing: Merchant | undefined): string {
  const typedPhone = textParam(params, 'phone', 30);
  // Numbers that kenyanPhone doesn't accept can still be given with a plus sign and 10 to 15
  // digits. They are returned without the plus, and duplicates are compared in that form.
  const phone = kenyanPhone(typedPhone) ?? /^\+(\d{10,15})$/.exec(typedPhone)?.[1];
  if (!phone) throw new Refusal('invalid_phone', 'Enter the phone number of the business.');
  const otherShop = otherShopWith(world, existing, 'phone', phone);
  if (otherShop)
    throw new Refusal('duplicate_phone', `${otherShop.name} already has this phone number.`);
  return phone;
}

function emailIn(world: World, params: Wire, existing: Merchant | undefined): string {
  const email = textParam(params, 'email', 200).toLowerCase();
  // The email address is optional: an empty one skips the check and, on an edit, clears the stored
  // address.
  if (email && !isEmail(email)) {
    throw new Refusal('invalid_email', 'That email address does not look right.');
  }
  const otherShop = otherShopWith(world, existing, 'email', email);
  if (otherShop)
    throw new Refusal('duplicate_email', `${otherShop.name} already has this email address.`);
  return email;
}

function pinIn(params: Wire): Partial<Merchant> {
  const [lat, lng] = [numberParam(params, 'latitude'), numberParam(params, 'longitude')];
  if (lat === undefined || lng === undefined || Math.abs(lat) > 90 || Math.abs(lng) > 180) {
    throw new Refusal('missing_location', 'Set where the business is.');
  }
  return { lat, lng };
}

/** Reads the owner's details that were sent. A draft may have none. */
function ownerIn(params: Wire): Partial<Merchant['owner']> {
  const has = (name: string) => params[name] !== undefined;
  const phone = textParam(params, 'owner_phone', 30);
  // An owner's phone number that kenyanPhone can't read is kept as typed, so a draft can be saved
  // with it.
  return {
    ...(has('owner_name') && { name: textParam(params, 'owner_name', 100) }),
    ...(has('owner_phone') && { phone: kenyanPhone(phone) ?? phone }),
    ...(has('owner_role') && { role: textParam(params, 'owner_role', 30) }),
    ...(has('owner_id_number') && { idNumber: textParam(params, 'owner_id_number', 30) }),
  };
}

/**
 * Without a file this returns an empty object, so the stored paper survives the merge. A file sent
 * as kra ends up under kra_doc.
 */
const paperIn = (world: World, params: Wire, name: 'registration' | 'kra'): Papers =>
  isRecord(params[name]) ? { [`${name}_doc`]: keepPaper(world, params[name], MAX_MB) } : {};
