import { type Id, post, readRoute } from './route';

/** For staff only: operations figures, agents, the feature browser, the QA runner. */
export const staff = {
  getAdminAnalytics: readRoute('/admin/ops'),
  getAdminRtp: readRoute('/admin/rtp'),
  getAdminCoins: readRoute('/admin/coins'),
  getAdminAgents: readRoute('/admin/agents'),
  adminCreateAgent: post<[name: string, phone: string, nationalId: string]>(
    '/admin/agent/create',
    'name',
    'phone',
    'national_id',
  ),
  adminDropAgent: post<[agentId: Id]>('/admin/agent/drop', 'agent_id'),
  getAdminPwaStats: readRoute('/api/admin/pwa-stats'),
  getSpecChapters: readRoute('/api/spec/chapters'),
  getSpecInvariants: readRoute('/api/spec/invariants'),
  searchSpec: readRoute<[query: string]>('/api/spec/search', 'query'),
  getQaSuites: readRoute('/api/qa/suites'),
  getQaSuiteDetail: readRoute<[suiteId: Id]>('/api/qa/suite/<suite id>'),
  getQaResults: readRoute<[suiteId: Id]>('/api/qa/load-results', 'suite_id'),
};
