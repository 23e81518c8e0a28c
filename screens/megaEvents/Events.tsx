/*
 * Shows the current or coming mega event with a countdown, its top players, a card for the flash
 * challenge and the past events. `readEvents` asks for the status first, since that decides
 * whether a leaderboard is needed, then loads players and flash status side by side. The screen
 * spreads the result over one list: the event banner is the header, the players are the rows, and
 * the flash card and past events form the footer. When the countdown ends it calls `load.refresh`,
 * so the server decides what comes next.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { anyId, listOf, nested, numberFrom, recordOf, textFrom } from '@/api/fields';
import { Button, Card, Section } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { List } from '@/member-frame/kit/List';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { colors, mintType } from '@/theme/colors';
import { formatWhole } from '@/utils/currency';
import { pluralize } from '@/utils/pluralize';
import { requireSuccessOr } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { Banner } from './parts/Banner';
import { readPlayers } from './parts/board';
import { Countdown, timeIn } from './parts/Countdown';
import { readFlash } from './parts/flash';
import { BoardTitle, PlayerRow } from './parts/PlayerRow';

/**
 * Rows beyond this number are cut off here; a link in the footer leads to the leaderboard screen.
 */
const MAX_PLAYERS = 33;

/**
 * The countdown arrives as seconds left and not as a point in time, so `secondsLeft` is correct
 * only at the moment of the reply. `readEvents` turns it into an end time at once.
 */
const toEvent = recordOf({
  id: anyId('id'),
  code: textFrom('code'),
  emoji: textFrom('emoji'),
  theme: textFrom('theme_name'),
  multiplier: numberFrom('multiplier'),
  color: textFrom('theme_color_primary'),
  secondsLeft: numberFrom('countdown.total_seconds'),
  label: textFrom('countdown.label'),
  playerCount: numberFrom('stats.participants'),
  attemptCount: numberFrom('stats.attempts'),
  coins: numberFrom('stats.total_payouts'),
  bonusCount: numberFrom('stats.bonuss_remaining'),
});

type MegaEvent = ReturnType<typeof toEvent>;

/**
 * The current event and the recent ones go through the same reader, so a past event has the same
 * fields, and its card just ignores those for the countdown.
 */
const toStatus = recordOf({
  type: textFrom('event_type'),
  event: nested('event', toEvent),
  recent: listOf('recent_events', toEvent),
});

async function readEvents() {
  // Awaited alone, because the next requests depend on it. If it fails, nothing else is requested
  // and the whole load fails.
  const status = toStatus(requireSuccessOr(await api.getMegaEventStatus(), ''));
  const { type, event, recent } = status;
  // Any type other than `active` counts as not live, even an unknown one, so no players are
  // requested for it.
  const isLive = type === 'active';
  // Read the time before the other requests, because it runs on while they load.
  const countdownEndsAt = event && timeIn(event.secondsLeft);
  // These two don't depend on each other, so they run together. The leaderboard is requested only
  // for a live event with an id. A failed flash request becomes `undefined`, which costs the page
  // just its flash card and not the event.
  const [players, flashStatus] = await Promise.all([
    isLive && event?.id ? readPlayers(api.getMegaEventLeaderboard()) : [],
    readFlash().catch(() => undefined),
  ]);
  // `isEmpty` looks at the event as the server sent it, whereas `event` is passed on only for
  // `active` and `upcoming`. The banner can therefore count on one of these two phases.
  return {
    isEmpty: !event && recent.length === 0,
    event: isLive || type === 'upcoming' ? event : undefined,
    isLive,
    countdownEndsAt,
    players,
    recent,
    flashStatus,
  };
}

type Events = Awaited<ReturnType<typeof readEvents>>;

/**
 * Lets the screen destructure its data before the first load. The type makes the fields optional,
 * so they read as undefined and the defaults there take over.
 */
const NONE: Partial<Events> = {};

export default function EventsScreen({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  // One load serves the whole page. Its `refresh` is also what the countdown calls at zero, which
  // is how an upcoming event can turn into a live one while the screen stays open.
  const load = useAsync(readEvents, []);
  // `isEmpty` needs no default: undefined counts as false, so the "No Active Events" notice is not
  // handed to the list until a reply has shown that there is nothing.
  const {
    isEmpty,
    isLive = false,
    event,
    countdownEndsAt,
    recent = [],
    flashStatus,
  } = load.data ?? NONE;
  // The fallback to an empty list matters because `slice` and `length` are used on it below
  // without a check.
  const players = useLastDefined(load.data?.players) ?? [];
  // Undefined both when there is no challenge and when its request failed, and the card is left
  // out either way. It is also left out when `isEmpty` is true, so the notice about no events
  // stands alone.
  const challenge = flashStatus?.flash;
  return (
    <MintPage title="Mega Events" onBack={onBack} scroll={false}>
      <List
        load={load}
        rows={players.slice(0, MAX_PLAYERS)}
        keyOf={(_, index) => index}
        loadingText="Loading events..."
        failure={{ text: 'Could not load events. Pull down to retry.', retryTitle: 'Retry' }}
        empty={
          isEmpty
            ? {
                emoji: '🎪',
                title: 'No Active Events',
                hint: 'Check back soon for the next mega event with multiplied payouts and mega bonuss!',
              }
            : undefined
        }
        header={
          event &&
          !load.error && (
            <>
              <EventBanner event={event} isLive={isLive}>
                <Countdown
                  label={event.label || (isLive ? 'Event ends in' : 'Event starts in')}
                  endsAt={countdownEndsAt}
                  onEnd={load.refresh}
                  withDays
                />
                {isLive && (
                  <>
                    <Figures
                      figures={[
                        { label: 'Players', value: formatWhole(event.playerCount) },
                        { label: 'Attempts', value: formatWhole(event.attemptCount) },
                        { label: 'Coins Won', value: formatWhole(event.coins) },
                      ]}
                    />
                    {event.bonusCount > 0 && (
                      <Text
                        style={styles.bonus}
                      >{`🎰 ${event.bonusCount} Mega bonuss Remaining!`}</Text>
                    )}
                    <Button title="Play Now" onPress={() => onNavigate('quiz')} />
                    <TextLink
                      title="View Event Details →"
                      onPress={() => onNavigate('event-detail')}
                    />
                  </>
                )}
              </EventBanner>
              {players.length > 0 && <BoardTitle title="Event Leaderboard" />}
            </>
          )
        }
        footer={
          <>
            {players.length > 0 && (
              <TextLink
                title="View Full Leaderboard →"
                onPress={() => onNavigate('event-leaderboard')}
              />
            )}
            {challenge && !isEmpty && (
              <Card
                accessibilityLabel={`Flash challenge: ${challenge.name}`}
                onPress={() => onNavigate('flash-challenge')}
              >
                <Text
                  style={[
                    styles.badge,
                    { color: flashStatus?.isLive ? colors.red : colors.purple },
                  ]}
                >
                  {flashStatus?.isLive ? 'LIVE' : 'UPCOMING'}
                </Text>
                <Text style={styles.name}>⚡ {challenge.name}</Text>
                <Text style={styles.text}>
                  {`${challenge.tierLabel} — ${challenge.multiplier}x Payouts`}
                </Text>
                <Text style={styles.link}>
                  {flashStatus?.isLive ? 'Join Now →' : 'View Details →'}
                </Text>
              </Card>
            )}
            {recent.length > 0 && (
              <Section title="Past Events" cards>
                {recent.map((past, index) => (
                  <PastEvent key={past.id || index} event={past} />
                ))}
              </Section>
            )}
          </>
        }
      >
        {(player) => (
          <PlayerRow
            player={player}
            sub={`${pluralize(player.plays, 'play')} · Best: ${player.bestScore}%`}
          />
        )}
      </List>
    </MintPage>
  );
}

interface EventBannerProps {
  event: MegaEvent;
  isLive: boolean;
  /**
   * Holds the countdown and, for a live event, also the figures, the play button and the link to
   * the details.
   */
  children: React.ReactNode;
}

/**
 * The screen passes an event only if it is live or upcoming, so `isLive` being false means
 * upcoming here and the badge needs no third case.
 */
function EventBanner({ event, isLive, children }: EventBannerProps) {
  // `color` and `emoji` may be empty, and `||` replaces an empty string where `??` would keep it.
  // A live event without them gets green and 🎉, an upcoming one purple and 🎪.
  const { emoji, code, theme, multiplier, color } = event;
  return (
    <Banner
      badge={isLive ? 'live' : 'upcoming'}
      color={color || (isLive ? colors.green : colors.purple)}
      title={`${emoji || (isLive ? '🎉' : '🎪')} ${code}`}
      lines={[theme, `${multiplier}x Payouts`]}
    >
      {children}
    </Banner>
  );
}

/**
 * The theme is held to one line, so a long name is cut instead of making the card taller. An empty
 * emoji is replaced by 📅.
 */
const PastEvent = ({
  event: { emoji, code, theme, playerCount, attemptCount, coins },
}: {
  event: MegaEvent;
}) => (
  <Card>
    <Text style={styles.name}>{`${emoji || '📅'} ${code}`}</Text>
    <Text numberOfLines={1} style={styles.text}>
      {theme}
    </Text>
    <View style={styles.figures}>
      <Text style={styles.text}>{pluralize(playerCount, 'player')}</Text>
      <Text style={styles.text}>{pluralize(attemptCount, 'play')}</Text>
      <Text style={styles.text}>{`${formatWhole(coins)} coins`}</Text>
    </View>
  </Card>
);

const styles = StyleSheet.create({
  bonus: { fontSize: 15, fontWeight: '700', textAlign: 'center', color: colors.goldVal },
  badge: { fontSize: 12, fontWeight: '800' },
  name: { ...mintType.h3, marginTop: 3 },
  text: { ...mintType.body, marginTop: 2 },
  link: { marginTop: 6, fontSize: 14, fontWeight: '700', color: colors.greenVal },
  figures: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 14 },
});
