import type { StoreProfile } from '@/screens/merchant/calls';

export const MAX_PHOTOS = 6;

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

/** Names the changes that Brivano will review first. */
export function reviewedChanges(store: StoreProfile, details: Details): string[] {
  const name = details.name.trim();
  const isMoved =
    details.latitude !== store.latitude ||
    details.longitude !== store.longitude ||
    details.address.trim() !== store.address;
  return [
    name !== '' && name !== store.name && 'business name',
    details.categoryId !== 0 && details.categoryId !== store.categoryId && 'category',
    isMoved && 'location',
  ].filter((word) => word !== false);
}

/** Reads a stored photo's id from its address. */
const photoIdOf = (url: string): number => Number(/[?&]a=(\d+)/.exec(url)?.[1] ?? 0);

/**
 * Which stored photos to keep: those in `only`, or without it all that the shop has when it is
 * saved. Photos in `gone` are always removed.
 */
export interface PhotoFilter {
  only?: readonly string[] | undefined;
  gone: readonly string[];
}

/** Pass `photoFilter` if the photos have changed. */
export function valuesOf(store: StoreProfile, details: Details, photoFilter?: PhotoFilter) {
  const { about, name, categoryId, address, latitude, longitude, phone } = details;
  return {
    about,
    name,
    category_id: categoryId,
    address,
    latitude,
    longitude,
    ...(phone.trim() !== store.phone && { phone }),
    ...(photoFilter && { keep_photo_ids: filterPhotos(store.photos, photoFilter).map(photoIdOf) }),
  };
}

export const filterPhotos = (photos: readonly string[], { only, gone }: PhotoFilter) =>
  (only ?? photos).filter((photo) => !gone.includes(photo));
