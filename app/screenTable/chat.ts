import type { ChatParams } from '../../utils/routes/chat';
import { type Screens, screen, standard, withForward, withParams } from './row';

export const chatScreens: Screens<ChatParams> = {
  'community-inbox': screen(() => import('../../screens/chat/Inbox'), standard),
  'community-new-group': screen(() => import('../../screens/chat/NewGroup'), withForward),
  'community-group-info': screen(() => import('../../screens/chat/GroupInfo'), withParams),
  'community-new-chat': screen(() => import('../../screens/chat/NewChat'), standard),
  'community-requests': screen(() => import('../../screens/chat/Requests'), standard),
  // Another chat starts afresh: no draft, reply or recording may go along into it.
  'community-thread': screen(() => import('../../screens/chat/Thread'), withParams, {
    identity: ({ conversationId }) => String(conversationId),
  }),
  'community-sticker-create': screen(() => import('../../screens/chat/StickerCreate'), withForward),
};
