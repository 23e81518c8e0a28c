import { useState } from 'react';
import { AccountChanged, account } from '@/api/account';
import {
  type CommunityPreferences,
  getPreferences,
  updatePreferences,
} from '@/member-frame/data/preferences';
import { showFailure } from '@/member-frame/kit/showFailure';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { AccountStore } from '@/services/accountStore';
import { mayBeDone } from '@/utils/failure';

const lastCall = new AccountStore<Promise<unknown>>(Promise.resolve());

/**
 * Runs one call after another, so that the member's last change wins. They continue even if the
 * member leaves the page.
 */
function runInTurn<T>(call: () => Promise<T>): Promise<T> {
  const sessionNumber = account.sessionNumber();
  const thisCall = lastCall.get().then(() => {
    if (account.sessionNumber() !== sessionNumber) throw new AccountChanged();
    return call();
  });
  lastCall.set(thisCall.catch(() => undefined));
  return thisCall;
}

/** Returns the settings with the changes that the server hasn't confirmed yet. */
export function useSettings() {
  const load = useAsync(() => runInTurn(getPreferences), []);
  const [confirmedSettings, confirmSettings] = useLocalCopy(load.data);
  const [changes, setChanges] = useState<readonly CommunityPreferences[]>([]);
  const settings: CommunityPreferences | undefined =
    confirmedSettings && Object.assign({}, confirmedSettings, ...changes);

  async function applyChange(change: CommunityPreferences): Promise<void> {
    if (!settings) return;
    setChanges((previous) => [...previous, change]);
    try {
      const reply = await runInTurn(() => updatePreferences(change));
      // What the reply leaves out hasn't changed.
      confirmSettings((previous) => ({ ...previous, ...change, ...reply }));
    } catch (error) {
      if (!(error instanceof AccountChanged)) showFailure('Could not save', error);
      // If the reply was lost, the server may still have saved the change.
      if (mayBeDone(error)) {
        await runInTurn(getPreferences).then(
          (newSettings) => confirmSettings(() => newSettings),
          () => undefined,
        );
      }
    }
    setChanges((previous) => previous.filter((other) => other !== change));
  }
  return { load, settings, applyChange };
}
