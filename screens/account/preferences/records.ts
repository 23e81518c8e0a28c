import { api } from '../../../api/backend';
import { messageChoiceChanged } from '../../../services/messageNotifier';
import { messageOf, Unanswered } from '../../../utils/failure';
import { isRecord, list, record, type Wire } from '../../../utils/json';
import { answered, type Reply, succeeded } from '../../../utils/reply';

/** Members expect of a switch that it works at once. */
export const NOT_SAVED = 'Your new settings are not saved yet.';

/** Which notifications come, and by which ways; switches that the app doesn't know go back too. */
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
  /** None where the server told nothing of it: then nothing of it is sent either. */
  pool?: TalentPool;
}

const GROUPS = ['notification', 'activity', 'comm', 'privacy', 'talent_pool'];

async function readPreferences(): Promise<Wire> {
  const reply = answered(await api.getNotificationPrefs());
  // A plain yes means that nothing was chosen yet.
  const isTold = reply.success === true || GROUPS.some((group) => isRecord(reply[group]));
  if (!isTold) throw new Unanswered();
  return reply;
}

/** Waits for both, so that neither arrives after the next try. Of two failures the one with words tells why. */
async function both(...saves: Promise<Reply | null>[]): Promise<void> {
  const ended = await Promise.allSettled(saves.map((save) => save.then(succeeded)));
  const failures = ended.flatMap((one) => (one.status === 'rejected' ? [one.reason] : []));
  if (failures.length > 0) throw failures.find(messageOf) ?? failures[0];
}

export async function readDelivery(): Promise<Delivery> {
  const { notification, activity, comm } = await readPreferences();
  return {
    notifications: { ...record(notification), ...record(activity) },
    channels: record(comm),
  };
}

export async function saveDelivery(wanted: Delivery): Promise<Delivery> {
  await both(api.saveNotificationPrefs(wanted.notifications), api.saveCommPrefs(wanted.channels));
  messageChoiceChanged();
  return wanted;
}

export async function readVisibility(): Promise<Visibility> {
  const { privacy, talent_pool } = await readPreferences();
  return {
    privacy: record(privacy),
    pool: isRecord(talent_pool) ? toPool(talent_pool) : undefined,
  };
}

export const toPool = (sent: Wire): TalentPool => ({
  open_to_opportunities: Boolean(sent.open_to_opportunities),
  work_types: list(sent.work_types),
  work_modes: list(sent.work_modes),
});

export async function saveVisibility(wanted: Visibility): Promise<Visibility> {
  const { privacy, pool } = wanted;
  await both(api.savePrivacyPrefs(privacy), ...(pool ? [api.saveTalentPoolPrefs(pool)] : []));
  return wanted;
}
