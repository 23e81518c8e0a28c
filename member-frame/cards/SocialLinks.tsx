import { StyleSheet } from 'react-native';
import { Icon } from '../../platform/Icon';
import { Touch } from '../../platform/Touch';
import { c, space } from '../../theme/tokens';
import type { Socials } from '../../utils/socials';
import { KEYS, NETWORKS, profileUrl } from '../data/networks';
import { Row } from '../kit';
import { Disc } from '../kit/Disc';
import { openOutside } from '../kit/openOutside';

/** Links to the member's profiles on other networks. */
export function SocialLinks({ socials }: { socials: Socials }) {
  const links = KEYS.flatMap((key) => {
    const { base, ...network } = NETWORKS[key];
    const address = profileUrl(socials[key] ?? '', base);
    return address ? [{ ...network, address }] : [];
  });
  if (links.length === 0) return null;
  return (
    <Row style={styles.links}>
      {links.map(({ label, icon, color, address }) => (
        <Touch
          key={label}
          role="link"
          aria-label={`${label} profile`}
          onPress={() => void openOutside(address)}
        >
          <Disc size={44} ground={color}>
            <Icon name={icon} size={20} color={c.white} />
          </Disc>
        </Touch>
      ))}
    </Row>
  );
}

const styles = StyleSheet.create({ links: { flexWrap: 'wrap', gap: space.sm } });
