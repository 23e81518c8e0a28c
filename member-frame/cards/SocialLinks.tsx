/*
 * Turns the addresses in a member's profile into a row of round icon buttons, one for each network
 * that has a usable address. A press goes through `openProfile`, which opens the address directly
 * if it leads to the network's own site and asks first if it leads elsewhere.
 */
import { StyleSheet } from 'react-native';
import { NETWORK_KEYS, NETWORKS, type Network, profileUrl } from '@/member-frame/data/networks';
import { Row } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { NOT_OPENED, openOutside } from '@/member-frame/kit/openOutside';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { bvAlert } from '@/services/alert';
import { c, space } from '@/theme/tokens';
import type { Socials } from '@/utils/socials';
import { leadsTo, siteOf } from '@/utils/url';

/** Links to the member's profiles on other networks. */
export function SocialLinks({ socials }: { socials: Socials }) {
  // Follows the order of `NETWORK_KEYS`, not the order in `socials`. Returning an empty array
  // drops a network whose address comes out empty.
  const links = NETWORK_KEYS.flatMap((key) => {
    const network: Network = NETWORKS[key];
    const address = profileUrl(socials[key] ?? '', network.base);
    return address ? [{ network, address }] : [];
  });
  // Avoids an empty row, which could still take up space in the parent's layout.
  if (links.length === 0) return null;
  return (
    <Row style={styles.links}>
      {links.map(({ network, address }) => (
        <Touch
          key={network.label}
          role="link"
          aria-label={`${network.label} profile`}
          onPress={() => openProfile(address, network)}
        >
          <Disc size={44} background={network.color}>
            <Icon name={network.icon} size={20} color={c.white} />
          </Disc>
        </Touch>
      ))}
    </Row>
  );
}

/** Members can enter any address, such as a page that only looks like the network's sign-in. */
function openProfile(address: string, { base, otherSite }: Network): void {
  const open = () => void openOutside(address, NOT_OPENED);
  const mainSite = siteOf(base)?.replace(/^www\./, '') ?? '';
  const site = siteOf(address);
  // A network may have a second site. The `one &&` skips an empty or absent entry, so that it is
  // never compared with the address.
  if (!site || [mainSite, otherSite].some((one) => one && leadsTo(one, address))) {
    open();
    return;
  }
  // Names the real site in the title, so the member decides by the destination and not by the
  // icon. Only “Open” has a handler.
  bvAlert(
    `Open ${site}?`,
    `This link doesn’t lead to ${mainSite}. Never enter your password or M-Pesa PIN on a page that you don’t know.`,
    [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Open', onPress: open },
    ],
  );
}

const styles = StyleSheet.create({ links: { flexWrap: 'wrap', gap: space.sm } });
