/*
 * Shows one study room with its messages, and lets the member join, write and leave.
 * `useStudyRoom` supplies the room, the thread and any refusal; joining, leaving and writing are
 * separate actions built on the same room id. Both sending and reading back put messages into the
 * shared thread through updater functions, so neither overwrites what the other has added. Until
 * the room is there, the page shows a refusal, a loading state or an error instead.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { withPolled, withSent } from '@/member-frame/data/polledMessages';
import { Button, EmptyState, ErrorState, LoadingState } from '@/member-frame/kit';
import { MessageList } from '@/member-frame/kit/MessageList';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { WriteField } from '@/member-frame/kit/WriteField';
import { bvAlert } from '@/services/alert';
import { colors } from '@/theme/colors';
import { isRecord, toNumericId } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { pluralize } from '@/utils/pluralize';
import { requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { Bubble } from './studyRooms/Bubble';
import { readStudyRoom, toMessage } from './studyRooms/records';
import { useStudyRoom } from './studyRooms/useStudyRoom';
import { useWriting } from './useWriting';

type Props = Pick<ScreenProps, 'params' | 'onBack'>;

/** A room in which members study and write to each other. */
export default function StudyRoomScreen({ params, onBack }: Props) {
  const id = toNumericId(params.room_id);
  const { load, room, refusal, thread, setThread, memberCount } = useStudyRoom(id, onBack);
  const [hasJoined, setJoined] = useState(false);
  // `hasJoined` covers the time between a successful join and the refreshed room saying the same.
  // Nothing sets it back, which works because leaving closes the page.
  const isMember = room?.isMember || hasJoined;

  // The room id is part of the action's name, which keeps an attempt for one room apart from an
  // attempt for another.
  const joining = useAction(() => api.joinStudyRoom(id).then(requireSuccess), {
    alert: 'Error',
    failure: 'Could not join',
    once: {
      name: `place in study room ${id}`,
      describe: () => ['your place in the study room', 'booked'],
      // Reads the room afresh instead of using the one on screen: being a member there is the
      // proof that the join went through.
      check: async () => ((await readStudyRoom(id)).isMember ? { success: true } : NOTHING_DONE),
      isQuiet: true,
    },
    // The flag goes first, so the button and the write field change at once without waiting for
    // the refresh.
    onDone: () => {
      setJoined(true);
      load.refresh();
    },
  });
  const leaving = useAction(() => api.leaveStudyRoom(id).then(requireSuccess), {
    alert: 'Error',
    failure: 'Could not leave',
    once: {
      name: `left study room ${id}`,
      describe: () => ['your place in the study room', 'cancelled'],
      // The reverse of the check for joining: still being a member means that nothing was done.
      check: async () => ((await readStudyRoom(id)).isMember ? NOTHING_DONE : { success: true }),
      isQuiet: true,
    },
    onDone: onBack,
  });
  const writing = useWriting({
    subject: `study room ${id}`,
    // An error from the request or from `requireSuccess` isn't caught here, so it reaches
    // `useWriting` as a failed send.
    send: async (text) => {
      const { message } = requireSuccess(await api.sendStudyRoomMessage(id, text));
      // A successful reply need not contain the message. Without a record to convert, the send
      // still counts, and the thread is left as it was.
      if (isRecord(message)) {
        // Set by hand after the conversion, because whoever sends from this page is the author,
        // whatever `toMessage` read from the reply.
        setThread((previous) => withSent(previous, { ...toMessage(message), isOwn: true }));
      }
    },
    read: async () => {
      const { messages } = await readStudyRoom(id);
      // A message that is found here disappears from the field, so show it in the room right away.
      setThread((previous) => withPolled(previous, messages));
      return messages;
    },
    knownIds: thread.messages.map((message) => message.id),
    failure: 'Failed to send',
  });

  // The order matters: a refusal comes before loading and errors, and offers just the way back, as
  // a retry button would suggest that trying again helps. Past this point `room` is known to be
  // set.
  if (!room) {
    return (
      <MintPage title="Study room" onBack={onBack}>
        {refusal !== undefined ? (
          <EmptyState
            icon="lock-closed-outline"
            title={refusal}
            action={<Button title="Back" onPress={onBack} />}
          />
        ) : load.loading ? (
          <LoadingState />
        ) : (
          <ErrorState code={load.error} onRetry={load.reload} />
        )}
      </MintPage>
    );
  }
  // Leaving starts from the second button of this alert. “Cancel” has no handler, so it does
  // nothing but close it.
  const confirmLeaving = () =>
    bvAlert('Leave Room?', 'You will be removed from this room.', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Leave', style: 'destructive', onPress: () => void leaving.run() },
    ]);
  // A host who is a member sees neither button, other members see “Leave”, and everyone else sees
  // “Join”. The write field depends on membership alone, so a host has it too. The text for an
  // empty thread also tells outsiders that joining comes first.
  return (
    <MintPage
      title={room.name || 'Study room'}
      subtitle={pluralize(memberCount, 'member')}
      onBack={onBack}
      right={
        isMember ? (
          !room.isHost && (
            <Button title="Leave" variant="danger" busy={leaving.busy} onPress={confirmLeaving} />
          )
        ) : (
          // The key makes this a different button from "Leave", so that a double tap doesn't press
          // both.
          <Button key="join" title="Join" busy={joining.busy} onPress={() => void joining.run()} />
        )
      }
      scroll={false}
      bodyStyle={styles.body}
      footer={
        isMember && (
          <WriteField
            label="Message"
            sendLabel="Send"
            placeholder="Type a message..."
            maxLength={MAX_LENGTHS.message}
            {...writing}
          />
        )
      }
    >
      <MessageList
        messages={thread.messages}
        keyOf={(message) => String(message.id)}
        isOwn={(message) => message.isOwn}
        top={
          thread.messages.length === 0 && (
            <Text style={styles.nothing}>
              {isMember ? 'No messages yet. Say hello!' : 'Join this room to read and write here.'}
            </Text>
          )
        }
      >
        {(message) => <Bubble message={message} />}
      </MessageList>
    </MintPage>
  );
}

const styles = StyleSheet.create({
  // The list has its own margins, so that it scrolls to the edges of the screen.
  body: { padding: 0, paddingBottom: 0 },
  nothing: { marginVertical: 24, fontSize: 15, textAlign: 'center', color: colors.text2 },
});
