import { api } from '@/api/backend';
import { forgetNotificationChoice } from '@/services/chat/messageNotifier';
import { messageOf, Unconfirmed } from '@/utils/failure';
import { isRecord, list, record, type Wire } from '@/utils/json';
import { type Reply, requireReply, requireSuccess } from '@/utils/reply';

/** Shown when the member leaves the page, because many expect a switch to work immediately. */
export const NOT_SAVED = 'Your new settings are not saved yet.';

/**
 * Which notifications the member gets, and by which channels. It includes switches that the app
 * doesn't know, as saving must send them back.
 */
interface Delivery {
  notifications: Wire;
  channels: Wire;
}

export interface TalentPool {
  open_to_opportunities: boolean;
  work_types: readonly unknown[];
  work_modes: readonly unknown[];
}

interface Visibility {
  privacy: Wire;
  /** Undefined if the server didn't send it. Then saving leaves it out too. */
  pool?: TalentPool;
}

const GROUPS = ['notification', 'activity', 'comm', 'privacy', 'talent_pool'];

async function readPreferences(): Promise<Wire> {
  const reply = requireReply(await api.getNotificationPrefs());
  // `success` alone means that the member hasn't chosen anything yet.
  const hasAnswer = reply.success === true || GROUPS.some((group) => isRecord(reply[group]));
  if (!hasAnswer) throw new Unconfirmed();
  return reply;
}

/**
 * Waits for all saves, so that none arrives after the next attempt. If several fail, it throws the
 * error that has a message.
 */
async function saveAll(...saves: Promise<Reply | null>[]): Promise<void> {
  const results = await Promise.allSettled(saves.map((save) => save.then(requireSuccess)));
  const failures = results.flatMap((one) => (one.status === 'rejected' ? [one.reason] : []));
  if (failures.length > 0) throw failures.find(messageOf) ?? failures[0];
}

export async function readDelivery(): Promise<Delivery> {
  const { notification, activity, comm } = await readPreferences();
  return {
    notifications: { ...record(notification), ...record(activity) },
    channels: record(comm),
  };
}

export async function saveDelivery(prefs: Delivery): Promise<Delivery> {
  await saveAll(api.saveNotificationPrefs(prefs.notifications), api.saveCommPrefs(prefs.channels));
  forgetNotificationChoice();
  return prefs;
}

export async function readVisibility(): Promise<Visibility> {
  const { privacy, talent_pool } = await readPreferences();
  return {
    privacy: record(privacy),
    pool: isRecord(talent_pool) ? toPool(talent_pool) : undefined,
  };
}

export const toPool = (data: Wire): TalentPool => ({
  open_to_opportunities: Boolean(data.open_to_opportunities),
  work_types: list(data.work_types),
  work_modes: list(data.work_modes),
});

export async function saveVisibility(visibility: Visibility): Promise<Visibility> {
  const { privacy, pool } = visibility;
  await saveAll(api.savePrivacyPrefs(privacy), ...(pool ? [api.saveTalentPoolPrefs(pool)] : []));
  return visibility;
}
