import { Loaded } from '@/member-frame/kit/Loaded';
import { ContestBoard } from '@/screens/studio/cards/ContestBoard';
import { EmptyCard } from './pieces';
import type { ViewProps } from './views';

/** Shows the first contest. After its end, it stays until the next one starts. */
export default function ContestView({ hub }: ViewProps) {
  return (
    <Loaded load={hub.contests} failure="Could not load the contest.">
      {([contest]) =>
        contest ? (
          <ContestBoard contest={contest} />
        ) : (
          <EmptyCard text="No active contest -- check back soon." />
        )
      }
    </Loaded>
  );
}
