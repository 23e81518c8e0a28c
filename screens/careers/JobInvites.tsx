/*
 * Shows the invites employers have sent and lets the member apply to or decline the pending ones.
 * The reply is parsed into typed rows, cached under one key and drawn as one card per invite. A
 * card sends its own answer and then asks the screen to refresh, so the new state comes from the
 * server and is not edited locally. That state alone decides whether a card has buttons, so an
 * answered invite loses them once the list has loaded again.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { anyId, listOf, maybeTextFrom, recordOf, textFrom } from '@/api/fields';
import { Button, Card, Row } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAction } from '@/member-frame/kit/useAction';
import { useCached } from '@/member-frame/kit/useCached';
import { isBlindTap, useRowMoves } from '@/platform/tapRule';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { text } from '@/utils/json';
import { requireReply, requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';

/**
 * Maps the server's field names to those the cards use. An invite without a job title or company
 * gets the default given here, while a missing state has no default: the card compares it with an
 * empty string and then draws no pill.
 */
const invitesOf = listOf(
  'invites',
  recordOf({
    id: anyId('id'),
    title: textFrom('job_title', 'Position'),
    company: textFrom('company', 'Company'),
    /** "pending", "applied" or another state from the server. */
    state: textFrom('state'),
    message: maybeTextFrom('message'),
    salary: maybeTextFrom('salary'),
    location: maybeTextFrom('location'),
  }),
);

/**
 * Derived from the parser, so renaming a field above breaks the cards at compile time, not at run
 * time.
 */
type Invite = ReturnType<typeof invitesOf>[number];

/** Employers who would like to hire the member. */
export default function JobInvitesScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  // The request takes no input, hence the empty dependency list. The reply is checked before it is
  // parsed, so a failed call is not mistaken for an empty list.
  const load = useCached(
    'invites',
    async () => invitesOf(requireReply(await api.getJobInvites())),
    [],
  );
  // An answered invite has no buttons, so those below it move up.
  useRowMoves(load.data?.map(({ id, state }) => `${id} ${state}`));
  return (
    <MintPage
      backLabel="Job Invites"
      subtitle="Employers who want to hire you"
      onBack={onBack}
      scroll={false}
    >
      <List
        rows={load.data}
        keyOf={(invite) => invite.id}
        load={load}
        empty={{
          emoji: '📩',
          title: 'No invites yet',
          hint: 'Keep playing quizzes and earning badges — employers will find you!',
        }}
      >
        {(invite) => <InviteCard invite={invite} onAnswered={load.refresh} />}
      </List>
    </MintPage>
  );
}

/**
 * Each card has its own action, so a request under way blocks this card's buttons and leaves the
 * other cards usable.
 */
function InviteCard({ invite, onAnswered }: { invite: Invite; onAnswered: () => void }) {
  const { id, title, company, state, message, salary, location } = invite;
  // One action serves both answers, so they share one busy flag: while "apply" is being sent,
  // "decline" is disabled too.
  const answering = useAction(
    async (action: 'apply' | 'decline') => {
      // The check comes before the success texts are built, so a refused answer never gets as far
      // as "Applied!".
      const reply = requireSuccess(await api.respondToJobInvite(id, action));
      const alertTitle = action === 'apply' ? 'Applied!' : 'Declined';
      // The server's own message wins. With an empty one, declining shows "Declined" with
      // "Response recorded."
      return { alertTitle, alertText: text(reply.message) || 'Response recorded.' };
    },
    {
      alert: 'Error',
      failure: 'Failed',
      onDone: ({ alertTitle, alertText }) => {
        bvAlert(alertTitle, alertText);
        // Reloading is what replaces the buttons: a state of "applied" then gives a green
        // "APPLIED" pill, and other non-empty states give a muted one.
        onAnswered();
      },
    },
  );
  const respond = (action: 'apply' | 'decline') => {
    // When a refresh moves the cards up, another invite's button can land under the finger. As
    // there is no confirmation step, such a tap must be dropped here, before anything is sent.
    if (!isBlindTap()) void answering.run(action);
  };
  // Array.from splits by code point, so a company name that starts with an emoji isn't cut in
  // half. Salary and location share a line: both give "salary · location", and one alone stands
  // without the dot.
  return (
    <Card>
      <Row style={styles.head}>
        <Text aria-hidden allowFontScaling={false} style={styles.initial}>
          {Array.from(company)[0]}
        </Text>
        <View style={styles.grow}>
          <Text style={styles.title}>{title}</Text>
          <Text style={styles.text}>{company}</Text>
        </View>
        {state === 'pending' && <StatusPill tone="good" label="NEW" dot={false} />}
      </Row>
      {message && (
        <Text numberOfLines={3} style={styles.text}>
          {message}
        </Text>
      )}
      {(salary || location) && (
        <Text style={styles.fact}>{[salary, location].filter(Boolean).join(' · ')}</Text>
      )}
      {state === 'pending' ? (
        <Row style={styles.buttons}>
          <Button
            title="Decline"
            variant="secondary"
            disabled={answering.busy}
            onPress={() => respond('decline')}
            style={styles.grow}
          />
          <Button
            title="Apply"
            disabled={answering.busy}
            onPress={() => respond('apply')}
            style={styles.grow}
          />
        </Row>
      ) : (
        state !== '' && (
          <StatusPill
            tone={state === 'applied' ? 'good' : 'off'}
            label={state.toUpperCase()}
            dot={false}
          />
        )
      )}
    </Card>
  );
}

/**
 * The line height of the initial equals its height, which centres the letter vertically. Change
 * both together.
 */
const styles = StyleSheet.create({
  head: { gap: 12, marginBottom: space.sm },
  initial: {
    width: 46,
    height: 46,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontSize: 20,
    fontWeight: '800',
    lineHeight: 46,
    textAlign: 'center',
    color: colors.greenVal,
    backgroundColor: colors.greenBg,
  },
  grow: { flex: 1 },
  title: mintType.name,
  text: mintType.body,
  fact: { marginVertical: space.sm, fontSize: 13, fontWeight: '600', color: colors.greenVal },
  buttons: { gap: space.sm, marginTop: space.xs },
});
