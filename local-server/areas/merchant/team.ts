/*
 * Lists the people who work in a shop, lets the owner invite and remove helpers, and lets invited
 * members answer. The shop routes reply with the whole team after a change, so the app can replace
 * its list. The invitation routes are separate, because the person invited has no role in the shop
 * yet.
 */
import { accountById, nameOf } from '@/local-server/areas/accounts';
import { merchantById } from '@/local-server/areas/shops';
import { categoryOf } from '@/local-server/areas/shops/merchants';
import {
  answerInvitation,
  dismissHelper,
  helpersOf,
  invitationsTo,
  inviteHelper,
} from '@/local-server/areas/shops/team';
import { idParam, textParam } from '@/local-server/kernel/params';
import { member, type RpcRoutes } from '@/local-server/kernel/routes';
import { maskedPhone } from '@/utils/phone';
import { ownerAndStaff, ownerOnly, type ShopCall, type ShopRoutes } from './access';

/**
 * Works for both roles, and tells the app which one the caller has. Phone numbers leave here
 * masked.
 */
function teamReply({ world, merchant, role }: ShopCall) {
  const owner = accountById(world, merchant.ownerId);
  const helpers = helpersOf(world, merchant).map((helper) => ({
    id: helper.id,
    name: nameOf(world, helper.userId),
    role: 'staff',
    state: helper.state,
    phone_masked: maskedPhone(helper.phone),
  }));
  // The owner isn't among the helpers, so this row is made up, with the id 0. If the account can't
  // be found, the name comes from the merchant and the phone is empty.
  const ownerRow = {
    id: 0,
    name: owner?.name ?? merchant.owner.name,
    role: 'owner',
    state: 'working',
    phone_masked: maskedPhone(owner?.phone ?? ''),
  };
  return { success: true, role, staff: [ownerRow, ...helpers] };
}

export const teamRoutes: ShopRoutes = {
  '/staff': ownerAndStaff(teamReply),

  '/staff/invite': ownerOnly((call, params) => {
    inviteHelper(call.world, call.merchant, call.caller, textParam(params, 'phone', 30));
    return teamReply(call);
  }),

  '/staff/remove': ownerOnly((call, params) => {
    dismissHelper(call.world, call.merchant, idParam(params, 'staff_id'));
    return teamReply(call);
  }),
};

/**
 * A full path, unlike the short ones in the shop routes. An answer accepts only if "accept" is
 * exactly true: anything else, even the text "true", is passed on as false.
 */
const INVITES = '/api/v1/community/merchant/staff-invites';

/** Routes for members who are invited to help in a shop. */
export const inviteRoutes: RpcRoutes = {
  [INVITES]: member(({ world, caller }) => ({
    success: true,
    invites: invitationsTo(world, caller).map(({ id, merchantId, invitedBy }) => {
      // May be undefined. The invitation is still listed then, without a shop name or category.
      const merchant = merchantById(world, merchantId);
      return {
        id,
        merchant: merchant?.name,
        category: merchant && categoryOf(world, merchant),
        invited_by: accountById(world, invitedBy)?.name ?? '',
      };
    }),
  })),

  [`${INVITES}/respond`]: member(({ world, caller }, params) => ({
    success: true,
    state: answerInvitation(world, caller, idParam(params, 'invite_id'), params.accept === true),
  })),
};
