import { nameOf } from '@/local-server/areas/accounts';
import { endDispute } from '@/local-server/areas/peerTasks';
import { decideReport, type Report, waitingReports } from '@/local-server/areas/reports';
import { merchantById } from '@/local-server/areas/shops';
import { byId } from '@/local-server/kernel/ids';
import { choiceParam, idParam, requiredText } from '@/local-server/kernel/params';
import { type RpcRoutes, staff } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { toServerTime } from '@/utils/time';
import { noteActivity } from './activity';
import { MAX_ROWS } from './lists';

const KINDS = {
  message: 'Message',
  sticker: 'Sticker',
  member: 'Member',
  review: 'Review',
  task: 'Task',
};

/**
 * The headings of the cards. They say what a decision does, because a name or a text by members
 * could claim something else.
 */
const HEADINGS = {
  message: 'Message reported',
  sticker: 'Sticker reported',
  member: 'Member reported',
  review: 'Review reported: “Action taken” hides it',
  task: 'Dispute: “Action taken” gives the diamonds to the reporter, “Dismiss” to the other member',
};

/** Describes what was reported, only in words by members. */
function targetOf(world: World, { kind, subjectId, about, words }: Report): string {
  const name = nameOf(world, about);
  if (!words) return name;
  const review = kind === 'review' && byId(world.state.market.reviews, subjectId);
  const shop = review && merchantById(world, review.merchantId);
  return `${name}${shop ? ` on ${shop.name}` : ''}: “${words}”`;
}

/**
 * Returns a function that tells whether a report is urgent: several members have complained about
 * the same person, not counting reports that staff dismissed.
 */
function urgencyIn(reports: Report[]): (report: Report) => boolean {
  const reportedBySeveral = new Set<number>();
  const firstReporters = new Map<number, number>();
  for (const { about, by, decision } of reports) {
    if (decision?.action === 'dismissed') continue;
    if ((firstReporters.get(about) ?? by) !== by) reportedBySeveral.add(about);
    else firstReporters.set(about, by);
  }
  return ({ about }) => reportedBySeveral.has(about);
}

/** Disputes about redemptions are decided in the back office. */
export const openDisputes = (world: World): number =>
  world.state.redemptions.reports.filter(({ state }) => state === 'open').length;

function queueReply(world: World) {
  const waiting = waitingReports(world);
  const isUrgent = urgencyIn(world.state.reports);
  // Urgent reports come first. The others move up as these are decided.
  const urgentFirst = waiting.toSorted((a, b) => Number(isUrgent(b)) - Number(isUrgent(a)));
  const reports = urgentFirst.slice(0, MAX_ROWS).map((report) => ({
    id: report.id,
    reason: HEADINGS[report.kind],
    details: report.reason,
    reporter: nameOf(world, report.by),
    target: targetOf(world, report),
    target_kind: KINDS[report.kind],
    target_user_id: report.about,
    at: toServerTime(report.at),
    urgent: isUrgent(report),
  }));
  return { success: true, reports, open_disputes: openDisputes(world) };
}

export const reportRoutes: RpcRoutes = {
  '/api/v1/admin/community/reports': staff(({ world }) => queueReply(world)),

  '/api/v1/admin/community/report/action': staff(({ world, caller }, params) => {
    const action = choiceParam(params, 'action', ['dismissed', 'actioned'] as const);
    const note = requiredText(params, 'note');
    const id = idParam(params, 'report_id');
    const decision = { action, note, by: caller.id };
    const { about, by, kind, subjectId } = decideReport(world, id, decision);
    const review = kind === 'review' && byId(world.state.market.reviews, subjectId);
    if (review && action === 'actioned') review.state = 'hidden';
    if (kind === 'task') endDispute(world, subjectId, action === 'actioned' ? by : about);
    const activity = action === 'dismissed' ? 'Report dismissed' : 'Report acted on';
    noteActivity(world, caller, activity, ['member', { id: about, name: nameOf(world, about) }]);
    return queueReply(world);
  }),
};
