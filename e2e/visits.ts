/*
 * Builds one constant table from screen keys to sample params, and types it twice. Inside the file
 * the table is checked against the exact params of each screen, so a misspelt field or a wrong
 * type is a compile error. The export then loosens it to a lookup by any string. KeyWithParams
 * links the table to the route types: a route that gains required params fails the type check
 * until it has an entry. Params that several screens share are kept in the constants and the
 * helper above the table, and are spread into the entries.
 */
import type { RouteKey, RouteParams, ScreenParams } from '@/utils/routes';

/**
 * Collects the keys of the screens that cannot be opened without params. An empty record fits a
 * type whose fields are all optional, so such a key turns into never; it does not fit a type like
 * { poolId: number }, so that key stays. Indexing with RouteKey joins the results into one union,
 * from which never disappears. The table uses this union in Pick, which makes those entries
 * mandatory, while Partial leaves the other screens free to be absent.
 */
type KeyWithParams = {
  [Key in RouteKey]: Record<string, never> extends ScreenParams[Key] ? never : Key;
}[RouteKey];

/**
 * The three values belong together: the member and the conversation must fit each other in the
 * sample data, and the entry for the member's info screen repeats the same pair of ids, 103 and
 * 4003. The gifts screen gets this very object rather than a copy, so a test that changed it would
 * change it for the other users of the table too.
 */
const toKevin = { recipientId: 103, recipientName: 'Kevin Mwangi', conversationId: 4003 };

/**
 * Returns a new object for each screen. The type repeats the end of the screen's key, so
 * 'community-share-event' gets 'event'; the review screen is the exception and uses 'merchant', to
 * suit the item it shows. The parameter is a plain string, so the compiler does not notice a
 * misspelling at the call.
 */
const shareParams = (shareType: string) => ({ ...toKevin, shareType });

/**
 * The amounts have to agree with each other, because nothing computes them: 8 dollars due at a
 * rate of 130 make 1,040 shillings. Whoever changes the price or the rate must change dueKes by
 * hand. The payment status and the enrolled screen both spread this object and add their own
 * fields, such as the phone or the receipt, so a change here reaches both.
 */
const PAID_COURSE = {
  courseId: 3,
  tierName: 'Pro',
  priceUsd: 8,
  dueUsd: 8,
  dueKes: 1_040,
  rate: 130,
  covered: false,
};

/**
 * The params with which tests open each screen that needs some. The ids are from the local server's
 * sample data. Screens can also be here if their params are optional.
 */
const visits: Partial<ScreenParams> & Pick<ScreenParams, KeyWithParams> = {
  'pool-play': { poolId: 8801 },
  'quiz-detail': { config: { id: 27, name: 'Kenyan History: Starter', entry_fee: 0.5 } },
  'pay-entry': { quiz: { id: 27, category_code: 'kenya', entry_fee: 0.5 } },
  'tournament-bracket': { tournamentId: 8_901, tournamentName: 'Weekend Quiz Cup' },
  'live-quiz-room': { quiz_id: 8_951 },
  'live-quiz-host': { quizId: 8_951 },
  'pool-results': { poolId: 8801 },
  'battle-play': { battleId: 8954 },
  'team-detail': { teamId: 8902 },
  'guest-result': { score: 4, total: 5, coins: 40 },
  'quiz-result': { score: 7, total: 10, categoryName: 'Money' },
  'crash-result': { cashed: true, multiplier: 2, amount: 1, questionsAnswered: 4, stake: 0.5 },
  'community-exam-retake-status': { paymentId: 1, certId: 6, amount: 100, phone: '254712345678' },

  'studio-clip': { clip: { id: 3, video_url: '/studio/clips/3/video' } },
  'studio-challenge-detail': { challenge: { id: 2, source_ref: '/quiz/27' } },
  'studio-contest-detail': { contest: { id: 1 } },
  'studio-edit-clip': { clip: { id: 1, topic_name: 'Free Record', duration: 12 } },

  'activity-comments': { activityId: 9_451 },
  'user-profile': { userId: 103 },

  'community-member': { id: 103 },
  'community-gallery': { id: 103 },
  'community-member-info': { id: 103, conversationId: 4003 },
  'community-event': { id: 1 },
  'community-event-join': { id: 1 },
  'community-event-attendees': { id: 1 },
  'community-event-discussion': { id: 1 },
  'community-event-itinerary': { id: 1 },
  'community-event-gallery': { id: 7 },

  'community-group-info': { conversationId: 4002 },
  'community-thread': { conversationId: 4001 },

  'community-merchant': { merchantId: 1 },
  'community-offer': { offerId: 5101, merchantId: 1 },
  'community-item': { itemId: 101, merchantId: 1 },
  'community-share-to-chat': { itemId: 101, merchantId: 1 },
  'community-cart': { merchantId: 4 },
  'community-checkout-pickup': { orderId: 7006 },
  'community-checkout-review': { orderId: 7006 },
  'community-checkout-pay': { orderId: 7006 },
  'community-payment-status': { orderId: 7006 },
  'community-order-confirmed': { orderId: 7003 },
  'community-order': { orderId: 7003 },

  'community-redeem': { offerId: 5101, merchantId: 1 },
  'community-quiz-play': { quizId: 1 },

  'community-gifts': toKevin,
  'community-gift-send': { ...toKevin, giftId: 9403 },
  'community-share-review': {
    ...shareParams('merchant'),
    item: {
      id: 1,
      title: 'Mama Zawadi Kitchen',
      metaRows: [{ icon: 'pricetag', text: '2 live offers' }],
    },
  },
  'community-share-event': shareParams('event'),
  'community-share-profile': shareParams('profile'),
  'community-share-group': shareParams('group'),
  'community-share-merchant': shareParams('merchant'),
  'community-share-product': shareParams('product'),
  'community-share-service': shareParams('service'),
  'community-share-task': shareParams('task'),
  'community-share-quiz': shareParams('quiz'),
  'community-share-badge': shareParams('badge'),
  'community-share-community': shareParams('community'),
  'community-share-follow_us': shareParams('follow_us'),
  'community-share-bazelo_app': shareParams('bazelo_app'),
  'community-share-mission': shareParams('mission'),
  'community-share-brivano_plus': shareParams('brivano_plus'),
  'community-share-location': shareParams('location'),
  'community-share-course': shareParams('course'),
  'community-share-job': shareParams('job'),
  'community-jobs': { id: 9602 },
  'community-mission': { id: 901 },
  'community-mission-contribute': { missionId: 901 },
  'community-mission-release': { missionId: 901 },

  'community-course-complete': { courseId: 2 },
  'community-course': { courseId: 1 },
  'community-course-join': { courseId: 3 },
  'community-course-checkout': { courseId: 3, tierCode: 'standard' },
  'community-course-pay': { courseId: 3, tierCode: 'standard' },
  'community-course-pay-status': {
    ...PAID_COURSE,
    membershipId: 1,
    phone: '712 345 678',
    tierCode: 'standard',
  },
  'community-course-enrolled': { ...PAID_COURSE, receipt: 'SAB12CD34E' },

  'course-exam': { certId: 5, courseId: 5 },
  'community-exam-intro': { certificationId: 6, courseId: 6 },
  'exam-quiz': { certId: 5 },
  'community-exam-review': { certId: 5 },
  'community-exam-retake': { certId: 6, courseId: 6 },
  'community-certificate': { certId: 4, courseId: 4 },
  'exam-results': { certId: 5, courseId: 5, passed: false, score: 6, total: 10 },
  'badge-detail': { badgeId: 5 },
  'badge-test': { badgeId: 5, badgeName: 'Tech Wizard' },
  'badge-purchase': { badgeId: 5, badgeName: 'Tech Wizard' },
  certificate: { categoryId: 10 },
  'category-detail': { categoryCode: 'kenya' },
  'edit-quiz': { configId: 901 },
  'quiz-rating': { configId: 2 },

  'task-detail': { taskId: 3046 },
  'task-room': { taskId: 3002 },
  'submit-work': { taskId: 3002, taskName: 'Translate a price list', reward: 18 },
  'activity-detail': { activityId: 3951 },
  'my-task-detail': { taskId: 3003 },
  'submit-activity': { taskId: 3003, taskName: 'Write captions', submissionMode: 'universal' },
  'submission-confirmed': { activityId: 3953, activityName: 'BRV-A-3953' },
  'apply-gate': { task: { id: 3046, name: 'Enter 200 receipts into a sheet', gate_tier: 'L1' } },
  'community-task-detail': { taskId: 9705 },
  'employer-profile': { employerId: 15 },

  'admin-merchant-created': { merchantId: 1 },
  'admin-merchant': { merchantId: 13 },
  'admin-merchant-approved': {
    merchantId: 1,
    result: {
      merchant: { id: 1, name: 'Java Corner', category: 'Restaurant', addressText: '', code: 'M1' },
      published: [{ id: 101, name: 'Iced coffee', price: 250, offer: null, status: 'active' }],
      listed: true,
      listedReason: '',
      merchantToken: 'K7Q2',
      ownerNotified: true,
    },
  },
  'admin-listing-new': { merchantId: 1, merchantName: 'Java Corner' },
  'admin-listing-edit': { itemId: 101 },
  'admin-listing-created': { itemId: 101 },
  'admin-listing': { itemId: 101 },
  'admin-order': { orderId: 7003 },

  'merchant-apply': { step: 11 },
  'merchant-listing': { itemId: 101 },
  'merchant-listing-pricing': { itemId: 101 },
  'merchant-listing-review': { itemId: 101 },
  'merchant-listing-published': { itemId: 101 },
  'merchant-listing-edit': { itemId: 101 },
  'merchant-listing-pause': { itemId: 101 },
  'merchant-offer-review': { offerId: 5101 },
  'merchant-order': { orderId: 7005 },
  'merchant-order-update': { orderId: 7003 },

  'discussion-thread': { threadId: 9861 },
  'study-room-detail': { room_id: 9901 },
  'friend-quiz-play': { token: 'wanjiku-2026' },
  'friend-quiz-results': { token: 'wanjiku-2026' },
  'dare-respond': { token: 'oldest-photo' },
  'spills-inbox': { token: 'tell-wanjiku' },
  'spills-send': { token: 'tell-wanjiku' },

  'topup-status': { amount: 200, phone: '254712345678' },
  withdraw: { wallet_source: 'pool' },
  'withdraw-success': { amount: 12.5, maskedPhone: '0712 *** 678', method: 'mobile' },
};

/**
 * Gives up the exact type of each entry so that code which has a screen's key only as a string can
 * look it up. Partial adds undefined to the result, which reminds callers that a screen may have
 * no entry. The check against the route types has already happened on visits, so new entries
 * belong there and not in a cast here.
 */
export const VISITS: Partial<Record<string, RouteParams>> = visits;
