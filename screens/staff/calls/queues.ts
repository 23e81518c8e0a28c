/*
 * Holds the queues that staff work through: reports about content, changes that shops have asked
 * for, and claims of the earn programme. Each has a call that loads it and a call that sends a
 * decision. Only the decision on a report returns the updated queue, and after the other two the
 * caller has to load again to see what is left. A refused decision throws in `callStaff`, so a
 * promise that resolves means that the server accepted it.
 */
import {
  flag,
  listOf,
  numberAsSent,
  numberFrom,
  recordOf,
  textFrom,
  texts,
  toCounts,
} from '@/api/fields';
import { record, records } from '@/utils/json';
import { callStaff, readStaff, requireParts } from './call';

export type ContentReport = ReturnType<typeof toReport>;
export type StoreChangeRequest = ReturnType<typeof toStoreChange>;
export type EarnReviewRow = ReturnType<typeof toEarnReview>;
export type EarnKind = 'engagement' | 'video';

const toReport = recordOf({
  id: numberFrom('id'),
  reason: textFrom('reason'),
  details: textFrom('details'),
  reporter: textFrom('reporter'),
  target: textFrom('target'),
  targetKind: textFrom('target_kind'),
  targetUserId: numberFrom('target_user_id'),
  at: textFrom('at'),
  urgent: flag('urgent'),
});

/**
 * Used for loading the queue and for the reply to a decision, so a page can put either result in
 * the same place.
 */
const toReports = recordOf({
  reports: listOf('reports', toReport),
  /** Disputes about redemptions, which staff decide in the back office. */
  openDisputes: numberFrom('open_disputes'),
});

const toChange = recordOf({
  field: textFrom('field'),
  label: textFrom('label'),
  from: textFrom('from'),
  to: textFrom('to'),
});

/**
 * One request can change several fields, each with its old and new text in `changes`. The position
 * is sent separately, as two coordinates.
 */
const toStoreChange = recordOf({
  id: numberFrom('id'),
  merchantId: numberFrom('merchant_id'),
  merchant: textFrom('merchant'),
  requestedBy: textFrom('requested_by'),
  at: textFrom('at'),
  changes: listOf('changes', toChange),
  latitude: numberAsSent('latitude'),
  longitude: numberAsSent('longitude'),
});

/** A member's claim of the earn programme, under the server's own names. */
const toEarnReview = recordOf({
  kind: textFrom('kind'),
  id: numberFrom('id'),
  member: textFrom('member'),
  handle: textFrom('handle'),
  platform: textFrom('platform'),
  url: textFrom('url'),
  image: textFrom('image'),
  state: textFrom('state'),
  views_state: textFrom('views_state'),
  created_at: textFrom('created_at'),
  // Passed on as the server sent it, without converting its entries, so code that reads an entry
  // has to check its type.
  checklist: ({ checklist }) => record(checklist),
  actions: texts('actions'),
});

export const queuesApi = {
  contentReports: async () => toReports(await readStaff('/reports')),
  /** Returns the queue after the decision. */
  decideReport: async (reportId: number, action: 'dismissed' | 'actioned', note?: string) =>
    toReports(await callStaff('/report/action', { report_id: reportId, action, note })),

  // The reply wraps the queue in `requests`, and only the converted list is returned.
  storeChanges: async () =>
    records((await readStaff('/store-changes')).requests).map(toStoreChange),
  // The reply is awaited for its errors alone. Without the `await`, the caller would go on before
  // a refusal is known.
  async reviewStoreChange(requestId: number, action: 'approve' | 'reject', note?: string) {
    await callStaff('/store-changes/review', { request_id: requestId, action, note });
  },

  // `waiting` in the result holds counts, like `counts` in the other lists, and is separate from
  // the status "waiting" that is asked for by default.
  async earnReviews(kind: EarnKind, status: 'waiting' | 'all' = 'waiting') {
    const { rows, waiting } = await readStaff('/reviews', { kind, status });
    return { rows: records(rows).map(toEarnReview), waiting: toCounts(waiting) };
  },
  // Takes any text as the kind, because `kind` in a converted row is plain text and not an
  // `EarnKind`.
  earnReview: async (kind: string, id: number) =>
    toEarnReview(requireParts(await readStaff('/review', { kind, id }), 'row').row),
  // `action` is plain text too, as a row lists its possible actions as texts in `actions`.
  async decideEarnReview(kind: string, id: number, action: string, reason?: string) {
    await callStaff('/review/action', { kind, id, action, reason });
  },
};
