import { Disc } from '@/member-frame/kit/Disc';
import { Icon, type IconName } from '@/platform/Icon';
import { c } from '@/theme/tokens';

interface IconDiscProps {
  icon: IconName;
  ink?: string;
  background?: string;
}

/** The icon at the start of a row or tile. */
export const IconDisc = ({ icon, ink = c.green, background }: IconDiscProps) => (
  <Disc aria-hidden size={42} background={background}>
    <Icon name={icon} size={21} color={ink} />
  </Disc>
);
