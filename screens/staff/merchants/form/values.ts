/*
 * Converts a merchant between the server's record, the values typed in the form and the input for
 * saving, and checks the values on the way. `valuesOf` fills the form, and `businessOf` and
 * `ownerOf` build what each step sends. Phone numbers are checked in the form in which they are
 * sent, so both uses share `toE164`. The functions return new objects and leave their input
 * unchanged.
 */
import type { Form, Problems } from '@/member-frame/kit/forms/useForm';
import type { PickedFile } from '@/member-frame/kit/media';
import type { Position } from '@/platform/types';
import type { AdminMerchantRecord, MerchantInput } from '@/screens/staff/calls';
import { isEmail } from '@/utils/typed';

/** A document that the server has, or that staff have picked and not saved yet. */
export interface DocumentSlot {
  name: string;
  /**
   * Present only between picking and saving. A slot without it still counts as a document.
   */
  file?: PickedFile;
}

/** A merchant as typed, in the order of the fields on the pages. */
export interface MerchantValues {
  /** A photo that staff have picked and not saved yet. */
  photo: PickedFile | undefined;
  name: string;
  categoryId: number | undefined;
  phone: string;
  email: string;
  address: string;
  pin: Position | undefined;
  about: string;
  ownerName: string;
  ownerPhone: string;
  ownerRole: string;
  ownerId: string;
  registration: DocumentSlot | undefined;
  kra: DocumentSlot | undefined;
}

export type MerchantForm = Form<MerchantValues>;

/**
 * Also gives the empty form when there is no merchant. Missing texts become '' so that the inputs
 * have a value, and a category id of 0 counts as none chosen.
 */
export function valuesOf(merchant: AdminMerchantRecord | undefined): MerchantValues {
  const { latitude: lat, longitude: lng, owner, documents } = merchant ?? {};
  // The server can describe a document that it doesn't have, so `present` decides, not the entry
  // itself.
  const toSlot = (file: { present: boolean; name: string } | undefined) =>
    file?.present ? { name: file.name } : undefined;
  return {
    photo: undefined,
    name: merchant?.name ?? '',
    categoryId: merchant?.categoryId || undefined,
    phone: merchant?.phone ?? '',
    email: merchant?.email ?? '',
    address: merchant?.addressText ?? '',
    pin: lat !== undefined && lng !== undefined ? { lat, lng } : undefined,
    about: merchant?.about ?? '',
    ownerName: owner?.name ?? '',
    ownerPhone: owner?.phone ?? '',
    ownerRole: owner?.role ?? '',
    ownerId: owner?.idNumber ?? '',
    registration: toSlot(documents?.registration),
    kra: toSlot(documents?.kra),
  };
}

/**
 * Writes a Kenyan number in its international form. Other numbers only lose their spaces and signs.
 */
export function toE164(phone: string): string {
  // Keeps digits and plus signs: "0712 345 678" becomes "0712345678".
  const plain = phone.replace(/[^\d+]/g, '');
  // Either the country code and nine digits, or nine digits that start with 1 or 7 after an
  // optional 0. For "0712345678", `local` is "712345678" and the result "+254712345678".
  // "0812345678" matches neither and comes back as it is.
  const [, full, local] = /^(?:\+?254(\d{9})|0?([17]\d{8}))$/.exec(plain) ?? [];
  return full || local ? `+254${full ?? local}` : plain;
}

/**
 * Needs a plus and 10 to 15 digits after conversion. "+255712345678" passes, while "0812345678"
 * fails because it got no country code.
 */
const isPhone = (phone: string) => /^\+\d{10,15}$/.test(toE164(phone));

/**
 * Each entry is false or the text to show at that field. The email may be empty, but if given it
 * must look valid.
 */
export function checkBusiness(values: MerchantValues): Problems<MerchantValues> {
  const email = values.email.trim();
  return {
    name: !values.name.trim() && 'Enter the business name.',
    categoryId: !values.categoryId && 'Choose a category.',
    phone: !isPhone(values.phone) && 'Enter a phone number, for example 0712 345 678.',
    email: email !== '' && !isEmail(email) && 'That email address does not look right.',
    pin: !values.pin && 'Set the location with the map or your current location.',
  };
}

/**
 * Trims before counting, so spaces don't help an ID reach five characters. A document passes with
 * or without a file, because one saved earlier has just a name.
 */
export const isOwnerComplete = (values: MerchantValues): boolean =>
  values.ownerName.trim() !== '' &&
  isPhone(values.ownerPhone) &&
  values.ownerRole !== '' &&
  values.ownerId.trim().length >= 5 &&
  !!values.registration &&
  !!values.kra;

/**
 * Coordinates are undefined without a pin, and the photo is undefined unless one was picked since
 * the last save.
 */
export const businessOf = (values: MerchantValues): MerchantInput => ({
  name: values.name.trim(),
  categoryId: values.categoryId,
  phone: toE164(values.phone),
  email: values.email.trim(),
  addressText: values.address.trim(),
  latitude: values.pin?.lat,
  longitude: values.pin?.lng,
  about: values.about.trim(),
  photo: values.photo,
});

/**
 * An unchosen role is sent as undefined instead of an empty text. A document the server already
 * has holds no file, so it isn't uploaded again.
 */
export const ownerOf = (values: MerchantValues): MerchantInput => ({
  ownerName: values.ownerName.trim(),
  ownerPhone: toE164(values.ownerPhone),
  ownerRole: values.ownerRole || undefined,
  ownerIdNumber: values.ownerId.trim(),
  registration: values.registration?.file,
  kra: values.kra?.file,
});

/**
 * Keeps the name, so that the row still shows the document and `isOwnerComplete` still counts it.
 */
const withoutFile = (slot: DocumentSlot | undefined) => (slot?.file ? { name: slot.name } : slot);

/** Once saved, photos and documents don't have to be sent again. */
export const withoutPhoto = (values: MerchantValues) => ({ ...values, photo: undefined });
export const withoutFiles = (values: MerchantValues) => ({
  ...values,
  registration: withoutFile(values.registration),
  kra: withoutFile(values.kra),
});
