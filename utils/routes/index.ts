import type { AccountParams } from './account';
import type { CareerParams } from './careers';
import type { ChatParams } from './chat';
import type { CommunityParams } from './community';
import type { CompeteParams } from './compete';
import type { CompetitionParams } from './competitions';
import type { ContentParams } from './content';
import type { CourseParams } from './courses';
import type { DiamondParams } from './diamonds';
import type { EmployerParams } from './employer';
import type { GrowthParams } from './growth';
import type { MarketplaceParams } from './marketplace';
import type { MemberFrameParams } from './memberFrame';
import type { MerchantParams } from './merchant';
import type { OnboardingParams } from './onboarding';
import type { RouteParams } from './params';
import type { QuizParams } from './quizzes';
import type { RewardParams } from './rewards';
import type { SharingParams } from './sharing';
import type { SocialParams } from './social';
import type { StaffParams } from './staff';
import type { StudioParams } from './studio';
import type { TaskParams } from './tasks';
import type { WalletParams } from './wallet';

export type { RouteParams } from './params';

/**
 * The screens that exist, by route key, and the params that each is opened with: a link to any
 * other screen is a type error, and so is a misspelt param.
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

/** What a screen is handed; a screen names only what it reads. */
export interface ScreenProps {
  onNavigate: Navigate;
  /** For screens that lead on by themselves: the way back must not end in them. */
  onForward?: Forward;
  onBack: () => void;
  params: RouteParams;
  /** For screens that move money: the header's figures are read again. */
  onBalanceChange: () => void;
}
