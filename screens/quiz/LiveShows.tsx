/*
 * Lists quizzes with a host in three groups and opens the room of the one that is pressed. One
 * cached load feeds both the page content and the pull to refresh. The live and recent groups
 * disappear when they are empty, while the upcoming group stays and tells the member that nothing
 * is planned. The cards share small parts for the badge line and the names, and the group a quiz
 * is in decides its badge.
 */
import { StyleSheet, Text } from 'react-native';
import { type LiveShow, readLiveShows } from '@/member-frame/data/liveShows';
import { Async, Card, Row, Section } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { colors, mintType } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import { logAndThrow } from '@/utils/failure';
import type { ScreenProps } from '@/utils/routes';
import { StateBadge } from './live/StateBadge';

/** Quizzes with a host: live, upcoming and recent ones. */
export default function LiveShowsScreen({
  onNavigate: go,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  // The error is logged and then thrown again, so that the load still counts as failed and `Async`
  // doesn't take it for an empty list.
  const load = useCached(
    'live-shows',
    () => readLiveShows().catch(logAndThrow('Live quiz list error:')),
    [],
  );
  // Returns a handler and doesn't navigate itself, because it is called for each card while
  // rendering. The room gets the id as `quiz_id`.
  const openShow = (show: LiveShow) => () => go('live-quiz-room', { quiz_id: show.id });
  return (
    <MintPage
      title="Live Quizzes"
      subtitle="Join live quiz shows, answer in real-time, win prizes!"
      onBack={onBack}
      refresh={pullToRefresh(load)}
    >
      <Async load={load}>
        {({ live, upcoming, recent }) => (
          <>
            {live.length > 0 && (
              <Section title="🔴 Live Now" cards>
                {live.map((show) => (
                  <LiveShowCard key={show.id} show={show} onPress={openShow(show)} />
                ))}
              </Section>
            )}
            <Section title="Upcoming" cards>
              {upcoming.map((show) => (
                <Card key={show.id} onPress={openShow(show)}>
                  <Head state="scheduled" line={show.platform} />
                  <NameAndHost show={show} />
                  <Text style={styles.line}>{show.time}</Text>
                </Card>
              ))}
              {upcoming.length === 0 && (
                <Card>
                  <Text style={styles.line}>
                    No upcoming live quizzes scheduled. Check back soon!
                  </Text>
                </Card>
              )}
            </Section>
            {recent.length > 0 && (
              <Section title="Recent" cards>
                {recent.map((show) => (
                  <Card key={show.id} onPress={openShow(show)} style={styles.past}>
                    <Head state="ended" line={`${show.playerCount} played`} />
                    <Text style={styles.name}>{show.name}</Text>
                    {show.winner !== '' && (
                      <Text style={styles.line}>{`Winner: ${show.winner}`}</Text>
                    )}
                  </Card>
                ))}
              </Section>
            )}
          </>
        )}
      </Async>
    </MintPage>
  );
}

/**
 * The whole card is one button, and "Rejoin" or "Join Now" is just its wording. Both open the
 * room, and a press here neither books a place nor takes a fee.
 */
function LiveShowCard({ show, onPress }: { show: LiveShow; onPress: () => void }) {
  // A quiz with a fee shows its pot in whole dollars, so a pot of 47.6 reads "Pool: $ 48". A free
  // quiz has its prize text instead.
  const prize = show.fee > 0 ? `Pool: $ ${Math.round(show.pot)}` : show.prize;
  return (
    <Card onPress={onPress} style={styles.live}>
      <Head state="live" line={`${show.playerCount} playing`} />
      <NameAndHost show={show} />
      <Row style={styles.head}>
        <Text style={styles.prize}>{prize}</Text>
        <Text style={styles.line}>{`${show.questionCount} Qs`}</Text>
      </Row>
      <Text style={styles.way}>{show.hasJoined ? 'Rejoin' : 'Join Now'}</Text>
    </Card>
  );
}

/**
 * The callers pass a fixed state for each group. The text beside the badge is cut off after one
 * line, so a long platform name can't make the row taller.
 */
function Head({ state, line }: { state: string; line: string }) {
  return (
    <Row style={styles.head}>
      <StateBadge state={state} />
      <Text numberOfLines={1} style={styles.line}>
        {line}
      </Text>
    </Row>
  );
}

/**
 * Used for live and upcoming quizzes. Recent ones show the name and, if there is one, the winner.
 */
function NameAndHost({ show: { name, host } }: { show: LiveShow }) {
  return (
    <>
      <Text style={styles.name}>{name}</Text>
      <Text style={styles.line}>{`Hosted by ${host}`}</Text>
    </>
  );
}

/**
 * `line` and `prize` may shrink, so long words give way to their neighbour in a row. `way` is a
 * text that looks like a button; on iOS it needs the hidden overflow to clip its background to the
 * round corners.
 */
const styles = StyleSheet.create({
  live: { borderWidth: 2, borderColor: colors.red },
  past: { backgroundColor: colors.bg2 },
  head: { justifyContent: 'space-between', gap: 10 },
  name: { ...mintType.h3, marginTop: 10 },
  line: { ...mintType.body, flexShrink: 1, marginTop: 2 },
  prize: { flexShrink: 1, marginTop: 2, fontSize: 15, fontWeight: '800', color: colors.goldVal },
  way: {
    marginTop: 12,
    paddingVertical: 12,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontSize: 15,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.btnInk,
    backgroundColor: colors.red,
  },
});
