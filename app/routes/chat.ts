import type { ChatKey } from '../../utils/routes';
import { type Routes, screen, standard, withParams } from './row';

export const chatRoutes: Routes<ChatKey> = {
  'community-inbox': screen('CommunityInbox', standard),
  'community-new-group': screen('CommunityNewGroup', standard),
  'community-group-info': screen('CommunityGroupInfo', withParams),
  'community-new-chat': screen('CommunityNewChat', standard),
  'community-requests': screen('CommunityRequests', standard),
  'community-thread': screen('CommunityThread', withParams),
  'community-sticker-create': screen('CommunityStickerCreate', withParams),
};
