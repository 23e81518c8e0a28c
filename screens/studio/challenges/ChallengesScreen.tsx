/*
 * Shows the topics as a list of cards and narrows them by the chosen filter. The topics come from
 * a cached load and the filter from kept state, and the visible rows are worked out from both on
 * each render, so changing the filter sends no request. Pressing a card passes the whole topic
 * object on to the detail screen.
 */
import { readTopics } from '@/member-frame/data/clipTopics';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useCached } from '@/member-frame/kit/useCached';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import type { ScreenProps } from '@/utils/routes';
import { TopicCard } from './TopicCard';

/** What a clip about a topic is meant to do. */
const FILTERS = [
  { key: 'all', label: 'All' },
  { key: 'acquire', label: 'Acquire' },
  { key: 'understand', label: 'Understand' },
  { key: 'master', label: 'Master' },
  { key: 'aspire', label: 'Aspire' },
] as const;

/**
 * Taken from FILTERS, so a new entry there widens this type by itself.
 */
type Filter = (typeof FILTERS)[number]['key'];

/** The topics that creators are asked to make clips about. */
export default function ChallengesScreen({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const load = useCached('topics', readTopics, []);
  const [filter, setFilter] = useKeptState<Filter>('filter', 'all');
  // The rows stay undefined until there is data, which is not the same as an empty list. With
  // "master" chosen, a topic whose job is "acquire" drops out, while "all" also keeps topics whose
  // job matches none of the keys.
  return (
    <MintPage title="Daily Challenges" onBack={onBack} scroll={false}>
      <List
        load={load}
        rows={load.data?.filter(({ job }) => filter === 'all' || job === filter)}
        keyOf={({ id }) => id}
        filters={{
          value: filter,
          options: FILTERS,
          onChange: setFilter,
        }}
        empty={{ emoji: '🎬', title: 'No challenges available right now.' }}
      >
        {(topic) => (
          <TopicCard
            topic={topic}
            onPress={() => onNavigate('studio-challenge-detail', { challenge: topic })}
          />
        )}
      </List>
    </MintPage>
  );
}
