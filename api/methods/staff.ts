import { type Id, post, read } from './row';

/** For staff only: operations figures, agents, the feature browser, the QA runner. */
export const staff = {
  getAdminAnalytics: read('/admin/ops'),
  getAdminRtp: read('/admin/rtp'),
  getAdminCoins: read('/admin/coins'),
  getAdminAgents: read('/admin/agents'),
  adminCreateAgent: post<[name: string, phone: string, nationalId: string]>(
    '/admin/agent/create',
    'name',
    'phone',
    'national_id',
  ),
  adminDropAgent: post<[agentId: Id]>('/admin/agent/drop', 'agent_id'),
  getAdminPwaStats: read('/api/admin/pwa-stats'),
  getSpecChapters: read('/api/spec/chapters'),
  getSpecInvariants: read('/api/spec/invariants'),
  searchSpec: read<[query: string]>('/api/spec/search', 'query'),
  getQaSuites: read('/api/qa/suites'),
  getQaSuiteDetail: read<[suiteId: Id]>('/api/qa/suite/<suite id>'),
  getQaResults: read<[suiteId: Id]>('/api/qa/load-results', 'suite_id'),
};
