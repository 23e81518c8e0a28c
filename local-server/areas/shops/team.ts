/*
 * Lets a shop invite members by phone number, lets the invited answer, and lets the shop remove
 * them again. One `Helper` record carries the whole process: `inviteHelper` adds it as `invited`,
 * `answerInvitation` turns it into `working` or deletes it, and `dismissHelper` deletes it in
 * either state. These functions take the merchant as given and don't check whether the caller may
 * manage it, so that has to happen before the call.
 */
import { sendText } from '@/local-server/areas/codes';
import { notify } from '@/local-server/areas/notifications';
import { reachableMember } from '@/local-server/areas/people/members';
import { HOUR } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { limitTries } from '@/local-server/kernel/limits';
import { Refusal } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { kenyanPhone } from '@/utils/phone';
import { jobOf, notifyOwner } from './merchants';
import { merchantById } from './shops';
import type { Helper, Merchant } from './state';

const INVITATIONS_AN_HOUR = 20;

export const helpersOf = (world: World, { id }: Merchant): Helper[] =>
  world.state.market.helpers.filter(({ merchantId }) => merchantId === id);

const accountByPhone = (world: World, phone: string): Account | undefined =>
  world.state.accounts.accounts.find((account) => account.phone === phone);

/**
 * Invites the member with this phone number to help in a shop. Repeating it adds no second
 * invitation.
 */
export function inviteHelper(
  world: World,
  merchant: Merchant,
  caller: Account,
  phoneText: string,
): void {
  const phone = kenyanPhone(phoneText);
  if (!phone) throw new Refusal('invalid_phone', 'Enter a phone number, such as 0712 345 678.');
  const message = 'You have sent many invitations. Try again in an hour.';
  // Counted for the shop, not the caller, so two people who invite for the same shop share the 20
  // an hour. A mistyped number is refused before it counts, but a number without an account does
  // count.
  limitTries(world, `invite to ${merchant.id}`, INVITATIONS_AN_HOUR, HOUR, message);
  const person = accountByPhone(world, phone);
  // Both cases get the same refusal, so the caller can't tell a member who isn't reachable from a
  // number without an account.
  if (!person || !reachableMember(world, person.id, caller.id)) {
    throw new Refusal('no_account', 'No Brivano account has that number. Ask them to join first.');
  }
  if (person.id === merchant.ownerId) throw new Refusal('own_number', 'That is your own number.');
  const job = jobOf(world, person.id);
  if (job) {
    const isYours = job.merchant === merchant;
    throw new Refusal(
      'has_shop',
      `This person already works in ${isYours ? 'your' : 'another'} shop.`,
    );
  }
  // Only the record is skipped on a repeat. The text message and the notification below go out
  // again.
  if (!helpersOf(world, merchant).some(({ userId }) => userId === person.id)) {
    world.state.market.helpers.push({
      id: newId(world),
      merchantId: merchant.id,
      userId: person.id,
      phone,
      state: 'invited',
      invitedBy: caller.id,
    });
  }
  const words = `${caller.name} asks you to help run ${merchant.name}.`;
  sendText(world, phone, `${words} Answer in your Brivano app.`);
  notify(world, person.id, 'invitation', 'Shop invitation', words);
}

/** Removes a helper or an invitation. Access ends at once, because every call checks it. */
export function dismissHelper(world: World, merchant: Merchant, helperId: number): void {
  const { market } = world.state;
  // Searching only this shop's helpers keeps an id from another shop from matching. Without a
  // match, the filter below removes nothing and nobody is notified.
  const removedHelper = helpersOf(world, merchant).find(({ id }) => id === helperId);
  market.helpers = market.helpers.filter((helper) => helper !== removedHelper);
  if (removedHelper?.state !== 'working') return;
  const words = 'The owner has removed you from the team.';
  notify(world, removedHelper.userId, 'system', `You no longer help at ${merchant.name}`, words);
}

export const invitationsTo = (world: World, { id }: Account): Helper[] =>
  world.state.market.helpers.filter(({ state, userId }) => state === 'invited' && userId === id);

/** Accepts or declines an invitation. Repeating the same answer changes nothing. */
export function answerInvitation(
  world: World,
  caller: Account,
  id: number,
  isAccepted: boolean,
): string {
  const { market } = world.state;
  const invitation = invitationsTo(world, caller).find((helper) => helper.id === id);
  // An accepted invitation is no longer in `invitationsTo`, so a repeated answer has to be
  // recognised by the `working` record.
  const isWorking = market.helpers.some(
    (helper) => helper.id === id && helper.userId === caller.id && helper.state === 'working',
  );
  if (!isAccepted) {
    if (isWorking)
      throw new Refusal(
        'joined',
        'You have already joined this shop. To leave, ask its owner to remove you.',
      );
    // If the invitation is already gone, this removes nothing, and the reply is `declined` again.
    market.helpers = market.helpers.filter((helper) => helper !== invitation);
    return 'declined';
  }
  // This has to come before the check for a missing invitation, or a repeated acceptance would be
  // refused as `invite_gone`.
  if (isWorking) return 'working';
  if (!invitation) throw new Refusal('invite_gone', 'This invitation is no longer valid.');
  // Checked again here, because the member may have joined another shop since the invitation was
  // sent.
  const job = jobOf(world, caller.id);
  if (job) {
    throw new Refusal(
      'has_shop',
      `You already work at ${job.merchant.name}. You can only work at one shop.`,
    );
  }
  invitation.state = 'working';
  const shop = merchantById(world, invitation.merchantId);
  const words = 'They can manage your orders and listings now.';
  if (shop) notifyOwner(world, shop, 'merchant-staff', `${caller.name} joined your team`, words);
  return 'working';
}
