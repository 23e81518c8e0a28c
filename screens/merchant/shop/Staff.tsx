/*
 * Lists the people who work in a shop and lets its owner invite or remove them. `MerchantStaff`
 * loads the team and holds the typed phone number, `Team` decides by role what may be done, and
 * `Person` and `InviteForm` each run their own action. Both actions end in the same
 * `load.refresh`, so the list on show comes from the server and isn't patched by hand.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Initials } from '@/member-frame/cards/Initials';
import { Button, Card, Row, Screen } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/portal';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { type StaffMember, workspaceApi } from '@/screens/merchant/calls';
import { orNotMerchant, WorkspaceAsync } from '@/screens/merchant/gate';
import { PartHeading } from '@/screens/merchant/kit';
import { bvAlert } from '@/services/alert';
import { c, type } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { onlyDigits } from '@/utils/typed';
import { Permission } from './Permission';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** The people who help to run the shop. */
export default function MerchantStaff({ onNavigate, onBack }: Props) {
  // The result carries the viewer's own role as well as the staff, and both are spread into `Team`
  // below.
  const load = useAsync(() => orNotMerchant(workspaceApi.staff()), []);
  // Kept here, because the form disappears if the list can't be loaded again.
  const [phone, setPhone] = useState('');
  return (
    <Screen
      title="Staff & access"
      sub="People who help you run the shop."
      onBack={onBack}
      refresh={pullToRefresh(load)}
    >
      <WorkspaceAsync load={load} onNavigate={onNavigate}>
        {(data) => <Team {...data} phone={phone} setPhone={setPhone} onChanged={load.refresh} />}
      </WorkspaceAsync>
    </Screen>
  );
}

/**
 * The number and its setter travel together from the page through `Team` to the form, so the state
 * stays with the page.
 */
interface PhoneProps {
  phone: string;
  setPhone: (phone: string) => void;
}

interface TeamProps extends PhoneProps {
  staff: readonly StaffMember[];
  role: string;
  onChanged: () => void;
}

/**
 * Takes out what it needs and collects the rest in `phoneProps`, which goes to the form untouched.
 */
function Team({ staff, role, onChanged, ...phoneProps }: TeamProps) {
  // Refers to the person looking at the page, not to those in the list. Only an owner gets the
  // form and the remove buttons, and even then a button appears only beside someone whose role is
  // 'staff', so an owner can't remove an owner here.
  const isOwner = role === 'owner';
  return (
    <>
      <Card style={styles.list}>
        {staff.map((person) => (
          <Person
            key={person.id}
            person={person}
            mayRemove={isOwner && person.role === 'staff'}
            onRemoved={onChanged}
          />
        ))}
      </Card>
      {isOwner && <InviteForm {...phoneProps} onChanged={onChanged} />}
      <PartHeading text="What staff can do" />
      <Card>
        <Permission text="See and update orders" />
        <Permission text="Add, edit and pause listings" />
        <Permission text="Check pickup codes" />
        <Permission isLocked text="Owner only: see earnings or request payouts" />
        <Permission isLocked text="Owner only: create or fund offers" />
        <Permission isLocked text="Owner only: change store settings or staff" />
      </Card>
    </>
  );
}

interface PersonProps {
  person: StaffMember;
  mayRemove: boolean;
  onRemoved: () => void;
}

/**
 * One row of the team. Someone who hasn't accepted yet is shown faintly, and the same server call
 * either withdraws the invitation or removes the member, so only the wording differs.
 */
function Person({ person, mayRemove, onRemoved }: PersonProps) {
  const { id, name, role, state, phoneMasked } = person;
  const isInvited = state === 'invited';
  const removing = useAction(() => workspaceApi.removeStaff(id), {
    alert: 'Not removed',
    failure: 'Try again.',
    onDone: onRemoved,
  });
  // Nothing is sent until the second button is pressed. An invited person has no access yet, which
  // is why the warning about losing it is left empty for them.
  const askToRemove = () =>
    bvAlert(
      isInvited ? `Cancel ${name}'s invitation?` : `Remove ${name}?`,
      isInvited ? '' : 'They lose access to your shop straight away.',
      [
        { text: 'Keep', style: 'cancel' },
        {
          text: isInvited ? 'Cancel invitation' : 'Remove',
          style: 'destructive',
          onPress: () => removing.run(),
        },
      ],
    );
  const staffText = isInvited ? 'Invited · waiting for them to accept' : 'Staff';
  // The owner's text wins over the state, so `staffText` matters only for the other roles. The row
  // then joins it with the masked number, giving "Staff · 0700 *** 012". Empty parts are filtered
  // out first, so a person without a number gets no trailing dot.
  const roleText = role === 'owner' ? 'Owner · full access' : staffText;
  return (
    <Row style={styles.person}>
      <Initials name={name} faint={isInvited} />
      <View style={styles.words}>
        <Text style={styles.name}>{name}</Text>
        <Text style={type.small}>{[roleText, phoneMasked].filter(Boolean).join(' · ')}</Text>
      </View>
      {mayRemove && (
        <Touch
          role="button"
          aria-label={`Remove ${name}`}
          onPress={askToRemove}
          style={styles.remove}
        >
          <Icon name="close" size={20} color={c.muted} />
        </Touch>
      )}
    </Row>
  );
}

/**
 * Compares the digits at the end, such as 012 in "0700 *** 012". If none are shown, any number
 * matches.
 */
const hasPhone = ({ phoneMasked }: StaffMember, phone: string): boolean =>
  onlyDigits(phone).endsWith(/\d*$/.exec(phoneMasked)?.[0] ?? '');

interface InviteFormProps extends PhoneProps {
  onChanged: () => void;
}

/**
 * Sends an invitation to the typed number. The button stays off below nine digits, counted without
 * spaces and signs: "0712 345" has 7 and is too short, while "0712 345 678" has 10 and may be
 * sent.
 */
function InviteForm({ phone, setPhone, onChanged }: InviteFormProps) {
  const inviting = useAction(workspaceApi.inviteStaff, {
    alert: 'Not invited',
    failure: 'Try again.',
    once: {
      name: 'shop staff',
      describe: (to) => [`your invitation to ${to}`, 'sent'],
      // `list` and `match` let the action look for an earlier invitation among the team. For "0712
      // 345 012" and an entry masked as "0700 *** 012", the digits 0712345012 end in 012, so the
      // entry matches. One match is enough to return the new entries, and undefined means that the
      // invitation wasn't found.
      list: async () => (await workspaceApi.staff()).staff,
      match: (newEntries, to) =>
        newEntries.some((one) => hasPhone(one, to)) ? [...newEntries] : undefined,
    },
    // The result is ignored and the number is taken from the arguments of the run, as it says what
    // was really sent even if the field has changed since.
    onDone(_, [invitedPhone]) {
      // Empties the field only if it still holds the number that was sent. Another number typed
      // while the invitation was on its way stays.
      if (invitedPhone === phone) setPhone('');
      const message = 'We texted them. They join once they accept in their Brivano app.';
      bvAlert('Invitation sent', message);
      onChanged();
    },
  });
  return (
    <>
      <PartHeading text="Add someone" />
      <Field
        label="Their phone number"
        keyboardType="phone-pad"
        placeholder="The number on their Brivano account"
        value={phone}
        onChangeText={setPhone}
      />
      <Button
        title={inviting.busy ? 'Sending…' : 'Send invitation'}
        icon="person-add-outline"
        busy={inviting.busy}
        disabled={onlyDigits(phone).length < 9}
        onPress={() => void inviting.run(phone)}
        style={styles.send}
      />
    </>
  );
}

const styles = StyleSheet.create({
  list: { paddingVertical: 4 },
  person: { gap: 12, minHeight: 64, paddingVertical: 8 },
  words: { flex: 1, gap: 2 },
  name: { ...type.body, fontWeight: '700' },
  remove: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  send: { marginBottom: 12 },
});
