/*
 * Loads the member's notification switches and saves changes one by one. While a change is
 * pending, `isOn` answers with its value; after that it uses the last save, or else the loaded
 * data. Each save reads the switches again, merges in one key and sends the whole object.
 */
import { useRef, useState } from 'react';
import { api } from '@/api/backend';
import { showFailure } from '@/member-frame/kit/showFailure';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useOptimisticChanges } from '@/member-frame/kit/useOptimisticChanges';
import { forgetNotificationChoice } from '@/services/chat/messageNotifier';
import { Unconfirmed } from '@/utils/failure';
import { firstPresent, record, type Wire } from '@/utils/json';
import { requireReply, throwIfRefused } from '@/utils/reply';

const TYPES = ['task', 'money', 'test', 'badge', 'account'];

/**
 * Two switches for each of the five types, on unless chosen otherwise, plus `dnd_enabled`, which
 * starts off: 11 keys.
 */
const DEFAULTS: Wire = {
  ...Object.fromEntries(
    TYPES.flatMap((type) => [`push_${type}`, `email_${type}`].map((key) => [key, true])),
  ),
  dnd_enabled: false,
};

/** Returns all switches of the account in one object, as saving sends them. */
async function readSwitches(): Promise<Wire> {
  const reply = requireReply(await api.getNotificationPrefs());
  const groups = { ...record(reply.notification), ...record(reply.activity) };
  const entries = Object.keys(DEFAULTS).map((key) => [
    key,
    firstPresent(reply[key], groups[key], DEFAULTS[key]),
  ]);
  // `success` alone means that the member hasn't chosen anything yet.
  const isEmpty = reply.success !== true && !Object.keys(DEFAULTS).some((key) => key in reply);
  // Without this, an unusable reply would turn into the defaults, and the next save would write
  // them over the member's choices.
  if (isEmpty && Object.keys(groups).length === 0) throw new Unconfirmed();
  // Group keys that aren't in `DEFAULTS` are kept, so saving sends them back too.
  return { ...groups, ...Object.fromEntries(entries) };
}

export function useSwitches() {
  const load = useAsync(readSwitches, []);
  const [saved, setSaved] = useState<{ loadedSwitches?: Wire; switches: Wire }>();
  const lastSave = useRef<Promise<unknown>>(Promise.resolve());

  // Saving sends all switches, so load the newest ones first, and save one change after another.
  async function saveSwitch(key: string, isOn: boolean): Promise<void> {
    const switches = { ...(await readSwitches()), [key]: isOn };
    throwIfRefused(await api.saveNotificationPrefs(switches));
    forgetNotificationChoice();
    setSaved({ loadedSwitches: load.data, switches });
  }
  const { pendingValueOf, change } = useOptimisticChanges<boolean>((key, isOn) => {
    // Catching here keeps the chain alive: a rejected promise would make `then` skip the later
    // saves.
    lastSave.current = lastSave.current
      .then(() => saveSwitch(String(key), isOn))
      .catch((error) => showFailure('Could not save', error));
    return lastSave.current;
  });

  // A save counts while the data it was made against is still the loaded one; after a reload, the
  // new data wins.
  const latest = saved && saved.loadedSwitches === load.data ? saved.switches : load.data;
  // `??` matters, because a pending `false` must not fall through to a saved `true`.
  return { load, change, isOn: (key: string) => pendingValueOf(key) ?? Boolean(latest?.[key]) };
}
