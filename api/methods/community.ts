/*
 * Ties each community call to its backend path and to the request fields that carry its arguments.
 * The tuple type lists what the caller passes, and the names after the path follow the same order,
 * so swapping 'merchant_id' and 'item_id' in `communityView` would send each id under the other's
 * name. Where `fields` stands instead of a name, the argument is an object whose own keys are the
 * field names. `orDefault` fills in an omitted argument: `communityRedemptions()` asks for limit
 * 20 and offset 0. `communityRedeem` takes its idempotency key from the caller, who must pass the
 * same one when repeating the same redemption.
 */
import { fields, type Id, orDefault, post, quickPost, readRoute } from './route';

/**
 * The property names are also the request field names, because these objects are passed on through
 * `fields`; renaming one here changes what the server receives. Both uses wrap the type in
 * `Partial`, so a caller may leave the position out, and code that needs a complete pair can't
 * rely on this type for it. In `communityMerchants` the position shares one object with
 * `category_id` and `q`.
 */
interface Position {
  lat: number;
  lng: number;
}

/** Community marketplace, its quizzes, courses and notifications. */
export const community = {
  communityFeatured: readRoute('/api/v1/community/public/featured'),
  communityEvents: readRoute<[options?: { limit?: number }]>(
    '/api/v1/community/public/events',
    fields,
  ),
  communityCategories: readRoute('/api/v1/community/categories'),
  communityMerchants: readRoute<
    [mode: string, filters?: Partial<Position> & { category_id?: Id; q?: string }]
  >('/api/v1/community/merchants', 'mode', fields),
  communityMerchant: readRoute<[merchantId: Id]>('/api/v1/community/merchant', 'merchant_id'),
  communityView: post<[merchantId: Id, itemId: Id]>(
    '/api/v1/community/view',
    'merchant_id',
    'item_id',
  ),
  communityMerchantReviews: readRoute<
    [merchantId: Id, filters?: { stars?: number; limit?: number }]
  >('/api/v1/community/merchant/reviews', 'merchant_id', fields),
  communityReviewSubmit: post<[merchantId: Id, rating: number, body: string]>(
    '/api/v1/community/review/submit',
    'merchant_id',
    'rating',
    'body',
  ),
  communityReviewReport: post<[reviewId: Id]>('/api/v1/community/review/report', 'review_id'),
  communityFavouriteToggle: post<[kind: string, id: Id, saved: boolean]>(
    '/api/v1/community/favourite/toggle',
    'kind',
    'id',
    'saved',
  ),
  communityFavourites: readRoute<[position?: Partial<Position>]>(
    '/api/v1/community/favourites',
    fields,
  ),
  communityScan: readRoute<[qrPayload: string]>('/api/v1/community/scan', 'qr_payload'),
  communityRedeem: post<[offerId: Id, idempotencyKey: string, scanToken?: string | null]>(
    '/api/v1/community/redeem',
    'offer_id',
    'idempotency_key',
    orDefault('scan_token', null),
  ),
  communityRedemptions: readRoute<[limit?: number, offset?: number]>(
    '/api/v1/community/redemptions',
    orDefault('limit', 20),
    orDefault('offset', 0),
  ),
  communityReportRedemption: post<[redemptionId: Id, reason: string, notes?: string]>(
    '/api/v1/community/redemption/report',
    'redemption_id',
    'reason',
    orDefault('notes', ''),
  ),
  communityRate: readRoute('/api/v1/community/rate'),
  communityGoldExpiry: readRoute('/api/community/gold-expiry'),

  communityQuizList: readRoute('/api/v1/community/quiz/list'),
  communityQuizStats: readRoute('/api/v1/community/quiz/stats'),
  communityQuizStart: quickPost<[categoryId: Id]>('/api/v1/community/quiz/start', 'category_id'),
  communityQuizSubmit: post<[attemptId: Id, answers: object]>(
    '/api/v1/community/quiz/submit',
    'attempt_id',
    'answers',
  ),
  communityCourses: readRoute('/api/v1/community/courses'),
  communityCourseStats: readRoute('/api/v1/community/courses/stats'),
  communityCourseGet: readRoute<[courseId: Id]>('/api/v1/community/courses/get', 'course_id'),
  communityCourseEnroll: post<[courseId: Id]>('/api/v1/community/courses/enroll', 'course_id'),
  communityCourseCompleteLesson: post<[courseId: Id, lessonId: Id]>(
    '/api/v1/community/courses/complete-lesson',
    'course_id',
    'lesson_id',
  ),
  communityAgentCertification: readRoute('/api/v1/community/agent/certification'),

  communityNotifications: readRoute('/api/v1/community/notifications'),
  communityNotificationsReadAll: post('/api/v1/community/notifications/read-all'),
  communityNotificationPrefs: readRoute('/api/v1/community/notifications/prefs'),
  communityNotificationPrefSet: post<[kind: string, enabled: boolean]>(
    '/api/v1/community/notifications/prefs/set',
    'kind',
    'enabled',
  ),
};
