/*
 * Shows a member the open invitations from shops and sends a yes or no for each. Every
 * `Invitation` runs its own action, with `findAnswer` as the way to ask the server whether an
 * answer is already in. Accepting leads to the merchant dashboard, while declining loads the list
 * again so that the card goes away.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Async, Button, Card, Heading, Row, Screen } from '@/member-frame/kit';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { type StaffInvite, staffInvites, workspaceApi } from '@/screens/merchant/calls';
import { NOT_MERCHANT, orNotMerchant } from '@/screens/merchant/gate';
import { IconDisc } from '@/screens/merchant/kit';
import { type } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { Permission } from './Permission';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** Invitations from shops whose team the member can join. */
export default function MerchantStaffInvite({ onNavigate, onBack }: Props) {
  const load = useAsync(staffInvites.list, []);
  // Shown when there are no invitations. `as const` keeps values such as the icon name as exact
  // literals instead of widening them to plain strings.
  const empty = {
    icon: 'storefront-outline',
    title: 'No open invitations',
    hint: 'When a shop owner adds you to their team, the invitation shows here.',
    action: (
      <Button title="Go home" variant="secondary" onPress={() => onNavigate('community-home')} />
    ),
  } as const;
  return (
    <Screen title="Shop invitations" onBack={onBack} refresh={pullToRefresh(load)}>
      <Async load={load} empty={empty}>
        {(invites) => (
          <>
            {invites.map((invite) => (
              <Invitation
                key={invite.id}
                invite={invite}
                onJoined={() => onNavigate('merchant-dashboard')}
                onChanged={load.refresh}
              />
            ))}
            <Text style={styles.foot}>
              Didn't expect this? Decline, and nothing about the shop opens to you.
            </Text>
          </>
        )}
      </Async>
    </Screen>
  );
}

interface InvitationProps {
  invite: StaffInvite;
  onJoined: () => void;
  /** Loads the invitations again. */
  onChanged: () => void;
}

/**
 * Returns the member's answer if the server has it. A member who accepted can open this shop, and a
 * declined invitation is gone.
 */
async function findAnswer(
  { id, merchant }: StaffInvite,
  isYes: boolean,
): Promise<Answer | undefined> {
  // The two answers leave different traces, so they are looked up in different places: a yes in
  // the member's workspace, a no in the list of invitations.
  if (isYes) {
    // The shop is recognised by its name, since the invitation gives the name as `merchant`.
    // Someone without a workspace, or in a shop with another name, gets undefined, meaning that no
    // acceptance was found.
    const shop = await orNotMerchant(workspaceApi.dashboard());
    // The member may already work in another shop.
    return shop !== NOT_MERCHANT && shop.name === merchant ? { isYes } : undefined;
  }
  const invites = await staffInvites.list();
  // Declined if the id is in none of the open invitations. For id 7, a list with 4 and 9 gives `{
  // isYes: false }`, a list with 4 and 7 gives undefined, and an empty list also counts as
  // declined because `every` is true for it.
  return invites.every((invite) => invite.id !== id) ? { isYes } : undefined;
}

/**
 * The answer is wrapped in an object so that a declined invitation, `{ isYes: false }`, can't be
 * confused with undefined, which stands for no answer found.
 */
interface Answer {
  isYes: boolean;
}

/**
 * One card with both buttons on the same action, so a running answer blocks the other one too. The
 * action's name contains the id, which keeps the answers to different invitations apart.
 */
function Invitation({ invite, onJoined, onChanged }: InvitationProps) {
  const { id, merchant, category, invitedBy } = invite;
  const answering = useAction(
    async (inviteId: number, isYes: boolean): Promise<Answer> => {
      // A failed answer also loads the list again, because the invitation on show may no longer
      // match what the server has. The error is then thrown again, so the action still reports the
      // failure.
      await staffInvites.respond(inviteId, isYes).catch((error) => {
        onChanged();
        throw error;
      });
      return { isYes };
    },
    {
      alert: 'Not saved',
      failure: 'Try again.',
      once: {
        name: `shop invitation ${id}`,
        describe: () => [`your reply to ${merchant}`, 'sent'],
        check: (_, isYes) => findAnswer(invite, isYes),
      },
      // Gets the same shape whether the answer was just sent or was found by `findAnswer`, so both
      // end in the same place.
      onDone: ({ isYes }) => (isYes ? onJoined() : onChanged()),
    },
  );
  // `busy` is true for either answer, but the title below reads the second argument of the run,
  // `isYes`. Only accepting shows "Joining…", and while declining the button keeps the title
  // "Accept".
  const { busy } = answering;
  return (
    <Card>
      <Row style={styles.head}>
        <IconDisc icon="storefront-outline" />
        <View style={styles.words}>
          <Heading level={1}>{merchant}</Heading>
          <Text style={type.small}>
            {invitedBy ? `${category} · added by ${invitedBy}` : category}
          </Text>
        </View>
      </Row>
      <Text style={styles.lead}>You'd help run this shop on Brivano:</Text>
      <Permission text="See and update orders, and check pickup codes" />
      <Permission text="Add, edit and pause listings" />
      <Permission isLocked text="You won't see the shop's money, offers or settings" />
      <Row style={styles.buttons}>
        <Button
          title="Decline"
          variant="secondary"
          disabled={busy}
          onPress={() => answering.run(id, false)}
          style={styles.button}
        />
        <Button
          title={answering.runningArgs?.[1] ? 'Joining…' : 'Accept'}
          disabled={busy}
          onPress={() => answering.run(id, true)}
          style={styles.button}
        />
      </Row>
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { gap: 12 },
  words: { flex: 1, gap: 2 },
  lead: { ...type.body, marginTop: 12, marginBottom: 4 },
  buttons: { alignItems: 'stretch', gap: 10, marginTop: 12 },
  button: { flex: 1 },
  foot: { ...type.small, marginTop: 4, textAlign: 'center' },
});
