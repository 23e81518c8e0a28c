import { type AccountsState, seedAccounts } from './areas/accounts';

/** Everything that the stand-in remembers; plain data only, since it is kept as JSON. */
export interface State {
  accounts: AccountsState;
}

export function seedState(now: number): State {
  return {
    accounts: seedAccounts(now),
  };
}
