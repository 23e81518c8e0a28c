/*
 * Loads a group's members together with the signed-in member's own id, and derives from the two
 * who is an admin and which row is the member's own. Changes to the membership don't edit the list
 * on the page: they go to the server, and then `readAgain` loads the group anew and refreshes the
 * inbox chats. Removing somebody and leaving the group are the same request, told apart by `isMe`,
 * which changes the wording, the check afterwards and the page that follows.
 */
import { type ComponentProps, useRef } from 'react';
import { StyleSheet, Text } from 'react-native';
import { type GroupMember, getChatIdentity, listGroupMembers, removeGroupMember } from '@/api/chat';
import { Heading, Screen } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { toMemberText } from '@/member-frame/kit/errorText';
import { List } from '@/member-frame/kit/List';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { bvAlert } from '@/services/alert';
import { c } from '@/theme/tokens';
import { messageOf } from '@/utils/failure';
import { text } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { AddMembers, isInGroup } from './groups/AddMembers';
import { GroupTitle } from './groups/GroupTitle';
import { MemberRow } from './groups/MemberRow';
import { findChat, readChats } from './inbox/chats';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** Shows the members of a group. Admins can rename it, and add or remove members. */
export default function CommunityGroupInfo({ params, onNavigate: go, onBack }: Props) {
  const id = text(params.conversationId);
  // The page also loads after a failed change. An alert would then replace the one about the change.
  const isAlertDue = useRef(true);
  const load = useAsync(
    () => {
      // The flag is read and cleared before the request starts, so one setting covers one load.
      // The first load and those from `readAgain` show an alert on failure; a refresh from
      // elsewhere finds `false` and fails without one.
      const showsAlert = isAlertDue.current;
      isAlertDue.current = false;
      return readGroup(id, showsAlert);
    },
    [id],
    { staysShown: true },
  );
  // Until the data arrives there are no members and no own id, so `isAdmin` is false and the admin
  // controls stay hidden.
  const { members = [], myId } = load.data ?? {};
  // Shows a dash while nothing has loaded, because the empty default above would otherwise read as
  // a group with no members.
  const sizeText = load.data ? pluralize(members.length, 'member') : '— members';
  const isMe = ({ userId }: GroupMember) => userId === myId;
  const isAdmin = members.some((member) => isMe(member) && member.role === 'admin');

  // The flag must be set before `refresh`, since the loader reads it as it starts. The chats are
  // read as well because the inbox keeps its own copy of them; nothing here waits for that.
  const readAgain = () => {
    isAlertDue.current = true;
    load.refresh();
    void readChats();
  };

  return (
    <Screen title="Group info" onBack={onBack} scroll={false}>
      <List
        load={load}
        failure={{ title: NOT_LOADED, text: toMemberText(load.error) }}
        rows={members}
        keyOf={({ userId }) => userId}
        header={
          <>
            <Disc size={84} background={c.green} style={styles.disc}>
              <Icon name="people" size={40} color={c.white} />
            </Disc>
            <GroupTitle
              conversationId={id}
              savedTitle={text(params.title) || 'Group'}
              mayEdit={isAdmin}
            />
            <Text style={styles.count}>{sizeText}</Text>
            {isAdmin && <AddMembers conversationId={id} members={members} onAdded={readAgain} />}
            <Heading style={styles.section}>Members</Heading>
          </>
        }
      >
        {(member) => (
          <Member
            groupId={id}
            member={member}
            isMe={isMe(member)}
            mayRemove={isAdmin}
            onRemoved={() => (isMe(member) ? go('community-inbox') : readAgain())}
          />
        )}
      </List>
    </Screen>
  );
}

interface MemberProps extends Omit<ComponentProps<typeof MemberRow>, 'onRemove'> {
  groupId: string;
  /**
   * Runs once the removal is done. The page passes a function that opens the inbox if the member
   * has left, and loads the group again if somebody else was removed.
   */
  onRemoved: () => void;
}

/**
 * Takes out the two props that `MemberRow` doesn't know and passes the others on unchanged.
 */
function Member({ groupId, onRemoved, ...row }: MemberProps) {
  const { isMe, member } = row;
  const { userId, name = 'The member' } = member;
  const removing = useAction(
    async () => {
      await removeGroupMember(groupId, userId);
      // Gives back the id so that a normal removal and one confirmed by `check` below end with the
      // same result.
      return userId;
    },
    {
      alert: 'Could not do that',
      once: {
        name: `out of group ${groupId} ${userId}`,
        describe: () => (isMe ? ['your membership of this group', 'ended'] : [name, 'removed']),
        // Members who have left can't load the list of members any more.
        check: async () => {
          // For the member's own exit it looks for the group among their chats; for anybody else
          // it looks in the group's member list. Still finding them means that the removal didn't
          // happen.
          const isStillMember = await (isMe ? findChat(groupId) : isInGroup(groupId, userId));
          return isStillMember ? NOTHING_DONE : userId;
        },
      },
      onDone: onRemoved,
    },
  );
  return <MemberRow {...row} onRemove={() => confirmRemoval(member, isMe, removing.run)} />;
}

const NOT_LOADED = 'Could not load the group';

async function readGroup(id: string, showsAlert: boolean) {
  try {
    // Both reads run at the same time, and the page needs both: if either fails, the whole load
    // fails.
    const [members, { userId }] = await Promise.all([listGroupMembers(id), getChatIdentity()]);
    return { members, myId: userId };
  } catch (error) {
    if (showsAlert) bvAlert(NOT_LOADED, toMemberText(messageOf(error)));
    // Thrown again so that `load.error` gets set and the list can show its failure text, whether
    // or not there was an alert.
    throw error;
  }
}

/**
 * Asks before anything is sent. `onPress` belongs to the destructive button alone, so Cancel just
 * closes the alert.
 */
function confirmRemoval({ name }: GroupMember, isLeaving: boolean, onPress: () => void): void {
  bvAlert(
    isLeaving ? 'Leave group' : `Remove ${name}`,
    isLeaving
      ? 'You will stop receiving messages from this group.'
      : `Remove ${name} from the group?`,
    [
      { text: 'Cancel', style: 'cancel' },
      { text: isLeaving ? 'Leave' : 'Remove', style: 'destructive', onPress },
    ],
  );
}

const styles = StyleSheet.create({
  disc: { alignSelf: 'center' },
  count: { marginTop: 2, marginBottom: 16, fontSize: 14, textAlign: 'center', color: c.muted },
  section: {
    marginTop: 18,
    marginBottom: 4,
    fontSize: 12,
    fontWeight: '700',
    letterSpacing: 0.5,
    textTransform: 'uppercase',
    color: c.muted,
  },
});
