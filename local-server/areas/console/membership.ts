/*
 * Builds the console's page about members: a daily series, figures for a chosen range and the
 * latest events. Days are handled as consecutive Kenyan day numbers, so that periods can be found
 * by adding and subtracting, and become dates only in the reply. The range in the call shapes the
 * figures alone; the series and the events do not depend on it.
 */
import { kenyanDate, toServerTime } from '../../../utils/time';
import { kenyanDay, kenyanMidnight } from '../../kernel/days';
import { type RpcRoutes, staff } from '../../kernel/routes';
import type { World } from '../../kernel/world';
import { members, nameOf } from '../accounts';
import { waitingReports } from '../reports';
import { openFlags } from './members';
import { placedOrders, salesIn } from './orders';
import { openDisputes } from './reports';
import { daysIn, isWithin, type Scope, scopeParam } from './scopes';

/**
 * The length in days of the series, whichever range is chosen.
 */
const MONTH = 30;
const MOST_EVENTS = 12;

const dayText = (day: number): string => kenyanDate(kenyanMidnight(day));

/** Returns how many members joined on each day. */
function joinedOn(world: World): Map<number, number> {
  const counts = new Map<number, number>();
  for (const { joinedAt } of members(world)) {
    const day = kenyanDay(joinedAt);
    // Days on which nobody joined get no entry, so readers fall back to 0.
    counts.set(day, (counts.get(day) ?? 0) + 1);
  }
  return counts;
}

/** Returns null if there is nothing to compare with. */
const changePct = (now: number, before: number): number | null =>
  before === 0 ? null : Math.round(((now - before) / before) * 100);

function stats(world: World, scope: Scope) {
  const { openings, reports, redemptions } = world.state;
  const today = kenyanDay(world.now());
  const joined = joinedOn(world);
  // Adds up the days from the first one on, including it: a first day of 94 and 7 days cover 94 to
  // 100.
  const joinedFrom = (first: number, days: number) =>
    Array.from({ length: days }, (_, index) => joined.get(first + index) ?? 0).reduce(
      (a, b) => a + b,
      0,
    );
  const days = daysIn(scope);
  // With today as day 100 and a range of 7 days this covers 94 to 100, and new_change_pct compares
  // it with 87 to 93. The growth of the total takes the newcomers off again: 120 members with 20
  // new ones grew from 100, which is 20 percent.
  const newMembers = joinedFrom(today - days + 1, days);
  const total = members(world).length;
  const active = openings.days[today] ?? 0;
  const isRecent = isWithin(world, scope);
  const openContentReports = waitingReports(world).length;
  const disputes = openDisputes(world);
  return {
    total_members: total,
    total_growth_pct: changePct(total, total - newMembers),
    active_today: active,
    active_change_pct: changePct(active, openings.days[today - 1] ?? 0),
    new_members: newMembers,
    new_change_pct: changePct(newMembers, joinedFrom(today - 2 * days + 1, days)),
    flagged_accounts: openFlags(world).size,
    purchases: salesIn(world, scope, placedOrders(world)).orders,
    reports: [...reports, ...redemptions.reports].filter(({ at }) => isRecent(at)).length,
    open_reports: openContentReports + disputes,
    open_content_reports: openContentReports,
    open_disputes: disputes,
  };
}

/** Returns what members did last, newest first. */
function recentEvents(world: World) {
  const { flags, orders, redemptions } = world.state;
  // Each text is written to follow the member's name, which is put in front at the end. Orders
  // that were not paid yield no event.
  const events = [
    ...members(world).map(({ id, joinedAt }) => ({
      kind: 'joined',
      userId: id,
      what: 'joined Brivano',
      at: joinedAt,
    })),
    ...flags.map(({ userId, reason, at }) => ({
      kind: 'flagged',
      userId,
      what: `was flagged: ${reason}`,
      at,
    })),
    ...orders.flatMap(({ userId, steps }) =>
      steps.paid ? [{ kind: 'purchase', userId, what: 'paid for an order', at: steps.paid }] : [],
    ),
    ...redemptions.made.map(({ userId, merchantName, at }) => ({
      kind: 'redemption',
      userId,
      what: `redeemed an offer at ${merchantName}`,
      at,
    })),
  ];
  // Cut before the names are looked up, so that happens for at most MOST_EVENTS events.
  return events
    .sort((a, b) => b.at - a.at)
    .slice(0, MOST_EVENTS)
    .map(({ kind, userId, what, at }) => {
      const name = nameOf(world, userId);
      return { kind, user_id: userId, name, text: `${name} ${what}`, at: toServerTime(at) };
    });
}

export const membershipRoutes: RpcRoutes = {
  '/api/v1/admin/community/users-activity': staff(({ world }, params) => {
    const range = scopeParam(params, 'range');
    const { days } = world.state.openings;
    const today = kenyanDay(world.now());
    const joined = joinedOn(world);
    // The earliest day with a count of openings. Today is among the values, so the result is today
    // while nothing has been counted yet.
    const first = Math.min(today, ...Object.keys(days).map(Number));
    return {
      success: true,
      range,
      tracking_since: dayText(first),
      series: Array.from({ length: MONTH }, (_, index) => today - MONTH + 1 + index).map((day) => ({
        day: dayText(day),
        active: days[day] ?? 0,
        new: joined.get(day) ?? 0,
      })),
      stats: stats(world, range),
      recent: recentEvents(world),
    };
  }),
};
