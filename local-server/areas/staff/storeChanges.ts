/*
 * Shows staff the changes that owners have requested for their stores and lets them approve or
 * reject each one. The list pairs a request with its merchant and describes what would change. The
 * review route finds the request, has decideChange settle it, passes the former address to
 * notifyOfAddress and notes the activity.
 */
import { accountById } from '@/local-server/areas/accounts';
import { notifyOfAddress } from '@/local-server/areas/orders/due';
import { merchantById } from '@/local-server/areas/shops';
import { changesIn } from '@/local-server/areas/shops/changes';
import { decideChange, publicAddress } from '@/local-server/areas/shops/merchants';
import type { StoreChange } from '@/local-server/areas/shops/state';
import { choiceParam, idParam, textParam } from '@/local-server/kernel/params';
import { Refusal, type RpcRoutes, staff } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { toServerTime } from '@/utils/time';
import { noteActivity } from './activity';

/**
 * Returns a list of one or none, so that flatMap leaves out requests whose merchant can't be
 * found.
 */
function requestReply(world: World, change: StoreChange) {
  const merchant = merchantById(world, change.merchantId);
  if (!merchant) return [];
  return [
    {
      id: change.id,
      merchant_id: merchant.id,
      merchant: merchant.name,
      requested_by: accountById(world, change.userId)?.name ?? 'Somebody',
      at: toServerTime(change.at),
      changes: changesIn(world, merchant, change),
      latitude: change.values.lat,
      longitude: change.values.lng,
    },
  ];
}

export const storeChangeRoutes: RpcRoutes = {
  '/api/v1/admin/community/store-changes': staff(({ world }) => ({
    success: true,
    requests: world.state.market.changes.flatMap((change) => requestReply(world, change)),
  })),

  '/api/v1/admin/community/store-changes/review': staff(({ world, caller }, params) => {
    const id = idParam(params, 'request_id');
    const isApproved = choiceParam(params, 'action', ['approve', 'reject'] as const) === 'approve';
    const note = textParam(params, 'note');
    const change = world.state.market.changes.find((one) => one.id === id);
    const merchant = change && merchantById(world, change.merchantId);
    // This covers both cases: without a change there is no merchant either.
    if (!merchant) {
      throw new Refusal(
        'not_found',
        'This request was already decided, or the owner has changed it.',
      );
    }
    // A note is optional for an approval but required for a rejection.
    if (!isApproved && !note) throw new Refusal('invalid_params', 'Tell the owner why.');
    // The address must be read before decideChange runs, as an approval may replace it and the old
    // one would be lost.
    const previousAddress = publicAddress(merchant);
    decideChange(world, change, isApproved, note);
    notifyOfAddress(world, merchant, previousAddress);
    const activity = isApproved ? 'Store change approved' : 'Store change rejected';
    noteActivity(world, caller, activity, ['merchant', merchant]);
    return { success: true };
  }),
};
