/** The screens that exist, by route key: a link to any other is a type error. */

export type MemberFrameKey =
  'community-home' | 'community-ask' | 'community-notifications' | 'community-all-screens';

export type OnboardingKey =
  | 'community-upcoming-events'
  | 'guest-play'
  | 'guest-challenge'
  | 'guest-result'
  | 'welcome-back'
  | 'onboarding-name'
  | 'onboarding-gender-main'
  | 'onboarding-socials-main'
  | 'onboarding-university-main'
  | 'onboarding-skill-level'
  | 'onboarding-top-skills'
  | 'onboarding-location';

export type CommunityKey =
  | 'community-explore'
  | 'community-interests'
  | 'community-search'
  | 'community-filters'
  | 'community-member'
  | 'community-gallery'
  | 'community-member-info'
  | 'community-profile'
  | 'community-edit-profile'
  | 'community-settings'
  | 'community-blocked'
  | 'community-events'
  | 'community-event'
  | 'community-event-join'
  | 'community-event-attendees'
  | 'community-event-discussion'
  | 'community-event-itinerary'
  | 'community-event-gallery';

export type ChatKey =
  | 'community-inbox'
  | 'community-new-group'
  | 'community-group-info'
  | 'community-new-chat'
  | 'community-requests'
  | 'community-thread'
  | 'community-sticker-create';

export type MarketplaceKey =
  | 'community'
  | 'community-merchants'
  | 'community-merchant'
  | 'community-offer'
  | 'community-item'
  | 'community-saved'
  | 'community-share-to-chat'
  | 'community-cart'
  | 'community-checkout-pickup'
  | 'community-checkout-review'
  | 'community-checkout-pay'
  | 'community-payment-status'
  | 'community-order-confirmed'
  | 'community-orders'
  | 'community-order';

export type DiamondKey =
  | 'community-wallet'
  | 'community-send-diamonds'
  | 'community-transfers'
  | 'community-scan'
  | 'community-redeem'
  | 'community-history'
  | 'community-quizzes'
  | 'community-quiz-play';

export type SharingKey =
  | 'community-gifts'
  | 'community-gift-send'
  | 'community-share-review'
  | 'community-mission'
  | 'community-jobs'
  | 'community-mission-create'
  | 'community-mission-contribute'
  | 'community-mission-release'
  | 'community-share-event'
  | 'community-share-profile'
  | 'community-share-group'
  | 'community-share-merchant'
  | 'community-share-product'
  | 'community-share-service'
  | 'community-share-task'
  | 'community-share-quiz'
  | 'community-share-badge'
  | 'community-share-community'
  | 'community-share-follow_us'
  | 'community-share-bazelo_app'
  | 'community-share-mission'
  | 'community-share-brivano_plus'
  | 'community-share-location'
  | 'community-share-course'
  | 'community-share-job';

export type CourseKey =
  | 'courses'
  | 'course-detail'
  | 'course-learn'
  | 'community-course-complete'
  | 'community-courses'
  | 'community-course'
  | 'community-course-join'
  | 'community-course-checkout'
  | 'community-course-pay'
  | 'community-course-pay-status'
  | 'community-course-enrolled';

export type CareerKey =
  | 'course-exam'
  | 'community-exam-intro'
  | 'exam-quiz'
  | 'community-exam-review'
  | 'community-exam-retake'
  | 'community-exam-retake-status'
  | 'community-certificate'
  | 'exam-results'
  | 'community-exam-result'
  | 'community-certification'
  | 'community-agent'
  | 'community-apps'
  | 'badges'
  | 'badge-detail'
  | 'badge-test'
  | 'badge-purchase'
  | 'badge-earned'
  | 'skill-passport'
  | 'certificate'
  | 'resume'
  | 'career-tree'
  | 'interview-prep'
  | 'prep-packs'
  | 'assessment-invite'
  | 'assessment-banks'
  | 'job-squads'
  | 'job-invites'
  | 'jobs';

export type TaskKey =
  | 'community-find-work'
  | 'tier-ladder'
  | 'tasks-marketplace'
  | 'task-marketplace'
  | 'community-tasks'
  | 'post-community-task'
  | 'community-task-detail'
  | 'task-detail'
  | 'place-bid'
  | 'bid-submitted'
  | 'my-bids'
  | 'my-tasks'
  | 'workspace'
  | 'time-log'
  | 'submit-work'
  | 'under-review'
  | 'approved-paid'
  | 'my-activities'
  | 'activity-detail'
  | 'l0-gate'
  | 'submit-activity'
  | 'submission-confirmed'
  | 'my-task-detail'
  | 'earnings'
  | 'top-taskers'
  | 'task-room'
  | 'apply-gate'
  | 'employer-profile';

export type EmployerKey =
  | 'employer-register'
  | 'employer-dashboard'
  | 'employer-match'
  | 'talent-search'
  | 'candidate-profile'
  | 'create-assessment'
  | 'assessment-results'
  | 'post-task'
  | 'review-submissions'
  | 'hiring-challenge'
  | 'verification'
  | 'match-requests'
  | 'employer-analytics'
  | 'anonymous-talent'
  | 'employer-my-postings'
  | 'my-postings'
  | 'employer-billing'
  | 'billing';

export type StaffKey =
  | 'admin-dashboard'
  | 'admin-merchants'
  | 'admin-merchant-new'
  | 'admin-merchant-created'
  | 'admin-merchant'
  | 'admin-merchant-approved'
  | 'admin-listings'
  | 'admin-listing-new'
  | 'admin-listing-edit'
  | 'admin-listing-created'
  | 'admin-listing'
  | 'admin-orders'
  | 'admin-order'
  | 'admin-reviews'
  | 'admin-store-changes'
  | 'admin-users-activity'
  | 'admin-users'
  | 'admin-reports'
  | 'admin-more'
  | 'admin-panel'
  | 'spec-browser'
  | 'qa-runner';

export type MerchantKey =
  | 'merchant-apply-intro'
  | 'merchant-apply'
  | 'merchant-application-status'
  | 'merchant-apply-changes'
  | 'merchant-dashboard'
  | 'merchant-listings'
  | 'merchant-listing'
  | 'merchant-listing-new'
  | 'merchant-listing-pricing'
  | 'merchant-listing-review'
  | 'merchant-listing-published'
  | 'merchant-listing-edit'
  | 'merchant-listing-pause'
  | 'merchant-orders'
  | 'merchant-order'
  | 'merchant-order-update'
  | 'merchant-offers'
  | 'merchant-offer-new'
  | 'merchant-offer-review'
  | 'merchant-offer-topup'
  | 'merchant-more'
  | 'merchant-earnings'
  | 'merchant-insights'
  | 'merchant-store-details'
  | 'merchant-store-hours'
  | 'merchant-store-delivery'
  | 'merchant-payout-number'
  | 'merchant-staff'
  | 'merchant-staff-invite';

export type QuizKey =
  | 'legacy-home'
  | 'marketing-home'
  | 'explore'
  | 'categories'
  | 'search'
  | 'quiz'
  | 'my-quizzes'
  | 'edit-quiz'
  | 'category-detail'
  | 'quiz-detail'
  | 'pay-entry'
  | 'ready-room'
  | 'quiz-play'
  | 'quiz-result'
  | 'quiz-replay'
  | 'quiz-rating'
  | 'boss-level'
  | 'quick-play'
  | 'flash-challenges'
  | 'learning-path'
  | 'dashboard';

export type WalletKey =
  | 'wallet'
  | 'credits'
  | 'credit-packages'
  | 'buy-credits'
  | 'topup'
  | 'wallet-topup'
  | 'topup-status'
  | 'withdraw'
  | 'wallet-withdraw'
  | 'withdraw-success'
  | 'transactions'
  | 'wallet-history'
  | 'transaction-detail'
  | 'ewallet'
  | 'earned-paywall'
  | 'coin-shop'
  | 'what-is-promo'
  | 'coin-history'
  | 'powerups'
  | 'cosmetics'
  | 'boost'
  | 'membership'
  | 'gift-shop'
  | 'prizes'
  | 'raffle'
  | 'economy-raffle';

export type RewardKey =
  | 'rewards'
  | 'gifts'
  | 'share-gift'
  | 'share-card'
  | 'daily-challenge'
  | 'daily-tasks'
  | 'gift-box'
  | 'reward-revealed'
  | 'gifts-hub'
  | 'send-gift'
  | 'viral-landing'
  | 'streak';

export type CompetitionKey =
  | 'pools'
  | 'pool-play'
  | 'pool-results'
  | 'create-tournament'
  | 'tournament-bracket'
  | 'battles'
  | 'battles-create'
  | 'battle-play'
  | 'teams'
  | 'team-detail'
  | 'create-team'
  | 'live-quiz'
  | 'live-quiz-listing'
  | 'live-quiz-room'
  | 'live-quiz-host';

export type CompeteKey =
  | 'compete'
  | 'tournament'
  | 'leaderboard'
  | 'squad-pools'
  | 'category-leaderboard'
  | 'silver-bonus'
  | 'practice'
  | 'crash'
  | 'crash-play'
  | 'crash-result'
  | 'season-battlepass'
  | 'leagues'
  | 'weekly-challenge'
  | 'spectate'
  | 'create-pool'
  | 'squad-pool-invite'
  | 'squad-battles';

export type SocialKey =
  | 'feed'
  | 'activity-feed'
  | 'discussions'
  | 'discussion-thread'
  | 'new-discussion'
  | 'messages'
  | 'dm'
  | 'chat'
  | 'user-profile'
  | 'followers'
  | 'friends'
  | 'proof-wall'
  | 'notifications'
  | 'study-rooms'
  | 'study-room-detail';

export type GrowthKey =
  | 'social'
  | 'refer-earn'
  | 'ambassador'
  | 'friend-quiz-create'
  | 'friend-quiz-play'
  | 'friend-quiz-results'
  | 'friend-quiz-mine'
  | 'friend-quiz'
  | 'spills'
  | 'spills-inbox'
  | 'spills-send'
  | 'dares'
  | 'my-dares'
  | 'dare-respond'
  | 'polls'
  | 'surveys'
  | 'agent-dashboard'
  | 'agent-starter-pack'
  | 'marketing'
  | 'host-leaderboard';

export type StudioKey =
  | 'studio'
  | 'studio-feed'
  | 'studio-record'
  | 'studio-my-clips'
  | 'studio-clip'
  | 'studio-edit-clip'
  | 'studio-perf-test'
  | 'studio-challenges'
  | 'studio-challenge-detail'
  | 'studio-contests'
  | 'studio-contest-detail'
  | 'studio-profile'
  | 'studio-public-profile'
  | 'studio-ranking'
  | 'creator-wallet'
  | 'creator-challenge'
  | 'create-quiz'
  | 'ai-quiz'
  | 'recap-video'
  | 'submit-proof';

export type ContentKey =
  | 'community-earn'
  | 'community-chat-bonus'
  | 'community-engagement'
  | 'community-creator-submit'
  | 'events'
  | 'event-detail'
  | 'event-leaderboard'
  | 'flash-challenge'
  | 'learn'
  | 'learn-video'
  | 'news-page'
  | 'news'
  | 'blog-detail'
  | 'creator-tips'
  | 'industries'
  | 'transformation-stories';

export type AccountKey =
  | 'profile'
  | 'settings'
  | 'change-password'
  | 'change-email'
  | 'linked-accounts'
  | 'social-profile'
  | 'notification-prefs'
  | 'privacy-prefs'
  | 'danger-zone'
  | 'sessions'
  | 'referral'
  | 'support-tickets'
  | 'about'
  | 'faq'
  | 'support'
  | 'terms'
  | 'privacy'
  | 'responsible-gaming'
  | 'contact'
  | 'cookie-policy'
  | 'terms-and-conditions'
  | 'vs-betting'
  | 'vs-aviator';

export type RouteKey =
  | MemberFrameKey
  | OnboardingKey
  | CommunityKey
  | ChatKey
  | MarketplaceKey
  | DiamondKey
  | SharingKey
  | CourseKey
  | CareerKey
  | TaskKey
  | EmployerKey
  | StaffKey
  | MerchantKey
  | QuizKey
  | WalletKey
  | RewardKey
  | CompetitionKey
  | CompeteKey
  | SocialKey
  | GrowthKey
  | StudioKey
  | ContentKey
  | AccountKey;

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

export type RouteTarget = RouteKey | RouteAlias;

/** What travels with a route key: plain data, read by the screen that it opens. */
export type RouteParams = Readonly<Record<string, unknown>>;

export type Navigate = (target: RouteTarget, params?: RouteParams) => void;

/** What a screen is handed; a screen names only what it reads. */
export interface ScreenProps {
  onNavigate: Navigate;
  onBack: () => void;
  params: RouteParams;
  /** For screens that move money: the header's figures are read again. */
  onBalanceChange: () => void;
}
