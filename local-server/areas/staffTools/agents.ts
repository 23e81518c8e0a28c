/*
 * Serves the operator's figures to staff and manages the agents who earn from the pools they host.
 * An agent is either an entry that staff registered by phone number or a member's account, and
 * agentsOf merges the two into one list. Creating and dropping both work from that list, so they
 * see the same ids and phone numbers as the console. The dropped ids in the operator's state
 * decide whether an agent is active, and entries stay listed after a drop.
 */
import { accountById } from '@/local-server/areas/accounts';
import { hostIds, hostStatsOf } from '@/local-server/areas/hosts';
import { notify } from '@/local-server/areas/notifications';
import { invitesOf } from '@/local-server/areas/referrals';
import { newId } from '@/local-server/kernel/ids';
import { idParam, requiredText } from '@/local-server/kernel/params';
import { Refusal, type RpcRoutes, staff } from '@/local-server/kernel/routes';
import { codeFor } from '@/local-server/kernel/secrets';
import type { World } from '@/local-server/kernel/world';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { kenyanPhone, localPhone } from '@/utils/phone';
import { coinEconomy, INSTALLS, operations, payoutRatio } from './figures';

/** Agents whom staff registered before they joined. Members who host pools needn't be listed. */
export interface Agent {
  id: number;
  name: string;
  phone: string;
  code: string;
}

/**
 * Expects a number in the form that kenyanPhone returns. Deleted accounts don't count, so their
 * number can belong to a new agent.
 */
const memberWith = ({ state }: World, phone: string) =>
  state.accounts.accounts.find(
    (account) => !account.deletedAt && kenyanPhone(account.phone) === phone,
  );

/**
 * Returns the members who host pools, with their figures, and the agents who haven't joined yet.
 */
function agentsOf(world: World) {
  const { agents, dropped } = world.state.operator;
  // An agent without an account yields an empty list, which flatMap removes.
  const joinedIds = agents.flatMap(({ phone }) => memberWith(world, phone)?.id ?? []);
  // The Set keeps a registered agent who also hosts pools from being listed twice.
  const hosts = [...new Set([...joinedIds, ...hostIds(world)])]
    .flatMap((id) => accountById(world, id) ?? [])
    .filter(({ deletedAt }) => !deletedAt)
    .map((account) => ({
      id: account.id,
      name: account.name,
      code: account.referralCode,
      phone: kenyanPhone(account.phone) ?? '',
      status: dropped.includes(account.id) ? 'dropped' : 'active',
      ...hostFigures(world, account.id),
    }));
  // Pending agents appear under the id of their entry, while joined ones appear under the id of
  // their account. Their figures are 0, as there is no account to count for.
  const pendingAgents = agents
    .filter(({ phone }) => !memberWith(world, phone))
    .map(({ id, name, code, phone }) => ({
      id,
      name,
      code,
      phone,
      status: dropped.includes(id) ? 'dropped' : 'active',
      referrals: 0,
      signups: 0,
      paid: 0,
      total_earned: 0,
    }));
  return [...pendingAgents, ...hosts];
}

function hostFigures(world: World, userId: number) {
  const { players, rake } = hostStatsOf(world, userId);
  const joinedCount = invitesOf(world, userId).length;
  // One count of invited members fills both referrals and signups.
  return { referrals: joinedCount, signups: joinedCount, paid: players.length, total_earned: rake };
}

/** Tells a host about a change to their share. Agents who haven't joined can't be told. */
function notifyHost(world: World, id: number, title: string, body: string): void {
  if (accountById(world, id)) notify(world, id, 'system', title, body);
}

export const panelRoutes: RpcRoutes = {
  '/admin/ops': staff(({ world }) => operations(world)),
  '/admin/rtp': staff(({ world }) => payoutRatio(world)),
  '/admin/coins': staff(({ world }) => coinEconomy(world)),
  '/api/admin/pwa-stats': staff(() => INSTALLS),

  '/admin/agents': staff(({ world }) => {
    // Phone numbers are put in local form just for the reply. agentsOf keeps the other form,
    // because creating an agent compares numbers in it.
    const agents = agentsOf(world);
    return {
      success: true,
      total: agents.length,
      flagged_count: 0,
      agents: agents.map((agent) => ({ ...agent, phone: localPhone(agent.phone) })),
    };
  }),

  '/admin/agent/create': staff(({ world }, params) => {
    const name = requiredText(params, 'name', MAX_LENGTHS.line);
    const phone = kenyanPhone(requiredText(params, 'phone', MAX_LENGTHS.phone));
    if (!phone) throw new Refusal('Enter a Kenyan phone number, such as 0712 345 678.');
    const { operator } = world.state;
    const existing = agentsOf(world).find((agent) => agent.phone === phone);
    if (existing?.status === 'active') {
      throw new Refusal('Another agent already has this phone number.');
    }
    // A dropped agent is restored instead of registered twice. They keep their old code, and the
    // name typed in the form isn't used.
    if (existing) {
      operator.dropped = operator.dropped.filter((id) => id !== existing.id);
      notifyHost(
        world,
        existing.id,
        'You earn as a host again',
        'You get your share of your pools again.',
      );
      return { success: true, code: existing.code };
    }
    const id = newId(world);
    // A member keeps their own referral code, the one agentsOf shows for accounts. Anybody else
    // gets a code made from the new id.
    const code = memberWith(world, phone)?.referralCode ?? `HOST-${codeFor(`agent ${id}`, 5)}`;
    operator.agents.unshift({ id, name, phone, code });
    return { success: true, code };
  }),

  // A dropped agent gets no share of what their pools earn.
  '/admin/agent/drop': staff(({ world }, params) => {
    const id = idParam(params, 'agent_id');
    if (!agentsOf(world).some((agent) => agent.id === id)) {
      throw new Refusal('We could not find that agent.');
    }
    const { operator } = world.state;
    // Dropping the same agent again succeeds without a second entry or a second notice.
    if (!operator.dropped.includes(id)) {
      operator.dropped.push(id);
      const words =
        'You no longer get a share of your pools. Contact Brivano support to find out why.';
      notifyHost(world, id, 'You no longer earn as a host', words);
    }
    return { success: true };
  }),
};
