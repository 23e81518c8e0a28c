/*
 * Shows one quiz pool with its figures and the action that fits its state. `Actions` chooses
 * between a note, playing, joining, a booked place and the results. The card doesn't store the
 * pool: after a confirmed change it reports the new fields through `onChange`, and the parent has
 * to pass the updated pool back in before another action appears. Joining and leaving therefore
 * both report `isJoined` together with the number of players.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { usePoolLeaving } from '@/member-frame/cards/usePoolLeaving';
import {
  entryFeeText,
  joinPool,
  POOL_FEE_NOT_LOADED,
  poolEntryOnce,
  type QuizPool,
} from '@/member-frame/data/pools';
import { referralLink } from '@/member-frame/data/shareLinks';
import { Button, Card, Row, Stat } from '@/member-frame/kit';
import { Notice } from '@/member-frame/kit/Notice';
import { offerTopUpIfShort } from '@/member-frame/kit/payment/offerTopUp';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { offerToShare } from '@/member-frame/kit/share';
import { useAction } from '@/member-frame/kit/useAction';
import { bvAlert } from '@/services/alert';
import { authStore } from '@/services/auth';
import { colors } from '@/theme/colors';
import type { HexColor } from '@/theme/palettes';
import { radius, space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import { lookUp } from '@/utils/lookUp';
import { requireSuccess } from '@/utils/reply';
import type { Navigate } from '@/utils/routes';
import { useStore } from '@/utils/store';

/**
 * The keys must match the tier exactly, capital letter included. A tier that isn't listed gets
 * green.
 */
const TIER_COLORS: Readonly<Record<string, HexColor | undefined>> = {
  Standard: colors.blueVal,
  Mid: colors.purple,
  Pro: colors.purpleSub,
  Mega: colors.goldVal,
};

interface PoolCardProps {
  pool: QuizPool;
  onPlay: () => void;
  onResults: () => void;
  /** Called when staff have started the pool. */
  onStarting: () => void;
  /** Called when the server has confirmed a change. */
  onChange: (change: Partial<QuizPool>) => void;
  onNavigate: Navigate;
}

export function PoolCard(props: PoolCardProps) {
  const { pool } = props;
  const { fmtWalletUSD } = useMoney();
  // `featured` comes after `joined`, so a pool that is both has the gold border.
  return (
    <Card style={[pool.isJoined && styles.joined, pool.isFeatured && styles.featured]}>
      {pool.isFeatured && <Text style={styles.ribbon}>⭐ MARQUEE POOL</Text>}
      <Row style={styles.head}>
        <StatusPill
          dot={false}
          tone={lookUp(TIER_COLORS, pool.tier) ?? colors.greenVal}
          label={pool.tier}
        />
        <Text style={styles.time}>{pool.startTime}</Text>
      </Row>
      <Row style={styles.figures}>
        <Stat label="ENTRY" value={entryFeeText(pool, fmtWalletUSD)} />
        <Stat label="PLAYERS" value={pool.players} />
        <Stat label="PRIZE" value={fmtWalletUSD(pool.prize)} tone="green" />
      </Row>
      <Actions {...props} />
    </Card>
  );
}

/**
 * The order of the checks matters. Joined pools are handled first, so that the check for `open` or
 * `active` after them is left with members who still have to join. Whatever state remains, such as
 * a finished pool, leads to the results.
 */
function Actions(props: PoolCardProps) {
  const { pool, onPlay, onResults } = props;
  if (pool.state === 'upcoming') return <Text style={styles.soon}>Opens Soon</Text>;
  if (pool.state === 'active' && pool.isJoined) {
    return <Button title="▶ Play Now" color={colors.gold} onPress={onPlay} />;
  }
  if (pool.state === 'open' && pool.isJoined) return <BookedPlace {...props} />;
  if (pool.state === 'open' || pool.state === 'active') return <JoinPool {...props} />;
  return <Button title="View Results" variant="secondary" onPress={onResults} />;
}

function JoinPool({ pool, onPlay, onChange, onNavigate: go }: PoolCardProps) {
  const { fmtWalletUSD } = useMoney();
  const { fee } = pool;
  const entry = entryFeeText(pool, fmtWalletUSD);
  const isRunning = pool.state === 'active';
  const joining = useAction((id: number) => joinPool(id, fee ?? 0, isRunning), {
    alert: 'Error',
    failure: 'Could not join',
    once: { ...poolEntryOnce(pool), awayButton: isRunning ? 'Play' : undefined },
    // The error goes to the top-up offer together with the fee, so that a member who is short of
    // money can be led on from here.
    onFailure: (error) => offerTopUpIfShort(error, fee ?? 0, go),
    onDone: (outcome) => {
      // Someone who was already registered is in the count. With 12 players, a new one makes 13,
      // while any other outcome leaves 12.
      const isNew = outcome === 'joined';
      onChange({ isJoined: true, players: pool.players + (isNew ? 1 : 0) });
      // In a running pool the member goes straight on to play, and an alert would stand in the
      // way.
      if (isRunning) onPlay();
      else if (isNew) bvAlert('Joined!', 'You are registered. Good luck!');
      else bvAlert('Already Registered', 'You are already in this pool. Good luck!');
    },
  });
  // An unknown fee is not the same as a free pool, where the fee is 0. Nobody can join until the
  // fee is there, and "Try again" calls `onChange` without any fields.
  if (fee === undefined) {
    return (
      <Notice tone="red" text={POOL_FEE_NOT_LOADED}>
        <Button title="Try again" variant="secondary" onPress={() => onChange({})} />
      </Notice>
    );
  }
  // The quiz is already running, so this button joins at once, while an open pool asks for
  // confirmation first.
  if (isRunning) {
    return (
      <Button
        title={`Join & Play — ${entry}`}
        color={colors.gold}
        busy={joining.busy}
        onPress={() => joining.run(pool.id)}
      />
    );
  }
  const askToJoin = () => {
    // A prize of 0 is replaced by the sum of the fees so far: 12 players at $0.50 give $6.00.
    const prize = fmtWalletUSD(pool.prize || fee * pool.players);
    const message = `Entry: ${entry}\nPrize pool: ${prize}\nTop 3 earn rewards!\n\nJoin this pool?`;
    // Nothing is paid until the second button is pressed, since `joining.run` is called there and
    // not when the dialog opens.
    bvAlert('Join Pool', message, [
      { text: 'Cancel', style: 'cancel' },
      { text: `Pay $${fee.toFixed(2)} & Join`, onPress: () => joining.run(pool.id) },
    ]);
  };
  return (
    <Row style={styles.buttons}>
      <Button
        title={`Join Pool — ${entry}`}
        busy={joining.busy}
        onPress={askToJoin}
        style={styles.wide}
      />
      <ShareButton pool={pool} entry={entry} />
    </Row>
  );
}

/**
 * `entry` comes from the parent, so that the shared message names the same fee as the join button
 * beside it.
 */
function ShareButton({ pool, entry }: { pool: QuizPool; entry: string }) {
  const share = () => {
    const message = [
      '🏆 Join this Quiz Pool on Brivano!',
      '',
      `💰 Entry: ${entry}`,
      `👥 ${pool.players} players`,
      '🏅 Top 3 win cash!',
      '',
      `🔗 ${referralLink('/pools')}`,
    ].join('\n');
    offerToShare({ message });
  };
  return <Button title="Share" icon="share-social-outline" variant="secondary" onPress={share} />;
}

/** A place that is paid for, until the pool starts. */
function BookedPlace({ pool, onStarting, onChange }: PoolCardProps) {
  // Either of the two flags is enough to show the button that starts the pool early.
  const isStaff = useStore(authStore, ({ user }) => Boolean(user?.is_admin || user?.is_system));
  // The hook gets the fields of the pool and asks for confirmation itself. Once the member has
  // left, the count goes down by one, the reverse of joining.
  const leaving = usePoolLeaving({
    ...pool,
    onLeft: () => onChange({ isJoined: false, players: pool.players - 1 }),
  });
  // The reply passes through `requireSuccess` before `onStarting` is called, so that a request
  // that arrived but was refused ends as a failure.
  const forcing = useAction(() => api.forceStartPool(pool.id).then(requireSuccess), {
    alert: 'Error',
    failure: 'Could not start',
    onDone: onStarting,
  });
  // Starting affects all players of the pool, so staff have to confirm it in a dialog that names
  // the pool.
  const askToForce = () => {
    const message = `Start "${pool.name}" now?\n\nA 5-second countdown will begin for all players.`;
    bvAlert('Admin: Force Start', message, [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Force Start', style: 'destructive', onPress: () => forcing.run() },
    ]);
  };
  return (
    <View style={styles.booked}>
      <Text style={styles.registered}>✓ Registered — waiting to start</Text>
      <Button
        title="Cancel Booking"
        variant="danger"
        busy={leaving.busy}
        onPress={leaving.confirmLeaving}
      />
      {isStaff && (
        <Button
          title="Admin: Start Now"
          color={colors.gold}
          busy={forcing.busy}
          onPress={askToForce}
        />
      )}
    </View>
  );
}

/**
 * `overflow: 'hidden'` on the texts with a background is needed on iOS, where the corners would
 * otherwise stay square.
 */
const styles = StyleSheet.create({
  joined: { borderWidth: 2, borderColor: colors.greenBorder },
  featured: { borderWidth: 2, borderColor: colors.gold },
  ribbon: {
    marginBottom: 10,
    paddingVertical: 5,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.text1,
    backgroundColor: colors.gold,
  },
  head: { justifyContent: 'space-between', gap: 10 },
  time: { flexShrink: 1, fontSize: 14, fontWeight: '600', color: colors.text2 },
  figures: { marginVertical: space.md },
  soon: {
    paddingVertical: 12,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontSize: 15,
    fontWeight: '700',
    textAlign: 'center',
    color: colors.text2,
    backgroundColor: colors.bg3,
  },
  buttons: { gap: 10 },
  wide: { flex: 1 },
  booked: { gap: 10 },
  registered: {
    paddingVertical: 10,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontSize: 15,
    fontWeight: '700',
    textAlign: 'center',
    color: colors.greenVal,
    backgroundColor: colors.greenBg,
  },
});
