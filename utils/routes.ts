/**
 * The screens that exist, by route key, and the params that each is opened with: a link to any
 * other screen is a type error, and so is a misspelt param.
 */

type Id = number | string;

/** Opened without params. */
type None = Readonly<Record<string, never>>;

/** For screens that are still to be built; whoever builds one names its params here. */
type Unnamed = RouteParams;

/** A chat: whoever opens it hands on what is known of it already. */
type Thread = {
  /**
   * The only field that a chat can't do without. It makes the params of "community-thread"
   * compulsory, while "community-sticker-create" takes a `Partial<Thread>` and opens without any.
   */
  conversationId: Id;
  /**
   * From here on a field may be missing, as `{ conversationId: 7 }` is enough to open a chat. The
   * screen can't count on a name or a picture.
   */
  peerUserId?: Id;
  peerName?: string;
  peerAvatar?: string;
  /**
   * If this is missing, the opener didn't say. That isn't the same as `false`.
   */
  isGroup?: boolean;
  memberCount?: number;
  title?: string;
  justCreatedSticker?: number;
  justSentGift?: number;
};

/** Who a gift or a card is for; who comes from no chat has none. */
type Recipient = {
  /**
   * As no field is compulsory, a screen that takes only a `Recipient`, such as "community-gifts",
   * can also be opened without params.
   */
  recipientId?: Id;
  recipientName?: string;
  recipientAvatar?: string;
  conversationId?: Id;
};

/**
 * `shareType` is compulsory, so no screen with these params can be opened without them. It is a
 * plain string: the compiler doesn't compare it with the route key.
 */
type Sharing = Recipient & { shareType: string };

/**
 * Like the other groups of screens below, this one maps route keys to params and becomes part of
 * `ScreenParams`. A key that is in none of the groups isn't a `RouteKey`, and navigating to it
 * doesn't compile.
 */
interface MemberFrameParams {
  'community-home': None;
  'community-ask': None;
  'community-notifications': None;
  'community-all-screens': None;
}

/**
 * Derived from the interface, so a screen that is added there belongs to the type at once, and
 * code that handles every key of the group can be checked for gaps.
 */
export type MemberFrameKey = keyof MemberFrameParams;

/**
 * "guest-result" is the only screen here with params, and it needs all three: the compiler refuses
 * a call that leaves out `coins`.
 */
interface OnboardingParams {
  'community-upcoming-events': None;
  'guest-play': None;
  'guest-challenge': None;
  'guest-result': { score: number; total: number; coins: number };
  'welcome-back': None;
  'onboarding-name': None;
  'onboarding-gender-main': None;
  'onboarding-socials-main': None;
  'onboarding-university-main': None;
  'onboarding-skill-level': None;
  'onboarding-top-skills': None;
  'onboarding-location': None;
}

export type OnboardingKey = keyof OnboardingParams;

/**
 * Screens about one member or event need its `id`. "community-search" opens without params, and
 * its `filters` can hold any fields, so the compiler doesn't notice a misspelt filter.
 */
interface CommunityParams {
  'community-explore': None;
  'community-interests': None;
  'community-search': { q?: string; interest?: string; filters?: RouteParams };
  'community-filters': None;
  'community-member': { id: Id; conversationId?: Id };
  'community-gallery': { id: Id; index?: number };
  'community-member-info': { id: Id; conversationId?: Id };
  'community-profile': None;
  'community-edit-profile': None;
  'community-settings': None;
  'community-blocked': None;
  'community-events': None;
  'community-event': { id: Id };
  'community-event-join': { id: Id };
  'community-event-attendees': { id: Id };
  'community-event-discussion': { id: Id };
  'community-event-itinerary': { id: Id };
  'community-event-gallery': { id: Id };
}

/**
 * The prefix "community-" doesn't decide the group: "community-inbox" is a `ChatKey`, and
 * "community-cart" a `MarketplaceKey`.
 */
export type CommunityKey = keyof CommunityParams;

/**
 * "community-group-info" needs the id of the conversation, but its title may be missing. The
 * screens without params here can't be told which chat they were opened from.
 */
interface ChatParams {
  'community-inbox': None;
  'community-new-group': None;
  'community-group-info': { conversationId: Id; title?: string };
  'community-new-chat': None;
  'community-requests': None;
  'community-thread': Thread;
  'community-sticker-create': Partial<Thread>;
}

export type ChatKey = keyof ChatParams;

/**
 * The cart is found by its merchant, but from the checkout on, the screens go by `orderId`. Items
 * and offers need the `merchantId` beside their own id, so whoever links to one must know both.
 */
interface MarketplaceParams {
  community: None;
  'community-merchants': None;
  'community-merchant': { merchantId: Id; tab?: string };
  'community-offer': { offerId: Id; merchantId: Id };
  'community-item': { itemId: Id; merchantId: Id };
  'community-saved': None;
  'community-share-to-chat': { itemId: Id; merchantId: Id };
  'community-cart': { merchantId: Id };
  'community-checkout-pickup': { orderId: Id };
  'community-checkout-review': { orderId: Id };
  'community-checkout-pay': { orderId: Id };
  'community-payment-status': { orderId: Id };
  'community-order-confirmed': { orderId: Id };
  'community-orders': None;
  'community-order': { orderId: Id };
}

export type MarketplaceKey = keyof MarketplaceParams;

/**
 * "community-scan" may know the merchant and the offer or neither. "community-redeem" needs both
 * ids, but no `scanToken`, so it has to cope with a call that brings none.
 */
interface DiamondParams {
  'community-wallet': None;
  'community-send-diamonds': None;
  'community-transfers': None;
  'community-scan': { merchantId?: Id; offerId?: Id; manual?: boolean };
  'community-redeem': { offerId: Id; merchantId: Id; scanToken?: string };
  'community-history': None;
  'community-quizzes': None;
  'community-quiz-play': { quizId: Id };
}

export type DiamondKey = keyof DiamondParams;

/**
 * Some screens take a whole object besides an id. "community-gift-send" needs only `giftId`, so
 * `gift` may be missing, whereas "community-share-review" can't be opened without its `item`.
 */
interface SharingParams {
  'community-gifts': Recipient;
  'community-gift-send': Recipient & { giftId: Id; gift?: object };
  'community-share-review': Sharing & { item: object };
  'community-mission': { id: Id };
  'community-jobs': { id?: Id };
  'community-mission-create': None;
  'community-mission-contribute': { missionId: Id };
  'community-mission-release': { missionId: Id; cancel?: boolean };
  'community-share-event': Sharing;
  'community-share-profile': Sharing;
  'community-share-group': Sharing;
  'community-share-merchant': Sharing;
  'community-share-product': Sharing;
  'community-share-service': Sharing;
  'community-share-task': Sharing;
  'community-share-quiz': Sharing;
  'community-share-badge': Sharing;
  'community-share-community': Sharing;
  'community-share-follow_us': Sharing;
  'community-share-bazelo_app': Sharing;
  'community-share-mission': Sharing;
  'community-share-brivano_plus': Sharing;
  'community-share-location': Sharing;
  'community-share-course': Sharing;
  'community-share-job': Sharing;
}

/**
 * Wider than the screens that begin with "community-share-": gifts, missions and "community-jobs"
 * belong to it too.
 */
export type SharingKey = keyof SharingParams;

/** A membership that is bought for a course, with what M-Pesa is asked for. */
type PaidCourse = {
  /**
   * Optional here as in the steps before, from "community-course-join" to "community-course-pay",
   * so these screens must also work without a course.
   */
  courseId?: Id;
  courseName?: string;
  lessons?: number;
  /**
   * This field and those below are compulsory. Both screens that take a `PaidCourse` therefore get
   * the figures from their opener, and a call without one of them doesn't compile.
   */
  tierName: string;
  /**
   * The sum is handed over in both currencies, so a screen can show either without converting it.
   */
  dueUsd: number;
  dueKes: number;
  rate: number;
  covered: boolean;
};

/**
 * "course-learn" accepts a `slug` or ids, and the compiler doesn't insist on any of them. `stageN`
 * is a text, so a number has to be converted before it is passed.
 */
interface CourseParams {
  courses: None;
  'course-detail': { slug?: string };
  'course-learn': { slug?: string; stageN?: string; certId?: Id; courseId?: Id };
  'community-course-complete': { courseId: Id };
  'community-courses': None;
  'community-course': { courseId: Id };
  'community-course-join': { courseId?: Id };
  'community-course-checkout': { courseId?: Id; tierCode: string };
  'community-course-pay': { courseId?: Id; tierCode: string };
  'community-course-pay-status': PaidCourse & {
    /**
     * Compulsory on top of the fields of `PaidCourse`: the status can only be shown for a
     * membership that already has an id.
     */
    membershipId: Id;
    phone: string;
    tierCode: string;
    reused?: boolean;
    message?: string;
  };
  'community-course-enrolled': PaidCourse & { receipt: string };
}

/**
 * "course-exam" isn't one of these keys, in spite of its prefix. It stands with the other exams in
 * `CareerParams`.
 */
export type CourseKey = keyof CourseParams;

/** An exam, by either name of its id, and the course that leads to it. */
type Exam = { certificationId?: Id; certId?: Id; certificationName?: string; courseId?: Id };

/** How an attempt at an exam ended; the page says what it assumes for whatever is missing. */
export type ExamOutcome = {
  /**
   * The id has only this name here, while an `Exam` may carry it as `certificationId`. Whoever
   * passes an exam on to its result has to put the id into this field.
   */
  certId?: Id;
  courseId?: Id;
  certificationName?: string;
  /**
   * A missing value isn't a failure: `!passed` would be true for both, so compare with `false`
   * where the difference matters.
   */
  passed?: boolean;
  /** Right answers. */
  score?: number;
  total?: number;
  /** Percent, as is the mark. */
  scorePct?: number;
  /**
   * Compare it with `scorePct`, not with `score`. For example, 18 right answers out of 24 are 75
   * percent, which reaches a mark of 70, though the number 18 doesn't.
   */
  passingScore?: number;
  certCode?: string;
  /** Server times. */
  expiresAt?: string;
  /**
   * A text, not a `Date`, so it has to be parsed before it can be compared with the current time.
   */
  nextAttemptAt?: string;
  cooldownDays?: number;
  retakeUsd?: number;
  retakeLocal?: number;
  /** Weakest first. */
  categories?: readonly unknown[];
};

/** A payment into the member's cash, made for an exam. */
type ExamPayment = Exam & {
  /**
   * Optional like the other fields, so "community-exam-retake-status" can be opened without a
   * payment to ask about.
   */
  paymentId?: Id;
  /** Shillings, and with what M-Pesa takes. */
  amount?: number;
  /**
   * Money here, while the `total` of an `ExamOutcome` goes with the count of right answers.
   */
  total?: number;
  phone?: string;
};

/**
 * The id is compulsory and the name isn't, so a screen that gets a `Badge` needs something to show
 * until it knows the name.
 */
type Badge = { badgeId: Id; badgeName?: string };

/**
 * `Partial` makes even `badgeId` optional: "badge-earned" opens without params, unlike
 * "badge-test" and "badge-purchase".
 */
type BadgeEarned = Partial<Badge> & {
  badgeLevel?: string;
  badgeIcon?: string;
  badgeColor?: string;
  score?: number;
  description?: string;
};

/** What stands on it when the server isn't asked, or says nothing of it. */
type SkillCertificate = {
  categoryCode?: string;
  userName?: string;
  achievement?: string;
  date?: string;
  verifyId?: string;
  /**
   * Only a text, unlike the `certId` of an exam or its outcome, which may be a number. Convert
   * such an id before passing it here.
   */
  certId?: string;
};

/** An employer's, to an assessment. */
type Invitation = {
  company?: string;
  role?: string;
  /**
   * Free text, as is `duration`; only `questionCount` is a number. Neither text can be used for
   * calculating without being parsed.
   */
  deadline?: string;
  questionCount?: number;
  duration?: string;
  logo?: string;
  logoColor?: string;
  description?: string;
  assessmentId?: Id;
};

/**
 * No field of an `Exam` is compulsory, so the compiler accepts a call that names neither `certId`
 * nor `certificationId`. The screens have to handle that themselves.
 */
interface CareerParams {
  'course-exam': Exam & { slug?: string; stageN?: string };
  'community-exam-intro': Exam;
  'exam-quiz': Exam;
  'community-exam-review': Exam;
  'community-exam-retake': Exam;
  'community-exam-retake-status': ExamPayment;
  'community-certificate': Exam;
  'exam-results': ExamOutcome;
  'community-exam-result': ExamOutcome;
  'community-certification': None;
  'community-agent': None;
  'community-apps': None;
  badges: None;
  'badge-detail': { badgeId: Id };
  'badge-test': Badge;
  'badge-purchase': Badge;
  'badge-earned': BadgeEarned;
  'skill-passport': None;
  /**
   * Not the same as "community-certificate", which takes an `Exam`. This one accepts the words
   * that are to stand on the certificate.
   */
  certificate: SkillCertificate;
  resume: None;
  'career-tree': None;
  'interview-prep': None;
  'prep-packs': None;
  'assessment-invite': Invitation;
  'assessment-banks': Invitation;
  'job-squads': None;
  'job-invites': None;
  jobs: None;
}

export type CareerKey = keyof CareerParams;

/**
 * Some keys differ by little. "tasks-marketplace" and "task-marketplace" are two screens, and
 * confusing them compiles, as neither has params. "community-task-detail" insists on `taskId`,
 * whereas "task-detail" takes `taskId`, `id` or nothing.
 */
interface TaskParams {
  'community-find-work': None;
  'tier-ladder': None;
  'tasks-marketplace': None;
  'task-marketplace': None;
  'community-tasks': None;
  'post-community-task': None;
  'community-task-detail': { taskId: Id };
  'task-detail': { taskId?: Id; id?: Id; justApplied?: boolean };
  'place-bid': None;
  'bid-submitted': None;
  'my-bids': None;
  'my-tasks': None;
  workspace: None;
  'time-log': None;
  'submit-work': {
    /**
     * `unknown` lets the caller pass anything, so the screen has to check the type of this value,
     * and of `task`, before it uses them.
     */
    participantId?: unknown;
    task?: unknown;
    taskId?: Id;
    reward?: number;
    taskName?: string;
  };
  'under-review': None;
  'approved-paid': None;
  'my-activities': None;
  'activity-detail': { activityId: Id };
  'l0-gate': None;
  'submit-activity': { taskId?: Id; taskName?: string; submissionMode?: string };
  'submission-confirmed': { activityId?: Id; activityName?: string };
  'my-task-detail': { taskId?: Id; task?: unknown };
  earnings: None;
  'top-taskers': None;
  'task-room': { taskId?: Id; task?: unknown };
  'apply-gate': { task?: unknown };
  'employer-profile': { employerId: Id };
}

export type TaskKey = keyof TaskParams;

/**
 * Only "review-submissions" takes params, and even its `taskId` may be missing. The other screens
 * can't be told which task or candidate they are about.
 */
interface EmployerParams {
  'employer-register': None;
  'employer-dashboard': None;
  'employer-match': None;
  'talent-search': None;
  'candidate-profile': None;
  'create-assessment': None;
  'assessment-results': None;
  'post-task': None;
  'review-submissions': { taskId?: Id };
  'hiring-challenge': None;
  verification: None;
  'match-requests': None;
  'employer-analytics': None;
  'anonymous-talent': None;
  'employer-my-postings': None;
  'my-postings': None;
  'employer-billing': None;
  billing: None;
}

export type EmployerKey = keyof EmployerParams;

/**
 * The lists have only optional params, so they also open unfiltered. Their `status` is any string,
 * and a wrong word isn't a type error. "admin-merchant-approved" needs the `result` as well as the
 * id.
 */
interface StaffParams {
  'admin-dashboard': None;
  'admin-merchants': { status?: string };
  'admin-merchant-new': { merchantId?: Id };
  'admin-merchant-created': { merchantId: Id };
  'admin-merchant': { merchantId: Id };
  'admin-merchant-approved': { result: object; merchantId: Id };
  'admin-listings': { merchantId?: Id; merchantName?: string; status?: string; sort?: string };
  'admin-listing-new': { merchantId: Id; merchantName: string };
  'admin-listing-edit': { itemId: Id };
  'admin-listing-created': { itemId: Id };
  'admin-listing': { itemId: Id };
  'admin-orders': { status?: string };
  'admin-order': { orderId: Id };
  'admin-reviews': None;
  'admin-store-changes': None;
  'admin-users-activity': None;
  'admin-users': { filter?: string; userId?: Id };
  'admin-reports': None;
  'admin-more': None;
  'admin-panel': None;
  'spec-browser': None;
  'qa-runner': None;
}

export type StaffKey = keyof StaffParams;

/**
 * "merchant-listing-new" and "merchant-offer-new" open without an id, but the steps for pricing,
 * review and publishing a listing need its `itemId`. `just` accepts only its two words, so a
 * misspelt one doesn't compile.
 */
interface MerchantParams {
  'merchant-apply-intro': None;
  'merchant-apply': { step?: number; fromChanges?: boolean };
  'merchant-application-status': { just?: 'submitted' | 'updated' };
  'merchant-apply-changes': None;
  'merchant-dashboard': None;
  'merchant-listings': None;
  'merchant-listing': { itemId: Id };
  'merchant-listing-new': { itemId?: Id; type?: string };
  'merchant-listing-pricing': { itemId: Id };
  'merchant-listing-review': { itemId: Id };
  'merchant-listing-published': { itemId: Id };
  'merchant-listing-edit': { itemId: Id };
  'merchant-listing-pause': { itemId: Id };
  'merchant-orders': None;
  'merchant-order': { orderId: Id };
  'merchant-order-update': { orderId: Id };
  'merchant-offers': None;
  'merchant-offer-new': { offerId?: Id; itemId?: Id };
  'merchant-offer-review': { offerId: Id };
  'merchant-offer-topup': None;
  'merchant-more': None;
  'merchant-earnings': None;
  'merchant-insights': None;
  'merchant-store-details': None;
  'merchant-store-hours': None;
  'merchant-store-delivery': None;
  'merchant-payout-number': None;
  'merchant-staff': None;
  'merchant-staff-invite': None;
}

export type MerchantKey = keyof MerchantParams;

/**
 * With `Unnamed`, params may be left out or have any names, so the compiler finds no misspelt ones
 * here. Replacing an entry with a type of its own makes it check every call that opens this
 * screen.
 */
interface QuizParams {
  'legacy-home': Unnamed;
  'marketing-home': Unnamed;
  explore: Unnamed;
  categories: Unnamed;
  search: Unnamed;
  quiz: Unnamed;
  'my-quizzes': Unnamed;
  'edit-quiz': Unnamed;
  'category-detail': Unnamed;
  'quiz-detail': Unnamed;
  'pay-entry': Unnamed;
  'ready-room': Unnamed;
  'quiz-play': Unnamed;
  'quiz-result': Unnamed;
  'quiz-replay': Unnamed;
  'quiz-rating': Unnamed;
  'boss-level': Unnamed;
  'quick-play': Unnamed;
  'flash-challenges': Unnamed;
  'learning-path': Unnamed;
  dashboard: Unnamed;
}

export type QuizKey = keyof QuizParams;

/**
 * Several keys come in pairs, such as "topup" and "wallet-topup", or "raffle" and
 * "economy-raffle". Each is a route of its own, and the compiler can't tell if the wrong one is
 * opened.
 */
interface WalletParams {
  wallet: Unnamed;
  credits: Unnamed;
  'credit-packages': Unnamed;
  'buy-credits': Unnamed;
  topup: Unnamed;
  'wallet-topup': Unnamed;
  'topup-status': Unnamed;
  withdraw: Unnamed;
  'wallet-withdraw': Unnamed;
  'withdraw-success': Unnamed;
  transactions: Unnamed;
  'wallet-history': Unnamed;
  'transaction-detail': Unnamed;
  ewallet: Unnamed;
  'earned-paywall': Unnamed;
  'coin-shop': Unnamed;
  'what-is-promo': Unnamed;
  'coin-history': Unnamed;
  powerups: Unnamed;
  cosmetics: Unnamed;
  boost: Unnamed;
  membership: Unnamed;
  'gift-shop': Unnamed;
  prizes: Unnamed;
  raffle: Unnamed;
  'economy-raffle': Unnamed;
}

export type WalletKey = keyof WalletParams;

/**
 * "gifts" is another screen than "community-gifts": that one accepts only the fields of a
 * `Recipient`, this one anything.
 */
interface RewardParams {
  rewards: Unnamed;
  gifts: Unnamed;
  'share-gift': Unnamed;
  'share-card': Unnamed;
  'daily-challenge': Unnamed;
  'daily-tasks': Unnamed;
  'gift-box': Unnamed;
  'reward-revealed': Unnamed;
  'gifts-hub': Unnamed;
  'send-gift': Unnamed;
  'viral-landing': Unnamed;
  streak: Unnamed;
}

export type RewardKey = keyof RewardParams;

/**
 * Easily confused with `CompeteParams`, which shares no key with it. "pool-play" is here, for
 * example, but "create-pool" is there.
 */
interface CompetitionParams {
  pools: Unnamed;
  'pool-play': Unnamed;
  'pool-results': Unnamed;
  'create-tournament': Unnamed;
  'tournament-bracket': Unnamed;
  battles: Unnamed;
  'battles-create': Unnamed;
  'battle-play': Unnamed;
  teams: Unnamed;
  'team-detail': Unnamed;
  'create-team': Unnamed;
  'live-quiz': Unnamed;
  'live-quiz-listing': Unnamed;
  'live-quiz-room': Unnamed;
  'live-quiz-host': Unnamed;
}

export type CompetitionKey = keyof CompetitionParams;

interface CompeteParams {
  compete: Unnamed;
  tournament: Unnamed;
  leaderboard: Unnamed;
  'squad-pools': Unnamed;
  'category-leaderboard': Unnamed;
  'silver-bonus': Unnamed;
  practice: Unnamed;
  crash: Unnamed;
  'crash-play': Unnamed;
  'crash-result': Unnamed;
  'season-battlepass': Unnamed;
  leagues: Unnamed;
  'weekly-challenge': Unnamed;
  spectate: Unnamed;
  'create-pool': Unnamed;
  'squad-pool-invite': Unnamed;
  'squad-battles': Unnamed;
}

export type CompeteKey = keyof CompeteParams;

/**
 * "chat" and "dm" compile without any id, unlike "community-thread", which insists on a
 * `conversationId`.
 */
interface SocialParams {
  feed: Unnamed;
  'activity-feed': Unnamed;
  discussions: Unnamed;
  'discussion-thread': Unnamed;
  'new-discussion': Unnamed;
  messages: Unnamed;
  dm: Unnamed;
  chat: Unnamed;
  'user-profile': Unnamed;
  followers: Unnamed;
  friends: Unnamed;
  'proof-wall': Unnamed;
  notifications: Unnamed;
  'study-rooms': Unnamed;
  'study-room-detail': Unnamed;
}

export type SocialKey = keyof SocialParams;

/**
 * "agent-dashboard" belongs here, but "community-agent" is a `CareerKey`.
 */
interface GrowthParams {
  social: Unnamed;
  'refer-earn': Unnamed;
  ambassador: Unnamed;
  'friend-quiz-create': Unnamed;
  'friend-quiz-play': Unnamed;
  'friend-quiz-results': Unnamed;
  'friend-quiz-mine': Unnamed;
  'friend-quiz': Unnamed;
  spills: Unnamed;
  'spills-inbox': Unnamed;
  'spills-send': Unnamed;
  dares: Unnamed;
  'my-dares': Unnamed;
  'dare-respond': Unnamed;
  polls: Unnamed;
  surveys: Unnamed;
  'agent-dashboard': Unnamed;
  'agent-starter-pack': Unnamed;
  marketing: Unnamed;
  'host-leaderboard': Unnamed;
}

export type GrowthKey = keyof GrowthParams;

/**
 * "create-quiz" is in this group, while "edit-quiz" is in `QuizParams`. Code that handles both
 * needs `StudioKey` and `QuizKey`.
 */
interface StudioParams {
  studio: Unnamed;
  'studio-feed': Unnamed;
  'studio-record': Unnamed;
  'studio-my-clips': Unnamed;
  'studio-clip': Unnamed;
  'studio-edit-clip': Unnamed;
  'studio-perf-test': Unnamed;
  'studio-challenges': Unnamed;
  'studio-challenge-detail': Unnamed;
  'studio-contests': Unnamed;
  'studio-contest-detail': Unnamed;
  'studio-profile': Unnamed;
  'studio-public-profile': Unnamed;
  'studio-ranking': Unnamed;
  'creator-wallet': Unnamed;
  'creator-challenge': Unnamed;
  'create-quiz': Unnamed;
  'ai-quiz': Unnamed;
  'recap-video': Unnamed;
  'submit-proof': Unnamed;
}

export type StudioKey = keyof StudioParams;

/**
 * "flash-challenge" differs by one letter from "flash-challenges" in `QuizParams`. Both accept any
 * params, so a slip between them compiles.
 */
interface ContentParams {
  'community-earn': Unnamed;
  'community-chat-bonus': Unnamed;
  'community-engagement': Unnamed;
  'community-creator-submit': Unnamed;
  events: Unnamed;
  'event-detail': Unnamed;
  'event-leaderboard': Unnamed;
  'flash-challenge': Unnamed;
  learn: Unnamed;
  'learn-video': Unnamed;
  'news-page': Unnamed;
  news: Unnamed;
  'blog-detail': Unnamed;
  'creator-tips': Unnamed;
  industries: Unnamed;
  'transformation-stories': Unnamed;
}

export type ContentKey = keyof ContentParams;

/**
 * Mixes both kinds of entry: `{ id: 1 }` is a type error for "faq", which takes no params, but is
 * accepted for "settings", whose params aren't named yet.
 */
interface AccountParams {
  profile: Unnamed;
  settings: Unnamed;
  'change-password': None;
  'change-email': Unnamed;
  'linked-accounts': Unnamed;
  'social-profile': Unnamed;
  'notification-prefs': Unnamed;
  'privacy-prefs': Unnamed;
  'danger-zone': Unnamed;
  sessions: Unnamed;
  referral: Unnamed;
  'support-tickets': None;
  about: None;
  faq: None;
  support: None;
  terms: None;
  privacy: None;
  'responsible-gaming': None;
  contact: None;
  'cookie-policy': None;
  'terms-and-conditions': None;
  'vs-betting': None;
  'vs-aviator': None;
}

export type AccountKey = keyof AccountParams;

/**
 * Joins the groups into one table. If two of them declared the same key with different params,
 * this interface wouldn't compile. A new group has to be added to the list, or its screens can't
 * be opened.
 */
export interface ScreenParams
  extends MemberFrameParams,
    OnboardingParams,
    CommunityParams,
    ChatParams,
    MarketplaceParams,
    DiamondParams,
    SharingParams,
    CourseParams,
    CareerParams,
    TaskParams,
    EmployerParams,
    StaffParams,
    MerchantParams,
    QuizParams,
    WalletParams,
    RewardParams,
    CompetitionParams,
    CompeteParams,
    SocialParams,
    GrowthParams,
    StudioParams,
    ContentParams,
    AccountParams {}

/**
 * The groups have no index signature, so this is a union of exact keys and not just `string`.
 */
export type RouteKey = keyof ScreenParams;

/** Shorter names that the navigator resolves, and the two that are no screens. */
export type RouteAlias =
  | 'tasks'
  | 'find-tasks'
  | 'test'
  | 'shop'
  | 'creator'
  | 'employer'
  | 'help'
  | 'blog'
  | 'home'
  | 'logout'
  | 'more';

/**
 * Only `Navigate` accepts the aliases. `Forward` takes a `RouteKey`, so "logout", for example,
 * can't replace a screen.
 */
export type RouteTarget = RouteKey | RouteAlias;

/** What travels with a route key: plain data, read by the screen that it opens. */
export type RouteParams = Readonly<Record<string, unknown>>;

/**
 * Works out the arguments after the key. An empty record fits params that are all optional, so for
 * "community-jobs" they may be left out. It doesn't fit `{ id: Id }`, so "community-mission"
 * requires them. An alias takes none at all.
 */
type Opening<Target extends RouteTarget> = Target extends RouteKey
  ? Record<string, never> extends ScreenParams[Target]
    ? [params?: ScreenParams[Target]]
    : [params: ScreenParams[Target]]
  : [];

/**
 * The params are checked exactly only if the target is a single key. For a variable of type
 * `RouteKey`, the allowed arguments of all screens are joined, and a call without compulsory
 * params compiles.
 */
export type Navigate = <Target extends RouteTarget>(
  target: Target,
  ...opening: Opening<Target>
) => void;

/** Shows a screen in place of the one that asks, which the way back then leaves out. */
export type Forward = <Key extends RouteKey>(key: Key, ...opening: Opening<Key>) => void;

/** What a screen is handed; a screen names only what it reads. */
export interface ScreenProps {
  onNavigate: Navigate;
  /** For screens that lead on by themselves: the way back must not end in them. */
  onForward?: Forward;
  onBack: () => void;
  /**
   * Not typed by route: the checks apply to the caller, and the screen receives `unknown` values.
   * It has to narrow each one before using it.
   */
  params: RouteParams;
  /** For screens that move money: the header's figures are read again. */
  onBalanceChange: () => void;
}
