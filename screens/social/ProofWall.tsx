/*
 * Shows the total paid out, the individual payouts and, if there are any, members' stories.
 * Payouts and stories are loaded separately through the cache, and one pull refreshes both. The
 * payouts decide what the main part of the page shows, from loading to the empty state, while
 * stories simply stay away when there are none.
 */
import { StyleSheet, Text } from 'react-native';
import { Async, Card, EmptyState, Section } from '@/member-frame/kit';
import { BoardRow } from '@/member-frame/kit/mint/BoardRow';
import { discColor } from '@/member-frame/kit/mint/LetterDisc';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { colors } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { logAndThrow } from '@/utils/failure';
import type { ScreenProps } from '@/utils/routes';
import { readProofs, readStories } from './proofs';

/**
 * Spread onto each payout row, but onto a story row just when that story is marked as verified.
 */
const VERIFIED = { note: '✓ Verified', noteColor: colors.greenVal };

/** Shows payouts to members and their stories. */
export default function ProofWallScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const { fmtWalletUSD, fromLocal } = useMoney();
  const proofs = useCached(
    'proofs',
    () => readProofs().catch(logAndThrow('Proof wall error:')),
    [],
  );
  // No loading or error state is drawn for this load. The section appears once there are stories
  // to show.
  const storyLoad = useCached('stories', readStories, [], () => []);
  // Taken out of the load because the total's card sits outside `Async` and has to handle a
  // missing value itself.
  const totalPaid = useLastDefined(proofs.data?.totalPaid);
  // An empty list is turned into undefined first, so that it counts as “nothing new” and doesn't
  // replace stories already on display. If there never were any, the fallback is an empty list and
  // the section is left out.
  const stories = useLastDefined(storyLoad.data?.length ? storyLoad.data : undefined) ?? [];
  // The total shows “...” while loading and “—” when it is undefined. A total of 0 is formatted
  // like any other amount, because the test is for undefined and not for a falsy value. The total
  // passes through `fromLocal` before formatting but a payout's amount doesn't, so the two aren't
  // interchangeable. Filtering the subtitle's parts avoids a stray dot when the title or the time
  // is empty.
  return (
    <MintPage
      title="Proof Wall"
      subtitle="Real winners, real Mobile Money payouts."
      onBack={onBack}
      refresh={{ ...pullToRefresh(proofs, storyLoad), outdated: proofs.outdated }}
    >
      <Card tone="good" style={styles.total}>
        <Text style={styles.label}>Total paid to players</Text>
        <Text style={styles.paid}>
          {proofs.loading
            ? '...'
            : totalPaid === undefined
              ? '—'
              : fmtWalletUSD(fromLocal(totalPaid))}
        </Text>
      </Card>
      <Async load={proofs}>
        {({ payouts }) =>
          payouts.length > 0 ? (
            payouts.map(({ name, title, amount, ago }, index) => (
              <BoardRow
                // biome-ignore lint/suspicious/noArrayIndexKey: a payout has no id
                key={index}
                name={name}
                color={discColor(index)}
                sub={[title, ago].filter(Boolean).join(' · ')}
                value={fmtWalletUSD(amount)}
                {...VERIFIED}
              />
            ))
          ) : (
            <EmptyState emoji="💸" title="No payouts yet. Be the first to win and withdraw!" />
          )
        }
      </Async>
      {stories.length > 0 && (
        <Section title="Success Stories">
          {stories.map(({ name, story, earned, avatar, verified }, index) => (
            <BoardRow
              // biome-ignore lint/suspicious/noArrayIndexKey: a story has no id
              key={index}
              name={name}
              symbol={avatar}
              color={discColor(index)}
              sub={story}
              value={earned}
              {...(verified && VERIFIED)}
            />
          ))}
        </Section>
      )}
    </MintPage>
  );
}

const styles = StyleSheet.create({
  total: { alignItems: 'center' },
  label: { fontSize: 14, color: colors.text2 },
  paid: { fontSize: 30, fontWeight: '800', color: colors.greenVal },
});
