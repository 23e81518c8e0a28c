import { number } from '../../../utils/json';
import { LONGEST } from '../../../utils/longest';
import { area } from '../../kernel/area';
import { idParam, requiredText } from '../../kernel/params';
import { extraFields } from '../../kernel/plain';
import { member, type RpcRoutes } from '../../kernel/routes';
import { block } from '../chat/contacts';
import {
  answerAll,
  conversationsOf,
  directWith,
  isOnline,
  leave,
  openDirect,
  read,
  readByOthers,
  requirePlace,
  send,
  type,
  typingIn,
} from './channels';
import { seedMessages } from './seeds';

const routes: RpcRoutes = {
  '/api/dm/conversations': member(({ world, caller }) => conversationsOf(world, caller.id)),

  '/chat/start': member(({ world, caller }, params) => {
    const { id } = openDirect(world, caller.id, idParam(params, 'partner_id'));
    return { success: true, channel_id: id };
  }),

  '/api/dm/thread/:id': member(({ world, caller, pathParams }) => {
    const partnerId = number(pathParams.id);
    const channel = directWith(world, caller.id, partnerId);
    return {
      success: true,
      ...(channel && { channel_id: channel.id }),
      messages: channel ? read(world, channel, caller.id) : [],
      is_online: isOnline(world, caller.id, partnerId),
    };
  }),

  '/api/dm/send': member(({ world, caller }, params) => {
    const body = requiredText(params, 'message', LONGEST.olderMessage);
    const channel = openDirect(world, caller.id, idParam(params, 'partner_id'));
    send(world, caller, channel, body);
    return { success: true, channel_id: channel.id };
  }),

  '/chat/poll': member(({ world, caller }, params) => {
    const { channel } = requirePlace(world, idParam(params, 'conversation_id'), caller.id);
    const messages = read(world, channel, caller.id, idParam(params, 'last_message_id'));
    return {
      success: true,
      messages,
      typing_users: typingIn(world, channel, caller.id),
      ...extraFields({ read_up_to: readByOthers(channel, caller.id) }),
    };
  }),

  '/chat/send': member(({ world, caller }, params) => {
    const body = requiredText(params, 'message', LONGEST.olderMessage);
    const { channel } = requirePlace(world, idParam(params, 'conversation_id'), caller.id);
    send(world, caller, channel, body);
    return { success: true };
  }),

  '/chat/typing': member(({ world, caller }, params) => {
    type(world, requirePlace(world, idParam(params, 'conversation_id'), caller.id).place);
    return { success: true };
  }),

  '/chat/group/leave': member(({ world, caller }, params) => {
    leave(world, idParam(params, 'channel_id'), caller.id);
    return { success: true };
  }),

  '/user/block': member(({ world, caller }, params) => {
    block(world, caller.id, idParam(params, 'user_id'));
    return { success: true };
  }),
};

export default area({
  seed: (now) => ({ directMessages: seedMessages(now) }),
  routes,
  catchUp: answerAll,
});
