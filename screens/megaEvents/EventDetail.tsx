/*
 * Shows the current themed event with its dates, figures, play button, share buttons and
 * leaderboard. `readThemedEvent` fetches the event first and the players after it, and `useCached`
 * hands the result to the screen. The list draws the event card as its header and the players as
 * its rows, so an event without players still has its card. When there is no event, the list gets
 * a notice for the empty case instead.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { flag, nested, numberFrom, recordOf, textFrom } from '@/api/fields';
import { referralLink } from '@/member-frame/data/shareLinks';
import { Button, Row } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { offerToShare, shareOnWhatsApp } from '@/member-frame/kit/share';
import { useCached } from '@/member-frame/kit/useCached';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { colors, mintType } from '@/theme/colors';
import { formatWhole } from '@/utils/currency';
import { pluralize, withSpaces } from '@/utils/pluralize';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { serverTime } from '@/utils/time';
import { toPathSegment } from '@/utils/url';
import { Banner } from './parts/Banner';
import { readPlayers } from './parts/board';
import { BoardTitle, PlayerRow } from './parts/PlayerRow';

/**
 * Limits what is shown, not what is requested: of 35 players in a reply, the first 20 get a row.
 */
const MAX_PLAYERS = 20;

/** "Jan 5" */
function monthAndDay(date: unknown): string {
  const ms = serverTime(date);
  // An unreadable date would otherwise be printed as "Invalid Date", so it becomes an empty text.
  // No `timeZone` is given, so the day is the one in the device's own zone.
  return Number.isNaN(ms)
    ? ''
    : new Date(ms).toLocaleDateString('en-US', { month: 'short', day: 'numeric' });
}

/**
 * Turns the raw event into the fields the card uses. Dotted names such as `stats.participants`
 * reach into a nested object, and a second argument is the fallback, so an event without an emoji
 * gets 🎉.
 */
const toThemedEvent = recordOf({
  code: textFrom('code'),
  name: textFrom('name'),
  emoji: textFrom('emoji', '🎉'),
  hashtag: textFrom('hashtag'),
  state: textFrom('state'),
  // Dates are formatted while reading, so the card handles ready text such as "Jan 5" and no raw
  // date.
  startDay: ({ start_date }) => monthAndDay(start_date),
  endDay: ({ end_date }) => monthAndDay(end_date),
  playerCount: numberFrom('stats.participants'),
  attemptCount: numberFrom('stats.attempts'),
  multiplier: numberFrom('bonus_multiplier'),
  color: textFrom('primary_color', colors.green),
  hashtags: textFrom('share_hashtags'),
  hasBoard: flag('enable_leaderboard'),
});

type ThemedEvent = ReturnType<typeof toThemedEvent>;

const toReply = recordOf({ isActive: flag('active'), event: nested('event', toThemedEvent) });

async function readThemedEvent() {
  // A failed request or a reply that `requireReply` rejects ends the whole read here, before any
  // players are asked for.
  const { isActive, event } = toReply(requireReply(await api.getEventSkin()));
  // An inactive event counts as none, even if the reply still carries its data. The result then
  // has no `event`, which the screen takes as its empty case.
  if (!isActive || !event) return { players: [] };
  // The leaderboard is requested only if the event has one; otherwise an empty list saves the
  // request.
  return { event, players: event.hasBoard ? await readPlayers(api.getEventSkinLeaderboard()) : [] };
}

export default function EventDetailScreen({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const load = useCached('themed event', readThemedEvent, []);
  // `load.data` can be undefined, and destructuring that would throw. The empty object gives an
  // undefined `event` instead.
  const { event } = load.data ?? {};
  // The optional call passes `undefined` on, so a board that hasn't loaded stays distinct from an
  // empty one.
  const players = useLastDefined(load.data?.players)?.slice(0, MAX_PLAYERS);
  return (
    <MintPage title="Event Details" onBack={onBack} scroll={false}>
      <List
        load={load}
        rows={players}
        keyOf={(_, index) => index}
        loadingText="Loading event..."
        failure={{ text: 'Could not load event details. Pull down to retry.', retryTitle: 'Retry' }}
        empty={
          event
            ? undefined
            : {
                emoji: '📅',
                title: 'No Active Event',
                hint: 'Check back later for themed events with special rewards!',
              }
        }
        header={
          event &&
          !load.error && (
            <>
              <EventCard event={event} onPlay={() => onNavigate('quiz')} />
              {players && players.length > 0 && <BoardTitle title={`${event.name} Leaderboard`} />}
            </>
          )
        }
      >
        {(player) => (
          <PlayerRow
            player={player}
            sub={`${pluralize(player.plays, 'play')} · Best: ${player.bestScore}`}
          />
        )}
      </List>
    </MintPage>
  );
}

/**
 * Returns either a plain badge name or a label with its color. A state without a branch of its own
 * falls through to the last case, so `paused` would appear as its own name in capitals and a new
 * server state still gets a badge.
 */
const badgeOf = (state: string) => {
  if (state === 'active') return { label: 'LIVE NOW', color: colors.green };
  if (state === 'upcoming') return 'upcoming';
  return state === 'ended'
    ? 'ended'
    : { label: withSpaces(state).toUpperCase(), color: colors.text3 };
};

/**
 * The play button works only while `state` is `active`. An upcoming event gets a disabled button
 * such as "Starting Jan 5", and other states get a disabled "Event Ended". The bonus line needs a
 * multiplier above 1, so 1 shows nothing and 2 shows "2x Bonus Multiplier Active!".
 */
function EventCard({ event, onPlay }: { event: ThemedEvent; onPlay: () => void }) {
  const { code, name, emoji, hashtag, state, startDay, endDay, multiplier, hashtags } = event;
  const invitation = `${emoji} ${name} is LIVE on Brivano! Play now and win rewards. ${hashtags}`;
  // An empty code skips `toPathSegment` and leaves the path as `/event/`. The link goes on a line
  // of its own, and both share buttons send this same message.
  const message = `${invitation}\n${referralLink(`/event/${code && toPathSegment(code)}`)}`;
  return (
    <>
      <Banner
        badge={badgeOf(state)}
        color={event.color}
        title={`${emoji} ${name}`}
        lines={[hashtag]}
      >
        <Row style={styles.dates}>
          <Day label="Starts" day={startDay} />
          <Text style={styles.text}>—</Text>
          <Day label="Ends" day={endDay} />
        </Row>
        <Figures
          figures={[
            { label: 'Participants', value: formatWhole(event.playerCount) },
            { label: 'Challenges', value: formatWhole(event.attemptCount) },
          ]}
        />
        {multiplier > 1 && (
          <Text style={styles.bonus}>{`${multiplier}x Bonus Multiplier Active!`}</Text>
        )}
        {state === 'active' ? (
          <Button title="Play Now" onPress={onPlay} />
        ) : (
          <Button title={state === 'upcoming' ? `Starting ${startDay}` : 'Event Ended'} disabled />
        )}
      </Banner>
      <Row style={styles.share}>
        <Button
          title="WhatsApp"
          icon="logo-whatsapp"
          variant="secondary"
          style={styles.button}
          onPress={() => void shareOnWhatsApp(message)}
        />
        <Button
          title="Share"
          icon="share-social-outline"
          variant="secondary"
          style={styles.button}
          onPress={() => void offerToShare({ message })}
        />
      </Row>
    </>
  );
}

/**
 * `accessible` joins the two texts into one element, so a screen reader reads the label together
 * with its day.
 */
const Day = ({ label, day }: { label: string; day: string }) => (
  <View accessible>
    <Text style={styles.text}>{label}</Text>
    <Text style={styles.day}>{day}</Text>
  </View>
);

const styles = StyleSheet.create({
  dates: { justifyContent: 'center', gap: 22 },
  text: { fontSize: 14, textAlign: 'center', color: colors.text2 },
  day: { ...mintType.h3, textAlign: 'center' },
  bonus: { fontSize: 15, fontWeight: '700', textAlign: 'center', color: colors.goldVal },
  share: { gap: 10, marginBottom: 16 },
  button: { flex: 1 },
});
