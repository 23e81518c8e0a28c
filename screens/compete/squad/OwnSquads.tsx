import { isPoolOver } from '@/member-frame/data/pools';
import type { SquadPool } from '@/member-frame/data/squads';
import { Card, Section } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { formatMoney } from '@/screens/compete/crash/look';
import type { Navigate } from '@/utils/routes';

interface OwnSquadsProps {
  /** Undefined until the squads are known. */
  squads: readonly SquadPool[] | undefined;
  onNavigate: Navigate;
}

/**
 * The squads that the member has paid for and that haven't played yet. Their pages invite friends.
 */
export function OwnSquads({ squads = [], onNavigate: go }: OwnSquadsProps) {
  const openSquads = squads.filter((squad) => squad.id > 0 && !isPoolOver(squad));
  if (openSquads.length === 0) return null;
  return (
    <Section cards title="Your squads">
      <Card>
        {openSquads.map(({ id, name, code, fee }, index) => (
          <ListRow
            key={id}
            title={name || 'Squad Pool'}
            text={[code, fee && `${formatMoney(fee)} entry`].filter(Boolean).join(' · ')}
            last={index === openSquads.length - 1}
            onPress={() => go('squad-pool-invite', { squadId: id })}
          />
        ))}
      </Card>
    </Section>
  );
}
