/*
 * Shows the hub's topics in their detailed form, and tells a load that succeeded with no topics
 * apart from one that failed.
 */
import { Loaded } from '@/member-frame/kit/Loaded';
import { EmptyCard, Topics } from './pieces';
import type { ViewProps } from './views';

export default function ChallengesView({ hub, onNavigate }: ViewProps) {
  return (
    <Loaded load={hub.topics} failure="Could not load the challenges.">
      {(topics) =>
        topics.length === 0 ? (
          <EmptyCard text="No challenges available right now." />
        ) : (
          <Topics isDetailed topics={topics} onNavigate={onNavigate} />
        )
      }
    </Loaded>
  );
}
