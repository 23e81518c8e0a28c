import { Card } from '../../../member-frame/kit';
import { TextLink } from '../../../member-frame/kit/forms/TextLink';
import type { ViewProps } from './views';

export default function SidePanel({ onNavigate: go }: Pick<ViewProps, 'onNavigate'>) {
  return (
    <Card>
      <TextLink title="Open wallet →" onPress={() => go('wallet')} />
    </Card>
  );
}
