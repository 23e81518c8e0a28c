/*
 * Gathers the data of the areas into one object and builds its first version from sample data. The
 * areas declare the types of their own parts, and a part starts either from a seed function or
 * empty. Seeding has two stages: one literal creates the parts separately, then the steps after it
 * change the finished object where one part needs another. Times come from the `now` that is
 * passed in, so the caller decides which moment the sample data is built around.
 */
import { type AccountsState, seedAccounts } from './areas/accounts';
import type { AssistantState } from './areas/assistant';
import type { ChatState } from './areas/chat/state';
import type { CodesState } from './areas/codes';
import type { GrantsState } from './areas/consent';
import type { DiamondsState } from './areas/diamonds';
import type { EarnState } from './areas/earn';
import type { EmailLinksState } from './areas/emailLinks';
import type { EventsState } from './areas/events';
import type { LearningState } from './areas/learning';
import type { MarketState } from './areas/market';
import type { NotificationsState } from './areas/notifications';
import type { PeopleState } from './areas/people';
import type { QuizzesState } from './areas/quizzes';
import type { RedemptionsState } from './areas/redemptions';
import type { Membership } from './areas/rewards';
import { type StudioState, seedStudio } from './areas/studio';
import type { WalletState } from './areas/wallet';
import { FIRST_ID } from './kernel/ids';
import type { Tries } from './kernel/limits';
import { seedChat } from './seeds/chat';
import { seedEvents } from './seeds/events';
import { seedHistory } from './seeds/history';
import { seedLearning } from './seeds/learning';
import { seedMarket } from './seeds/market';
import { photoOf, seedNeighbours, seedPeople } from './seeds/people';
import { seedQuizzes } from './seeds/quizzes';

/** Everything that the stand-in remembers; plain data only, since it is kept as JSON. */
export interface State {
  /**
   * Starts at `FIRST_ID`. The server compares it before and after a call, and a difference makes
   * it save the state at once.
   */
  lastId: number;
  limits: Record<string, Tries>;
  accounts: AccountsState;
  assistant: AssistantState;
  chat: ChatState;
  diamonds: DiamondsState;
  earn: EarnState;
  events: EventsState;
  learning: LearningState;
  market: MarketState;
  memberships: Membership[];
  notifications: NotificationsState;
  people: PeopleState;
  quizzes: QuizzesState;
  redemptions: RedemptionsState;
  studio: StudioState;
  wallet: WalletState;
  codes: CodesState;
  emailLinks: EmailLinksState;
  grants: GrantsState;
}

export function seedState(now: number): State {
  const state: State = {
    lastId: FIRST_ID,
    limits: {},
    accounts: seedAccounts(now),
    assistant: { on: true },
    chat: seedChat(now),
    diamonds: { entries: [], transfers: [] },
    earn: { invites: [], chatBonuses: [], handles: [], claims: [] },
    events: seedEvents(now),
    learning: seedLearning(now),
    market: seedMarket(now),
    memberships: [],
    notifications: { list: [], off: [] },
    people: seedPeople(now),
    quizzes: seedQuizzes(),
    redemptions: { made: [], reports: [], scans: [] },
    studio: seedStudio(now),
    wallet: { entries: [] },
    codes: {},
    emailLinks: {},
    grants: {},
  };
  // `||=` keeps an avatar that the seed has already set and fills only missing or empty ones. The
  // neighbours are not in the list yet, so they keep what `seedNeighbours` gives them.
  for (const account of state.accounts.accounts) account.avatar ||= photoOf(account.id);
  state.accounts.accounts.push(...seedNeighbours(now));
  // Runs last because it receives the whole state, with the neighbours already among the accounts.
  seedHistory(state, now);
  return state;
}
