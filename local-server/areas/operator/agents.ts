/*
 * Answers the staff console's requests for fixed figures and keeps the list of agents in
 * `world.state.operator.agents`. Each route is wrapped in `staff`. The agent routes share that one
 * list: creating puts a record at its front, dropping changes only a status, and listing reshapes
 * the records for the panel. The area's own seed starts with an empty list, while `seededAgents`
 * builds the sample one for a caller that wants it.
 */
import { LONGEST } from '../../../utils/longest';
import { kenyanPhone, localPhone } from '../../../utils/phone';
import { newId } from '../../kernel/ids';
import { idParam, neededText, textParam } from '../../kernel/params';
import { Refusal, type RpcRoutes, staff } from '../../kernel/routes';
import { codeFor } from '../../kernel/secrets';
import { COINS, INSTALLS, OPERATIONS, PAYOUT } from './figures';

export interface Agent {
  id: number;
  name: string;
  phone: string;
  nationalId: string;
  status: 'active' | 'dropped' | 'paused';
  code: string;
  referrals: number;
  signups: number;
  /** How many of them paid for a play. */
  paid: number;
  /** Shillings. */
  earned: number;
  /** Why someone should look at them; empty when nobody has to. */
  flag: string;
}

type Seed = [
  name: string,
  phone: string,
  status: Agent['status'],
  referrals: number,
  signups: number,
  paid: number,
  earned: number,
  flag?: string,
];

const SEEDS: Seed[] = [
  ['Mercy Chebet', '0711200301', 'active', 184, 96, 41, 8_200],
  ['Dennis Ouma', '0711200302', 'active', 132, 71, 33, 6_600],
  ['Halima Yusuf', '0711200303', 'active', 260, 240, 2, 400, '61 signups from one phone'],
  ['Peter Kariuki', '0711200304', 'paused', 58, 22, 9, 1_800],
  ['Lydia Atieno', '0711200305', 'dropped', 12, 3, 0, 0],
];

const codeOf = (id: number) => `HOST-${codeFor(`agent ${id}`, 5)}`;

/**
 * Ids follow the position in `SEEDS`, from 1 to 5, and the code is built from the id. Moving a row
 * therefore changes both.
 */
export const seededAgents = (): Agent[] =>
  SEEDS.map(([name, phone, status, referrals, signups, paid, earned, flag = ''], at) => ({
    id: at + 1,
    name,
    phone,
    nationalId: '',
    status,
    code: codeOf(at + 1),
    referrals,
    signups,
    paid,
    earned,
    flag,
  }));

export const panelRoutes: RpcRoutes = {
  '/admin/ops': staff(() => OPERATIONS),
  '/admin/rtp': staff(() => PAYOUT),
  '/admin/coins': staff(() => COINS),
  '/api/admin/pwa-stats': staff(() => INSTALLS),

  '/admin/agents': staff(({ world }) => {
    const { agents } = world.state.operator;
    return {
      success: true,
      total: agents.length,
      flagged_count: agents.filter(({ flag }) => flag).length,
      agents: agents.map(({ nationalId: _, phone, earned, flag, ...agent }) => ({
        ...agent,
        phone: localPhone(phone),
        total_earned: earned,
        flagged: flag !== '',
        flag_reason: flag,
      })),
    };
  }),

  '/admin/agent/create': staff(({ world }, params) => {
    const name = neededText(params, 'name', LONGEST.line);
    const phone = kenyanPhone(neededText(params, 'phone', LONGEST.phone));
    const nationalId = textParam(params, 'national_id', LONGEST.line);
    if (!phone) throw new Refusal('Enter a Kenyan phone number, such as 0712 345 678.');
    const { agents } = world.state.operator;
    // Both numbers are normalised first, so two spellings of one number still clash. Dropped
    // agents are passed over, which frees their number for a new agent.
    if (agents.some((known) => known.status !== 'dropped' && kenyanPhone(known.phone) === phone)) {
      throw new Refusal('There is an agent with this phone number already.');
    }
    const id = newId(world);
    const none = { referrals: 0, signups: 0, paid: 0, earned: 0, flag: '' };
    const code = codeOf(id);
    agents.unshift({ id, name, phone, nationalId, status: 'active', code, ...none });
    return { success: true, code };
  }),

  '/admin/agent/drop': staff(({ world }, params) => {
    const id = idParam(params, 'agent_id');
    const agent = world.state.operator.agents.find((known) => known.id === id);
    if (!agent) throw new Refusal('We could not find that agent.');
    // The record stays in the list and in its totals. Dropping an agent twice succeeds both times.
    agent.status = 'dropped';
    return { success: true };
  }),
};
