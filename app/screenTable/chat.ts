import type { ChatParams } from '@/utils/routes/chat';
import { type Screens, screen } from './row';

export const chatScreens: Screens<ChatParams> = {
  'community-inbox': screen(() => import('@/screens/chat/Inbox')),
  'community-new-group': screen(() => import('@/screens/chat/NewGroup')),
  'community-group-info': screen(() => import('@/screens/chat/GroupInfo')),
  'community-new-chat': screen(() => import('@/screens/chat/NewChat')),
  'community-requests': screen(() => import('@/screens/chat/Requests')),
  // For another chat the page starts again, so that no draft, reply or recording goes to the wrong
  // chat.
  'community-thread': screen(() => import('@/screens/chat/Thread'), {
    identity: ({ conversationId }) => String(conversationId),
  }),
  'community-sticker-create': screen(() => import('@/screens/chat/StickerCreate')),
};
