import { type AccountsState, seedAccounts } from './areas/accounts';
import type { ChatState } from './areas/chat/state';
import type { CodesState } from './areas/codes';
import type { GrantsState } from './areas/consent';
import type { DiamondsState } from './areas/diamonds';
import type { EventsState } from './areas/events';
import type { MarketState } from './areas/market';
import type { NotificationsState } from './areas/notifications';
import type { PeopleState } from './areas/people';
import type { RedemptionsState } from './areas/redemptions';
import type { WalletState } from './areas/wallet';
import { FIRST_ID } from './kernel/ids';
import type { Tries } from './kernel/limits';
import type { PicturesState } from './kernel/pictures';
import { seedChat } from './seeds/chat';
import { seedEvents } from './seeds/events';
import { seedHistory } from './seeds/history';
import { seedMarket } from './seeds/market';
import { photoOf, seedNeighbours, seedPeople } from './seeds/people';

/** Everything that the stand-in remembers; plain data only, since it is kept as JSON. */
export interface State {
  lastId: number;
  limits: Record<string, Tries>;
  pictures: PicturesState;
  accounts: AccountsState;
  chat: ChatState;
  diamonds: DiamondsState;
  events: EventsState;
  market: MarketState;
  notifications: NotificationsState;
  people: PeopleState;
  redemptions: RedemptionsState;
  wallet: WalletState;
  codes: CodesState;
  grants: GrantsState;
}

export function seedState(now: number): State {
  const state: State = {
    lastId: FIRST_ID,
    limits: {},
    pictures: {},
    accounts: seedAccounts(now),
    chat: seedChat(now),
    diamonds: { entries: [], transfers: [] },
    events: seedEvents(now),
    market: seedMarket(now),
    notifications: { list: [], off: [] },
    people: seedPeople(now),
    redemptions: { made: [], reports: [], scans: [] },
    wallet: { entries: [] },
    codes: {},
    grants: {},
  };
  for (const account of state.accounts.accounts) account.avatar ||= photoOf(account.id);
  state.accounts.accounts.push(...seedNeighbours(now));
  seedHistory(state, now);
  return state;
}
