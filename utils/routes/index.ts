import type { AccountParams } from './account';
import type { ActivitiesParams } from './activities';
import type { AssistantParams } from './assistant';
import type { BadgesParams } from './badges';
import type { BattlesParams } from './battles';
import type { BonusesParams } from './bonuses';
import type { CareersParams } from './careers';
import type { ChatParams } from './chat';
import type { CoinShopParams } from './coinShop';
import type { CommunityParams } from './community';
import type { CompeteParams } from './compete';
import type { CoursesParams } from './courses';
import type { DiamondsParams } from './diamonds';
import type { DirectoryParams } from './directory';
import type { EarningsParams } from './earnings';
import type { EmployerParams } from './employer';
import type { EventsParams } from './events';
import type { ExamsParams } from './exams';
import type { GrowthParams } from './growth';
import type { HomeParams } from './home';
import type { MegaEventsParams } from './megaEvents';
import type { MemberProfileParams } from './memberProfile';
import type { MerchantParams } from './merchant';
import type { MissionsParams } from './missions';
import type { NotificationsParams } from './notifications';
import type { OnboardingParams } from './onboarding';
import type { OrdersParams } from './orders';
import type { OwnProfileParams } from './ownProfile';
import type { RouteParams } from './params';
import type { PeerTasksParams } from './peerTasks';
import type { QuizParams } from './quiz';
import type { QuizMakingParams } from './quizMaking';
import type { QuizPlayerParams } from './quizPlayer';
import type { ReadingParams } from './reading';
import type { RewardsParams } from './rewards';
import type { SharingParams } from './sharing';
import type { ShopsParams } from './shops';
import type { SocialParams } from './social';
import type { StaffParams } from './staff';
import type { StudioParams } from './studio';
import type { TasksParams } from './tasks';
import type { TeamsParams } from './teams';
import type { TournamentsParams } from './tournaments';
import type { WalletParams } from './wallet';
import type { WatchingParams } from './watching';

export type { RouteParams } from './params';

/**
 * All screens by route key, with their params. A link to a screen that doesn't exist is a type
 * error, and so is a misspelt param.
 */

export interface ScreenParams
  extends AccountParams,
    ActivitiesParams,
    AssistantParams,
    BadgesParams,
    BattlesParams,
    BonusesParams,
    CareersParams,
    ChatParams,
    CoinShopParams,
    CommunityParams,
    CompeteParams,
    CoursesParams,
    DiamondsParams,
    DirectoryParams,
    EarningsParams,
    EmployerParams,
    EventsParams,
    ExamsParams,
    GrowthParams,
    HomeParams,
    MegaEventsParams,
    MemberProfileParams,
    MerchantParams,
    MissionsParams,
    NotificationsParams,
    OnboardingParams,
    OrdersParams,
    OwnProfileParams,
    PeerTasksParams,
    QuizParams,
    QuizMakingParams,
    QuizPlayerParams,
    ReadingParams,
    RewardsParams,
    SharingParams,
    ShopsParams,
    SocialParams,
    StaffParams,
    StudioParams,
    TasksParams,
    TeamsParams,
    TournamentsParams,
    WalletParams,
    WatchingParams {}

export type RouteKey = keyof ScreenParams;

/** Other names that the navigator accepts. Two of them aren't screens. */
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

type ParamsArgs<Target extends RouteTarget> = Target extends RouteKey
  ? Record<string, never> extends ScreenParams[Target]
    ? [params?: ScreenParams[Target]]
    : [params: ScreenParams[Target]]
  : [];

export type Navigate = <Target extends RouteTarget>(
  target: Target,
  ...args: ParamsArgs<Target>
) => void;

/** Opens a page that the server chose, with the id of what it is about. */
export type NavigateNamed = (target: RouteTarget, subject: object) => void;

/** Replaces the current screen with another, so that Back doesn't return to it. */
export type Forward = <Key extends RouteKey>(key: Key, ...args: ParamsArgs<Key>) => void;

/** The props of every screen. Each screen lists only those that it uses. */
export interface ScreenProps {
  onNavigate: Navigate;
  /** For screens that open the next one automatically. Back must not return to them. */
  onForward: Forward;
  onBack: () => void;
  params: RouteParams;
  /**
   * The screen was opened with Back or from outside the app. It must not start anything that costs
   * money without a tap.
   */
  isRestored: boolean;
  /** Reloads the balance in the header. For screens that move money. */
  onBalanceChange: () => void;
}
