/*
 * Shows the polls as cards that the member can vote on, below a block of figures about their
 * social activity. A press goes from the card through `voting.change` to the server, and the vote
 * shows before the loaded counts include it. While the request is pending the vote comes from
 * `voting`, afterwards from `castVotes`, and `resultsOf` adds it to the shares. The figures load
 * their own data, but only appear once the polls have loaded.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { votePoll } from '@/member-frame/data/polls';
import { Async, Card, Heading, Row } from '@/member-frame/kit';
import { StatsGrid } from '@/member-frame/kit/mint/hub';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { showFailure } from '@/member-frame/kit/showFailure';
import { useCached } from '@/member-frame/kit/useCached';
import { useOptimisticChanges } from '@/member-frame/kit/useOptimisticChanges';
import { colors } from '@/theme/colors';
import { pluralize } from '@/utils/pluralize';
import {
  type HubPoll,
  readChallenges,
  readDares,
  readHubPolls,
  readReferral,
  resultsOf,
} from './hub';

export function PollsTab() {
  const load = useCached('hub polls', readHubPolls, []);
  /** Votes cast here, by poll. Polls that were loaded earlier don't include them. */
  const [castVotes, setCastVotes] = useState<Readonly<Record<string, string>>>({});
  // Runs one vote. The error is caught here, so the code after the `try` runs whether the vote
  // succeeded or not.
  const voting = useOptimisticChanges<string>(async (id, choice) => {
    try {
      // The ids are strings here, as they are in `castVotes`, while the request takes a number.
      await votePoll(Number(id), choice);
      // Reached only if `votePoll` didn't throw, so a failed vote is never kept. The updater form
      // keeps votes on other polls that finished in the meantime.
      setCastVotes((previous) => ({ ...previous, [id]: choice }));
    } catch (error) {
      showFailure('Not voted', error);
    }
    // Also needed after a failure, because the poll may have changed on the server, for example by
    // closing.
    load.refresh();
  });
  // A pending vote wins over a stored one. Undefined means that nothing was cast here, and
  // `resultsOf` then uses the poll's own `choice`.
  const newVoteOn = ({ id }: HubPoll) => voting.pendingValueOf(id) ?? castVotes[id];
  // A poll counts once, even if both its `choice` and a new vote are present. Stays undefined
  // until the polls load, which keeps the figures hidden.
  const votedPolls = load.data?.filter((poll) => poll.choice || newVoteOn(poll));
  return (
    <>
      {votedPolls && <Tally votedCount={votedPolls.length} />}
      <Async
        load={load}
        empty={{
          emoji: '📊',
          title: 'No polls yet',
          hint: 'Polls will appear here when they go live.',
        }}
      >
        {(polls) =>
          polls.map((poll, index) => (
            <PollCard
              key={poll.id || index}
              poll={poll}
              newVote={newVoteOn(poll)}
              onVote={(key) => void voting.change(poll.id, key)}
            />
          ))
        }
      </Async>
    </>
  );
}

/**
 * Each figure has its own request, so one that is slow or missing shows a dash without holding up
 * the others. A loaded zero shows as 0, because `??` only replaces null and undefined.
 */
function Tally({ votedCount }: { votedCount: number }) {
  const challenges = useCached('challenges', readChallenges, []).data;
  // Answered dares are those left after removing the unanswered ones: three dares with two
  // unanswered give 1.
  const dares = useCached('hub dares', readDares, []).data;
  const referral = useCached('hub referral', readReferral, []).data;
  return (
    <StatsGrid
      stats={[
        {
          label: 'POLLS VOTED',
          value: votedCount,
          note: `${pluralize(votedCount, 'diamond')}, one per poll`,
        },
        {
          label: 'FRIEND CHALLENGES',
          value: challenges?.length ?? '—',
          color: colors.purpleSub,
        },
        {
          label: 'DARES SETTLED',
          value: dares?.filter(({ isUnanswered }) => !isUnanswered).length ?? '—',
          color: colors.orange,
        },
        {
          label: 'FRIENDS INVITED',
          value: referral?.invitedCount ?? '—',
          note: 'Who went on to test',
          color: colors.greenVal,
        },
      ]}
    />
  );
}

interface PollCardProps {
  poll: HubPoll;
  /** The member's vote, if the poll doesn't include it yet. */
  newVote: string | undefined;
  /**
   * Receives the option's key, such as 'a', not its label or position.
   */
  onVote: (key: string) => void;
}

function PollCard({ poll, newVote, onVote }: PollCardProps) {
  const { question, options, isClosed, tag, meta, foot } = poll;
  const { chosenKey, total, shares } = resultsOf(poll, newVote);
  // `chosenKey` is an empty string if the member hasn't voted. Results stay hidden until the poll
  // closes or the member votes, and from then on the options can't be pressed.
  const isOver = isClosed || Boolean(chosenKey);
  return (
    <Card>
      <Row style={styles.head}>
        {tag ? (
          <StatusPill dot={false} tone={isClosed ? 'quiet' : 'good'} label={tag.toUpperCase()} />
        ) : (
          <View />
        )}
        <Text style={styles.small}>{meta || pluralize(total, 'vote')}</Text>
      </Row>
      <Heading style={styles.question}>{question}</Heading>
      {options.map(({ key, label }, index) => {
        // Without a vote this is false for every option, since option keys are never empty.
        const isOwn = key === chosenKey;
        // `shares` is built from the same options in the same order, so the index fits. The number
        // serves as the spoken result, the printed one and the width of the bar.
        const percent = shares[index] ?? 0;
        return (
          <Pressable
            key={key}
            role="button"
            aria-label={isOver ? `${label}: ${percent}%${isOwn ? ', your vote' : ''}` : label}
            disabled={isOver}
            style={[styles.option, isOwn && styles.own]}
            onPress={() => onVote(key)}
          >
            {isOver && (
              <View
                style={[
                  styles.fill,
                  { width: `${percent}%` },
                  { backgroundColor: isOwn ? colors.greenBg : colors.bg3 },
                ]}
              />
            )}
            <Text style={[styles.label, isOwn && styles.ownText]}>{label}</Text>
            {isOver && <Text style={[styles.share, isOwn && styles.ownText]}>{`${percent}%`}</Text>}
          </Pressable>
        );
      })}
      {foot !== '' && <Text style={styles.small}>{foot}</Text>}
    </Card>
  );
}

/**
 * `fill` is positioned absolutely and rendered before the texts, so it lies behind them as a bar.
 * `overflow: 'hidden'` on `option` clips it to the rounded corners.
 */
const styles = StyleSheet.create({
  head: { justifyContent: 'space-between', gap: 10 },
  small: { fontSize: 13, color: colors.text3 },
  question: {
    marginVertical: 8,
    fontSize: 17,
    lineHeight: 23,
    fontWeight: '700',
    color: colors.text1,
  },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 46,
    marginBottom: 8,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: 10,
    overflow: 'hidden',
  },
  own: { borderColor: colors.greenBorder },
  fill: { position: 'absolute', left: 0, top: 0, bottom: 0 },
  label: { flex: 1, minWidth: 0, fontSize: 15, lineHeight: 21, color: colors.text1 },
  share: { fontSize: 15, fontWeight: '700', color: colors.text2 },
  ownText: { fontWeight: '700', color: colors.greenVal },
});
