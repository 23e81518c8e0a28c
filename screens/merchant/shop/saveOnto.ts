import { sendKey, underKey } from '../../../api/request';
import type { PickedFile } from '../../../member-frame/kit/media';
import { type StoreProfile, workspaceApi } from '../calls';

/** Saves what is to change in the shop as it is by now: another phone or staff may have changed it. */
export async function saveOnto(
  valuesOf: (live: StoreProfile) => object,
  photos?: readonly PickedFile[],
) {
  const key = sendKey();
  const { store: live } = await workspaceApi.store();
  return underKey(key, () => workspaceApi.saveStore(valuesOf(live), photos));
}
