/*
 * Connects the paths of the older chat to the channel functions, which change the conversations
 * and refuse callers. Paths that take a partner's id look up or open the direct channel between
 * two members. Polling, sending and typing take a conversation id and go through requireSeat
 * first, while leaving passes its ids straight on. The exported area also brings the seeded
 * conversations and the catch-up step that lets seeded members answer.
 */
import { blockMember } from '@/local-server/areas/chat/contacts';
import { area } from '@/local-server/kernel/area';
import { idParam, requiredText } from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { member, type RpcRoutes } from '@/local-server/kernel/routes';
import { number } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import {
  answerMessages,
  conversationsOf,
  directWith,
  isOnline,
  leaveChannel,
  markTyping,
  openDirectChannel,
  readByOthersUpTo,
  readMessages,
  requireSeat,
  sendDirectMessage,
  typingNamesIn,
} from './channels';
import { seedMessages } from './seeds';

const rpcRoutes: RpcRoutes = {
  '/api/dm/conversations': member(({ world, caller }) => conversationsOf(world, caller.id)),

  '/chat/start': member(({ world, caller }, params) => {
    const { id } = openDirectChannel(world, caller.id, idParam(params, 'partner_id'));
    return { success: true, channel_id: id };
  }),

  '/api/dm/thread/:id': member(({ world, caller, pathParams }) => {
    const partnerId = number(pathParams.id);
    // Looking at a thread doesn't open a channel. If the two have none yet, the reply has no
    // channel_id and an empty list of messages.
    const channel = directWith(world, caller.id, partnerId);
    return {
      success: true,
      ...(channel && { channel_id: channel.id }),
      messages: channel ? readMessages(world, channel, caller.id) : [],
      is_online: isOnline(world, caller.id, partnerId),
    };
  }),

  '/api/dm/send': member(({ world, caller }, params) => {
    // The text is read before the channel is opened, so a message refused here leaves no new
    // channel behind.
    const body = requiredText(params, 'message', MAX_LENGTHS.olderMessage);
    const channel = openDirectChannel(world, caller.id, idParam(params, 'partner_id'));
    sendDirectMessage(world, caller, channel, body);
    return { success: true, channel_id: channel.id };
  }),

  '/chat/poll': member(({ world, caller }, params) => {
    const { channel } = requireSeat(world, idParam(params, 'conversation_id'), caller.id);
    // Fetching messages also marks them as read for the caller. With last_message_id the reply
    // holds only newer messages, and without it the whole conversation.
    const messages = readMessages(world, channel, caller.id, idParam(params, 'last_message_id'));
    return {
      success: true,
      messages,
      typing_users: typingNamesIn(world, channel, caller.id),
      ...extraFields({ read_up_to: readByOthersUpTo(channel, caller.id) }),
    };
  }),

  '/chat/send': member(({ world, caller }, params) => {
    const body = requiredText(params, 'message', MAX_LENGTHS.olderMessage);
    const { channel } = requireSeat(world, idParam(params, 'conversation_id'), caller.id);
    sendDirectMessage(world, caller, channel, body);
    return { success: true };
  }),

  '/chat/typing': member(({ world, caller }, params) => {
    // Typing is kept on the caller's own seat, not on the channel, so several members can be
    // writing at once.
    markTyping(world, requireSeat(world, idParam(params, 'conversation_id'), caller.id).seat);
    return { success: true };
  }),

  '/chat/group/leave': member(({ world, caller }, params) => {
    leaveChannel(world, idParam(params, 'channel_id'), caller.id);
    return { success: true };
  }),

  '/user/block': member(({ world, caller }, params) => {
    blockMember(world, caller.id, idParam(params, 'user_id'));
    return { success: true };
  }),
};

export default area({
  seed: (now) => ({ directMessages: seedMessages(now) }),
  rpcRoutes,
  catchUp: answerMessages,
});
