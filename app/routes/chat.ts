import type { ChatKey } from '../../utils/routes';
import { notBuilt, type Routes, standard, withParams } from './row';

export const chatRoutes: Routes<ChatKey> = {
  'community-inbox': notBuilt('CommunityInbox', standard),
  'community-new-group': notBuilt('CommunityNewGroup', standard),
  'community-group-info': notBuilt('CommunityGroupInfo', withParams),
  'community-new-chat': notBuilt('CommunityNewChat', standard),
  'community-requests': notBuilt('CommunityRequests', standard),
  'community-thread': notBuilt('CommunityThread', withParams),
  'community-sticker-create': notBuilt('CommunityStickerCreate', withParams),
};
