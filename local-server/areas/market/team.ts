/*
 * Keeps the team of a shop as records in `market.helpers`, from invitation to dismissal. `invite`
 * adds a record as 'invited', `answer` turns it to 'working' or removes it, and `dismiss` removes
 * it in either state. People are matched by account id, not by phone number. Removal puts a new
 * array in `market.helpers`, so no caller should hold on to the old one.
 */
import { kenyanPhone } from '../../../utils/phone';
import { HOUR } from '../../kernel/days';
import { newId } from '../../kernel/ids';
import { limit } from '../../kernel/limits';
import { Refusal } from '../../kernel/routes';
import type { Account, World } from '../../kernel/world';
import { accountById } from '../accounts';
import { tell } from '../codes';
import { notify } from '../notifications';
import { reachable } from '../people/members';
import { shopOf, tellOwner } from './merchants';
import { merchantById } from './shops';
import type { Helper, Merchant } from './state';

const INVITATIONS_AN_HOUR = 20;

export const helpersOf = (world: World, { id }: Merchant): Helper[] =>
  world.state.market.helpers.filter(({ merchantId }) => merchantId === id);

const holderOf = (world: World, phone: string): Account | undefined =>
  world.state.accounts.accounts.find((account) => account.phone === phone);

export const nameOf = (world: World, { userId }: Helper): string =>
  accountById(world, userId)?.name ?? 'Member';

/** After a lost answer the shop asks once more: there is still one invitation. */
export function invite(world: World, merchant: Merchant, by: Account, typed: string): void {
  const phone = kenyanPhone(typed);
  if (!phone) throw new Refusal('invalid_phone', 'Enter a phone number, such as 0712 345 678.');
  const often = 'You have sent many invitations. Try again in an hour.';
  // The key holds the shop's id, so everybody who invites for one shop shares the 20 an hour. It
  // comes before the lookup, so that tries at numbers without an account count too.
  limit(world, `invite to ${merchant.id}`, INVITATIONS_AN_HOUR, HOUR, often);
  const person = holderOf(world, phone);
  // An account that the inviter can't reach gets the same answer as a number without one, so the
  // reply doesn't tell them apart.
  if (!person || !reachable(world, person.id, by.id)) {
    throw new Refusal('no_account', 'No Brivano account has that number. Ask them to join first.');
  }
  if (person.id === merchant.ownerId) throw new Refusal('own_number', 'That is your own number.');
  const place = shopOf(world, person.id);
  if (place) {
    const here = place.merchant === merchant;
    throw new Refusal('has_shop', `They already work in ${here ? 'your' : 'another'} shop.`);
  }
  // Asked again, a person keeps the first record, but the messages below go out once more.
  if (!helpersOf(world, merchant).some(({ userId }) => userId === person.id)) {
    world.state.market.helpers.push({
      id: newId(world),
      merchantId: merchant.id,
      userId: person.id,
      phone,
      state: 'invited',
      invitedBy: by.id,
    });
  }
  const words = `${by.name} asks you to help run ${merchant.name}.`;
  tell(world, phone, `${words} Answer in your Brivano app.`);
  notify(world, person.id, 'invitation', 'Shop invitation', words);
}

/** It ends their access at once, as that is looked up at each call. */
export function dismiss(world: World, merchant: Merchant, helperId: number): void {
  const { market } = world.state;
  // Looks among this shop's helpers alone, so an id from another shop finds nobody: then the
  // filter keeps all and nothing is sent. An open invitation is withdrawn without notice.
  const gone = helpersOf(world, merchant).find(({ id }) => id === helperId);
  market.helpers = market.helpers.filter((helper) => helper !== gone);
  if (gone?.state !== 'working') return;
  const words = 'Its owner took you off the team.';
  notify(world, gone.userId, 'system', `You no longer help at ${merchant.name}`, words);
}

export const invitesTo = (world: World, { id }: Account): Helper[] =>
  world.state.market.helpers.filter(({ state, userId }) => state === 'invited' && userId === id);

/** The same answer given twice is as good as once. */
export function answer(world: World, by: Account, id: number, accepts: boolean): string {
  const { market } = world.state;
  const asked = invitesTo(world, by).find((helper) => helper.id === id);
  const works = market.helpers.some(
    (helper) => helper.id === id && helper.userId === by.id && helper.state === 'working',
  );
  if (!accepts) {
    if (works) throw new Refusal('joined', 'You have joined this shop. Its owner can remove you.');
    // Declining twice finds no record the second time, removes nothing and gives the same reply.
    market.helpers = market.helpers.filter((helper) => helper !== asked);
    return 'declined';
  }
  // Has to come before the check of `asked`: after a first acceptance the record is no longer
  // 'invited', and a repeated call would be refused.
  if (works) return 'working';
  if (!asked) throw new Refusal('invite_gone', 'This invitation was taken back.');
  // Checked again here, as they may have joined another shop since they were invited.
  const place = shopOf(world, by.id);
  if (place) {
    throw new Refusal(
      'has_shop',
      `You already work in ${place.merchant.name}, and can only be in one shop.`,
    );
  }
  asked.state = 'working';
  const shop = merchantById(world, asked.merchantId);
  const words = 'They can see to your orders and listings now.';
  if (shop) tellOwner(world, shop, 'merchant-staff', `${by.name} joined your team`, words);
  return 'working';
}
