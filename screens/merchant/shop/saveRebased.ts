import { currentIdempotencyKey, withIdempotencyKey } from '@/api/request';
import type { PickedFile } from '@/member-frame/kit/media';
import { type StoreProfile, workspaceApi } from '@/screens/merchant/calls';

/**
 * Applies the changes to the newest version of the shop, as another phone or Brivano may have
 * changed it.
 */
export async function saveRebased(
  valuesOf: (latest: StoreProfile) => object,
  photos?: readonly PickedFile[],
) {
  const key = currentIdempotencyKey();
  const { store: latest } = await workspaceApi.store();
  return withIdempotencyKey(key, () => workspaceApi.saveStore(valuesOf(latest), photos));
}
