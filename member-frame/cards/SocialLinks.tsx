import { StyleSheet } from 'react-native';
import { Icon } from '../../platform/Icon';
import { Touch } from '../../platform/Touch';
import { bvAlert } from '../../services/alert';
import { c, space } from '../../theme/tokens';
import type { Socials } from '../../utils/socials';
import { leadsTo, siteOf } from '../../utils/url';
import { KEYS, NETWORKS, profileUrl } from '../data/networks';
import { Row } from '../kit';
import { Disc } from '../kit/Disc';
import { NOT_OPENED, openOutside } from '../kit/openOutside';

/** Links to the member's profiles on other networks. */
export function SocialLinks({ socials }: { socials: Socials }) {
  const links = KEYS.flatMap((key) => {
    const { base, ...network } = NETWORKS[key];
    const address = profileUrl(socials[key] ?? '', base);
    return address ? [{ ...network, base, address }] : [];
  });
  if (links.length === 0) return null;
  return (
    <Row style={styles.links}>
      {links.map(({ label, icon, color, base, address }) => (
        <Touch
          key={label}
          role="link"
          aria-label={`${label} profile`}
          onPress={() => openProfile(address, base)}
        >
          <Disc size={44} ground={color}>
            <Icon name={icon} size={20} color={c.white} />
          </Disc>
        </Touch>
      ))}
    </Row>
  );
}

/** Members can enter any address, such as a page that only looks like the network's sign-in. */
function openProfile(address: string, base: string): void {
  const open = () => void openOutside(address, NOT_OPENED);
  const network = siteOf(base)?.replace(/^www\./, '') ?? '';
  const site = siteOf(address);
  if (!site || leadsTo(network, address)) {
    open();
    return;
  }
  bvAlert(
    `Open ${site}?`,
    `This link doesn’t lead to ${network}. Never enter your password or M-Pesa PIN on a page that you don’t know.`,
    [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Open', onPress: open },
    ],
  );
}

const styles = StyleSheet.create({ links: { flexWrap: 'wrap', gap: space.sm } });
