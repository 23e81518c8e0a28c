import { fixed, type Id, ifNotGiven, post, quickPost, readRoute } from './route';

/** Messages by polling, blocking, reporting, study rooms. */
export const messages = {
  getChatConversations: readRoute('/api/dm/conversations'),
  startChat: quickPost<[partnerId: Id]>('/chat/start', 'partner_id'),

  sendChatMessage: post<[conversationId: Id, message: string]>(
    '/chat/send',
    'conversation_id',
    'message',
  ),
  pollChat: readRoute<[conversationId: Id, lastMessageId: number]>(
    '/chat/poll',
    'conversation_id',
    'last_message_id',
  ),
  // The server stores nothing, so this counts as a read.
  sendTyping: readRoute<[conversationId: Id]>('/chat/typing', 'conversation_id'),
  leaveGroup: post<[channelId: Id]>('/chat/group/leave', 'channel_id'),
  sendDM: post<[partnerId: Id, message: string]>('/api/dm/send', 'partner_id', 'message'),
  getDMThread: readRoute<[partnerId: Id]>('/api/dm/thread/<partner id>'),
  blockUser: post<[userId: Id]>('/user/block', 'user_id'),
  reportUser: post<[targetId: Id, reason: string]>(
    '/report/submit',
    fixed('target_model', 'res.users'),
    'target_id',
    'reason',
  ),

  searchUsers: readRoute<[query: string]>('/api/users/search', 'query'),

  getStudyRooms: readRoute('/api/study-rooms/list'),
  getStudyRoomDetail: readRoute<[roomId: Id]>('/api/study-rooms/<room id>/detail'),
  createStudyRoom: post<
    [name: string, description: string, categoryId: Id | undefined, maxParticipants: number]
  >('/study-rooms/create', 'name', 'description', 'category_id', 'max_participants'),
  joinStudyRoom: post<[roomId: Id]>('/study-rooms/<room id>/join'),
  leaveStudyRoom: post<[roomId: Id]>('/study-rooms/<room id>/leave'),
  sendStudyRoomMessage: post<[roomId: Id, content: string]>(
    '/study-rooms/<room id>/message',
    'content',
  ),
  pollStudyRoom: readRoute<[roomId: Id, lastMessageId: number]>(
    '/api/study-rooms/<room id>/poll',
    'last_message_id',
  ),

  getUserProfile: readRoute<[userId: Id]>('/api/profile/<user id>'),
  getEndorsements: readRoute<[userId: Id]>('/api/endorsements/<user id>'),
  nudgeFriend: post<[userId: Id, messageType?: string]>(
    '/api/nudge',
    'user_id',
    ifNotGiven('message_type', 'comeback'),
  ),
};
