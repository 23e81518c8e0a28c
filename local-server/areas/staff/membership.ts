/*
 * Builds the staff view of membership: a daily series, figures for a chosen range and the latest
 * events. It works everything out from the world's state on each request and stores nothing.
 * Openings and joins are both keyed by the day number from kenyanDay, so one number looks up
 * either and earlier days are found by subtraction. The range affects the figures alone; the
 * series covers a fixed number of days.
 */
import { members, nameOf } from '@/local-server/areas/accounts';
import { waitingReports } from '@/local-server/areas/reports';
import { kenyanDay, kenyanMidnight } from '@/local-server/kernel/days';
import { type RpcRoutes, staff } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { kenyanDate, toServerTime } from '@/utils/time';
import { openFlagCounts } from './members';
import { placedOrders, salesIn } from './orders';
import { openDisputes } from './reports';
import { daysIn, isWithin, type Scope, scopeParam } from './scopes';

const MONTH = 30;
/**
 * Applied after the kinds of event are merged, so one busy kind can fill the whole list.
 */
const MAX_EVENTS = 12;

/**
 * A day number has to become a moment, the midnight that starts the day, before it can be
 * formatted.
 */
const dayText = (day: number): string => kenyanDate(kenyanMidnight(day));

/** Returns how many members joined on each day. */
function joinCountsByDay(world: World): Map<number, number> {
  // Days on which nobody joined have no entry, so readers fall back to zero.
  const counts = new Map<number, number>();
  for (const { joinedAt } of members(world)) {
    const day = kenyanDay(joinedAt);
    counts.set(day, (counts.get(day) ?? 0) + 1);
  }
  return counts;
}

/** Returns null if there is nothing to compare with. */
const changePct = (current: number, before: number): number | null =>
  before === 0 ? null : Math.round(((current - before) / before) * 100);

function stats(world: World, scope: Scope) {
  const { openings, reports, redemptions } = world.state;
  const today = kenyanDay(world.now());
  const joinCounts = joinCountsByDay(world);
  // Adds up the joins of a run of days that starts at firstDay.
  const joinCountFrom = (firstDay: number, days: number) =>
    Array.from({ length: days }, (_, index) => joinCounts.get(firstDay + index) ?? 0).reduce(
      (a, b) => a + b,
      0,
    );
  const days = daysIn(scope);
  // The range includes today. With seven days and today as day 100, this adds days 94 to 100, and
  // the earlier period used for new_change_pct is days 87 to 93, so the two touch without
  // overlapping.
  const newMembers = joinCountFrom(today - days + 1, days);
  const total = members(world).length;
  const activeToday = openings.days[today] ?? 0;
  const isRecent = isWithin(world, scope);
  // What is still open counts whatever its age, while the reports figure below covers just the
  // chosen range.
  const openContentReports = waitingReports(world).length;
  const disputes = openDisputes(world);
  // Growth compares the total with the total minus the new members: 120 members of whom 20 are new
  // give 20 percent. If all of them are new there is nothing to compare with, and it is null.
  return {
    total_members: total,
    total_growth_pct: changePct(total, total - newMembers),
    active_today: activeToday,
    active_change_pct: changePct(activeToday, openings.days[today - 1] ?? 0),
    new_members: newMembers,
    new_change_pct: changePct(newMembers, joinCountFrom(today - 2 * days + 1, days)),
    flagged_accounts: openFlagCounts(world).size,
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
  // Brings four sources into one shape so that they can be sorted together. An order that is not
  // paid yet adds no event.
  const events = [
    ...members(world).map(({ id, joinedAt }) => ({
      kind: 'joined',
      userId: id,
      action: 'joined Brivano',
      at: joinedAt,
    })),
    ...flags.map(({ userId, reason, at }) => ({
      kind: 'flagged',
      userId,
      action: `was flagged: ${reason}`,
      at,
    })),
    ...orders.flatMap(({ userId, steps }) =>
      steps.paid ? [{ kind: 'purchase', userId, action: 'paid for an order', at: steps.paid }] : [],
    ),
    ...redemptions.made.map(({ userId, merchantName, at }) => ({
      kind: 'redemption',
      userId,
      action: `redeemed an offer at ${merchantName}`,
      at,
    })),
  ];
  // Sorts by the raw times, before they are turned into text. Names are looked up after the cut,
  // for the few events that remain.
  return events
    .sort((a, b) => b.at - a.at)
    .slice(0, MAX_EVENTS)
    .map(({ kind, userId, action, at }) => {
      const name = nameOf(world, userId);
      return { kind, user_id: userId, name, text: `${name} ${action}`, at: toServerTime(at) };
    });
}

export const membershipRoutes: RpcRoutes = {
  '/api/v1/admin/community/users-activity': staff(({ world }, params) => {
    const range = scopeParam(params, 'range');
    const { days } = world.state.openings;
    const today = kenyanDay(world.now());
    const joinCounts = joinCountsByDay(world);
    // Including today gives a valid day when no opening has been recorded yet; Math.min without
    // arguments would return Infinity.
    const firstDay = Math.min(today, ...Object.keys(days).map(Number));
    // The series ends today: index 0 is 29 days ago and index 29 is today. Days without data
    // appear as zeros, so there are no gaps.
    return {
      success: true,
      range,
      tracking_since: dayText(firstDay),
      series: Array.from({ length: MONTH }, (_, index) => today - MONTH + 1 + index).map((day) => ({
        day: dayText(day),
        active: days[day] ?? 0,
        new: joinCounts.get(day) ?? 0,
      })),
      stats: stats(world, range),
      recent: recentEvents(world),
    };
  }),
};
