/*
 * Keeps a running record of what staff do in the console and turns its end into a list for the
 * dashboard. Entries are appended as they happen, so their order in the array is their order in
 * time, and reading relies on that instead of sorting.
 */
import { toServerTime } from '../../../utils/time';
import { newId } from '../../kernel/ids';
import type { Account, World } from '../../kernel/world';
import { accountById } from '../accounts';

const MODELS = {
  merchant: 'community.merchant',
  listing: 'community.item',
  order: 'community.order',
} as const;

interface Entry {
  id: number;
  action: string;
  model: (typeof MODELS)[keyof typeof MODELS];
  recordId: number;
  name: string;
  byId: number;
  at: number;
}

declare module '../../kernel/world' {
  interface State {
    console: {
      /** What staff did, the newest last. */
      activity: Entry[];
    };
  }
}

/** Notes what somebody did in the console, such as "merchant_approved". */
export function noteActivity(
  world: World,
  by: Account,
  action: string,
  [kind, { id, name }]: [kind: keyof typeof MODELS, record: { id: number; name: string }],
): void {
  // The record's name is copied, so the entry keeps the name it had at that moment. The staff
  // member is kept by id and looked up on reading.
  world.state.console.activity.push({
    id: newId(world),
    action,
    model: MODELS[kind],
    recordId: id,
    name,
    byId: by.id,
    at: world.now(),
  });
}

export const recentActivity = (world: World) =>
  world.state.console.activity
    .slice(-20)
    .reverse()
    .map((entry) => ({
      id: entry.id,
      action: entry.action,
      res_model: entry.model,
      res_id: entry.recordId,
      res_name: entry.name,
      by: accountById(world, entry.byId)?.name ?? '',
      at: toServerTime(entry.at),
    }));
