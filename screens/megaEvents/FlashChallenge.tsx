/*
 * Shows one flash challenge with its countdown, spots, conditions, play button and leaderboard.
 * `readPage` joins the challenge and its players into one load, and `FlashCard` polls the spots on
 * its own, because they change faster than the rest. The card uses the polled spots only until the
 * page loads again. The end of the countdown calls `load.refresh`, which reads the phase of the
 * challenge anew.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { Badge, Button, Progress, Row } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { usePolling } from '@/member-frame/kit/usePolling';
import { colors, mintType } from '@/theme/colors';
import { formatWhole } from '@/utils/currency';
import { lookUp } from '@/utils/lookUp';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { Banner } from './parts/Banner';
import { readPlayers } from './parts/board';
import { Countdown } from './parts/Countdown';
import { type Flash, readFlash, readSpots } from './parts/flash';
import { BoardTitle, PlayerRow } from './parts/PlayerRow';

/**
 * Tiers without an entry are expected: the value type includes `undefined`, and the card then uses
 * ⚡.
 */
const ICONS: Readonly<Record<string, string | undefined>> = { monthly: '🏆', weekend: '🔥' };
/**
 * The pause between two polls of the spots, 10 seconds in milliseconds.
 */
const SPOTS_MS = 10_000;

async function readPage() {
  // Has to finish first, because `isLive` decides whether the leaderboard is requested. A
  // challenge that hasn't begun gets an empty list without a request.
  const status = await readFlash();
  const players = status.isLive ? await readPlayers(api.getFlashLeaderboard(20)) : [];
  return { ...status, players };
}

export default function FlashChallengeScreen({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const load = useAsync(readPage, []);
  // Before the first load there is no data, so the empty object leaves `flash` undefined and
  // `isLive` false. The header is then left out.
  const { flash, isLive = false, countdownEndsAt } = load.data ?? {};
  const players = useLastDefined(load.data?.players);
  return (
    <MintPage title="Flash Challenge" onBack={onBack} scroll={false}>
      <List
        load={load}
        rows={players}
        keyOf={(_, index) => index}
        loadingText="Loading flash challenge..."
        failure={{
          text: 'Could not load flash challenge. Pull down to retry.',
          retryTitle: 'Retry',
        }}
        empty={
          flash
            ? undefined
            : {
                emoji: '⚡',
                title: 'No Flash Right Now',
                hint: 'Flash challenges happen daily, weekends, and monthly. Check back soon!',
              }
        }
        header={
          flash &&
          !load.error && (
            <>
              <FlashCard
                key={flash.id}
                flash={flash}
                isLive={isLive}
                countdownEndsAt={countdownEndsAt}
                onEnd={load.refresh}
                onNavigate={onNavigate}
              />
              {players && players.length > 0 && <BoardTitle title="Flash Leaderboard" />}
            </>
          )
        }
      >
        {(player) => <PlayerRow player={player} sub={`Score: ${player.bestScore}%`} />}
      </List>
    </MintPage>
  );
}

interface FlashCardProps {
  flash: Flash;
  isLive: boolean;
  /**
   * May be undefined, and is handed to the countdown as it is.
   */
  countdownEndsAt: number | undefined;
  onEnd: () => void;
  onNavigate: Navigate;
}

/**
 * The screen gives this card `flash.id` as its key, so another challenge starts with fresh state
 * and can't show polled spots of the previous one. A refresh of the same challenge keeps the
 * state, which is why the spots need the comparison below.
 */
function FlashCard({ flash, isLive, countdownEndsAt, onEnd, onNavigate }: FlashCardProps) {
  const { name, tier, tierLabel, multiplier, slogan, level, streak, stats, refusal } = flash;
  // Starts with both fields equal to the page's own spots, so the first render shows the loaded
  // number whichever way the comparison goes.
  const [poll, setPoll] = useState({ loadedBefore: flash.spots, spots: flash.spots });
  // If the page has loaded since the last poll, its number is newer.
  const spots = poll.loadedBefore === flash.spots ? poll.spots : flash.spots;
  // Runs only for a live challenge with a limit on its spots. Missing spots count as a maximum of
  // 0, which turns polling off.
  usePolling(() => readSpots(flash.id), {
    // Marks the new spots with the page's current ones. Once a refresh brings a different
    // `flash.spots`, the mark no longer matches and the polled number is dropped.
    onReply: (newSpots) => setPoll({ loadedBefore: flash.spots, spots: newSpots }),
    isOn: isLive && (flash.spots?.max ?? 0) > 0,
    pause: SPOTS_MS,
  });
  // Conditions that don't apply become `false` and are filtered out. A multiplier of 2, level `L2`
  // and a streak of 3 give "2x Multiplier", "L2+ Required" and "3-day streak"; with `L0` and a
  // streak of 0 only the first remains. The texts also serve as keys, and their different endings
  // keep them distinct.
  const tags = [
    `${multiplier}x Multiplier`,
    level !== 'L0' && `${level}+ Required`,
    streak > 0 && `${streak}-day streak`,
  ].filter((tag) => tag !== false);
  // Playing needs a live challenge that isn't full. Missing spots count as not full, so a
  // challenge without a limit stays open. A live but full one shows "All Spots Taken", and one
  // that isn't live shows "Not open yet", both disabled. The quiz gets `flash_id`, which ties the
  // game to this challenge.
  return (
    <Banner
      badge={isLive ? 'live' : 'upcoming'}
      color={flash.color || (isLive ? colors.gold : colors.purple)}
      title={`${lookUp(ICONS, tier) ?? '⚡'} ${name}`}
      lines={[`${tierLabel} — ${multiplier}x Payouts`, slogan.toUpperCase()]}
    >
      <Row style={styles.tags}>
        {tags.map((tag) => (
          <Badge key={tag} label={tag} />
        ))}
      </Row>
      <Countdown label={isLive ? 'Ends in' : 'Starts in'} endsAt={countdownEndsAt} onEnd={onEnd} />
      {spots && spots.max > 0 && (
        <View style={styles.spots}>
          <Row style={styles.line}>
            <Text style={styles.text}>Spots</Text>
            <Text style={styles.text}>
              {`${spots.claimed}/${spots.max}${spots.isFull ? ' — FULL' : ''}`}
            </Text>
          </Row>
          <Progress pct={spots.percent} color={spots.isFull ? colors.red : colors.green} />
        </View>
      )}
      {isLive && stats && (
        <Figures
          figures={[
            { label: 'Players', value: formatWhole(stats.playerCount) },
            { label: 'Attempts', value: formatWhole(stats.attemptCount) },
            { label: 'Coins Won', value: formatWhole(stats.coins) },
          ]}
        />
      )}
      {refusal !== '' && <Text style={styles.text}>🔒 {refusal}</Text>}
      {isLive && !spots?.isFull ? (
        <Button title="⚡ Play Now" onPress={() => onNavigate('quiz', { flash_id: flash.id })} />
      ) : (
        <Button title={isLive ? 'All Spots Taken' : 'Not open yet'} disabled />
      )}
    </Banner>
  );
}

const styles = StyleSheet.create({
  tags: { flexWrap: 'wrap', justifyContent: 'center', gap: 8 },
  spots: { gap: 6 },
  line: { justifyContent: 'space-between' },
  text: mintType.body,
});
