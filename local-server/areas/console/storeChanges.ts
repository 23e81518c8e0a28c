/*
 * Shows staff the changes that owners ask for in their shops, and carries out the decision. The
 * list compares each request with the shop as it stands now, field by field. A decision goes to
 * decideChange in the market area and is then noted in the activity.
 */
import { toServerTime } from '../../../utils/time';
import { choiceParam, idParam, textParam } from '../../kernel/params';
import { Refusal, type RpcRoutes, staff } from '../../kernel/routes';
import type { World } from '../../kernel/world';
import { accountById } from '../accounts';
import { merchantById } from '../market';
import { addressOf, decideChange } from '../market/merchants';
import type { Merchant, StoreChange } from '../market/state';
import { noteActivity } from './activity';

/**
 * Both sides are compared as the text that staff read. A field the owner did not send is undefined
 * and left out, as is one that already equals the shop's.
 */
function changesOf(world: World, merchant: Merchant, { values }: StoreChange) {
  const category = (id: number) =>
    world.state.market.categories.find((known) => known.id === id)?.name ?? '';
  // Only 0 for both means that there is no pin. A shop on the equator keeps its own: 0 and 36.8
  // give "0, 36.8".
  const pin = ({ lat, lng }: { lat: number; lng: number }) => (lat || lng ? `${lat}, ${lng}` : '');
  const { name, categoryId, address, lat, lng } = values;
  const wanted = [
    ['name', 'Name', merchant.name, name],
    [
      'category',
      'Category',
      category(merchant.categoryId),
      categoryId === undefined ? undefined : category(categoryId),
    ],
    ['address', 'Location', addressOf(merchant), address],
    [
      'pin',
      'Map pin',
      pin(merchant),
      lat === undefined || lng === undefined ? undefined : pin({ lat, lng }),
    ],
  ] as const;
  return wanted.flatMap(([field, label, from, to]) =>
    to === undefined || to === from ? [] : [{ field, label, from, to }],
  );
}

/**
 * Returns a list of one or none, so that flatMap drops a request whose shop no longer exists.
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
      changes: changesOf(world, merchant, change),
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
    const isGood = choiceParam(params, 'action', ['approve', 'reject'] as const) === 'approve';
    const note = textParam(params, 'note', 1_000);
    const change = world.state.market.changes.find((known) => known.id === id);
    const merchant = change && merchantById(world, change.merchantId);
    // Covers both a request that is gone and one whose shop is gone, so a second decision on a
    // removed request ends here.
    if (!merchant) {
      throw new Refusal('not_found', 'This request was decided, or the owner has changed it.');
    }
    // A rejection needs a reason for the owner; an approval may come without one.
    if (!isGood && !note) throw new Refusal('invalid_params', 'Tell the owner why.');
    decideChange(world, change, isGood, note);
    const done = isGood ? 'Store change approved' : 'Store change rejected';
    noteActivity(world, caller, done, ['merchant', merchant]);
    return { success: true };
  }),
};
