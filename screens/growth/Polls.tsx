import { useEffectEvent } from 'react';
import {
  addVote,
  type Choice,
  type Poll,
  type PollTexts,
  readPolls,
  votePoll,
} from '@/member-frame/data/polls';
import { Button } from '@/member-frame/kit';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { afterSuccess } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { useOptimisticChanges } from '@/member-frame/kit/useOptimisticChanges';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { sameContent } from '@/utils/same';
import { PollCard } from './poll/PollCard';
import { EMPTY_POLL, PollForm } from './poll/PollForm';

/** Lists polls. Members can vote, create a poll and share one. */
export default function PollsScreen({
  pollId,
  onNavigate: go,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'> & { pollId?: unknown }) {
  const load = useCached('polls', readPolls, []);
  const [polls, changePolls] = useLocalCopy(load.data);
  const [{ isOpen, ...texts }, setForm, forget] = useFormDraft('poll', () => ({
    ...EMPTY_POLL,
    isOpen: false,
  }));
  const voting = useOptimisticChanges<Choice>(async (id, choice) => {
    try {
      await votePoll(Number(id), choice);
      changePolls((previous) =>
        previous?.map((poll) => (poll.id === id ? addVote(poll, choice) : poll)),
      );
    } catch {
      // This vote or an earlier one may have been counted.
      load.refresh();
    }
  });
  // Members can close the form while a poll is being created, and type the next one.
  const removeSent = useEffectEvent((sentTexts: PollTexts) => {
    if (!sameContent(texts, sentTexts)) return;
    forget();
    setForm(EMPTY_POLL);
  });
  const setFormOpen = (isFormOpen: boolean) => setForm({ isOpen: isFormOpen });
  const showCreated = useEffectEvent(() => {
    if (sameContent(texts, EMPTY_POLL)) setFormOpen(false);
    afterSuccess(load.refresh);
  });
  if (isOpen) {
    return (
      <PollForm
        texts={texts}
        onChange={setForm}
        onCreated={(sentTexts) => removeSent(sentTexts)}
        onClose={() => setFormOpen(false)}
        onShared={() => showCreated()}
      />
    );
  }
  // Puts the poll that was opened by a link first.
  const rankOf = ({ id }: Poll) => Number(id === pollId);
  const withVote = (poll: Poll): Poll => {
    const choice = voting.pendingValueOf(poll.id);
    return choice && !poll.choice ? addVote(poll, choice) : poll;
  };
  return (
    <MintPage
      title="Opinion Polls"
      subtitle={polls && pluralize(polls.length, 'active poll')}
      onBack={onBack}
      right={<Button title="+ Create" onPress={() => setFormOpen(true)} />}
      scroll={false}
    >
      <List
        load={load}
        rows={polls && [...polls].sort((a, b) => rankOf(b) - rankOf(a))}
        keyOf={({ id }) => id}
        empty={{
          emoji: '🗳️',
          title: 'No polls yet',
          hint: 'Be the first to create one!',
          action: <Button title="Create a Poll" onPress={() => setFormOpen(true)} />,
        }}
      >
        {(poll) => (
          <PollCard
            poll={withVote(poll)}
            onVote={(choice) => void voting.change(poll.id, choice)}
            onPlay={() => go('daily-challenge')}
          />
        )}
      </List>
    </MintPage>
  );
}
