/*
 * Shows a quiet notice with a bulb icon unless another is given.
 */
import { PortalNotice } from '@/member-frame/kit/portal';
import type { IconName } from '@/platform/Icon';

export const Tip = ({ text, icon = 'bulb-outline' }: { text: string; icon?: IconName }) => (
  <PortalNotice quiet icon={icon} text={text} />
);
