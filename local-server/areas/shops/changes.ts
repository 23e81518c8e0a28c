/*
 * Compares a shop with a requested change and returns the old and new text of its name, category,
 * location and pin where they differ.
 */
import type { World } from '@/local-server/kernel/world';
import { addressOf, categoryOf } from './merchants';
import type { Merchant, StoreChange } from './state';

/**
 * Only a pair of zeros counts as no pin: 0 and 39.67 still give "0, 39.67".
 */
const pinText = (lat: number, lng: number): string => (lat || lng ? `${lat}, ${lng}` : '');

/** Returns what would change, for the owner and for the staff who decide. */
export function changesIn(world: World, merchant: Merchant, { values }: StoreChange) {
  const { name, categoryId, lat, lng } = { ...merchant, ...values };
  const address = addressOf(merchant);
  const fields = [
    { field: 'name', label: 'Name', from: merchant.name, to: name },
    {
      field: 'category',
      label: 'Category',
      from: categoryOf(world, merchant),
      to: categoryOf(world, { categoryId }),
    },
    { field: 'address', label: 'Location', from: address, to: values.address ?? address },
    {
      field: 'pin',
      label: 'Map pin',
      from: pinText(merchant.lat, merchant.lng),
      to: pinText(lat, lng),
    },
  ];
  // Details that the request leaves out fall back to the shop's own, so their texts match and drop
  // out here.
  return fields.filter(({ from, to }) => from !== to);
}
