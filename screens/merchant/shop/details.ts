import type { StoreProfile } from '../calls';

export const MOST_PHOTOS = 6;

export const detailsOf = ({
  name,
  categoryId,
  about,
  phone,
  address,
  latitude,
  longitude,
}: StoreProfile) => ({ name, categoryId, about, phone, address, latitude, longitude });

export type Details = ReturnType<typeof detailsOf>;

/** What staff will look at first, in words. */
export function reviewed(store: StoreProfile, now: Details): string[] {
  const name = now.name.trim();
  const isMoved =
    now.latitude !== store.latitude ||
    now.longitude !== store.longitude ||
    now.address.trim() !== store.address;
  return [
    name !== '' && name !== store.name && 'business name',
    now.categoryId !== 0 && now.categoryId !== store.categoryId && 'category',
    isMoved && 'location',
  ].filter((word) => word !== false);
}

/** The address of a stored photo names its id. */
const photoId = (url: string): number => Number(/[?&]a=(\d+)/.exec(url)?.[1] ?? 0);

/** `gone` are the stored photos that were taken off, where the photos changed. */
export function valuesOf(store: StoreProfile, now: Details, gone?: readonly string[]) {
  const { about, name, categoryId, address, latitude, longitude, phone } = now;
  return {
    about,
    name,
    category_id: categoryId,
    address,
    latitude,
    longitude,
    ...(phone.trim() !== store.phone && { phone }),
    ...(gone && {
      keep_photo_ids: store.photos.filter((photo) => !gone.includes(photo)).map(photoId),
    }),
  };
}
