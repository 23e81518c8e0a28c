/*
 * Shows how a pool ended. useCached loads the result by pool id, and that one result feeds three
 * parts of a single list: the header with the podium and the member's own card, the rows from the
 * fourth entry down, and the footer with a note and, for the host, a nudge to the winners. The
 * list also gets the load itself and the text of its error. Sharing and the way to the next pool
 * sit outside the list and don't wait for the result.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { Initials } from '@/member-frame/cards/Initials';
import {
  isUnpaid,
  NO_PRIZES,
  type PoolEntry,
  type PoolResult,
  prizeText,
  readPoolResult,
} from '@/member-frame/data/pools';
import { referralLink } from '@/member-frame/data/shareLinks';
import { Button, Card, EmptyState, Heading, Row } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { offerToShare } from '@/member-frame/kit/share';
import { useAction } from '@/member-frame/kit/useAction';
import { useCached } from '@/member-frame/kit/useCached';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { number } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import { requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { firstWord, Podium } from './pool/Podium';

/**
 * Splits the entries between podium and list: of 5 entries, 3 stand on the podium and 2 become
 * rows. With 3 or fewer there are no rows, which is why the list's empty state is a bare View once
 * there is a result.
 */
const PODIUM_SIZE = 3;

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack' | 'params'>;

/** The results of a pool, for everyone who played in it. */
export default function PoolResultsScreen({ params, onNavigate: go, onBack }: Props) {
  const poolId = number(params.poolId);
  // An id of 0 makes the loader return 0 without a request. The id is also a dependency, as the
  // result belongs to one pool.
  const load = useCached('pool-results', async () => poolId && readPoolResult(poolId), [poolId]);
  // Turns that 0 into undefined, so a page without a pool has no result and can say that none was
  // chosen.
  const result = load.data || undefined;
  // The link leads to the pools page, not to this result. Before the name is known, the message
  // says Quiz Pool.
  const share = () => {
    const message = `🏆 I played "${result?.name || 'Quiz Pool'}" on Brivano!\n\n🔗 ${referralLink('/pools')}`;
    offerToShare({ message });
  };
  return (
    <MintPage
      onBack={onBack}
      scroll={false}
      footer={
        <Row style={styles.buttons}>
          <Button
            title="Share"
            icon="share-social-outline"
            variant="secondary"
            onPress={share}
            style={styles.button}
          />
          <Button title="Next pool" onPress={() => go('pools')} style={styles.button} />
        </Row>
      }
    >
      <List
        load={load}
        rows={result?.entries.slice(PODIUM_SIZE)}
        keyOf={(_, index) => index}
        header={<Head result={result} />}
        failure={{ text: toMemberText(load.error) }}
        empty={result ? <View /> : <EmptyState emoji="🏆" title="No pool was chosen" />}
        footer={result && <Foot poolId={poolId} result={result} />}
      >
        {(entry) => <EntryRow entry={entry} />}
      </List>
    </MintPage>
  );
}

function Head({ result }: { result: PoolResult | undefined }) {
  // Looks through all entries, not just the podium or the rows, so a member in fifth place appears
  // both in this card and in the rankings.
  const ownEntry = result?.entries.find(({ isMe }) => isMe);
  return (
    <>
      <Text style={styles.over}>POOL COMPLETE</Text>
      <Heading level={1} style={styles.name}>
        {result?.name || 'Pool Results'}
      </Heading>
      {result && (
        <>
          <Text style={styles.line}>
            {`${pluralize(result.players, 'player')} · ${isUnpaid(result) ? NO_PRIZES : `Prize Pool: ${prizeText(result.prize)}`}`}
          </Text>
          <Podium entries={result.entries.slice(0, PODIUM_SIZE)} />
          {ownEntry && <OwnEntry entry={ownEntry} />}
          {result.entries.length > PODIUM_SIZE && (
            <Heading style={styles.title}>Full Rankings</Heading>
          )}
        </>
      )}
    </>
  );
}

/**
 * Rounds the time to whole seconds, so 41.6 reads 42s. The 10 is fixed text, not a count from the
 * result.
 */
function OwnEntry({ entry }: { entry: PoolEntry }) {
  const { rank, name, score, seconds, prize } = entry;
  return (
    <Card tone="good">
      <Row style={styles.row}>
        <Text style={styles.rank}>{`#${rank}`}</Text>
        <Initials name={name} size={38} />
        <View style={styles.grow}>
          <Text numberOfLines={1} style={styles.who}>{`You · ${firstWord(name)}`}</Text>
          <Text style={styles.small}>{`${score}/10 correct · ${Math.round(seconds)}s`}</Text>
        </View>
        {prize > 0 && <Text style={styles.prize}>{`+${prizeText(prize)}`}</Text>}
      </Row>
    </Card>
  );
}

/**
 * The order of the styles matters: own comes after ranked, so its green border replaces the
 * ordinary one.
 */
function EntryRow({ entry }: { entry: PoolEntry }) {
  const { rank, name, score, prize, isMe } = entry;
  return (
    <Row style={[styles.row, styles.ranked, isMe && styles.own]}>
      <Text style={styles.rank}>{`#${rank}`}</Text>
      <Text numberOfLines={1} style={[styles.who, styles.grow]}>
        {isMe ? `${name} (You)` : name}
      </Text>
      <Text style={styles.small}>{`${score}/10`}</Text>
      {prize > 0 && <Text style={styles.prize}>{prizeText(prize)}</Text>}
    </Row>
  );
}

/**
 * The action is set up before the return for unpaid pools, because a hook can't be skipped on some
 * renders. The button needs both a host and a settled pool.
 */
function Foot({ poolId, result }: { poolId: number; result: PoolResult }) {
  // The reply passes through requireSuccess before onDone reads its count. The name under once
  // holds the pool id, so nudges for two pools have different names.
  const nudging = useAction(() => api.hostNudgeWinners(poolId).then(requireSuccess), {
    alert: 'Error',
    failure: 'Could not nudge',
    onDone: ({ nudged_count: count }) =>
      bvAlert('Nudged!', `${number(count)} winner(s) notified to post their win.`),
    once: {
      name: `nudge ${poolId}`,
      describe: () => ['your nudge to the winners', 'sent'],
      retryHint: 'If you send it again, they may get it twice.',
    },
  });
  if (isUnpaid(result)) return null;
  return (
    <>
      <Text style={styles.note}>Top scorers split the pot</Text>
      {result.isHost && result.state === 'settled' && (
        <Button
          title="📣 Nudge winners to post proof"
          color={colors.orange}
          busy={nudging.busy}
          onPress={() => nudging.run()}
        />
      )}
    </>
  );
}

/**
 * In grow, the zero minWidth lets a long name shrink and be cut, so the score and the prize keep
 * their room.
 */
const styles = StyleSheet.create({
  buttons: { gap: 10 },
  button: { flex: 1 },
  over: {
    fontSize: 13,
    fontWeight: '800',
    letterSpacing: 2,
    textAlign: 'center',
    color: colors.goldVal,
  },
  name: {
    marginTop: 4,
    fontSize: 24,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.text1,
  },
  line: { marginTop: 4, fontSize: 14, textAlign: 'center', color: colors.text2 },
  title: { ...mintType.h3, marginBottom: space.sm },
  row: { gap: 10 },
  ranked: {
    minHeight: 46,
    marginBottom: 8,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.bg1,
  },
  own: { borderColor: colors.green },
  rank: { minWidth: 30, fontSize: 15, fontWeight: '800', color: colors.text2 },
  grow: { flex: 1, minWidth: 0 },
  who: mintType.label,
  small: { fontSize: 13, color: colors.text2 },
  prize: { fontSize: 16, fontWeight: '800', color: colors.greenVal },
  note: {
    marginVertical: space.md,
    fontSize: 13,
    textAlign: 'center',
    color: colors.text3,
  },
});
