import {
  count,
  flag,
  listOf,
  measure,
  recordOf,
  texts,
  toCounts,
  words,
} from '../../../api/fields';
import { record, records } from '../../../utils/json';
import { post, read, whole } from './call';

export type ContentReport = ReturnType<typeof toReport>;
export type StoreChangeRequest = ReturnType<typeof toStoreChange>;
export type EarnReviewRow = ReturnType<typeof toEarnReview>;
export type EarnKind = 'engagement' | 'video';

const toReport = recordOf({
  id: count('id'),
  reason: words('reason'),
  details: words('details'),
  reporter: words('reporter'),
  target: words('target'),
  targetKind: words('target_kind'),
  targetUserId: count('target_user_id'),
  at: words('at'),
  urgent: flag('urgent'),
});

const toReports = recordOf({
  reports: listOf('reports', toReport),
  /** Disputes about redemptions, which staff decide in the back office. */
  openDisputes: count('open_disputes'),
});

const toChange = recordOf({
  field: words('field'),
  label: words('label'),
  from: words('from'),
  to: words('to'),
});

const toStoreChange = recordOf({
  id: count('id'),
  merchantId: count('merchant_id'),
  merchant: words('merchant'),
  requestedBy: words('requested_by'),
  at: words('at'),
  changes: listOf('changes', toChange),
  latitude: measure('latitude'),
  longitude: measure('longitude'),
});

/** A member's claim of the earn programme, under the server's own names. */
const toEarnReview = recordOf({
  kind: words('kind'),
  id: count('id'),
  member: words('member'),
  handle: words('handle'),
  platform: words('platform'),
  url: words('url'),
  image: words('image'),
  state: words('state'),
  views_state: words('views_state'),
  created_at: words('created_at'),
  checklist: ({ checklist }) => record(checklist),
  actions: texts('actions'),
});

export const queuesApi = {
  contentReports: async () => toReports(await read('/reports')),
  /** Returns the queue after the decision. */
  reportAction: async (reportId: number, action: 'dismissed' | 'actioned', note?: string) =>
    toReports(await post('/report/action', { report_id: reportId, action, note })),

  storeChanges: async () =>
    records((await read('/store-changes')).requests).map((sent) => toStoreChange(sent)),
  async reviewStoreChange(requestId: number, action: 'approve' | 'reject', note?: string) {
    await post('/store-changes/review', { request_id: requestId, action, note });
  },

  async reviews(kind: EarnKind, status: 'waiting' | 'all' = 'waiting') {
    const { rows, waiting } = await read('/reviews', { kind, status });
    return { rows: records(rows).map((sent) => toEarnReview(sent)), waiting: toCounts(waiting) };
  },
  review: async (kind: string, id: number) =>
    toEarnReview(whole(await read('/review', { kind, id }), 'row').row),
  async reviewAction(kind: string, id: number, action: string, reason?: string) {
    await post('/review/action', { kind, id, action, reason });
  },
};
