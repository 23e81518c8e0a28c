/*
 * Shows the leaderboards of the mega event and the flash challenge, with tabs when both have
 * players. `readBoards` serves the first load as well as the polling, and turns each of the two
 * replies into a title with players. On each render the screen picks the newer of the loaded and
 * the polled result, then settles which tab can be shown, and draws that board as a list.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { api } from '@/api/backend';
import { Badge, Heading, Row } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Tabs } from '@/member-frame/kit/Tabs';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { usePolling } from '@/member-frame/kit/usePolling';
import { mintType } from '@/theme/colors';
import { text, type Wire } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import { Refused, requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { type Player, playersOf } from './parts/board';
import { PlayerRow } from './parts/PlayerRow';

const RELOAD_MS = 30_000;

const TABS = [
  { key: 'mega', label: 'Mega Event' },
  { key: 'flash', label: 'Flash' },
] as const;

async function readBoards() {
  // `allSettled` keeps one board when the other request fails. `requireReply` runs inside each
  // chain, so a refusal rejects that request alone.
  const [mega, flash] = await Promise.allSettled([
    api.getMegaEventLeaderboard().then(requireReply),
    api.getFlashLeaderboard(20).then(requireReply),
  ]);
  // The read fails as a whole only when neither board came through; with one rejection there is
  // still something to show.
  if (mega.status === 'rejected' && flash.status === 'rejected') throw mega.reason;
  return {
    mega: boardOf(mega, ({ event_code }) => `${text(event_code) || 'Event'} Leaderboard`),
    flash: boardOf(flash, ({ flash_name }) => text(flash_name) || 'Flash Challenge'),
  };
}

/** Returns `undefined` if there was no reply. A refusal means that there is no such event now. */
function boardOf(result: PromiseSettledResult<Wire>, titleOf: (reply: Wire) => string) {
  if (result.status === 'fulfilled') {
    return { title: titleOf(result.value), players: playersOf(result.value) };
  }
  // The screen treats the two results differently: an empty board replaces the one on display,
  // while `undefined` leaves the earlier one in place.
  return result.reason instanceof Refused ? { title: '', players: [] } : undefined;
}

export default function EventLeaderboardScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const load = useAsync(readBoards, []);
  const [selectedTab, setSelectedTab] = useState<(typeof TABS)[number]['key']>('mega');
  // If a later request fails, the current leaderboard stays.
  const [poll, setPoll] = useState<Record<'loadedBefore' | 'boards', typeof load.data>>();
  usePolling(readBoards, {
    // Stores the reply together with the loaded data of that moment, which later tells whether the
    // page has loaded again since.
    onReply: (boards) => setPoll({ loadedBefore: load.data, boards }),
    pause: RELOAD_MS,
  });
  // A polled result counts only while the loaded data stored with it is still current; after a
  // refresh `load.data` is a different object and wins. If nothing has loaded yet, both sides are
  // undefined and equal, so a poll can fill the page even after a failed first load. The error
  // passed to the list is dropped once there are boards.
  const latestBoards = poll?.loadedBefore === load.data ? poll?.boards : load.data;
  const mega = useLastDefined(latestBoards?.mega);
  const flash = useLastDefined(latestBoards?.flash);
  const hasMega = Boolean(mega?.players.length);
  const hasFlash = Boolean(flash?.players.length);
  const hasBoth = hasMega && hasFlash;
  // With players on both boards or on neither, the member's choice holds; otherwise the board with
  // players wins. If only flash has players while `mega` is selected, `tab` becomes `flash` and is
  // stored below. The update during rendering happens once, because the next render finds both
  // values equal.
  const tab = hasMega === hasFlash ? selectedTab : hasMega ? 'mega' : 'flash';
  // If another event begins, the member stays on the leaderboard they are reading.
  if (tab !== selectedTab) setSelectedTab(tab);
  const board = tab === 'mega' ? mega : flash;
  return (
    <MintPage title="Event Leaderboard" onBack={onBack} scroll={false}>
      <List
        load={{ ...load, error: latestBoards ? undefined : load.error }}
        rows={board?.players}
        keyOf={(_, index) => `${tab} ${index}`}
        header={
          <>
            {hasBoth && <Tabs value={tab} options={TABS} onChange={setSelectedTab} />}
            {board && board.players.length > 0 && (
              <Row style={styles.head}>
                <Heading style={styles.title}>🏆 {board.title}</Heading>
                {tab === 'mega' && <Badge label="Top 33 → Ambassador" tone="green" />}
              </Row>
            )}
          </>
        }
        loadingText="Loading leaderboard..."
        empty={{
          emoji: '🏆',
          title: 'No Active Event',
          hint: 'Leaderboards appear during active mega events and flash challenges.',
        }}
      >
        {(player) => <PlayerRow player={player} sub={lineOf(player)} />}
      </List>
    </MintPage>
  );
}

/**
 * A best score of 0 is left out, so such a player has only the number of plays; a score of 85 adds
 * " · Best: 85".
 */
const lineOf = ({ plays, bestScore }: Player): string =>
  `${pluralize(plays, 'play')}${bestScore > 0 ? ` · Best: ${bestScore}` : ''}`;

const styles = StyleSheet.create({
  head: { flexWrap: 'wrap', justifyContent: 'space-between', gap: 8, marginBottom: 12 },
  title: mintType.h2,
});
