import { type Id, post } from './row';

/** For staff only: operations figures, agents, the feature browser, the QA runner. */
export const staff = {
  getAdminAnalytics: post('/admin/ops'),
  getAdminRtp: post('/admin/rtp'),
  getAdminCoins: post('/admin/coins'),
  getAdminAgents: post('/admin/agents'),
  adminCreateAgent: post<[name: string, phone: string, nationalId: string]>(
    '/admin/agent/create',
    'name',
    'phone',
    'national_id',
  ),
  adminDropAgent: post<[agentId: Id]>('/admin/agent/drop', 'agent_id'),
  getAdminPwaStats: post('/api/admin/pwa-stats'),
  getSpecChapters: post('/api/spec/chapters'),
  getSpecInvariants: post('/api/spec/invariants'),
  searchSpec: post<[query: string]>('/api/spec/search', 'query'),
  getQaSuites: post('/api/qa/suites'),
  getQaSuiteDetail: post<[suiteId: Id]>('/api/qa/suite/<suite id>'),
};
