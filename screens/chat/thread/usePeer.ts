import { mediaUrl } from '@/api/media';
import { getMember } from '@/member-frame/data/people';
import { useAsync } from '@/member-frame/kit/useAsync';
import { chats, findChat } from '@/screens/chat/inbox/chats';
import type { OpenConversation } from '@/services/chat/conversation';
import { number, text } from '@/utils/json';
import type { RouteParams } from '@/utils/routes';
import { useStore } from '@/utils/store';

export interface Peer {
  title: string;
  avatar?: string;
  /** The other member of a direct chat. */
  id?: number;
  isGroup: boolean;
  memberCount?: number;
  interests: string[];
}

/** Returns the other member or the group of a chat. Looks up what `params` don't contain. */
export function usePeer(params: RouteParams, conversation: OpenConversation): Peer {
  const conversationId = conversation.id;
  const isTypeKnown = typeof params.isGroup === 'boolean' || number(params.peerUserId) > 0;
  // When a member opens a group from a shared card, they join it with the first request for
  // messages.
  const isFromCard = params.shareId !== undefined;
  const isJoining = useStore(conversation, ({ loading }) => loading && isFromCard);
  const hasFailed = useStore(conversation, ({ failure }) => failure !== undefined);
  // biome-ignore lint/correctness/useExhaustiveDependencies: tries again once the messages can be loaded
  const load = useAsync(
    async () => (isTypeKnown || isJoining ? undefined : findChat(conversationId)),
    [conversationId, isTypeKnown, isJoining, hasFailed],
  );
  const chat = load.data;
  const isGroup = isTypeKnown ? params.isGroup === true : isFromCard || chat?.type === 'group';
  // The group may have been renamed since the chat was opened.
  const listedGroup = useStore(chats, ({ conversations }) =>
    conversations.find((one) => isGroup && String(one.id) === conversationId),
  );
  // Chats with strangers who have just written, or with blocked members, are in no list.
  const isUnlisted = !isTypeKnown && !isJoining && !load.loading && !load.error && !chat;
  const theirMessage = useStore(conversation, ({ messages }) =>
    isUnlisted ? messages.find(({ mine, system }) => !mine && !system) : undefined,
  );
  const other = chat?.other ?? {
    userId: theirMessage?.senderId,
    name: theirMessage?.senderName,
    avatarUrl: theirMessage?.senderAvatarUrl,
  };
  const id = isGroup ? undefined : number(params.peerUserId) || other.userId;
  const member = useAsync(async () => (id ? getMember(id) : undefined), [id]).data;
  return {
    id,
    isGroup,
    title:
      listedGroup?.title ||
      text(params.peerName) ||
      (isGroup ? chat?.title : other.name || member?.name) ||
      (isGroup ? 'Group' : 'Member'),
    avatar:
      text(params.peerAvatar) ||
      (isGroup ? chat?.avatarUrl : other.avatarUrl || mediaUrl(member?.photo)),
    memberCount: listedGroup?.memberCount || number(params.memberCount) || chat?.memberCount,
    interests: member?.interests ?? [],
  };
}
