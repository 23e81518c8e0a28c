/*
 * Maps each chat key to a row: the inbox and the thread import their screen on demand, while the
 * other keys hold a notBuilt row with just a name.
 */
import type { ChatKey } from '../../utils/routes';
import { notBuilt, type Routes, screen, standard, withParams } from './row';

export const chatRoutes: Routes<ChatKey> = {
  'community-inbox': screen(() => import('../../screens/chat/Inbox'), standard),
  'community-new-group': notBuilt('CommunityNewGroup', standard),
  'community-group-info': notBuilt('CommunityGroupInfo', withParams),
  'community-new-chat': notBuilt('CommunityNewChat', standard),
  'community-requests': notBuilt('CommunityRequests', standard),
  // Another chat starts afresh: no draft, reply or recording may go along into it.
  'community-thread': screen(() => import('../../screens/chat/Thread'), withParams, {
    // String makes 12 and '12' the same identity; without a conversationId it is 'undefined'.
    identity: ({ conversationId }) => String(conversationId),
  }),
  'community-sticker-create': notBuilt('CommunityStickerCreate', withParams),
};
