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
 * The screens that exist, by route key, and the params that each is opened with: a link to any
 * other screen is a type error, and so is a misspelt param.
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

type Opening<Target extends RouteTarget> = Target extends RouteKey
  ? Record<string, never> extends ScreenParams[Target]
    ? [params?: ScreenParams[Target]]
    : [params: ScreenParams[Target]]
  : [];

export type Navigate = <Target extends RouteTarget>(
  target: Target,
  ...opening: Opening<Target>
) => void;

/** Opens what the server names: a page, and on which thing. */
export type NavigateNamed = (target: RouteTarget, named: object) => void;

/** Shows a screen in place of the one that asks, which the way back then leaves out. */
export type Forward = <Key extends RouteKey>(key: Key, ...opening: Opening<Key>) => void;

/** What every screen is handed; a screen names only what it reads. */
export interface ScreenProps {
  onNavigate: Navigate;
  /** For screens that lead on by themselves: the way back must not end in them. */
  onForward: Forward;
  onBack: () => void;
  params: RouteParams;
  /** Opened by the way back or from outside: only a tap in the app may start what costs money. */
  restored: boolean;
  /** For screens that move money: the header's figures are read again. */
  onBalanceChange: () => void;
}
