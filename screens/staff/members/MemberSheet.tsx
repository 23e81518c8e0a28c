/*
 * Shows one member's record in a sheet: who they are, facts about the account, the history of
 * flags and, while flags are open, a form to clear them. The sheet passes the record on to its
 * content, and every part reads from that record instead of loading its own. Clearing is the only
 * change made here: it compares the flag history with a fresh one, calls the server, and reports
 * the updated member to the parent through the callbacks.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Initials } from '@/member-frame/cards/Initials';
import { Button, Heading } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { dayAndTime } from '@/member-frame/kit/portal';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAction } from '@/member-frame/kit/useAction';
import { type AdminMemberRecord, adminApi } from '@/screens/staff/calls';
import { ifUnchanged } from '@/screens/staff/kit/ifUnchanged';
import { RecordSheet } from '@/screens/staff/queues/RecordSheet';
import { c, radius, space, type } from '@/theme/tokens';

interface MemberSheetProps {
  /** The sheet is open while this is set. */
  member: AdminMemberRecord | undefined;
  onClose: () => void;
  /**
   * Receives the member as the server has it after clearing, not the record the sheet was opened
   * with.
   */
  onCleared: (member: AdminMemberRecord) => void;
  /** Called when the member has changed since the list was loaded, even if the sheet is closed. */
  onStale: () => void;
}

/**
 * The form for clearing is there only while the member has open flags; past flags alone bring up
 * just the history. It is keyed by the member's ID, so another member gets a new form and a
 * half-written note can't end up on the wrong account.
 */
export function MemberSheet({ member, onClose, onCleared, onStale }: MemberSheetProps) {
  return (
    <RecordSheet record={member} titleOf={({ name }) => name} onClose={onClose}>
      {(current) => (
        <>
          <View style={styles.who}>
            <Initials name={current.name} size={48} danger={current.flags !== 0} />
            <Text selectable style={[type.body, styles.login]}>
              {current.login}
            </Text>
          </View>
          <Facts member={current} />
          <Flags history={current.flagHistory} />
          {current.flags > 0 && (
            <ClearFlags key={current.id} member={current} onCleared={onCleared} onStale={onStale} />
          )}
        </>
      )}
    </RecordSheet>
  );
}

/**
 * Turns the record into rows of label and value. The labels serve as keys, so they must differ
 * from each other. Without a phone number the row says "None" and leaves out whether it was
 * verified.
 */
function Facts({ member }: { member: AdminMemberRecord }) {
  const { phone, phoneVerified, active, isMerchant } = member;
  const verifiedText = phoneVerified ? 'verified' : 'not verified';
  // Used only for active accounts: an archived one reads "Archived", even if the member runs a
  // shop.
  const accountText = isMerchant ? 'Active · runs a shop' : 'Active';
  const facts: [label: string, value: string | number][] = [
    ['Phone', phone ? `${phone} · ${verifiedText}` : 'None'],
    ['Joined', dayAndTime(member.joined)],
    ['Last active', dayAndTime(member.lastActive) || 'Not recorded'],
    ['Days active', member.daysActive],
    ['Offers redeemed', member.redemptions],
    ['Paid orders', member.orders],
    ['Account', active ? accountText : 'Archived'],
  ];
  return (
    <View>
      {facts.map(([label, value]) => (
        <ValueRow key={label} label={label} value={value} />
      ))}
    </View>
  );
}

/**
 * Lists the whole history, cleared flags included, so it can have entries when the count of open
 * flags is zero.
 */
function Flags({ history }: { history: AdminMemberRecord['flagHistory'] }) {
  return (
    <View style={styles.flags}>
      <Heading level={3}>Flags</Heading>
      {history.length === 0 && <Text style={type.small}>Never flagged.</Text>}
      {history.map(({ id, reason, state, notes, at, clearedAt }) => {
        // Any state other than "active" is shown as cleared.
        const isOpen = state === 'active';
        return (
          <View key={id} style={styles.flag}>
            <View style={styles.line}>
              <Text style={[type.body, styles.reason]}>{reason}</Text>
              <StatusPill
                tone={isOpen ? 'bad' : 'off'}
                dot={false}
                label={isOpen ? 'Active' : 'Cleared'}
              />
            </View>
            <Text style={type.small}>
              {dayAndTime(at) + (clearedAt && ` · cleared ${dayAndTime(clearedAt)}`)}
            </Text>
            {notes !== '' && <Text style={type.body}>{notes}</Text>}
          </View>
        );
      })}
    </View>
  );
}

interface ClearFlagsProps extends Pick<MemberSheetProps, 'onCleared' | 'onStale'> {
  member: AdminMemberRecord;
}

/**
 * The form under the history. It keeps its own note and runs the clearing as an action, whose busy
 * state disables the button and changes its text.
 */
function ClearFlags({ member, onCleared, onStale }: ClearFlagsProps) {
  const [note, setNote] = useState('');
  // Hands over the history that staff have on screen, a way to read the current one, and the
  // clearing itself. The comparison matters because the call clears by member and not by flag: a
  // flag raised in the meantime would otherwise go without anybody having seen it. An empty reason
  // is sent as undefined.
  const clearing = useAction(
    (id: number, reason: string) =>
      ifUnchanged(
        member.flagHistory,
        async () => (await adminApi.member(id)).flagHistory,
        () => adminApi.clearFlags(id, reason || undefined),
      ),
    {
      alert: 'Not cleared',
      once: {
        name: `flags of member ${member.id}`,
        describe: () => [`${member.name}’s account`, 'cleared of flags'],
        // Finds out from the server whether the clearing has taken effect. No open flags means it
        // has, and the member just read serves as the result; anything else counts as nothing
        // done.
        async check(id) {
          const latest = await adminApi.member(id);
          return latest.flags === 0 ? latest : NOTHING_DONE;
        },
      },
      // Runs after a successful clearing. The parent first learns that its list is out of date,
      // then the note is emptied, and last the new record is handed over.
      onDone: (latest) => {
        onStale();
        setNote('');
        onCleared(latest);
      },
    },
  );
  // One open flag gives "Clear flag", more give "Clear flags".
  const title = `Clear ${member.flags === 1 ? 'flag' : 'flags'}`;
  return (
    <>
      <Field
        label="Why you are clearing it (kept on file)"
        unlabelled
        placeholder="Why you are clearing it (kept on file)"
        multiline
        value={note}
        onChangeText={setNote}
      />
      <Button
        title={clearing.busy ? 'Clearing…' : title}
        disabled={clearing.busy}
        onPress={() => void clearing.run(member.id, note.trim())}
      />
    </>
  );
}

const styles = StyleSheet.create({
  who: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  login: { flex: 1, minWidth: 0 },
  flags: { gap: space.sm },
  flag: { gap: 4, padding: space.md, borderRadius: radius.sm, backgroundColor: c.surface2 },
  line: { flexDirection: 'row', alignItems: 'flex-start', gap: space.sm },
  reason: { flex: 1, fontWeight: '700' },
});
