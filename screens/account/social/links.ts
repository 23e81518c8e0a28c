/*
 * Loads and saves the member's social links as a record with one text for each network. Networks
 * missing from the reply still get an entry, and a save sends all of them, trimmed, and returns
 * what it sent.
 */
import { api } from '@/api/backend';
import { NETWORK_KEYS, type NetworkKey } from '@/member-frame/data/networks';
import { meStore } from '@/services/me';
import { Unconfirmed } from '@/utils/failure';
import { text } from '@/utils/json';
import { requireReply, requireSuccess } from '@/utils/reply';

export type SocialLinks = Readonly<Record<NetworkKey, string>>;

const linksOf = (entryOf: (key: NetworkKey) => string) =>
  Object.fromEntries(NETWORK_KEYS.map((key) => [key, entryOf(key)])) as SocialLinks;

export async function readLinks(): Promise<SocialLinks> {
  const reply = requireReply(await api.getSocialProfile());
  // `success` alone means that there are no links yet.
  if (reply.success !== true && !NETWORK_KEYS.some((key) => key in reply)) throw new Unconfirmed();
  return linksOf((key) => text(reply[key]));
}

export async function saveLinks(links: SocialLinks): Promise<SocialLinks> {
  const trimmedLinks = linksOf((key) => links[key].trim());
  await api.saveSocialProfile(trimmedLinks).then(requireSuccess);
  // Not awaited, as the links are already saved and the caller needn't wait for the refresh.
  void meStore.refreshAfterChange();
  return trimmedLinks;
}
