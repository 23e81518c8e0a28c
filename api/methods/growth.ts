import { fields, type Id, ifFilled, orDefault, post, readRoute } from './route';

/** Games shared by link, affiliate and agent programmes, recaps. */
export const growth = {
  getPolls: readRoute('/api/polls'),
  createPoll: post<[question: string, optionA: string, optionB: string]>(
    '/api/polls/create',
    'question',
    'option_a',
    'option_b',
  ),
  votePoll: post<[pollId: Id, choice: string]>('/polls/vote', 'poll_id', 'choice'),

  getFriendQuizzes: readRoute('/api/friend-quiz/mine'),
  createFriendQuiz: post<[title: string, questions: readonly object[]]>(
    '/api/friend-quiz/save',
    'title',
    'questions',
  ),

  getFriendQuiz: readRoute<[token: string]>('/api/friend-quiz/data', 'token'),
  submitFriendQuiz: post<[token: string, playerName: string, answers: object]>(
    '/friend-quiz/<token>/submit',
    'player_name',
    'answers',
  ),
  getFriendQuizResults: readRoute<[token: string]>('/api/friend-quiz/results', 'token'),

  closeFriendQuiz: post<[token: string]>('/api/friend-quiz/close', 'token'),

  createSpill: post<[prompt: string, category?: string]>(
    '/api/spills/create',
    'prompt',
    'category',
  ),
  getMySpills: readRoute('/api/spills/mine'),
  getSpill: readRoute<[token: string]>('/api/spills/<token>'),
  sendSpill: post<[token: string, message: string]>('/api/spills/<token>/send', 'message'),
  getSpillInbox: readRoute<[token: string]>('/api/spills/<token>/inbox'),
  reactToSpill: post<[messageId: Id, reaction: string | null]>(
    '/api/spills/react',
    'message_id',
    'reaction',
  ),

  getDareCards: readRoute<[category?: string]>('/api/dares/cards', ifFilled('category')),
  sendDare: post<[dareId: Id, recipientName: string]>(
    '/api/dares/send',
    'dare_id',
    'recipient_name',
  ),
  getDareDetail: readRoute<[token: string]>('/api/dares/detail', 'token'),
  respondToDare: post<
    [token: string, action: 'accept' | 'pass' | 'decline', responderName: string, proof?: string]
  >('/api/dares/respond', 'token', 'action', 'responder_name', orDefault('proof_b64', '')),
  getMyDares: readRoute('/api/dares/mine'),

  getSurveys: readRoute<[filter?: { type?: string }]>('/api/surveys', fields),
  logShare: post<[type: string, ref: string]>('/api/share/log', 'type', 'ref'),
  registerReferralAttribution: post<[agentCode: string]>(
    '/api/agent/referral/register',
    'agent_code',
  ),

  getAffiliateStats: readRoute('/affiliate/stats'),
  copyAffiliateLink: post('/affiliate/copy-link'),

  getAgentDashboardData: readRoute<[period?: string]>(
    '/agent/dashboard/data',
    orDefault('period', 'all'),
  ),
  getAgentStarterPack: readRoute('/agent/starter-pack'),

  getHostLeaderboard: readRoute('/api/host-leaderboard'),

  getRecapSessions: readRoute<[limit?: number]>('/api/recap/sessions', orDefault('limit', 20)),
  generateRecapVideo: post<[sessionId: Id]>('/api/recap/<session id>/generate-video'),
  renderRecapCinema: post<[sessionId: Id, variant?: string]>(
    '/api/recap/<session id>/render-cinema',
    orDefault('variant', 'tiktok'),
  ),
};
